/*
 * Works out what a finger could do on the present screen, as plans with one entry a frame. The
 * constructor first lets each active Playable add its moves and name buttons to avoid, then adds a
 * tap for the remaining buttons that can be pressed. That order matters, since the names must be
 * known before the buttons are gone through.
 */
#include "engine/script/Moves.h"

#include "engine/core/Random.h"
#include "engine/scene/Guard.h"
#include "engine/script/ScriptCommands.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

namespace {

constexpr int FramesBetweenPoints = 5;

bool CanBePressed(const Button& button)
{
    return button.IsInteractable() && CanBeTouched(*button.Owner());
}

Moves::Plan PlanOf(const Moves::Strokes& strokes, int framesBetweenPoints)
{
    Moves::Plan plan;
    for (const auto& stroke : strokes) {
        // A stroke needs at least one point. Three points with 5 frames between them make 1 + 2 *
        // 5 + 1 = 12 entries.
        plan.push_back(Touch{0, TouchPhase::Began, stroke.front()});
        for (std::size_t i = 1; i < stroke.size(); ++i)
            for (int frame = 1; frame <= framesBetweenPoints; ++frame) {
                const float share = static_cast<float>(frame) / static_cast<float>(framesBetweenPoints);
                plan.push_back(Touch{0, TouchPhase::Moved, glm::mix(stroke[i - 1], stroke[i], share)});
            }
        plan.push_back(Touch{0, TouchPhase::Ended, stroke.back()});
    }
    return plan;
}

} // namespace

Moves::Moves(bool doesRight, bool wantsNewThing)
    : m_doesRight(doesRight)
    , m_wantsNewThing(wantsNewThing)
{
    ForEachActive<Playable>(
        [this](Playable& playable) { Guard(dynamic_cast<Component&>(playable), [&] { playable.OfferMoves(*this); }); });
    ForEachActive<Button>([this](const Button& button) {
        if (!std::ranges::count(m_avoided, button.Owner()->Name()) && CanBePressed(button))
            Tap(*button.Owner());
    });
}

void Moves::Tap(const SceneObject& object)
{
    if (!object.IsActive())
        return;
    const glm::vec2 point = PointOnScreen(object);
    const SceneObject* const control = Canvas::ObjectAt(point);
    // A control on top stops the tap unless it is part of the object. Where there is no control at
    // all the tap goes ahead, for things in the room.
    if (control && control != &object && !control->IsBelow(object))
        return;
    const Plan once = PlanOf({{point}}, 0);
    Plan& plan = m_plans.emplace_back(once);
    if (Random::Chance(0.3f)) { // perhaps on what has come in its place meanwhile
        // The added entries are empty, frames without a touch: a pause of 8 makes 2 + 8 + 2 = 12
        // frames.
        plan.resize(plan.size() + static_cast<std::size_t>(Random::Between(0, 20)));
        plan.insert(plan.end(), once.begin(), once.end());
    }
}

void Moves::Draw(const SceneObject& object, Strokes shares)
{
    if (!object.IsActive() || !CanBeTouched(object))
        return;
    for (auto& stroke : shares)
        for (glm::vec2& point : stroke)
            point = PointOnScreen(object, point);
    m_plans.push_back(PlanOf(shares, FramesBetweenPoints));
}

void Moves::Hold(glm::vec2 pointOnScreen, float seconds)
{
    Drag({pointOnScreen, pointOnScreen}, seconds);
}

void Moves::Drag(const std::vector<glm::vec2>& pointsOnScreen, float seconds)
{
    // Needs two points or more, as the time is divided among the gaps: four points in 2 seconds
    // get 120 / 3 = 40 frames each. Nothing is added if a control covers the first point.
    if (!Canvas::ObjectAt(pointsOnScreen.front()))
        m_plans.push_back(
            PlanOf({pointsOnScreen}, static_cast<int>(seconds * 60) / static_cast<int>(pointsOnScreen.size() - 1)));
}

void Moves::Choose(const std::string& right, const std::string& wrong)
{
    const std::string& meant = m_doesRight ? right : wrong;
    ForEachActive<Button>([&](const Button& button) {
        if (button.Owner()->Name() == meant && CanBePressed(button))
            Avoid(m_doesRight ? wrong : right);
    });
}
