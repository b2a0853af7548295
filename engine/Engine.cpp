/*
 * Opens the clock, data folder, settings, sound and window in that order, then runs the game turn
 * by turn. Turn takes in events and answers from outside, decides whether a frame runs, and hands
 * Draw to RunFrame, which calls it once hooks, physics and layout are done. A simulated run takes
 * the same path with a fixed step, and gets its stage only when a picture is asked for.
 */
#include "engine/Engine.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/content/ReadAhead.h"
#include "engine/content/Scenes.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/drawing/Artwork.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"
#include "engine/window/Window.h"

#include <boost/algorithm/string/case_conv.hpp>

#include <chrono>
#include <thread>
#include <utility>

namespace {

constexpr double SimulatedFrame = 1.0 / 60;

// Steady, so it doesn't run backwards; only the difference between two readings means anything.
double Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

struct Engine::Stage {
    Stage(const std::string& title, Mode mode)
        : window(title, mode == Mode::Simulated)
    {
    }

    // Stands first, so it is made before the painter and the room and destroyed after them.
    Window window;
    FlatPainter painter;
    std::optional<RoomRenderer> room; // once there was a picture without one, or somebody sees it
};

// In a simulated run, settings written 90000 ms after the clock's present time move it on by 90
// seconds; older ones move it by nothing.
Engine::Engine(const Options& options)
    : m_title(options.title)
    , m_icon(options.icon)
    , m_mode(options.mode)
{
    Time::Reset(m_mode != Mode::Played);
    Focus::Reset();
    if (options.dataFolder.empty())
        Files::UseAccount(boost::to_lower_copy(m_title));
    else
        Files::UseFolder(options.dataFolder);
    // Declared before the disk writer, so at the end the writer is gone before the folder is given
    // up.
    m_dataFolder = Files::OccupyDataFolder();
    m_diskWriter.emplace(Files::DataFolder());
    if (!StoredSettings::Get().IsInReach())
        throw StoredSettings::OutOfReach("the player's data in " + Files::DataFolder().string() + " can't be read");

    // A simulated run begins when the last one with the same data ended.
    if (const auto last = Files::LastWriteMilliseconds(Files::DataFolder() / "settings.json");
        last && m_mode == Mode::Simulated)
        Time::PassAway(std::max(0.0, static_cast<double>(*last - Time::EpochMilliseconds()) / 1000));

    if (m_mode == Mode::Played) {
        Random::Seed(static_cast<std::uint64_t>(Time::EpochMilliseconds()));
        m_audio.emplace();
        m_stage = std::make_unique<Stage>(m_title, m_mode);
        if (RenderQuality::IsProgram(Device::Get().graphics))
            Display::Get().targetFrameRate = 30; // or drawing alone would keep most of the processor busy
    } else {
        Random::Seed(options.seed);
    }
    // Comes after the throw above: a constructor that throws gets no destructor call, which is
    // what takes this listener off again.
    Focus::OnChanged += {this, &Engine::OnFocus};
    m_lastTurn = Now();
}

Engine::~Engine()
{
    Focus::OnChanged -= {this, &Engine::OnFocus};
    Tween::Clear(); // whom one would have called may hold it
}

// The world hears first, so settings its hooks change are still part of the flush.
void Engine::OnFocus(bool here)
{
    m_world.SendFocus(here);
    if (!here)
        StoredSettings::Get().Flush(); // the player may never come back
}

bool Engine::Turn()
{
    if (m_stage)
        m_stage->window.TakeEvents();
    Guard("an answer from outside", [] { OnTurn.Raise(); });
    // Asked after both events and outside answers, so a quit from either ends this same turn. Quit
    // hooks run before the flush, which then includes their changes.
    if (Focus::IsQuitting()) {
        m_world.SendQuit();
        StoredSettings::Get().Flush();
        return false;
    }

    const double now = Now();
    if (Focus::IsHere()) {
        if (m_audio)
            m_audio->Step();
        RunFrame(m_mode == Mode::Played ? now - m_lastTurn : SimulatedFrame, {this, &Engine::Draw});
    } else if (m_mode == Mode::Simulated) {
        Time::PassAway(SimulatedFrame);
    } else if (m_stage->window.NeedsPicture()) {
        Canvas::LayOutAll();
        Draw();
    } else {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    // Also set while the player is away: after ten minutes elsewhere the next frame lasts about
    // one turn, not 600 seconds.
    m_lastTurn = now;
    return true;
}

void Engine::RunFrame(double seconds, const Callback<>& draw)
{
    World& world = World::Get();
    Time::Advance(seconds);
    Scenes::Step();
    Input::NextFrame();
    Pointers::Step();
    world.RunStarted();
    // Counted once, after the clock has moved. Hooks and physics alternate, so each physics step
    // sees what its own hooks did; with zero steps both are left out.
    for (int steps = world.TakeFixedSteps(); steps > 0; --steps) {
        world.RunFixedStep();
        Physics::Step();
    }
    world.RunFrames();
    world.RunRoutines();
    Tween::StepAll();
    Animator::StepAll();
    world.RunLateFrames();
    Canvas::LayOutAll();
    draw();
    world.RunEndOfFrame();
}

void Engine::Draw()
{
    if (m_mode == Mode::Simulated && s_pictures.empty())
        return; // nobody looks
    if (!m_stage)
        m_stage = std::make_unique<Stage>(m_title, m_mode);
    // Bound by position, so the names must follow the order of Stage's members.
    auto& [window, painter, room] = *m_stage;
    const glm::ivec2 size = Display::Get().size;
    const auto makeRoom = [&] {
        if (!room)
            room.emplace(m_mode == Mode::Played ? RenderQuality::ForPlay() : RenderQuality::ForPictures());
    };
    if (const Camera* const camera = Camera::Main()) {
        makeRoom();
        room->Draw(*camera, painter);
        Canvas::DrawInRoom(painter, *camera);
        room->Show();
        RenderTarget::BeginScreen(size);
    } else {
        RenderTarget::BeginScreen(size);
        glClearColor(1, 1, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    Canvas::PaintScreen(painter);
    painter.Draw(size);
    // Read before Present hands the picture on. The exchange empties the list, so each request is
    // written once.
    if (!s_pictures.empty()) {
        const Picture picture = RenderTarget::Read(size);
        for (const auto& file : std::exchange(s_pictures, {}))
            picture.SavePng(file);
    }
    window.Present();

    // After Present, so painting ahead doesn't hold up the picture just drawn.
    if (const auto* const picture = room ? ReadAhead::NextPicture() : nullptr)
        room->Paint(*picture, painter);
    // The exchange gives false once, so in a played run the rest happens after the first picture
    // alone.
    if (m_mode == Mode::Simulated || std::exchange(m_hasPicture, true))
        return;
    Log::Message("the first picture is there"); // it needn't wait for the rest
    makeRoom();
    if (const Artwork* const icon = m_icon.empty() ? nullptr : Artwork::Load(m_icon)) {
        const RenderTarget painted = icon->Paint(painter, false);
        painted.Begin();
        window.SetIcon(RenderTarget::Read(painted.Size()));
    }
}
