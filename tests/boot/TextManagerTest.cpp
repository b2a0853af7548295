/*
 * Gives TextManager small JSON language files as resources and checks which language it settles
 * on, how dotted keys find their text and when a file is refused. The fixture registers the config
 * and adds an English and a Portuguese file before a test makes its TextManager. Tests then add or
 * replace files by id, which LoadLanguage reads when it is called again.
 */
#include "boot/TextManager.h"

#include "boot/QXConfig.h"
#include "tests/Complaints.h"
#include "tests/TestResources.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Texts : public testing::Test {
protected:
    Texts()
    {
        QXConfig::Use(&config);
        Add("en", R"({ "locale": "en", "version": 2, "text": {
            "Bye": "See you!",
            "Home": { "Inner": { "Deep": "well" }, "Title": "Hello", "Names": ["Ada", "Ben"], "Age": 7 } } })");
        Add("pt", R"({ "locale": "pt", "version": 1, "text": { "Home": { "Title": "Olá" } } })");
    }
    ~Texts() override { QXConfig::Use(nullptr); }

    void Add(const std::string& id, std::string_view json)
    {
        resources.Add("Configs/Localisation/Localisation_" + id, json);
    }

    TestResources resources;
    Complaints complaints;
    QXConfig config;
};

} // namespace

TEST_F(Texts, ALanguageIsAnsweredByTheNearestThatThereIs)
{
    TextManager texts("pt_BR");
    EXPECT_EQ(texts.GetCurrentLanguage(), "pt");
    EXPECT_EQ(texts.Get("Home.Title"), "Olá");
    EXPECT_GT(texts.GetCurrentVersion(), 0);
    for (const char* language : {"en", "en_GB", "xx", "xx_YY", "_pt", ""}) {
        // Going back to pt first shows that en is the answer to this call and not left over from
        // the last one.
        texts.SetCurrentLanguage("pt");
        texts.SetCurrentLanguage(language);
        EXPECT_EQ(texts.GetCurrentLanguage(), "en") << language;
        EXPECT_EQ(texts.Get("Home.Title"), "Hello") << language;
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Texts, WhatIsMissingNeverFails)
{
    const TextManager texts("en");
    EXPECT_EQ(texts.Get("Bye"), "See you!");
    EXPECT_EQ(texts.Get("Home.Inner.Deep"), "well");
    EXPECT_EQ(texts.Get("Home.Nothing"), "-KEY NOT FOUND-");
    EXPECT_EQ(texts.Get("Home.Nothing", "something"), "something");
    // Home.Inner is an object and not a text, so the fallback is given just as for a missing key.
    EXPECT_EQ(texts.Get("Home.Inner", "an area"), "an area");
    EXPECT_TRUE(texts.Contains("Home") && texts.Contains("Bye"));
    // Contains knows the names at the top level and does not follow a dotted path, although Get
    // finds a text under this one.
    EXPECT_FALSE(texts.Contains("Home.Title"));

    EXPECT_THAT(texts.GetAll("Home.Names"), ElementsAre("Ada", "Ben"));
    EXPECT_EQ(texts.Get("Home.Names", 1), "Ben");
    EXPECT_EQ(texts.Get("Home.Names", 2), "-KEY NOT FOUND-");
    EXPECT_THAT(texts.GetRandom("Home.Names"), AnyOf("Ada", "Ben"));
    EXPECT_EQ(texts.GetRandom("Home.Title"), "-KEY NOT FOUND-");
    EXPECT_EQ(texts.Count("Names"), 0);
}

TEST_F(Texts, OnlyANewerFileTakesThePlaceOfALanguage)
{
    TextManager texts("en");
    Add("en", R"({ "locale": "en", "version": 2, "text": { "Bye": "Bye" } })");
    EXPECT_FALSE(texts.LoadLanguage("en"));
    EXPECT_EQ(texts.Get("Bye"), "See you!");
    // In STAGE the file with this suffix is read. The plain one still has version 2, which is not
    // newer than what is loaded, and would be refused.
    Add("en_STAGE", R"({ "locale": "en", "version": 3, "text": { "Bye": "Off you go" } })");
    config.m_core.ForceSdkEnvironment(SdkEnvironment::STAGE);
    EXPECT_TRUE(texts.LoadLanguage("en"));
    EXPECT_EQ(texts.Get("Bye"), "Off you go");
}

TEST_F(Texts, ABrokenFileIsNoLanguage)
{
    TextManager texts("en");
    // Cut off, a list, without a version, and with a version that is a string. Each has to raise
    // exactly one complaint, hence the clearing.
    for (const char* file : {"{", "[]", R"({ "locale": "de", "text": {} })", R"({ "locale": "de", "version": "1" })"}) {
        complaints.clear();
        Add("de", file);
        EXPECT_FALSE(texts.LoadLanguage("de")) << file;
        EXPECT_THAT(complaints, ElementsAre(HasSubstr("The text file is not in JSON format, "))) << file;
    }
    Add("de", R"({ "version": 1, "text": {} })");
    EXPECT_FALSE(texts.LoadLanguage("de"));
    texts.SetCurrentLanguage("de");
    EXPECT_EQ(texts.GetCurrentLanguage(), "en");
}
