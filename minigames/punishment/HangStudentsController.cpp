#include "minigames/punishment/HangStudentsController.h"

#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "game/records/GameDocuments.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/punishment/PunishmentMinigame.h"
#include "settings/SettingsDocument.h"
#include "toolkit/QXInput.h"

#include <glm/common.hpp>

#include <algorithm>
#include <utility>

namespace {

constexpr float HOVER_ATTACH_DELAY = 1; // seconds
constexpr float PegRadius = 0.22f; // metres, for a finger

} // namespace

// On as many pegs as there are to be, somewhere on the wall.
void HangStudentsController::Config()
{
    PunishmentController::Config();
    m_studentsToHang = std::clamp(SettingsDocument<PostTilbaGameSettings>()->studentsToHang, 1,
                                  std::min(static_cast<int>(m_pegs.size()), PunishmentMinigame::NUMBER_OF_STUDENTS));
    m_availableWallPegs = m_pegs;
    Random::Shuffle(m_availableWallPegs);
    for (const auto& peg : m_pegs)
        peg->Owner()->SetActive(false);
    m_availableWallPegs.resize(static_cast<std::size_t>(m_studentsToHang));
    for (const auto& peg : m_availableWallPegs)
        peg->Owner()->SetActive(true);
}

float HangStudentsController::HoverProgressNormalized() const
{
    return std::min(1.0f, m_hoverTimer / HOVER_ATTACH_DELAY);
}

void HangStudentsController::OnFrame()
{
    if (!m_inputEnabled)
        return;
    if (QXInput::GetMouseButtonDown(0))
        PickUp();
    else if (m_selectedStudent && QXInput::GetMouseButton(0)) {
        Drag();
        Hover();
    } else if (m_selectedStudent) {
        Drop();
    }
}

void HangStudentsController::PickUp()
{
    const auto hit = Physics::Cast(Camera::Main()->ScreenToRay(Input::PointerPosition()));
    Student* const student = hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr;
    if (!student || student->IsRagdolling() || IsPunished(student))
        return;
    m_selectedStudent = student;
    m_initialStudentWorldPos = student->Owner()->WorldPosition();
    m_grip = Camera::Main()->WorldToScreen(m_initialStudentWorldPos) - glm::vec3(Input::PointerPosition(), 0);
    student->OnPegDragBegins();
}

void HangStudentsController::Drag()
{
    const glm::vec3 wanted = Camera::Main()->ScreenToWorld(glm::vec3(Input::PointerPosition(), 0) + m_grip);
    m_selectedStudent->Owner()->SetWorldPosition({glm::clamp(wanted.x, -m_reach.x, m_reach.x),
                                                  glm::clamp(wanted.y, 0.0f, m_reach.y), m_initialStudentWorldPos.z});
}

// A peg counts when the finger is near it on the screen.
void HangStudentsController::Hover()
{
    const glm::vec2 finger = Input::PointerPosition();
    Ref<HangStudentWallPeg> near;
    for (const auto& peg : m_availableWallPegs) {
        const glm::vec3 hook = peg->GetHookColliderPosition();
        const glm::vec2 middle(Camera::Main()->WorldToScreen(hook));
        const glm::vec2 edge(Camera::Main()->WorldToScreen(hook + glm::vec3(PegRadius, 0, 0)));
        if (glm::distance(finger, middle) < glm::distance(edge, middle))
            near = peg;
    }
    if (!near || near != m_hoveredPeg)
        m_hoverTimer = 0;
    else if ((m_hoverTimer += Time::Delta()) >= HOVER_ATTACH_DELAY)
        return Hook();
    m_hoveredPeg = near;
}

void HangStudentsController::Drop()
{
    m_hoveredPeg = nullptr;
    m_hoverTimer = 0;
    std::exchange(m_selectedStudent, {})->OnPegDragEnds(false);
}

void HangStudentsController::Hook()
{
    HangStudentWallPeg& peg = *m_hoveredPeg;
    Student& student = *m_selectedStudent;
    peg.OnStudentAttached();
    std::erase(m_availableWallPegs, m_hoveredPeg);
    m_hoveredPeg = nullptr;
    m_hoverTimer = 0;
    m_selectedStudent = nullptr;
    Punish(&student);
    student.OnPegDragEnds(true);
    student.Owner()->SetParent(peg.Owner(), true);
    student.Owner()->SetPosition(m_attachedOffset);
    GameplayEvents::StudentHung.Raise();
    if (m_availableWallPegs.empty())
        GameplayEvents::EndPunishment.Raise();
}
