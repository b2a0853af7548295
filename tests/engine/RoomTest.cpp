/*
 * Checks the room's cameras and shapes, first by calculation and then by drawing. Tests on Room
 * need no window: they compare positions, bounds and camera values. Those on RoomPicture draw a
 * frame, read the screen back and compare the colour at the pixel where a place of the room is
 * seen. Moving cameras are tested by letting time pass between shots. The fixture's camera stands
 * at z = 5 and looks along -Z, so a greater z is nearer to it and +X is on the left.
 */
#include "engine/ComponentTypes.h"
#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/CameraDirector.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/PaintLayer.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "tests/Pass.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

namespace {

// The world is a member, so it exists before the constructor creates objects in it. The camera is
// a plain pointer to a component of that world and is not freed here.
class Room : public testing::Test {
protected:
    Room()
    {
        // The display is shared by the whole program and one test resizes it, so each test starts
        // by setting the size again.
        Display::Get().Resize(Display::ReferenceSize);
        camera = SceneObject::Create("camera")->Add<Camera>();
        camera->Owner()->SetPosition({0, 0, 5});
        camera->Owner()->SetEulerAngles({0, 180, 0}); // at figures that look along +Z
    }

    SceneObject* Place(ShapePiece piece, glm::vec3 position)
    {
        // Replaces whatever the caller put into the piece. The tests compare plain colours and
        // rely on each shape being made alike.
        piece.shines = true;
        SceneObject* const object = SceneObject::Create("shape");
        object->SetPosition(position);
        object->Add<Shape>()->SetPieces({std::move(piece)});
        return object;
    }

    World world;
    Camera* camera;
};

// The order of the members matters. The window is made before the renderer and the painter, and
// they are destroyed before it, so it is there as long as they are.
class RoomPicture : public Room {
protected:
    // What is on the screen where a place of the room is.
    Colour Look(const glm::vec3& place, bool withInterface = false)
    {
        // The room comes first, then the interface on top of it, and only then is the screen read
        // back. Each call draws a new frame, so a change made just before it must already show.
        room.Draw(*camera, painter);
        room.Show();
        if (withInterface) {
            Canvas::LayOutAll();
            Canvas::PaintScreen(painter);
            painter.Draw(Display::Get().size);
        }
        const Picture picture = RenderTarget::Read(Display::Get().size);
        const glm::ivec2 at(camera->WorldToScreen(place));
        // Screen places count from the bottom, the rows of the picture from the top, with four
        // bytes a pixel. The middle (270, 480) is in row 959 - 480 = 479 and starts at byte (479 *
        // 540 + 270) * 4 = 1035720. This holds for the reference size of 540 by 960 only, and the
        // place must be on the screen.
        const auto* const pixel = &picture.pixels[static_cast<std::size_t>((959 - at.y) * 540 + at.x) * 4];
        return Colour(static_cast<std::uint32_t>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]));
    }

    // With channels from 0 to 1, a single channel may be off by about 7 steps of 255, which leaves
    // room for rounding.
    static bool IsAbout(const Colour& a, const Colour& b) { return glm::distance(a.Vector(), b.Vector()) < 0.03f; }

    const Window window{"test", true};
    RoomRenderer room{{1, 4}};
    FlatPainter painter;
};

} // namespace

TEST_F(Room, ACameraConvertsBetweenWorldAndScreen)
{
    camera->SetViewport({0, 0.25f, 1, 0.5f});
    camera->Owner()->SetEulerAngles({10, 170, 5});
    // The viewport takes half of the 960 rows, hence 480.
    EXPECT_FLOAT_EQ(camera->Aspect(), 540.0f / 480);
    const glm::vec3 point(0.3f, 0.4f, -1);
    EXPECT_LT(glm::distance(camera->ViewportToWorld(camera->WorldToViewport(point)), point), 1e-4f);
    const glm::vec3 onScreen = camera->WorldToScreen(point);
    EXPECT_LT(glm::distance(camera->ScreenToWorld(onScreen), point), 1e-4f);
    const Ray ray = camera->ScreenToRay(glm::vec2(onScreen));
    // The distance to the point leads back to the point only if the direction of the ray has
    // length 1.
    EXPECT_LT(glm::distance(ray.At(glm::distance(ray.origin, point)), point), 1e-3f);

    const glm::vec3 ahead = camera->Owner()->WorldPosition() + camera->Owner()->Forward() * 3.0f;
    // Straight ahead is the middle of the viewport: it begins at 0.25 * 960 = 240 and is 480 high,
    // so its middle is at 480. The third value is the depth in front of the camera.
    EXPECT_LT(glm::distance(camera->WorldToScreen(ahead), glm::vec3(270, 480, 3)), 1e-2f);
    EXPECT_LT(camera->WorldToViewport(camera->Owner()->WorldPosition() - camera->Owner()->Forward()).z, 0);
}

TEST_F(Room, ACameraSeesTheWholeReferencePictureOnAnyScreen)
{
    // Depth 5 is the plane z = 0. The corners are fixed in the world while the display has its
    // reference size, and then looked up again on other screens.
    const glm::vec3 corners[] = {camera->ViewportToWorld({0, 0, 5}), camera->ViewportToWorld({1, 1, 5})};
    for (const glm::ivec2 size : {glm::ivec2(540, 1200), glm::ivec2(1920, 1080), glm::ivec2(180, 320)}) {
        Display::Get().Resize(size);
        const glm::vec2 low(camera->WorldToScreen(corners[0])), high(camera->WorldToScreen(corners[1]));
        EXPECT_NEAR((high.x - low.x) / (high.y - low.y), 0.5625f, 1e-3f);
        // One side fits exactly and the other has room to spare. On 1920 by 1080 the picture is
        // 607.5 wide and goes from x = 656.25 to 1263.75, while y starts at 0. The next check
        // shows that the spare room is the same on both sides.
        EXPECT_NEAR(std::min(low.x, low.y), 0, 0.1f);
        EXPECT_LT(glm::distance(low + high, glm::vec2(size)), 0.1f);
    }
}

TEST_F(RoomPicture, ACrowdIsSeenInItsFirstFrame)
{
    constexpr int Many = 1000; // two such crowds are more than the graphics card can place
    const Colour red(0xF2555A);
    std::vector<SceneObject*> crowd;
    for (int i = 0; i < Many; ++i)
        crowd.push_back(Place({.colour = "#3FA9F5"}, {0, 0, -1}));
    // Draws the first crowd, so that the second one arrives when a frame has already been prepared
    // for as many shapes.
    Look({0, 0, 0});
    for (SceneObject* const one : crowd)
        one->SetActive(false);
    for (int i = 0; i < Many; ++i)
        Place({.colour = "#3FA9F5"}, {0, 0, -1});
    // Comes last and stands in front of the crowd. It would be missing if shapes beyond the
    // earlier number had to wait for another frame.
    Place({.colour = "#F2555A", .size = glm::vec3(1)}, {0, 0, 0});
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}), red));
}

TEST_F(RoomPicture, ShowsShapesWhereTheCameraSeesThem)
{
    const Colour red(0xF2555A), blue(0x3FA9F5), green(0x3DBE6C);

    // Its right is the left of the picture.
    SceneObject* const ball = Place({.colour = "#F2555A", .size = glm::vec3(0.4f)}, {0.5f, 0, 0});
    EXPECT_LT(camera->WorldToScreen({0.5f, 0, 0}).x, 270);
    EXPECT_TRUE(IsAbout(Look({0.5f, 0, 0}), red));

    // What is nearer hides it, inside out or not.
    SceneObject* const box =
        Place({.kind = ShapeKind::Box, .colour = "#3FA9F5", .size = glm::vec3(0.4f)}, {0.5f, 0, 1});
    // A negative scale on one axis turns round the order of each triangle's corners, which is what
    // usually tells front from back.
    box->SetScale({-1, 1, 1});
    // The line of sight through this place reaches z = 0 at x = 0.5 / 4 * 5 = 0.625. The ball goes
    // from 0.3 to 0.7 there, so without the box one would see red.
    EXPECT_TRUE(IsAbout(Look({0.5f, 0, 1}), blue));

    // What moves, changes or goes is seen at once.
    box->SetPosition({-0.5f, 0, 0});
    EXPECT_TRUE(IsAbout(Look({-0.5f, 0, 0}), blue));
    EXPECT_TRUE(IsAbout(Look({0.5f, 0, 0}), red));
    camera->SetHaze(5.1f, 0.5f); // just behind the ball
    EXPECT_TRUE(IsAbout(Look({0.5f, 0, 0}), red));
    camera->SetHaze(2.4f, 0.5f);
    // The blue part of the ball's colour is 0x5A, about 0.35, and has to rise above 0.55.
    EXPECT_GT(Look({0.5f, 0, 0}).b, red.b + 0.2f); // grows pale
    // Without haze again, so that the highlight can be compared as a plain colour.
    camera->SetHaze(2.4f, 0);
    ball->Get<Shape>()->SetHighlight(green, 1);
    EXPECT_TRUE(IsAbout(Look({0.5f, 0, 0}), green));
    ball->SetActive(false);
    EXPECT_TRUE(IsAbout(Look({0.5f, 0, 0}), camera->Background()));
    EXPECT_TRUE(IsAbout(Look({-0.5f, 0, 0}), blue));
}

TEST_F(RoomPicture, PaintCoversAPictureAndCanBeCompared)
{
    const Colour blue(0x3FA9F5), clear(0, 0, 0, 0);
    SceneObject* const board =
        Place({.kind = ShapeKind::Sheet, .size = glm::vec3(1), .picture = {"Artwork/Blackboard"}}, {0, 0, 0});
    auto* const paint = board->Add<PaintLayer>();
    // The board is 1 wide around the origin and is seen with +X on the left, so a place has the
    // paint coordinates (0.5 - x, 0.5 + y). "inside" is at (0.3, 0.7) on the stroke below,
    // "beside" at (0.7, 0.7) past its end and "below" at (0.3, 0.3).
    const glm::vec3 inside(0.2f, 0.2f, 0), beside(-0.2f, 0.2f, 0), below(0.2f, -0.2f, 0);
    const Colour wasInside = Look(inside), wasBeside = Look(beside), wasBelow = Look(below);

    paint->Fill(blue);
    const Picture covered = paint->Pixels();
    // Reads the paint anew at each call, so it tells the state after the latest stroke.
    const auto share = [&] { return Likeness(paint->Pixels(), covered); };
    EXPECT_EQ(share(), 1);
    paint->Fill(clear);
    EXPECT_EQ(share(), 0);
    paint->Stroke({0.2f, 0.7f}, {0.5f, 0.7f}, 0.1f, blue); // seen from the front, from the left
    // The stroke is a rectangle 0.3 long and twice 0.1 wide, with half a disc at each end: 0.06 +
    // 3.14 * 0.1 * 0.1 = 0.0914 of the board.
    EXPECT_NEAR(share(), 0.3f * 0.2f + 0.0314f, 0.005f);
    EXPECT_TRUE(IsAbout(Look(inside), blue));
    EXPECT_TRUE(IsAbout(Look(beside), wasBeside));
    EXPECT_TRUE(IsAbout(Look(below), wasBelow));

    paint->Stroke({0.8f, 0.3f}, {2, 0.3f}, 0.05f, blue); // off the edge
    // A little wider than the blue stroke, so that no rim of it stays. The stroke at the lower
    // right is out of reach and is still there below.
    paint->Stroke({0.2f, 0.7f}, {0.5f, 0.7f}, 0.12f, clear);
    EXPECT_TRUE(IsAbout(Look(inside), wasInside));
    EXPECT_TRUE(IsAbout(Look({-0.4f, -0.2f, 0}), blue));
    EXPECT_EQ(Likeness(paint->Pixels(), Picture({8, 8})), 0);
}

TEST_F(RoomPicture, ASecondCameraSeesItsLayersAloneAndTheInterfaceShowsIt)
{
    // Comes before the template, whose text names its component by type.
    ListEngineComponents();
    const Colour red(0xF2555A), blue(0x3FA9F5);
    // Its front is at z = 0.4 and that of the bone at 0.15, so the bone is wholly behind it.
    SceneObject* const skin = Place({.colour = "#F2555A", .size = glm::vec3(0.4f)}, {0, 0, 0.2f});
    SceneObject* const bone = Place({.colour = "#3FA9F5", .size = glm::vec3(0.3f)}, {0, 0, 0});
    bone->SetLayer(Layers::Number("Unseen"));
    SceneObject* const eye = Template::FromText(R"({ "name": "eye", "position": [0, 0, 3], "rotation": [0, 180, 0],
        "components": [{ "type": "Camera", "m_layers": ["Unseen"], "m_pictureSize": [100, 200] }] })",
                                                "eye")
                                 ->Instantiate();
    // A second camera does not take the place of the first.
    EXPECT_EQ(Camera::Main(), camera);
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}), red));

    const RenderTarget& picture = *eye->Get<Camera>()->Picture();
    EXPECT_EQ(picture.Size(), glm::ivec2(100, 200));
    SceneObject* const screen = SceneObject::Create("screen");
    screen->Add<Canvas>();
    auto* const image = SceneObject::Create("x-ray", screen)->Add<RawImage>();
    image->SetCamera(eye->Get<Camera>());
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}, true), blue));

    bone->SetLayer(Layers::Number("Default"));
    skin->SetLayer(Layers::Number("Unseen"));
    // This shows that the first camera leaves out the layer "Unseen": the skin is still nearer and
    // would otherwise hide the bone.
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}), blue));
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}, true), red));
    eye->DestroyNow();
    // The image outlives the camera it shows. With the camera gone it covers nothing, and the blue
    // bone of the room is seen again.
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}, true), blue));
}

TEST_F(RoomPicture, ACoatCoversAllThatIsBelowItUntilItIsTakenOff)
{
    const Colour red(0xF2555A), blue(0x3FA9F5);
    SceneObject* const figure = SceneObject::Create("figure");
    auto* const coat = figure->Add<Coat>();
    coat->SetEnabled(false);
    coat->SetMaterial({.colour = blue, .kind = Material::Kind::Shining});
    SceneObject* const arm = Place({.colour = "#F2555A", .size = glm::vec3(0.4f)}, {0, 0, 0});
    arm->SetParent(figure);
    // Going and coming back below a coat that is off must not put it on.
    arm->SetActive(false);
    arm->SetActive(true);
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}), red));
    coat->SetEnabled(true);
    EXPECT_TRUE(IsAbout(Look({0, 0, 0}), blue));

    // One looks through the middle of glass, and sees its edge.
    Place({.colour = "#F2555A", .size = {4, 4, 0.1f}}, {0, 0, -1});
    coat->SetMaterial({.colour = blue, .kind = Material::Kind::Glass});
    EXPECT_LT(glm::distance(Look({0, 0, 0}).Vector(), red.Vector()), 0.2f);
    // The ball ends at 0.2, so this is just inside its edge, where the glass shows more of its own
    // colour. The bounds are wide, as both colours mix.
    EXPECT_LT(glm::distance(Look({0.19f, 0, 0}).Vector(), blue.Vector()), 0.5f);
    coat->SetEnabled(false);
    EXPECT_TRUE(IsAbout(Look({0.19f, 0, 0}), red));
}

TEST_F(RoomPicture, AnOutlineGoesAroundAllThatIsBelowIt)
{
    const Colour red(0xF2555A), blue(0x3FA9F5), green(0x3DBE6C);
    const auto box = [&](const char* colour, glm::vec3 size, glm::vec3 at) {
        return Place({.kind = ShapeKind::Box, .colour = colour, .size = size, .radius = 0}, at);
    };
    SceneObject* const thing = box("#F2555A", glm::vec3(0.5f), {0, 0, 0});
    // Touches the first box at x = 0.25. Both have the same colour and count as one thing, so no
    // line may run between them.
    box("#F2555A", glm::vec3(0.5f), {0.5f, 0, 0})->SetParent(thing);
    box("#3FA9F5", {2, 1, 0.1f}, {0, -0.6f, 1}); // hides its lower part
    auto* const outline = thing->Add<MeshOutline>();
    outline->SetOutlineWidth(12);
    outline->SetOutlineColor(green);

    using Mode = MeshOutline::Mode;
    const Colour none = camera->Background();
    // The places looked at below: "edge" is just above the thing in the open, "hiddenEdge" just
    // below it behind the blue box, and "hiddenMiddle" on the thing itself behind that box. Blue
    // there means that nothing shines through the box.
    const struct {
        Mode mode;
        Colour edge, hiddenEdge, hiddenMiddle;
    } cases[] = {{Mode::OutlineAll, green, green, blue},
                 {Mode::OutlineVisible, green, blue, blue},
                 {Mode::OutlineHidden, none, green, blue},
                 {Mode::OutlineAndSilhouette, green, green, green},
                 {Mode::SilhouetteOnly, none, blue, green}};
    for (const auto& [mode, edge, hiddenEdge, hiddenMiddle] : cases) {
        SCOPED_TRACE(static_cast<int>(mode));
        outline->SetOutlineMode(mode);
        // The box ends at y = 0.25 and its front is at z = 0.25, so 0.265 is off the box but
        // within the outline.
        EXPECT_TRUE(IsAbout(Look({0, 0.265f, 0.25f}), edge));
        EXPECT_TRUE(IsAbout(Look({0.25f, 0.2f, 0.25f}), red)); // where its two parts meet
        EXPECT_TRUE(IsAbout(Look({0, -0.265f, 0.25f}), hiddenEdge));
        EXPECT_TRUE(IsAbout(Look({0.1f, -0.2f, 0.25f}), hiddenMiddle));
    }
    outline->SetEnabled(false);
    EXPECT_TRUE(IsAbout(Look({0, 0.265f, 0.25f}), none));
}

TEST_F(Room, ABentLimbIsInOnePiece)
{
    SceneObject* const arm = SceneObject::Create("arm");
    SceneObject* const forearm = SceneObject::Create("forearm", arm);
    forearm->SetPosition({0, -1, 0});
    auto* const shape = arm->Add<Shape>();
    shape->SetBones({forearm});
    // The fourth number of a point is the radius. Bone 0 is the arm itself and bone 1 the forearm,
    // so the lower end follows the forearm. Points are given as seen from the arm: the end at -2
    // with radius 0.1 reaches down to -2.1.
    shape->SetPieces({{.kind = ShapeKind::Tube, .points = {{0, 0, 0, 0.1f}, {0, -2, 0, 0.1f}}, .bones = {0, 1}}});
    EXPECT_NEAR(shape->WorldBounds().min.y, -2.1f, 0.01f);
    forearm->SetEulerAngles({-90, 0, 0}); // forwards
    // The forearm turns around the elbow at y = -1, so the end that was 1 below it is now 1 in
    // front, plus the radius.
    EXPECT_NEAR(shape->WorldBounds().max.z, 1.1f, 0.01f);
    arm->SetPosition({3, 0, 0});
    EXPECT_NEAR(shape->WorldBounds().Center().x, 3, 0.01f);
    const glm::vec4 elbow(0, -1, 0, 1); // is where both parts have it
    EXPECT_LT(glm::distance(shape->PartMatrix(0) * elbow, shape->PartMatrix(1) * elbow), 1e-4f);
}

TEST_F(Room, TheCameraGoesFromShotToShot)
{
    Time::Reset(true);
    SceneObject* const eye = camera->Owner();
    eye->Add<CameraDirector>();
    const auto add = [](float x, float fieldOfView) {
        auto* const shot = SceneObject::Create("shot")->Add<VirtualCamera>();
        shot->Owner()->SetPosition({x, 0, 0});
        shot->SetFieldOfView(fieldOfView);
        return shot;
    };
    VirtualCamera* const near = add(0, 20);
    Pass(1 / 60.0);
    EXPECT_EQ(eye->WorldPosition().x, 0); // the first one at once
    EXPECT_EQ(camera->FieldOfView(), 20);

    VirtualCamera* const far = add(10, 40); // of equals the later one
    // Half a second brings the camera half of the way in place and in angle, so a whole change
    // takes about one second.
    Pass(0.5 + 1 / 60.0);
    EXPECT_NEAR(eye->WorldPosition().x, 5, 0.1);
    EXPECT_NEAR(camera->FieldOfView(), 30, 0.2);
    near->SetPriority(11); // turns round where it is
    Pass(1 / 60.0);
    EXPECT_NEAR(eye->WorldPosition().x, 5, 0.1);
    Pass(1);
    EXPECT_EQ(eye->WorldPosition().x, 0);
    // A shot that moves while it is being shown is followed at once, without a new transition.
    near->Owner()->SetPosition({0, 3, 0});
    Pass(1 / 60.0);
    EXPECT_EQ(eye->WorldPosition().y, 3);

    near->SetEnabled(false);
    Pass(1.1);
    EXPECT_EQ(eye->WorldPosition().x, 10);
    far->Owner()->SetActive(false);
    Pass(1 / 60.0);
    // With no shot left the camera stays where it was.
    EXPECT_EQ(eye->WorldPosition().x, 10);
    // Turned 170 degrees from the shots before. After a single frame a gliding camera would still
    // be near 10, so this has to be a cut.
    add(-5, 40)->Owner()->SetEulerAngles({0, 170, 0}); // nobody wants to be swung round
    Pass(1 / 60.0);
    EXPECT_EQ(eye->WorldPosition().x, -5);
}

TEST_F(Room, WhomTheCameraComesCloseToIsClearAllTheWay)
{
    ListEngineComponents();
    camera->Owner()->Add<CameraDirector>();
    SceneObject::Create("Wide")->Add<VirtualCamera>();
    Pass(1 / 60.0);
    // The shot stands at z = 6 and is sharp for 2 more, so things are clear up to z = 8.
    SceneObject* const close = Template::FromText(R"({"name": "Close", "position": [0, 0, 6], "components": [
        {"type": "VirtualCamera", "m_focus": 2, "m_haze": 0.3}]})")
                                   ->Instantiate();
    // Both shots look along +Z, so the camera's z plus its focus is where the haze begins. On the
    // way the camera moves and the focus has to change against it, or the person would turn pale
    // in between.
    const auto clearUpTo = [&] { return camera->Owner()->WorldPosition().z + camera->Focus(); };
    Pass(0.5);
    EXPECT_GT(camera->Haze(), 0);
    EXPECT_NEAR(clearUpTo(), 8, 0.01);
    Pass(1);
    EXPECT_NEAR(clearUpTo(), 8, 0.01);
    close->SetActive(false);
    // Half of the way back to the wide shot, where the limit must still hold.
    Pass(0.5);
    EXPECT_NEAR(clearUpTo(), 8, 0.01);
}
