/*
 * Checks three effects on a label and on the clock: text written letter by letter, a line drawn
 * under a part of it, and a stop of time shared by several objects. The fixture sets up a world
 * with one label and puts its own configuration in use. The tests change the text, the indices or
 * the time scale, let some time pass and compare what the components made of it.
 */
#include "boot/QXConfig.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"
#include "toolkit/extras/TextWriter.h"
#include "toolkit/extras/Underline.h"
#include "toolkit/widgets/TimeStopper.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class TextEffects : public testing::Test {
protected:
    TextEffects()
    {
        ListAllComponents();
        Time::Reset(true);
        QXConfig::Use(&m_config);
    }
    // The configuration in use is a member of this fixture, so it has to be withdrawn before it is
    // destroyed.
    ~TextEffects() override { QXConfig::Use(nullptr); }

    World world;
    SceneObject* object = SceneObject::Create("Text");
    Label* label = object->Add<Label>();

private:
    QXConfig m_config;
};

} // namespace

TEST_F(TextEffects, WriteLetterByLetter)
{
    auto* const writer = object->Add<TextWriter>();
    // Notes the text once per interval until the end is told. The first letter is there at once
    // and the end comes one interval after the last, so the whole text is noted once.
    const auto watch = [&](const char* message) {
        std::vector<std::string> seen;
        bool isOver = false;
        writer->SetText(message, 0.1f, [&] { isOver = true; });
        while (!isOver) {
            seen.push_back(label->Text());
            Pass(0.1);
        }
        return seen;
    };
    // Steps go by characters, not bytes: ü takes two bytes in UTF-8 but is written in one step.
    EXPECT_THAT(watch("Grün"), ElementsAre("G", "Gr", "Grü", "Grün"));
    // A marked-up part appears in one piece together with the character behind it, so no
    // half-written tag is seen. A lone "<" or "<b>" is written like ordinary letters.
    EXPECT_THAT(watch("<b>Now</b>! a"), ElementsAre("<b>Now</b>!", "<b>Now</b>! ", "<b>Now</b>! a"));
    EXPECT_THAT(watch("1<"), ElementsAre("1", "1<"));
    EXPECT_THAT(watch("<b>"), ElementsAre("<", "<b", "<b>"));

    int ends = 0;
    writer->SetText("first", 0.1f, [&] { ++ends; });
    writer->SetText("second", 0.1f, [&] { ++ends; });
    Pass(0.2);
    writer->FinishMessage();
    EXPECT_EQ(label->Text(), "second");
    Pass(2);
    // Neither the replaced message nor the one finished by hand tells its end, not even later.
    EXPECT_EQ(ends, 0);
}

TEST_F(TextEffects, UnderlineAPart)
{
    label->SetText("Do <b>you</b> know?");
    auto* const underline = object->Add<Underline>();
    // Indices count the markup too: "Do <b>" takes 0 to 5, so "you" is 6 to 8 and the end, 9, lies
    // behind it.
    underline->underlineStart = 6;
    underline->underlineEnd = 9;
    Pass(0.1);
    // The line is looked up once, so the later checks rely on this same object being moved and not
    // made anew.
    const Rect& line = *Rect::Of(object->Find("Underline"));
    const auto x = [&](int index) { return label->Origin().x + label->Layout().PlaceOfWritten(index).x; };
    const auto expect = [&](int start, int end) {
        EXPECT_FLOAT_EQ(line.Position().x - line.Size().x / 2, x(start));
        EXPECT_FLOAT_EQ(line.Position().x + line.Size().x / 2, x(end));
    };
    expect(6, 9);
    EXPECT_GT(line.Size().x, 20);
    underline->underlineEnd = 99; // there is no such character: the line stays
    Pass(0.1);
    expect(6, 9);
    underline->underlineEnd = 11;
    Pass(0.1);
    expect(6, 11);
    // Neither index changes here, so the line has to follow the new layout by itself.
    Rect::Of(object)->SetWidth(Rect::Of(object)->Size().x * 0.7f); // the line breaks elsewhere
    Pass(0.1);
    expect(6, 11);
}

TEST_F(TextEffects, StopTheClockForAsLongAsAnyWantsIt)
{
    Time::SetScale(0.5f);
    SceneObject* const stoppers[] = {SceneObject::Create("First"), SceneObject::Create("Second")};
    for (SceneObject* each : stoppers)
        each->Add<TimeStopper>();
    Time::SetScale(1);
    Pass(0.1);
    stoppers[0]->DestroyNow();
    EXPECT_EQ(Time::Scale(), 0);
    stoppers[1]->DestroyNow();
    // What comes back is the scale from before the first stopper, not the 1 that was set while
    // they were at work.
    EXPECT_EQ(Time::Scale(), 0.5f);
    Time::SetScale(1);
}
