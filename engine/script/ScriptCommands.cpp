/*
 * Gives scripts their commands and finds the point at which a finger would touch an object. A
 * command returns false while it has more to do, and tells by FramesInLine how far it has come;
 * what it must remember between calls stands in the player, as tapped and origin do. Names lead by
 * way of World::Find and PointOnScreen to touches reported to Input. A command that can wait asks
 * CheckPatience, while one that can't go on throws with a message for the script's author.
 */
#include "engine/script/ScriptCommands.h"

#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/VisibleBounds.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

namespace {

using Words = ScriptPlayer::Words;

// From the reference screen, whose origin is the bottom left, to the real one.
glm::vec2 ReferencePoint(const std::string& x, const std::string& y)
{
    // Measured from the middle, so that the middle stays the middle on a screen of any shape. At a
    // scale of 2, a point 100 to the right of it lands 200 pixels to the right.
    const glm::vec2 fromMiddle = glm::vec2(std::stof(x), std::stof(y)) - glm::vec2(Display::ReferenceSize) / 2.0f;
    return glm::vec2(Display::Get().size) / 2.0f + fromMiddle * Canvas::ScreenScale();
}

SceneObject* Find(const std::string& name)
{
    return World::Get().Find(name);
}

SceneObject& Need(const std::string& name)
{
    // Doesn't wait: what isn't active in this frame is an error, and the message lists the texts
    // on screen to show where the script has got to.
    if (SceneObject* const object = Find(name))
        return *object;
    throw std::runtime_error("there is no active \"" + name + "\"\nOn screen instead:" + DescribeScreen());
}

int Frames(const std::string& seconds)
{
    // Sixty frames a second, rounded to the nearest: "0.33" is 19.8 and becomes 20.
    return static_cast<int>(std::stof(seconds) * 60 + 0.5f);
}

// One stroke at an even pace, whose frames are shared among its parts by their length. It is that of a finger that is
// down already, if there is one, and leaves it there.
bool Stroke(ScriptPlayer& player, const std::vector<glm::vec2>& points, int frames)
{
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        length += glm::distance(points[i - 1], points[i]);
    // The way covered by this frame. On a stroke of 100 right and 50 up in 30 frames, frame 24 has
    // covered 120: the first part uses up 100, and the finger stands 20 into the second.
    float left = length * static_cast<float>(player.FramesInLine()) / static_cast<float>(frames);
    // Stays at the last point if the loop finds no part to stop in, as in the last frame, when the
    // whole length is covered.
    glm::vec2 now = points.back();
    for (std::size_t i = 1; i < points.size(); ++i) {
        const float part = glm::distance(points[i - 1], points[i]);
        if (left < part) {
            now = glm::mix(points[i - 1], points[i], left / part);
            break;
        }
        left -= part;
    }
    // Done only one frame after the last report, so that the game has seen it.
    if (player.FramesInLine() > frames)
        return true;
    const Touch* const finger = Input::Find(0);
    // A value in tapped means that the stroke brought its own finger, and so reports Began and
    // Ended. With a finger already down it stays empty and all reports are Moved.
    if (player.FramesInLine() == 0 && !(finger && finger->IsDown()))
        player.tapped = 0;
    TouchPhase phase = TouchPhase::Moved;
    if (player.tapped && player.FramesInLine() == 0)
        phase = TouchPhase::Began;
    else if (player.tapped && player.FramesInLine() == frames)
        phase = TouchPhase::Ended;
    Input::Report({0, phase, now});
    return false;
}

// "X Y X Y ... [SECONDS]" from a word on.
bool StrokeOf(ScriptPlayer& player, std::vector<glm::vec2> points, const Words& words, std::size_t from)
{
    // Takes points in pairs, and a single word left over is the time. "drag 10 20 30 40 2" gives
    // two points and 120 frames; without the 2 it would take 30.
    for (; from + 1 < words.size(); from += 2)
        points.push_back(ReferencePoint(words[from], words[from + 1]));
    return Stroke(player, points, from < words.size() ? Frames(words[from]) : 30);
}

// Puts a camera in front of something, as far away as it takes to see all of it.
void LookAt(const SceneObject& object)
{
    const Bounds bounds = VisibleBounds(object);
    SceneObject* const place = SceneObject::Create("Camera");
    const auto* const camera = place->Add<Camera>();
    const glm::vec3 size = bounds.Size();
    // The height to fit, or the width turned into a height by the aspect, with a fifth to spare.
    // Half the depth is added because the near side must fit, too. Something 3 wide, 1 high and 2
    // deep at aspect 1.5 needs 2.4 of height; if one metre shows 1.2, the camera stands 1 + 2 = 3
    // from the middle.
    const float distance = size.z / 2 + 1.2f * std::max(size.y, size.x / camera->Aspect()) / camera->HeightAtOneMetre();
    place->SetPosition(bounds.Center() + glm::vec3(0, 0, distance));
    // The camera stands on the +Z side and must turn half round to look back at the object.
    place->SetEulerAngles({0, 180, 0});
}

// Alone, or in the place of the game's scene and of what was opened before, while all services go on.
bool Show(const std::string& path, bool isAlone)
{
    if (Scenes::Current().empty())
        return false; // the game is about to begin, and would take it away
    // Loaded before anything is switched off, so that a wrong path leaves the scene as it was.
    const Template* const shown = Template::Load(path);
    if (!shown)
        throw std::runtime_error("there is no template \"" + path + "\"");
    if (isAlone) {
        // Copied, because hooks that run while the roots are switched off may add or remove some.
        const auto roots = World::Get().Roots();
        for (SceneObject* other : std::vector(roots.begin(), roots.end()))
            other->SetActive(false); // also what survives scene loads, and whoever is about to load one
        Engine::OnTurn.Clear(); // late answers would wake them
    } else if (SceneObject* const scene = World::Get().Find(Scenes::Current())) {
        scene->SetActive(false);
    }
    // Remembered from one command to the next, so that a new template takes the place of the one
    // before. It may be gone already, with its scene for example, and then there is nothing to
    // destroy.
    static Ref<SceneObject> s_opened;
    if (s_opened)
        s_opened->DestroyNow();
    SceneObject* canvas = nullptr;
    if (shown->Get<Rect>() && !shown->Get<Canvas>()) { // a part of the interface
        canvas = SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
    }
    SceneObject* const made = shown->Instantiate(canvas);
    // With a canvas made for it, the canvas is what to remember: destroying that takes the
    // template's object along.
    s_opened = canvas ? canvas : made;
    if (!Camera::Main() && !canvas && !made->Get<Canvas>())
        LookAt(*made);
    return true;
}

// The finger comes down, and the game has seen it.
bool Press(ScriptPlayer& player, glm::vec2 point, const Words& = {})
{
    if (!player.tapped) {
        Input::Report({0, TouchPhase::Began, point});
        // The frame of the touch, which also keeps later calls from reporting it again. Down in
        // frame 7, the press is done in frame 8.
        player.tapped = player.FramesInLine();
    }
    return player.FramesInLine() > *player.tapped;
}

// It comes down and lifts again, and the game has seen both.
bool Tap(ScriptPlayer& player, glm::vec2 point, const Words& = {})
{
    // Asked before Press, which sets tapped. Both touches are reported in the same frame, say 7,
    // and the tap is done in frame 9.
    const bool isFirst = !player.tapped;
    Press(player, point);
    if (isFirst)
        Input::Report({0, TouchPhase::Ended, point});
    return player.FramesInLine() == *player.tapped + 2;
}

bool IsOnScreen(glm::vec2 point)
{
    // The far edges are outside: at a width of 1080, x may be 0 but not 1080.
    const glm::vec2 size = Display::Get().size;
    return point.x >= 0 && point.y >= 0 && point.x < size.x && point.y < size.y;
}

// Where a finger begins a stroke on what has that name.
glm::vec2 StartOn(const std::string& name)
{
    const glm::vec2 point = PointOnScreen(Need(name));
    if (IsOnScreen(point))
        return point;
    throw std::runtime_error("\"" + name + "\" isn't on the screen");
}

// It stays there for so many seconds.
bool Hold(ScriptPlayer& player, glm::vec2 point, const Words& words)
{
    Press(player, point);
    const int frames = player.FramesInLine() - *player.tapped;
    // Lifts where the finger is, since Reach hands over no real point after the first call. Half a
    // second lifts after 30 frames and is done after 31.
    if (frames == Frames(words[2]))
        Input::Report({0, TouchPhase::Ended, Input::PointerPosition()});
    return frames > Frames(words[2]);
}

// Touches what has that name, as soon as it is there and a finger can reach it.
ScriptPlayer::Command Reach(bool (*touch)(ScriptPlayer&, glm::vec2, const Words&))
{
    return [touch](ScriptPlayer& player, const Words& words) {
        // Once the finger is down the object isn't looked up again, for the touch itself may have
        // made it vanish. The empty point does no harm, as a point is used only for the first
        // touch.
        if (player.tapped)
            return touch(player, {}, words);
        const SceneObject* const object = Find(words[1]);
        // Who holds a screen means the room behind it.
        if (object && (touch == &Hold ? IsOnScreen(PointOnScreen(*object)) : CanBeTouched(*object)))
            return touch(player, PointOnScreen(*object), words);
        // No words are handed over, because the number in a hold is the time to hold and not to
        // wait.
        player.CheckPatience({}, (object ? "a finger can't reach \"" : "there is no active \"") + words[1] + "\"");
        return false;
    };
}

// Pictures that are called after their frame: frame-00000.png, frame-00010.png.
void Film(ScriptPlayer& player, const std::filesystem::path& folder, int framesBetween)
{
    if (framesBetween < 1)
        throw std::runtime_error("a film has one picture a frame at the most");
    std::filesystem::create_directories(folder);
    player.pictureFolders.insert(std::filesystem::absolute(folder));
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().filename().string().starts_with("frame-"))
            std::filesystem::remove(file); // an older film may have been longer
    // The function keeps its own copy of the folder and its own count. Frames without focus aren't
    // counted, so the numbers in the names go on without a gap after a pause.
    player.beforeEachFrame = [folder, framesBetween, frame = 0]() mutable {
        if (!Focus::IsHere())
            return; // nothing is drawn
        char name[32];
        std::snprintf(name, sizeof name, "frame-%05d.png", frame);
        if (frame++ % framesBetween == 0)
            Engine::TakePicture(folder / name);
    };
}

} // namespace

std::string DescribeScreen()
{
    std::string description;
    // Each entry begins with a line break, so that the text can follow straight after a heading.
    ForEachActive<Label>(
        [&](const Label& label) { description += "\n  " + label.Owner()->Path() + ": " + label.Text(); });
    return description.empty() ? " nothing" : description;
}

glm::vec2 PointOnScreen(const SceneObject& object, glm::vec2 share)
{
    glm::vec3 point;
    if (const Rect* const rect = Rect::Of(&object)) {
        const auto corners = rect->WorldCorners();
        // Corner 3 lies along the width from corner 0, and corner 1 along the height. With corner
        // 0 at (100, 100), corner 3 at (300, 100) and corner 1 at (100, 200), shares of 0.5 and
        // 0.25 give (200, 125).
        point = corners[0] + share.x * (corners[3] - corners[0]) + share.y * (corners[1] - corners[0]);
        const auto* const canvas = object.GetInParents<Canvas>();
        if (!canvas)
            throw std::runtime_error("\"" + object.Path() + "\" is on no canvas");
        // On such a canvas the corners are screen points already. One in the room needs the camera
        // below, as colliders do.
        if (!canvas->IsInRoom())
            return glm::vec2(point);
    } else {
        // Without a Rect the share plays no part: the point is the middle of all active colliders
        // of the object and those below it.
        Bounds bounds;
        object.ForEachInChildren<Collider>(false, [&](const Collider& part) { bounds.Add(part.WorldBounds()); });
        if (bounds.IsEmpty())
            throw std::runtime_error("\"" + object.Name() + "\" can't be touched");
        point = bounds.Center();
    }
    if (const Camera* const camera = Camera::Main())
        return glm::vec2(camera->WorldToScreen(point));
    throw std::runtime_error("nobody sees \"" + object.Name() + "\" without a camera");
}

// No player taps what has faded away, though a finger would reach it.
static bool HasFaded(const SceneObject& object)
{
    const auto* const group = object.Get<CanvasGroup>();
    // One faded group anywhere above is enough to hide the object.
    return (group && group->Alpha() <= 0) || (object.Parent() && HasFaded(*object.Parent()));
}

bool CanBeTouched(const SceneObject& object)
{
    // This throws for an object with neither Rect nor active collider, so a command that waits for
    // such a one ends with an error instead of waiting on.
    const glm::vec2 point = PointOnScreen(object);
    const SceneObject* const hit = IsOnScreen(point) ? Pointers::ObjectAt(point) : nullptr;
    // A part of the object may take the touch for it, such as the label on a button.
    return hit && (hit == &object || hit->IsBelow(object)) && !HasFaded(object);
}

void AddScriptCommands()
{
    const auto add = ScriptPlayer::AddCommand;
    add("wait NAME [SECONDS]", [](ScriptPlayer& player, const Words& words) {
        if (Find(words[1]))
            return true;
        player.CheckPatience(words, "there is no active \"" + words[1] + "\"");
        return false;
    });
    add("gone NAME [SECONDS]", [](ScriptPlayer& player, const Words& words) {
        if (!Find(words[1]))
            return true;
        player.CheckPatience(words, "\"" + words[1] + "\" is still there");
        return false;
    });
    add("text WORDS [SECONDS]", [](ScriptPlayer& player, const Words& words) {
        bool found = false;
        // Part of a label is enough, and capitals count.
        ForEachActive<Label>([&](const Label& label) { found |= label.Text().find(words[1]) != std::string::npos; });
        if (found)
            return true;
        player.CheckPatience(words, "no text on screen contains \"" + words[1] + "\"");
        return false;
    });
    add("pass SECONDS", [](ScriptPlayer& player, const Words& words) {
        // While the player is away only services go on. After ten seconds they are done, too.
        if (!Focus::IsHere() && player.FramesInLine() == 600) {
            // "pass 3600" plays 600 frames, which are ten seconds, and adds the other 3590 to the
            // simulated clock in one go. Shorter times never get here and end below.
            Time::PassAway(std::stod(words[1]) - 10);
            return true;
        }
        return player.FramesInLine() >= Frames(words[1]);
    });

    add("tap X Y",
        [](ScriptPlayer& player, const Words& words) { return Tap(player, ReferencePoint(words[1], words[2])); });
    add("tap NAME", Reach(&Tap));
    add("both NAME NAME", [](ScriptPlayer& player, const Words& words) { // in the same frames
        // Finger 0 takes the first name and finger 1 the second. Both come down in frame 0 and
        // lift in frame 3 wherever they are then, and frame 4 ends the command.
        for (const int finger : {0, 1}) {
            const Touch* const touch = Input::Find(finger);
            if (player.FramesInLine() == 0)
                Input::Report(
                    {finger, TouchPhase::Began, PointOnScreen(Need(words[static_cast<std::size_t>(finger) + 1]))});
            else if (player.FramesInLine() == 3 && touch)
                Input::Report({finger, TouchPhase::Ended, touch->position});
        }
        return player.FramesInLine() > 3;
    });
    add("press X Y",
        [](ScriptPlayer& player, const Words& words) { return Press(player, ReferencePoint(words[1], words[2])); });
    add("press NAME", Reach(&Press));
    add("release", [](ScriptPlayer& player, const Words&) {
        if (player.FramesInLine() == 0)
            Input::Report({0, TouchPhase::Ended, Input::PointerPosition()});
        return player.FramesInLine() > 0;
    });
    add("hold NAME SECONDS", Reach(&Hold));
    add("drag X Y X Y ... [SECONDS]",
        [](ScriptPlayer& player, const Words& words) { return StrokeOf(player, {}, words, 1); });
    add("drag NAME X Y ... [SECONDS]", [](ScriptPlayer& player, const Words& words) {
        // Found once and kept, because the object may move with the finger or vanish during the
        // drag.
        if (player.FramesInLine() == 0)
            player.origin = StartOn(words[1]);
        return StrokeOf(player, {player.origin}, words, 2);
    });

    add("picture FILE", [](ScriptPlayer& player, const Words& words) {
        if (player.FramesInLine() == 0) {
            Engine::TakePicture(words[1]);
            // Made absolute first, since a bare file name has no parent path of its own.
            player.pictureFolders.insert(std::filesystem::absolute(words[1]).parent_path());
        }
        return player.FramesInLine() > 0;
    });
    add("film off", [](ScriptPlayer& player, const Words&) { return player.beforeEachFrame = {}, true; });
    add("film FOLDER N",
        [](ScriptPlayer& player, const Words& words) { return Film(player, words[1], std::stoi(words[2])), true; });
    add("show PATH", [](ScriptPlayer&, const Words& words) { return Show(words[1], true); });
    add("open PATH", [](ScriptPlayer&, const Words& words) { return Show(words[1], false); });
    add("focus on", [](ScriptPlayer&, const Words&) { return Focus::Set(true), true; });
    add("focus off", [](ScriptPlayer&, const Words&) { return Focus::Set(false), true; });
    add("quit", [](ScriptPlayer&, const Words&) { return Focus::Quit(), true; });
    // The signal can't be caught, so the process ends without any quit hooks.
    add("kill", [](ScriptPlayer&, const Words&) { return std::raise(SIGKILL) == 0; });
    add("kill SECONDS", [](ScriptPlayer&, const Words& words) {
        // The command is done at once and the script goes on while the turns are counted. With 60
        // turns the count reaches 0 at the sixtieth, and the next one ends the process.
        Engine::OnTurn += [turns = Frames(words[1])]() mutable {
            if (--turns < 0)
                std::raise(SIGKILL);
        };
        return true;
    });
    add("language NAME", [](ScriptPlayer&, const Words& words) {
        if (!Scenes::Current().empty())
            throw std::runtime_error("the game has begun: its player's language stands before that");
        // Without a dash this is the length of the word, which is then all language and leaves the
        // region alone. "de-AT" gives "de" and "AT".
        const std::size_t dash = std::min(words[1].find('-'), words[1].size());
        Device::Get().language = words[1].substr(0, dash);
        if (dash < words[1].size())
            Device::Get().region = words[1].substr(dash + 1);
        return true;
    });
    add("screen X Y", [](ScriptPlayer&, const Words& words) {
        if (!Scenes::Current().empty())
            throw std::runtime_error("the game has begun: the size of its screen stands before that");
        return Display::Get().Resize({std::stoi(words[1]), std::stoi(words[2])}), true;
    });
    add("back", [](ScriptPlayer& player, const Words&) {
        if (player.FramesInLine() == 0)
            Input::Report(Key::Back);
        return player.FramesInLine() > 0;
    });
    add("seed N", [](ScriptPlayer&, const Words& words) { return Random::Seed(std::stoull(words[1])), true; });
}
