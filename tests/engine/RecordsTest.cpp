/*
 * Reads JSON into described structs and writes them back. The structs below cover the kinds of
 * fields in use here, with defaults that tell a kept value from a read one. The tests check what a
 * partial text leaves alone, that writing and reading agree, and that a failed read changes
 * nothing.
 */
#include "engine/fields/Records.h"

#include <gtest/gtest.h>

namespace {

enum class Flavour { Plain, Sweet };
// The names listed here are what a text may say for the value and what the error message offers as
// choices.
BOOST_DESCRIBE_ENUM(Flavour, Plain, Sweet)

struct Part {
    int number = 7;
    std::string text = "as made";
    friend bool operator==(const Part&, const Part&) = default;
};
BOOST_DESCRIBE_STRUCT(Part, (), (number, text))

struct Base {
    float share = 0.1f;
    friend bool operator==(const Base&, const Base&) = default;
};
BOOST_DESCRIBE_STRUCT(Base, (), (share))

struct Whole : Base {
    // Too big for 32 bits, so a reader that goes through int would spoil it.
    std::int64_t big = 1'234'567'890'123;
    bool on = false;
    Flavour flavour = Flavour::Sweet;
    Part part;
    std::vector<Part> parts{{}, {}};
    std::map<std::string, float> prices{{"apple", 0.5f}};
    std::optional<int> maybe;
    std::optional<Part> spare;
    glm::vec2 place{1, 2};
    Colour colour{0xF2555A, 0.2f};
    friend bool operator==(const Whole&, const Whole&) = default;
};
BOOST_DESCRIBE_STRUCT(Whole, (Base), (big, on, flavour, part, parts, prices, maybe, spare, place, colour))

} // namespace

TEST(Records, WhatTheTextDoesNotNameKeepsItsValue)
{
    Whole record;
    // Differs from the default, which shows that reading goes into the part that is there and does
    // not make a new one.
    record.part.text = "mine";
    record.spare = {1, "mine too"};
    std::vector<std::string> unknown;
    ReadRecordOrThrow(
        R"({"part": {"number": 8, "odd": 2}, "parts": [{"text": "new"}], "flavour": "Plain", "share": null,
            "spare": {"number": 2}, "odd": 1})",
        record, &unknown);
    EXPECT_EQ(record.part, (Part{8, "mine"}));
    EXPECT_EQ(record.spare, (Part{2, "mine too"}));
    // A list is replaced, not merged: one element remains of two, and its number 7 comes from a
    // fresh Part.
    EXPECT_EQ(record.parts, (std::vector<Part>{{7, "new"}}));
    EXPECT_EQ(record.flavour, Flavour::Plain);
    EXPECT_EQ(record.share, 0.1f);
    EXPECT_EQ(unknown, (std::vector<std::string>{"part/odd", "odd"}));
}

TEST(Records, ComeBackAsTheyWereWritten)
{
    Whole record;
    record.maybe = INT32_MIN;
    // A double cannot hold this number exactly, so it must not pass through one on the way.
    record.big = INT64_MAX;
    // The new record starts with two parts, so the empty list has to be written and read to clear
    // them.
    record.parts.clear();
    Whole read;
    ReadRecordOrThrow(WriteRecord(record), read);
    EXPECT_EQ(read, record);
    EXPECT_EQ(WriteRecord(Base{}), R"({"share":0.1})");
}

TEST(Records, AWrongTextChangesNothingAndSaysWhere)
{
    struct Case {
        const char* text;
        const char* error;
    };
    // Each text sets "on" before or beside its mistake, so a reader that stored values as it went
    // would leave a changed record. Places in a list count from 0: "parts/1" is the second part.
    for (const Case& c :
         {Case{R"({"on": true, "parts": [{}, {"number": "x"}]})", "parts/1/number: \"x\" is no whole number"},
          Case{R"({"on": true, "part": {"number": 1.5}})", "part/number: 1.5 is no whole number"},
          Case{R"({"on": true, "share": 1e300})", "share: 1e+300 is no number"},
          Case{R"({"on": true, "flavour": "Sour"})", "flavour: \"Sour\" is no choice of Plain, Sweet"},
          Case{R"({"on": true, "colour": "red"})", "colour: \"red\" is no colour like \"#F2555A\""},
          Case{"{\n\"on\": true,,\n\n}", "this is no JSON: syntax error in line 2"},
          Case{R"({"on": true)", "this is no JSON: incomplete JSON in line 1"}}) {
        Whole record;
        try {
            ReadRecordOrThrow(c.text, record);
            ADD_FAILURE() << c.text;
        } catch (const ReadError& error) {
            EXPECT_EQ(error.text, c.error);
        }
        EXPECT_EQ(record, Whole());
    }
}
