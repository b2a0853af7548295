/*
 * Writes small scenes as JSON, turns them into templates and checks both the objects made from
 * them and the mistakes told about the text. The test component is listed by name in the fixture,
 * filled from the text through its Boost.Describe description, and reports into s_heard what
 * happens to it. Content that is loaded by name has to be put into TestResources first. The order
 * of entries in s_heard and in Mistakes() is compared as well, so a change of order fails here
 * too.
 */
#include "engine/content/Template.h"

#include "engine/fields/ComponentTypes.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gmock/gmock.h>

namespace {

std::vector<std::string> s_heard;

struct Metal {
    float tin = 0.2f;
    std::string finish = "plain";
};
BOOST_DESCRIBE_STRUCT(Metal, (), (tin, finish))

class Bell : public Component {
public:
    Event<int> OnRung;

    void OnCreated() override
    {
        // Tells whether m_other was already set when the component woke, so a reference filled in
        // too late would show as "alone".
        s_heard.push_back(Owner()->Name() + " created " + (m_other ? "knowing " + m_other->Owner()->Name() : "alone"));
    }
    void Hear(int strokes) { s_heard.push_back(Owner()->Name() + " heard " + std::to_string(strokes)); }
    void Say(const std::string& words) { s_heard.push_back(Owner()->Name() + " said " + words); }
    void PassOn(int strokes) { m_other->Hear(strokes); }
    Routine RingOther()
    {
        // Puts the use of m_other into a later frame, so that its failure comes up there and not
        // in the caller of StartRoutine.
        co_await NextFrame();
        m_other->Hear(1);
    }
    void OnFrame() override
    {
        if (m_weight > 100)
            m_spare->Instantiate(Owner());
    }

    Ref<Bell> m_other;
    std::vector<Ref<SceneObject>> m_places;
    Callback<> m_answer;
    Resource<Template> m_spare;
    float m_weight = 1;
    Metal m_metal;

    // The texts can name what is listed here: fields to fill, and Hear and Say as methods to call.
    // PassOn isn't listed and is bound from C++ instead.
    BOOST_DESCRIBE_CLASS(Bell, (Component),
                         (OnRung, Hear, Say, m_other, m_places, m_answer, m_spare, m_weight, m_metal), (), ())
};

struct Gong : Bell {
    BOOST_DESCRIBE_CLASS(Gong, (Bell), (), (), ())
};

// Paths start at the object whose component holds them: from Tower, "Loft/Small" goes down and "."
// is Tower itself, while "../.." from Small climbs over Loft back to Tower. A colon parts the path
// from the method, and brackets hold a fixed argument. Asleep is inactive, so its Bell isn't heard
// to be created.
constexpr const char* Tower = R"json({
    "name": "Tower", "position": [0, 2, 0], "layer": "Bells",
    "components": [ { "type": "Bell", "m_other": "Loft/Small", "m_places": ["Loft", "."], "m_answer": "Loft/Small:Say(ding)",
                      "OnRung": ["Hear", "Loft/Small:Hear(7)"] } ],
    "children": [ { "name": "Loft", "scale": 2, "children": [
        { "name": "Small", "rotation": [0, 90, 0], "components": [ { "type": "Bell", "m_other": "../..", "m_weight": 0.5 } ] },
        { "name": "Asleep", "active": false, "components": [ { "type": "Bell" } ] } ] } ] })json";

class TemplateTest : public testing::Test {
protected:
    TemplateTest()
    {
        s_heard.clear();
        ListComponents<Bell>();
    }
    World world;
};

} // namespace

TEST_F(TemplateTest, AnInstanceKnowsItsOwnPartsBeforeAnyOfThemWakes)
{
    const auto tower = Template::FromText(Tower);
    EXPECT_EQ(tower->Mistakes(), std::vector<std::string>());
    tower->Instantiate();
    SceneObject* const second = tower->Instantiate(SceneObject::Create("Town"));
    // Four entries, parent before child in each copy. That the very first one already knows Small
    // shows that the references of a whole copy are set before any OnCreated runs.
    EXPECT_EQ(s_heard,
              (std::vector<std::string>{"Tower(Clone) created knowing Small", "Small created knowing Tower(Clone)",
                                        "Tower(Clone) created knowing Small", "Small created knowing Tower(Clone)"}));
    s_heard.clear();
    Bell* const bell = second->Get<Bell>();
    EXPECT_EQ(bell->m_other->Owner(), second->Find("Loft/Small"));
    EXPECT_EQ(bell->m_places[0], second->Find("Loft"));
    // The listener "Hear" has no argument of its own and takes the raised 3; the second one keeps
    // its written 7.
    bell->OnRung.Raise(3);
    bell->m_answer();
    EXPECT_EQ(s_heard, (std::vector<std::string>{"Tower(Clone) heard 3", "Small heard 7", "Small said ding"}));
    EXPECT_EQ(second->Path(), "Town/Tower(Clone)");
    EXPECT_EQ(second->Find("Loft")->Scale(), glm::vec3(2));
    EXPECT_EQ(Layers::Name(second->Find("Loft/Small")->Layer()), "Bells");
}

TEST_F(TemplateTest, MistakesAreToldAndLeftOut)
{
    const Complaints complaints;
    const auto wrong = Template::FromText(R"({ "name": "Top", "colour": 1, "components": [
        { "type": "Whistle" }, { "type": "Bell", "m_other": "Nobody", "m_weight": "x", "m_size": 2, "m_answer": "Sing", "m_metal": { "gold": 1 } },
        7 ], "children": [ { "name": "Nobody/Else" }, "Else" ] })");
    // Mistakes in the fields come last, after those of the whole tree, though Bell stands before
    // the children in the text.
    EXPECT_EQ(wrong->Mistakes(),
              (std::vector<std::string>{
                  "Top: colour: an object has no such member", "Top: a component has no \"type\"",
                  "Top: there is no object \"Nobody/Else\" to change", "Top: there is no component type \"Whistle\"",
                  "Top/: this is no object: \"Else\"", "Top: Bell.m_other: there is no object \"Nobody\"",
                  "Top: Bell.m_weight: \"x\" is no number", "Top: Bell.m_size: there is no such field",
                  "Top: Bell.m_answer: no component of \"\" has a method \"Sing\"",
                  "Top: Bell.m_metal/gold: there is no such field"}));
    EXPECT_TRUE(wrong->Instantiate()->Get<Bell>());
}

TEST_F(TemplateTest, AForgottenFieldIsToldWithItsPlaceOnceItIsUsed)
{
    const Complaints complaints;
    // Neither bell names an m_other, which is told only when the reference is used. The weight of
    // 200 is above the 100 in OnFrame, so Church also reaches for its empty m_spare.
    const auto town = Template::FromText(R"({ "name": "Town", "children": [
        { "name": "Tower", "components": [ { "type": "Bell" } ] },
        { "name": "Church", "components": [ { "type": "Bell", "m_weight": 200 } ] } ] })");
    const SceneObject& made = *town->Instantiate();
    Bell& bell = *made.Find("Tower")->Get<Bell>();
    bell.StartRoutine(bell.RingOther());
    Pass(2 / 60.0);
    // Tower raises the event, but the method belongs to Church and uses Church's empty reference.
    // The complaint must therefore name Church and not the object that raised the event.
    bell.OnRung += {made.Find("Church")->Get<Bell>(), &Bell::PassOn};
    Guard("an answer from outside", [&] { bell.OnRung.Raise(1); });
    EXPECT_THAT(complaints,
                testing::IsSupersetOf({"in Bell of Town(Clone)/Tower, m_other: a reference to a missing or destroyed "
                                       "object was used",
                                       "in Bell of Town(Clone)/Church, m_spare: no content is named",
                                       "in Bell of Town(Clone)/Church, m_other: a reference to a missing or destroyed "
                                       "object was used"}));
}

TEST_F(TemplateTest, AMethodThatSeveralHaveNeedsItsClass)
{
    // Gong describes no members of its own. It has Say through Bell, which is what makes a bare
    // "Say" unclear on an object that holds both.
    ListComponents<Gong>();
    const Complaints complaints;
    const auto text = [](const std::string& method) {
        return R"({ "name": "Top", "components": [ { "type": "Bell", "m_answer": ")" + method
            + R"(" }, { "type": "Gong" } ] })";
    };
    EXPECT_EQ(
        Template::FromText(text("Say(hm)"))->Mistakes(),
        std::vector<std::string>{"Top: Bell.m_answer: both Bell and Gong have a method \"Say\"; say which is meant, "
                                 "as in \"Path:Component.Method\""});
    EXPECT_EQ(Template::FromText(text("Drum.Say(hm)"))->Mistakes(),
              std::vector<std::string>{"Top: Bell.m_answer: no component of \"\" has a method \"Drum.Say\""});
    // The full form: "." is the object itself, Gong picks the component, and 1.5 reaches Say as
    // text because its parameter is a string.
    const auto right = Template::FromText(text(".:Gong.Say(1.5)"));
    EXPECT_EQ(right->Mistakes(), std::vector<std::string>());
    s_heard.clear();
    right->Instantiate()->Get<Bell>()->m_answer();
    EXPECT_EQ(s_heard.back(), "Top(Clone) said 1.5");
}

TEST_F(TemplateTest, PathsCanBeginAtTheTopOfTheirFile)
{
    const TestResources resources;
    resources.Add("Belfry", R"({ "name": "Belfry", "children": [ { "name": "Rope" }, { "name": "Loft", "children": [
        { "name": "Bell", "components": [ { "type": "Bell", "m_places": ["/", "/Rope"] } ] } ] } ] })");
    // Church has a Rope as well, which "/Rope" in the Belfry file must not find. The child name
    // "Loft/Bell" reaches into the template and changes the Bell there, and "/Porch", written
    // here, starts at Church. One component thus holds paths counted from two different tops.
    const auto church = Template::FromText(R"({ "name": "Church", "children": [ { "name": "Rope" },
        { "name": "Belfry", "template": "Belfry", "children": [
            { "name": "Loft/Bell", "components": [ { "type": "Bell", "m_other": "/Porch" } ] } ] },
        { "name": "Porch", "components": [ { "type": "Bell" } ] } ] })");
    EXPECT_EQ(church->Mistakes(), std::vector<std::string>());
    const SceneObject* const made = church->Instantiate();
    const Bell* const bell = made->Find("Belfry/Loft/Bell")->Get<Bell>();
    EXPECT_EQ(bell->m_places[0], made->Find("Belfry"));
    EXPECT_EQ(bell->m_places[1], made->Find("Belfry/Rope"));
    EXPECT_EQ(bell->m_other->Owner(), made->Find("Porch"));
}

TEST_F(TemplateTest, ATemplateInATemplateKeepsWhatIsNotToldAgain)
{
    const TestResources resources;
    resources.Add("Bell", R"({ "name": "Bell", "position": [1, 2, 3], "scale": 3,
        "components": [ { "type": "Bell", "m_weight": 5, "m_other": "Clapper", "m_metal": { "tin": 0.3, "finish": "brushed" } } ],
        "children": [ { "name": "Clapper", "components": [ { "type": "Bell", "m_weight": 1 }, { "type": "Bell", "m_weight": 2 } ],
                        "children": [ { "name": "Ball" }, { "name": "Ball" } ] } ] })");
    EXPECT_EQ(Template::Load("Bell")->Name(), "Bell");
    EXPECT_EQ(Template::Load("Bell")->Get<Bell>()->m_weight, 5);
    resources.Add("Loop", R"({ "children": [ { "name": "Inner", "template": "Loop" } ] })");

    // What Big tells is laid over the template. Its second Bell entry for Clapper belongs to the
    // second Bell there, so the empty entry before it only holds the first place and leaves that
    // weight at 1. Of m_metal just tin is replaced, and finish stays "brushed". A plain child name
    // that isn't found, like Rope, adds a new object at the end.
    const auto tower = Template::FromText(R"({ "name": "Tower", "children": [
        { "template": "Bell" },
        { "name": "Big", "template": "Bell", "scale": 4, "components": [ { "type": "Bell", "m_metal": { "tin": 0.1 } } ],
          "children": [ { "name": "Clapper", "components": [ { "type": "Bell" }, { "type": "Bell", "m_weight": 7 } ] },
                        { "name": "Clapper/Ball", "active": false }, { "name": "Rope" } ] } ] })");
    EXPECT_EQ(tower->Mistakes(), std::vector<std::string>());
    const SceneObject* const made = tower->Instantiate();
    EXPECT_EQ(made->Find("Bell")->Get<Bell>()->m_metal.tin, 0.3f);
    const SceneObject* const big = made->Find("Big");
    EXPECT_EQ(big->Position(), glm::vec3(1, 2, 3));
    EXPECT_EQ(big->Scale(), glm::vec3(4));
    EXPECT_EQ(big->Get<Bell>()->m_weight, 5);
    EXPECT_EQ(big->Get<Bell>()->m_metal.tin, 0.1f);
    EXPECT_EQ(big->Get<Bell>()->m_metal.finish, "brushed");
    const SceneObject* const clapper = big->Find("Clapper");
    EXPECT_EQ(big->Get<Bell>()->m_other->Owner(), clapper);
    EXPECT_EQ(static_cast<Bell&>(*clapper->Components()[0]).m_weight, 1);
    EXPECT_EQ(static_cast<Bell&>(*clapper->Components()[1]).m_weight, 7);
    // Two children are named Ball, and the path "Clapper/Ball" takes the first of them.
    EXPECT_FALSE(clapper->Children()[0]->IsActive());
    EXPECT_TRUE(clapper->Children()[1]->IsActive());
    EXPECT_EQ(big->Children().back()->Name(), "Rope");

    const Complaints complaints;
    EXPECT_EQ(Template::FromText(R"({ "template": "Loop" })")->Mistakes().size(), 1u);
    EXPECT_EQ(Template::FromText(R"({ "name": "Top", "template": "Gone" })")->Mistakes(),
              std::vector<std::string>{"Top: the template \"Gone\" can't be used: there is no such file"});
}

TEST_F(TemplateTest, ContentThatNobodyHoldsIsReadAgain)
{
    const TestResources resources;
    resources.Add("Bell", R"({ "name": "Old" })");
    const auto name = [] { return Template::Load("Bell")->Instantiate()->Name(); };
    // Holding the template keeps the old content in use, so ForgetUnused passes it over although
    // the resource has changed.
    Keep<const Template> held = Template::Load("Bell");
    resources.Add("Bell", R"({ "name": "New" })");
    LoadedContent::ForgetUnused();
    EXPECT_EQ(name(), "Old(Clone)");
    // Letting go doesn't drop it yet: it stays loaded until ForgetUnused runs again.
    held = nullptr;
    EXPECT_EQ(name(), "Old(Clone)");
    LoadedContent::ForgetUnused();
    EXPECT_EQ(name(), "New(Clone)");
}

TEST_F(TemplateTest, ContentStaysWhileEachPartOfAGameAsksForIt)
{
    const TestResources resources;
    resources.Add("Bell", R"({ "name": "Old" })");
    const auto name = [] { return Template::Load("Bell")->Name(); };
    EXPECT_EQ(name(), "Old");
    resources.Add("Bell", R"({ "name": "New" })");
    // Each round asks for the content between two calls of ForgetStale, which is enough to keep it
    // though nobody holds it.
    for (int part = 0; part < 3; ++part) {
        LoadedContent::ForgetStale();
        EXPECT_EQ(name(), "Old");
    }
    LoadedContent::ForgetStale();
    LoadedContent::ForgetStale(); // a part that didn't need it
    EXPECT_EQ(name(), "New");
    resources.Add("Bell", R"({ "name": "Newest" })");
    // Makes no allowance for recent use: the content was asked for just above and still goes.
    LoadedContent::ForgetUnused();
    EXPECT_EQ(name(), "Newest");
}
