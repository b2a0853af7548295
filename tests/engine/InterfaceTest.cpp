/*
 * Plays whole frames of the engine with made-up fingers and checks layout, pointer events and
 * controls. The fixture sets up a world with one canvas on a display of 1080 x 1920; tests put
 * boxes on it, and Touch reports a finger and runs a frame, so that the events have been sent when
 * it returns. Listeners write what they hear into a list of lines owned by the test, and Told
 * hands that list over and empties it. Positions are mostly in units of the canvas from its
 * middle, while Input, world corners and event paths count in pixels, two to a unit on that
 * display.
 */
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/animation/Animator.h"
#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/window/Display.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"
#include "toolkit/screens/Screen.h"

#include <boost/describe/members.hpp>
#include <boost/mp11.hpp>
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <ostream>
#include <string>
#include <vector>

namespace {

using glm::vec2;
using Lines = std::vector<std::string>;

// Tells of the fingers on its object, and does what a test asks meanwhile.
class Listener : public Component {
public:
    // Has to be set before the first event, as Tell does not check it.
    Lines* told = nullptr;
    std::function<void(const std::string&, PointerEvent&)> during;

    // The line is written before the callback runs, so it is kept whatever the callback does to
    // the event or the object.
    void Tell(const std::string& what, PointerEvent& event)
    {
        told->push_back(Owner()->Name() + " " + what);
        if (during)
            during(what, event);
    }
    void OnPointerDown(PointerEvent& e) override { Tell("down", e); }
    void OnPointerUp(PointerEvent& e) override { Tell("up", e); }
    void OnPointerClick(PointerEvent& e) override { Tell("click", e); }
};

// Kept apart from Listener so that a test can have an object that hears presses but leaves drags
// to the one it lies on.
class DragListener : public Listener {
public:
    void OnBeginDrag(PointerEvent& e) override { Tell("begin", e); }
    void OnDrag(PointerEvent& e) override { Tell("drag", e); }
    void OnEndDrag(PointerEvent& e) override { Tell("end", e); }
};

// Sets a field as a template would.
template <class T, class Value> void Write(T& component, std::string_view name, const Value& value)
{
    using namespace boost::describe;
    bool isFound = false;
    // Goes through the private fields described for T itself, not those of its bases.
    boost::mp11::mp_for_each<describe_members<T, mod_private>>([&](auto member) {
        // The type must match exactly: 8.0f finds a float field, 8.0 would not. Fields of other
        // types are dropped at compile time, as the assignment need not even compile for them.
        if constexpr (std::is_same_v<std::remove_reference_t<decltype(component.*member.pointer)>, Value>)
            if (member.name == name) {
                component.*member.pointer = value;
                isFound = true;
            }
    });
    // On failure this leaves only Write, before OnFieldsChanged; the test that called it runs on.
    ASSERT_TRUE(isFound) << name;
    component.OnFieldsChanged();
}

// Empties the list as it returns it, so the next check sees only what came after this one.
Lines Told(Lines& told)
{
    return std::exchange(told, {});
}

class Interface : public testing::Test {
protected:
    Interface()
    {
        Time::Reset(true);
        // Tests resize the display, which they share, so each starts from this size. It gives a
        // canvas of 540 x 960 units at scale 2, and Touch relies on both numbers.
        Display::Get().Resize({1080, 1920});
        canvas = SceneObject::Create("canvas");
        canvas->Add<Canvas>();
    }

    // A visible box; positions are from the middle of the parent.
    static SceneObject* Box(const std::string& name, SceneObject* parent, vec2 position, vec2 size)
    {
        SceneObject* const box = SceneObject::Create(name, parent);
        Rect& rect = *box->Add<Rect>();
        rect.SetPosition(position);
        rect.SetSize(size);
        box->Add<Panel>();
        return box;
    }

    static void Frame(double seconds = 1 / 60.0) { Engine::RunFrame(seconds); }

    // In units of the canvas, from its middle; one frame each.
    void Touch(TouchPhase phase, vec2 at, int finger = 0)
    {
        // From the middle of the canvas to pixels from the corner: (40, 0) becomes (310, 480) * 2
        // = (620, 960). This holds only for the display size set in the constructor.
        Input::Report({finger, phase, (at + vec2(270, 480)) * 2.0f});
        Frame();
    }
    // Takes two frames, so press and release are seen apart.
    void Tap(vec2 at)
    {
        Touch(TouchPhase::Began, at);
        Touch(TouchPhase::Ended, at);
    }

    // Built before the body of the constructor runs, so the canvas is created with a world in
    // place.
    World world;
    SceneObject* canvas;
};

} // namespace

namespace glm {
// Lets failed checks print the numbers of a vector. It has to be in the namespace of glm, because
// GoogleTest finds it through the type of its argument.
void PrintTo(const vec2& v, std::ostream* out)
{
    *out << "(" << v.x << ", " << v.y << ")";
}
} // namespace glm

// The corner case by numbers: the parent's top right corner is at (200, 100), the position moves
// the pivot to (190, 95), and a size of 40 x 20 to the left and below gives (150, 75) as the lower
// corner.
TEST_F(Interface, RectanglesFollowTheirAnchors)
{
    // All in a parent of 400 x 200 with its pivot in the middle.
    const struct {
        const char* what;
        vec2 anchorMin, anchorMax, pivot, position, size; // given
        vec2 worldMin, worldMax; // expected, from the middle of the parent
    } cases[] = {
        {"stands in the middle", {.5, .5}, {.5, .5}, {.5, .5}, {0, 0}, {40, 20}, {-20, -10}, {20, 10}},
        {"hangs in the top right corner", {1, 1}, {1, 1}, {1, 1}, {-10, -5}, {40, 20}, {150, 75}, {190, 95}},
        {"fills all but a margin", {0, 0}, {1, 1}, {.5, .5}, {0, 0}, {-20, -20}, {-190, -90}, {190, 90}},
        {"fills the left quarter", {0, 0}, {.25, 1}, {0, 0}, {0, 0}, {0, 0}, {-200, -100}, {-100, 100}},
        {"is a bar at the bottom", {0, 0}, {1, 0}, {.5, 0}, {0, 8}, {0, 30}, {-200, -92}, {200, -62}},
    };
    SceneObject* const parent = Box("parent", canvas, {0, 0}, {400, 200});
    parent->SetActive(false); // all of it holds for what is inactive
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Rect& rect = *Rect::Of(Box("box", parent, {0, 0}, {1, 1}));
        rect.SetAnchors(c.anchorMin, c.anchorMax);
        rect.SetPivot(c.pivot);
        rect.SetPosition(c.position);
        // SetSize wants the whole size, while the table gives what is added to the stretch between
        // the anchors. For the margin case that is 400 - 20 = 380 wide, so from -190 to 190.
        rect.SetSize(c.size + (c.anchorMax - c.anchorMin) * vec2(400, 200));
        const auto check = [&](float stretched) {
            const auto corners = rect.WorldCorners();
            const vec2 middle(parent->WorldPosition()), scale(2 * stretched, 2);
            // Corner 0 is the lower left and corner 2 the upper right, both in pixels. The
            // parent's position is its middle, as its pivot is there.
            EXPECT_EQ(vec2(corners[0]), middle + c.worldMin * scale);
            EXPECT_EQ(vec2(corners[2]), middle + c.worldMax * scale);
        };
        check(1);
        // The position has to change along with the pivot for the corners to stay.
        rect.MovePivot({0.25f, 1}); // without moving
        check(1);
        // Set on the object, not on the Rect, and the corners must follow at once: 7 and 3 units
        // are 14 and 6 pixels.
        rect.Owner()->SetPosition(rect.Owner()->Position() + glm::vec3(7, 3, 0)); // from outside, as a game does
        EXPECT_EQ(vec2(rect.WorldCorners()[0]), vec2(parent->WorldPosition()) + (c.worldMin + vec2(7, 3)) * 2.0f);
    }
}

// The scale is the smaller of width / 540 and height / 960, and the canvas grows along the other
// side. For 1080 x 2400 that is the smaller of 2 and 2.5, so 2, and the canvas is 540 x 1200
// units.
TEST_F(Interface, TheCanvasShowsAllOfTheReferenceScreenOnAnyDisplay)
{
    const struct {
        glm::ivec2 pixels;
        vec2 units;
        float scale;
    } cases[] = {{{1080, 1920}, {540, 960}, 2}, {{1080, 2400}, {540, 1200}, 2}, {{960, 960}, {960, 960}, 1}};
    // With its anchors in the top right corner, a middle 10 units in and a size of 20 put its
    // upper right corner right on that of the display.
    SceneObject* const corner = Box("corner", canvas, {-10, -10}, {20, 20});
    Rect::Of(corner)->SetAnchors({1, 1}, {1, 1});
    for (const auto& c : cases) {
        Display::Get().Resize(c.pixels);
        Canvas::LayOutAll();
        EXPECT_EQ(Rect::Of(canvas)->Size(), c.units);
        EXPECT_EQ(canvas->Get<Canvas>()->ScaleFactor(), c.scale);
        EXPECT_EQ(vec2(Rect::Of(corner)->WorldCorners()[2]), vec2(c.pixels));
    }
}

// The first row by numbers: 40 + 60 + 40 and two gaps of 10 make 160, which starts at -80 when
// centred, so the middles are at -60, 0 and 60. The last grid has no set number of columns; in 150
// units two fit (110), three do not (160), so the third child begins a new row.
TEST_F(Interface, GroupsPutTheirChildrenSideBySide)
{
    const struct {
        LayoutGroup::Flow flow;
        int columns;
        float width;
        vec2 align, places[3]; // of children of 40 x 20, 60 x 20 and 40 x 30
    } cases[] = {
        {LayoutGroup::Flow::Row, 0, 200, {.5, .5}, {{-60, 0}, {0, 0}, {60, 0}}},
        {LayoutGroup::Flow::Row, 0, 200, {0, 1}, {{-80, 40}, {-20, 40}, {40, 35}}},
        {LayoutGroup::Flow::Column, 0, 200, {.5, 1}, {{0, 40}, {0, 10}, {0, -25}}},
        {LayoutGroup::Flow::Grid, 2, 200, {0, 1}, {{-80, 40}, {-20, 40}, {-80, 5}}},
        {LayoutGroup::Flow::Grid, 0, 150, {0, 1}, {{-55, 40}, {5, 40}, {-55, 5}}},
    };
    for (const auto& c : cases) {
        SceneObject* const box = Box("group", canvas, {0, 0}, {c.width, 100});
        SceneObject* const items[] = {Box("a", box, {0, 0}, {40, 20}), Box("b", box, {0, 0}, {60, 20}),
                                      Box("c", box, {0, 0}, {40, 30})};
        // An inactive child takes no room; with it, the places in the table would be wrong.
        Box("hidden", box, {0, 0}, {40, 40})->SetActive(false);
        auto& group = *box->Add<LayoutGroup>();
        Write(group, "m_flow", c.flow);
        Write(group, "m_columns", c.columns);
        Write(group, "m_spacing", vec2(10));
        Write(group, "m_align", c.align);
        Frame();
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(vec2(items[i]->Position()), c.places[i]) << static_cast<int>(c.flow) << " " << i;

        items[0]->SetPosition({5, 5, 0}); // a clip may move what stands
        Frame();
        // The group does not lay out anew in each frame, so the moved child stays until
        // RebuildBelow asks for it.
        EXPECT_EQ(vec2(items[0]->Position()), vec2(5, 5));
        LayoutGroup::RebuildBelow(*canvas);
        EXPECT_EQ(vec2(items[0]->Position()), c.places[0]);

        Write(group, "m_fitsWidth", true);
        Write(group, "m_fitsHeight", true);
        items[2]->SetActive(false);
        Frame();
        const bool isColumn = c.flow == LayoutGroup::Flow::Column;
        // Two children are left: side by side they take 40 + 10 + 60 by 20, one above the other 60
        // by 20 + 10 + 20.
        EXPECT_EQ(Rect::Of(box)->Size(), isColumn ? vec2(60, 50) : vec2(110, 20));
        box->DestroyNow();
    }
}

// The box below covers x from -50 to 50, the one above from -10 to 90. Between -10 and 50 both lie
// under the finger, and the later one wins.
TEST_F(Interface, AFingerPressesWhatLiesOnTop)
{
    Lines told;
    const auto listen = [&](SceneObject* object) { object->Add<Listener>()->told = &told; };
    SceneObject* const below = Box("below", canvas, {0, 0}, {100, 100});
    SceneObject* const above = Box("above", canvas, {40, 0}, {100, 100});
    Box("label", above, {0, 0}, {50, 50});
    listen(below);
    listen(above);

    Tap({-30, 0});
    EXPECT_EQ(Told(told), (Lines{"below down", "below up", "below click"}));
    Tap({40, 0}); // the label hands it on to whom it is on
    EXPECT_EQ(Told(told), (Lines{"above down", "above up", "above click"}));
    Touch(TouchPhase::Began, {40, 0});
    Touch(TouchPhase::Ended, {-30, 0});
    // Whoever got the press also gets the release, wherever the finger is by then. A click needs
    // the finger to be still on it, and a cancelled touch gives none.
    EXPECT_EQ(Told(told), (Lines{"above down", "above up"}));
    Touch(TouchPhase::Began, {40, 0});
    Touch(TouchPhase::Cancelled, {40, 0});
    EXPECT_EQ(Told(told), (Lines{"above down", "above up"}));

    // Each finger keeps its own pressed object, so the two sequences may overlap without mixing.
    Touch(TouchPhase::Began, {-30, 0}); // two fingers
    Touch(TouchPhase::Began, {60, 0}, 1);
    Touch(TouchPhase::Ended, {-30, 0});
    Touch(TouchPhase::Ended, {60, 0}, 1);
    EXPECT_EQ(Told(told), (Lines{"below down", "above down", "below up", "below click", "above up", "above click"}));

    // Turned by 45 degrees, the box reaches 70.7 units up from its middle but less far at the old
    // corners. So (40, 60) now hits, while (80, 45), inside the upright box, misses.
    above->SetEulerAngles({0, 0, 45}); // its corners now point up and down
    Tap({40, 60});
    Tap({80, 45});
    EXPECT_EQ(Told(told), (Lines{"above down", "above up", "above click"}));
    above->SetEulerAngles({0, 0, 0});

    auto& group = *above->Add<CanvasGroup>();
    // The label below the group lets the finger through as well, so the press lands on the lower
    // box.
    group.SetBlocksPointer(false);
    Tap({40, 0});
    EXPECT_EQ(Told(told), (Lines{"below down", "below up", "below click"}));
    group.SetBlocksPointer(true);

    SceneObject* const top = SceneObject::Create("top");
    Write(*top->Add<Canvas>(), "m_order", 1);
    // Put together while inactive, so that order, mask and contents are in place when it appears.
    top->SetActive(false);
    Box("window", top, {40, 0}, {200, 200})->Add<Mask>();
    // It covers x from 90 to 190, and the window's mask ends at 140: 130 hits it, 150 hits
    // nothing.
    listen(Box("far", top->Children()[0], {100, 0}, {100, 100})); // half of it is cut off
    top->SetActive(true);
    Tap({130, 0});
    EXPECT_EQ(Told(told), (Lines{"far down", "far up", "far click"}));
    Tap({150, 0});
    Tap({40, 0});
    // The tap at 40 lands on the window, which has no listener. It still hides the boxes behind it
    // and counts as being over the interface.
    EXPECT_EQ(Told(told), Lines{});
    EXPECT_TRUE(Pointers::IsOverInterface());
    Touch(TouchPhase::Began, {200, 0});
    EXPECT_FALSE(Pointers::IsOverInterface());
}

TEST_F(Interface, FingersReachPaperInTheRoom)
{
    // At 90 degrees, half the height of the picture at a distance of 1 is also 1. So one metre on
    // the sheet is 480 canvas units, and the box covers 0 to 240 both ways.
    SceneObject::Create("eye")->Add<Camera>()->SetFieldOfView(90);
    SceneObject* const sheet = SceneObject::Create("sheet", SceneObject::Create("hand"));
    sheet->SetActive(false);
    Write(*sheet->Add<Canvas>(), "m_isInRoom", true);
    sheet->Add<Rect>()->SetSize({100, 100});
    SceneObject* const box = Box("box", sheet, {25, 25}, {50, 50}); // the upper right quarter
    sheet->SetActive(true);
    sheet->SetScale(0.01f); // one metre
    sheet->Parent()->SetPosition({0, 0, 1}); // so far away, a metre is half the height of the screen
    // Turns units into pixels as Touch does, but asks the canvases directly, without a frame.
    const auto touched = [](vec2 at) { return Canvas::ObjectAt((at + vec2(270, 480)) * 2.0f); };

    EXPECT_EQ(touched({100, 100}), box);
    // The sheet reaches this far, but it has no panel of its own to hit.
    EXPECT_EQ(touched({-100, 100}), nullptr);
    // 96 and 48 units are 0.2 and 0.1 metres, so 20 and 10 on the sheet. The result counts from
    // the middle of the box at (25, 25).
    const vec2 local = Canvas::ToLocal(*Rect::Of(box), vec2(270 + 96, 480 + 48) * 2.0f);
    EXPECT_NEAR(local.x, 20 - 25, 1e-3);
    EXPECT_NEAR(local.y, 10 - 25, 1e-3);

    sheet->SetEulerAngles({0, 0, 90}); // now the upper left quarter
    EXPECT_EQ(touched({-100, 100}), box);
    sheet->SetEulerAngles({0, 180, 0}); // from behind
    // Turned round, the box does lie under this point, but a sheet is touched only from its front.
    EXPECT_EQ(touched({-100, 100}), nullptr);
    Box("cover", canvas, {0, 0}, {540, 960}); // the screen lies over the room
    sheet->SetEulerAngles({0, 0, 0});
    EXPECT_EQ(touched({100, 100})->Name(), "cover");
}

TEST_F(Interface, ADragGoesToWhoeverWantsItAndTakesTheClick)
{
    Lines told;
    SceneObject* const list = Box("list", canvas, {0, 0}, {200, 200});
    list->Add<DragListener>()->told = &told;
    list->Add<DragListener>()->told = &told; // every component hears it
    SceneObject* const item = Box("item", list, {0, 0}, {50, 50});
    auto* const listener = item->Add<Listener>();
    listener->told = &told;

    // Nine units are 18 pixels, too little to begin a drag, so the press still ends as a click.
    Touch(TouchPhase::Began, {0, 0});
    Touch(TouchPhase::Moved, {0, 9}); // a trembling finger
    Touch(TouchPhase::Ended, {0, 9});
    EXPECT_EQ(Told(told), (Lines{"item down", "item up", "item click"}));

    std::vector<vec2> path;
    // Overwritten by each event, so in the end it holds the path of the last one, told when the
    // drag ended.
    list->Get<Listener>()->during = [&](const std::string&, PointerEvent& event) { path = event.path; };
    Touch(TouchPhase::Began, {0, 0});
    Input::Report({0, TouchPhase::Moved, {550, 970}}); // between two frames
    Touch(TouchPhase::Moved, {0, 20});
    Touch(TouchPhase::Moved, {0, 0});
    Touch(TouchPhase::Ended, {0, 0});
    // In pixels, from the first touch on, with the point that no frame ended on. The release at
    // the place of the last move adds no second point.
    EXPECT_EQ(path, (std::vector<vec2>{{540, 960}, {550, 970}, {540, 1000}, {540, 960}}));
    // The item is released as soon as the drag begins and gets no click, although the finger comes
    // back to it. The two moves reach both components of the list, which makes four drags.
    EXPECT_EQ(Told(told),
              (Lines{"item down", "item up", "list begin", "list begin", "list drag", "list drag", "list drag",
                     "list drag", "list end", "list end"}));

    // One that takes drags itself still gets the click, unless it says no.
    for (const bool refuses : {false, true}) {
        list->Get<Listener>()->during = [&](const std::string& what, PointerEvent& event) {
            if (what == "drag")
                event.isEligibleForClick = !refuses;
        };
        // On the list but beside the item, so the list is both pressed and dragged. Its two
        // components give two clicks, and one of them refusing is enough to take both away.
        Touch(TouchPhase::Began, {90, 0});
        Touch(TouchPhase::Moved, {70, 0});
        Touch(TouchPhase::Ended, {70, 0});
        EXPECT_EQ(std::ranges::count(Told(told), "list click"), refuses ? 0 : 2);
    }
}

TEST_F(Interface, AButtonMayEndItsOwnLifeInItsClick)
{
    using End = void (SceneObject::*)();
    // The empty pointer stands for the third way to go, being switched off.
    for (const End end : {&SceneObject::Destroy, &SceneObject::DestroyNow, End()}) {
        SceneObject* const box = Box("box", canvas, {0, 0}, {100, 100});
        Lines told;
        // Added before the listener, so the button hears the click first and the listener is the
        // one that may miss it.
        auto& button = *box->Add<Button>();
        box->Add<Listener>()->told = &told;
        int clicks = 0;
        button.OnClicked += Callback<>([&] {
            ++clicks;
            end ? (box->*end)() : box->SetActive(false);
        });
        Tap({0, 0});
        Tap({0, 0});
        // The second tap must find nothing there and must not reach for the object that is gone.
        EXPECT_EQ(clicks, 1);
        const bool livesToTheEndOfTheFrame = end == &SceneObject::Destroy;
        // Down and up were told in any case. The click gets to the listener only if the object
        // lives on until the frame is over.
        EXPECT_EQ(told.size(), livesToTheEndOfTheFrame ? 3u : 2u);
    }
}

TEST_F(Interface, ButtonsAnswerOnlyWhileInteractable)
{
    SceneObject* const outer = Box("outer", canvas, {0, 0}, {300, 300});
    SceneObject* const inner = Box("inner", outer, {0, 0}, {200, 200});
    SceneObject* const box = Box("box", inner, {0, 0}, {100, 100});
    auto &outerGroup = *outer->Add<CanvasGroup>(), &innerGroup = *inner->Add<CanvasGroup>();
    auto& button = *box->Add<Button>();
    int clicks = 0;
    button.OnClicked += Callback<>([&] { ++clicks; });
    // One bit each for the button, the inner and the outer group, so the eight rounds cover all
    // combinations. For example, 5 switches off the button and the outer group, and one bit is
    // enough to stop the clicks.
    for (int off = 0; off < 8; ++off) {
        button.SetInteractable(!(off & 1));
        innerGroup.SetInteractable(!(off & 2));
        outerGroup.SetInteractable(!(off & 4));
        clicks = 0;
        Tap({0, 0});
        Tap({0, 0}); // two fast taps are two clicks
        EXPECT_EQ(clicks, off ? 0 : 2);
        EXPECT_EQ(Pointers::Selected(), off ? nullptr : box);
    }
    outerGroup.SetInteractable(true);
    innerGroup.SetInteractable(true);
    button.SetInteractable(true);
    Tap({0, 0});
    // This lies on the outer box only; a press that meets no control clears the selection.
    Tap({130, 0}); // no control there
    EXPECT_EQ(Pointers::Selected(), nullptr);

    auto& toggle = *Box("toggle", canvas, {200, 300}, {50, 50})->Add<Toggle>();
    std::vector<bool> states;
    toggle.OnChanged += Callback<bool>([&](bool on) { states.push_back(on); });
    Tap({200, 300});
    Tap({200, 300});
    EXPECT_EQ(states, (std::vector{true, false}));
}

// The label is moved with the face of its parent, so its height shows how far the face has gone
// down. A lip of 8 goes down by 6.
TEST_F(Interface, APressedFaceGoesDownAndSwingsBack)
{
    SceneObject* const box = Box("box", canvas, {0, 0}, {100, 100});
    SceneObject* const label = Box("label", box, {0, 0}, {50, 50});
    Write(*box->Get<Panel>(), "m_lip", 8.0f);
    box->Add<Button>();
    Touch(TouchPhase::Began, {0, 0});
    for (int i = 0; i < 4; ++i)
        Frame();
    EXPECT_EQ(label->Position().y, -6); // two are left
    Touch(TouchPhase::Moved, {300, 0}); // off the button
    // Starts at the lowest point, so the maximum shows the swing beyond the place of rest, which
    // must come before the face settles at exactly 0.
    float highest = -6;
    for (int i = 0; i < 20; ++i) {
        Frame();
        highest = std::max(highest, label->Position().y);
    }
    EXPECT_GT(highest, 0.3f);
    EXPECT_EQ(label->Position().y, 0);
    // The finger has been down all the time; coming back presses the button again without a new
    // touch.
    Touch(TouchPhase::Moved, {0, 0}); // and on it again
    for (int i = 0; i < 4; ++i)
        Frame();
    EXPECT_EQ(label->Position().y, -6);
}

TEST_F(Interface, AListScrollsRunsOnAndStaysWithinItsEnds)
{
    SceneObject* const window = Box("window", canvas, {0, 0}, {200, 200});
    SceneObject* const content = Box("content", window, {0, 0}, {200, 1000});
    auto& view = *window->Add<ScrollView>();
    Write(view, "m_content", Ref<Rect>(Rect::Of(content)));
    std::vector<float> told;
    view.OnScrolled += Callback<vec2>([&](vec2 position) { told.push_back(position.y); });
    // The upper edge of the content. It runs from 100, level with the top of the window, to 900,
    // where the lower edge reaches the window's bottom at -100.
    const auto top = [&] { return content->Position().y + 500; };

    view.SetNormalisedPosition({0, 1});
    Frame();
    EXPECT_EQ(top(), 100);
    EXPECT_EQ(view.NormalisedPosition().y, 1);
    view.SetNormalisedPosition({0, 0});
    EXPECT_EQ(top(), 900);
    view.SetNormalisedPosition({0, 1});
    Frame();
    told.clear();

    Touch(TouchPhase::Began, {0, -50});
    // Five moves of 20 units. The content follows all 100 of them, from 100 to 200, with nothing
    // lost before the drag begins.
    for (int y = -30; y <= 50; y += 20)
        Touch(TouchPhase::Moved, {40, static_cast<float>(y)});
    EXPECT_EQ(top(), 200); // under the finger, and not sideways
    EXPECT_EQ(content->Position().x, 0);
    Touch(TouchPhase::Ended, {40, 50});
    for (int i = 0; i < 300; ++i)
        Frame();
    EXPECT_GT(top(), 300);
    EXPECT_LT(top(), 900);
    // The position goes from 1 at the top towards 0, so falling numbers mean that the list never
    // turned back, neither in the drag nor after it.
    EXPECT_TRUE(std::ranges::is_sorted(told, std::greater()));
    told.clear();
    Frame();
    EXPECT_TRUE(told.empty()); // at rest

    view.SetNormalisedPosition({0, 1});
    Touch(TouchPhase::Began, {0, 50});
    Touch(TouchPhase::Moved, {0, -50});
    // While held, the content may be pulled beyond its end; after the release it has to come back
    // to it.
    EXPECT_LT(top(), 100);
    Touch(TouchPhase::Ended, {0, -50});
    for (int i = 0; i < 100; ++i)
        Frame();
    EXPECT_FLOAT_EQ(top(), 100);
}

TEST_F(Interface, EveryButtonOfTheHomeScreenCanBePressedOnAnyDisplay)
{
    // The template names its components, so they have to be listed before it is loaded.
    ListAllComponents();
    TextManager texts{"en"};
    Riredara::Localisation.Initialise(texts);
    for (const glm::ivec2 pixels : {glm::ivec2(540, 960), {1080, 2400}, {1200, 1600}, {360, 640}, {960, 540}}) {
        Display::Get().Resize(pixels);
        SceneObject* const screen = Template::Load("Prefabs/Screens/HomeScreen")->Instantiate(canvas);
        screen->Get<Screen>()->SetEnabled(false); // there is no day that it could ask
        Pass(1); // everything has appeared
        int count = 0;
        screen->ForEachInChildren<Button>(false, [&](const Button& button) {
            ++count;
            for (const glm::vec3& corner : Rect::Of(button.Owner())->WorldCorners()) {
                EXPECT_TRUE(corner.x >= 0 && corner.x <= static_cast<float>(pixels.x)) << button.Owner()->Path();
                EXPECT_TRUE(corner.y >= 0 && corner.y <= static_cast<float>(pixels.y)) << button.Owner()->Path();
                // A twentieth of the way from the corner to the button's position, since a point
                // right on the edge could fall to either side.
                const glm::vec3 within = glm::mix(corner, button.Owner()->WorldPosition(), 0.05f);
                const SceneObject* const hit = Canvas::ObjectAt(within);
                // The hit may be a label or picture on the button, so the search goes up to the
                // button that holds it.
                EXPECT_EQ(hit ? hit->GetInParents<Button>() : nullptr, &button) << button.Owner()->Path();
            }
        });
        // Without this, a screen with no buttons found would pass the loop unchecked.
        EXPECT_EQ(count, 7);
        screen->DestroyNow();
    }
    Riredara::Clear();
}

TEST_F(Interface, OfTwoButtonsThatTwoFingersPressTogetherTheFirstCounts)
{
    std::string pressed;
    // The place is captured by value because the loop variable is gone when the click comes.
    for (const float x : {-100.0f, 100.0f})
        Box("button", canvas, {x, 0}, {80, 80})->Add<Button>()->OnClicked +=
            [&pressed, x] { pressed += x < 0 ? "left " : "right "; };
    const auto press = [](TouchPhase phase, std::initializer_list<float> places) {
        // The place in the list gives the number of the finger. All reports go in before the one
        // frame, so both fingers arrive together and only their order tells them apart.
        for (int finger = 0; const float x : places)
            Input::Report({finger++, phase, (vec2(x, 0) + vec2(270, 480)) * 2.0f});
        Frame();
    };
    press(TouchPhase::Began, {100, -100});
    press(TouchPhase::Ended, {100, -100});
    EXPECT_EQ(pressed, "right ");
    // The button that lost is not left blocked: a tap of its own counts.
    Tap({-100, 0});
    EXPECT_EQ(pressed, "right left ");
}
