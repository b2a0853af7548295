#include "engine/Engine.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/content/Scenes.h"
#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"

#include <chrono>
#include <thread>

namespace {

double Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

Engine::Engine(const Options& options)
    : m_mode(options.mode)
{
    Time::Reset(m_mode != Mode::Played);
    Focus::Reset();
    if (options.dataFolder.empty())
        Files::UseAccount("lectova");
    else
        Files::UseFolder(options.dataFolder);

    if (m_mode == Mode::Played)
        Random::Seed(static_cast<std::uint64_t>(Time::EpochMilliseconds()));
    else
        Random::Seed(options.seed);

    if (m_mode != Mode::Logic)
        m_window.emplace(options.title, m_mode == Mode::Simulated);
    if (m_window) {
        m_room.emplace(m_mode == Mode::Played ? RoomRenderer::Quality::ForPlay()
                                              : RoomRenderer::Quality::ForPictures());
        m_painter.emplace();
    }
    if (m_mode == Mode::Played)
        m_audio.emplace();
    Focus::OnChanged += {&m_world, &World::SendFocus};
    m_lastTurn = Now();
}

Engine::~Engine()
{
    Focus::OnChanged -= {&m_world, &World::SendFocus};
}

bool Engine::Turn()
{
    if (m_window)
        m_window->TakeEvents();
    OnTurn.Raise();
    if (Focus::IsQuitting()) {
        m_world.SendQuit();
        StoredSettings::Get().Flush();
        return false;
    }

    const double now = Now();
    if (Focus::IsHere()) {
        Time::Advance(m_mode == Mode::Played ? now - m_lastTurn : 1.0 / 60);
        RunFrame();
    } else if (m_mode == Mode::Played) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    m_lastTurn = now;
    return true;
}

void Engine::RunFrame()
{
    Scenes::Step();
    Input::NextFrame();
    Pointers::Step();
    m_world.RunStarted();
    for (int steps = m_world.TakeFixedSteps(); steps > 0; --steps)
        m_world.RunFixedStep();
    m_world.RunFrames();
    m_world.RunRoutines();
    Tween::StepAll();
    Animator::StepAll();
    m_world.RunLateFrames();
    Canvas::LayOutAll();
    Draw();
    m_world.RunEndOfFrame();
}

void Engine::Draw()
{
    if (!m_window || (m_mode == Mode::Simulated && m_picture.empty()))
        return; // nobody looks
    const glm::ivec2 size = Display::Get().size;
    if (const Camera* const camera = Camera::Main()) {
        m_room->Draw(*camera, *m_painter);
        Canvas::DrawInRoom(*m_painter, *camera);
        m_room->Show();
    } else {
        RenderTarget::BeginScreen(size);
        glClearColor(1, 1, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    RenderTarget::BeginScreen(size);
    Canvas::PaintScreen(*m_painter);
    m_painter->Draw(size);
    if (!m_picture.empty()) {
        RenderTarget::Read(size).SavePng(m_picture);
        m_picture.clear();
    }
    m_window->Present();
}
