#include "engine/content/Template.h"

#include "engine/fields/ComponentTypes.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> s_heard;

class Bell : public Component {
public:
    Event<int> OnRung;

    void OnCreated() override
    {
        s_heard.push_back(Owner()->Name() + " created " + (m_other ? "knowing " + m_other->Owner()->Name() : "alone"));
    }
    void Hear(int strokes) { s_heard.push_back(Owner()->Name() + " heard " + std::to_string(strokes)); }
    void Say(const std::string& words) { s_heard.push_back(Owner()->Name() + " said " + words); }

    Ref<Bell> m_other;
    std::vector<Ref<SceneObject>> m_places;
    Callback<> m_answer;
    float m_weight = 1;

    BOOST_DESCRIBE_CLASS(Bell, (Component), (OnRung, Hear, Say, m_other, m_places, m_answer, m_weight), (), ())
};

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
    EXPECT_EQ(s_heard,
              (std::vector<std::string>{"Tower(Clone) created knowing Small", "Small created knowing Tower(Clone)",
                                        "Tower(Clone) created knowing Small", "Small created knowing Tower(Clone)"}));
    s_heard.clear();
    Bell* const bell = second->Get<Bell>();
    EXPECT_EQ(bell->m_other->Owner(), second->Find("Loft/Small"));
    EXPECT_EQ(bell->m_places[0], second->Find("Loft"));
    bell->OnRung.Raise(3);
    bell->m_answer();
    EXPECT_EQ(s_heard, (std::vector<std::string>{"Tower(Clone) heard 3", "Small heard 7", "Small said ding"}));
    EXPECT_EQ(second->Path(), "Town/Tower(Clone)");
    EXPECT_EQ(second->Find("Loft")->Scale(), glm::vec3(2));
}

TEST_F(TemplateTest, MistakesAreToldAndLeftOut)
{
    const auto wrong = Template::FromText(R"({ "name": "Top", "colour": 1, "components": [
        { "type": "Gong" }, { "type": "Bell", "m_other": "Nobody", "m_weight": "x", "m_size": 2, "m_answer": "Sing" } ] })");
    EXPECT_EQ(wrong->Mistakes(),
              (std::vector<std::string>{"Top: an object has no \"colour\"", "Top: there is no component type \"Gong\"",
                                        "Top: Bell.m_other: there is no object \"Nobody\"",
                                        "Top: Bell.m_weight: \"x\" is no number", "Top: Bell has no field \"m_size\"",
                                        "Top: Bell.m_answer: no component of \"\" has a method \"Sing\""}));
    EXPECT_TRUE(wrong->Instantiate()->Get<Bell>());
}
