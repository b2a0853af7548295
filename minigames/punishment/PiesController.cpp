/*
 * Throws pies one after another at what the player taps. A ray from the tap finds the place, the
 * waiting pie flies there as a routine, and its landing brings the next pie or, once the count is
 * used up, raises EndPunishment. The target and its point are kept from the throw to the landing,
 * which can rely on them because no new pie waits until then.
 */
#include "minigames/punishment/PiesController.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "game/records/GameDocuments.h"
#include "game/startup/GameManager.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "settings/PlayableSettings.h"
#include "settings/SettingsDocument.h"
#include "toolkit/touch/QXInput.h"

#include <algorithm>
#include <utility>

void Pie::OnCreated()
{
    constexpr float TimeToCome = 0.2f;
    m_pieMesh->SetScale(0);
    Tween::Scale(m_pieMesh.Get(), glm::vec3(1), TimeToCome).Ease(Easing::OutBack);
}

void Pie::ThrowPie(const RayHit& hit, Callback<> onPieConsumed)
{
    constexpr float PIE_Z_OFFSET = 0.15f; // it lies before what it hit
    StartRoutine(Fly(hit.collider, hit.point + glm::vec3(0, 0, PIE_Z_OFFSET), std::move(onPieConsumed)));
}

// Moves along a quadratic curve whose middle control point lies m_curveHeight above the midpoint.
// The curve itself rises half as high: with a height of 2 the pie passes 1 metre above the
// straight line.
Routine Pie::Fly(Ref<Collider> target, glm::vec3 end, Callback<> onPieConsumed)
{
    const glm::vec3 start = Owner()->WorldPosition();
    const glm::vec3 top = (start + end) / 2.0f + glm::vec3(0, m_curveHeight, 0);
    const float way = std::max(0.1f, glm::distance(start, end));
    const glm::quat flat = RotationFromEuler({m_finalXRotation, 0, 0});
    Riredara::Audio->PlayOneShotSFX(Sounds().pieThrown);
    for (float travelled = 0; travelled < way; co_await NextFrame()) {
        travelled += m_throwSpeed * Time::Delta();
        const float share = std::min(1.0f, travelled / way);
        m_pieMesh->SetWorldPosition(glm::mix(glm::mix(start, top, share), glm::mix(top, end, share), share));
        // Whole turns, so at a share of 1 the spin cancels out (2 rotations give -720 degrees) and
        // the mesh reaches its flat rotation without a jump.
        const float spin = share * static_cast<float>(m_numberOfRotations) * -360;
        m_pieMesh->SetWorldRotation(glm::slerp(glm::quat(1, 0, 0, 0), flat, share) * RotationFromEuler({spin, 0, 0}));
    }
    m_pieMesh->SetWorldPosition(end);
    m_pieMesh->SetWorldRotation(flat);
    Riredara::Audio->PlayOneShotSFX(Sounds().pieSplat, 3);
    if (target) {
        if (auto* const student = target->Owner()->GetInParents<Student>())
            student->PlayHitByPie();
        Owner()->SetParent(target->Owner(), true);
    }
    // Called before the burst is played, so the next pie need not wait for it. If the animation
    // cannot play, the pie is destroyed at once.
    onPieConsumed();
    if (!m_animator->Play("Anim-PieBrust", {Owner(), &SceneObject::Destroy}))
        Owner()->Destroy();
}

void PiesController::Config()
{
    PunishmentController::Config();
    constexpr int MostOnScreen = 20;
    m_maxPies =
        NearestPlayable("numberOfPies", SettingsDocument<PostTilbaGameSettings>()->numberOfPies, 0, MostOnScreen);
}

void PiesController::BeginPunishment()
{
    PunishmentController::BeginPunishment();
    SpawnNextPie();
}

void PiesController::SpawnNextPie()
{
    // With 3 pies, the calls after 0, 1 and 2 throws spawn one, and the call after the third ends
    // the punishment. A maximum of 0 ends it as soon as it begins.
    if (m_piesThrown >= m_maxPies)
        GameplayEvents::EndPunishment.Raise();
    else
        m_currentPie = m_pieTemplate->Instantiate<Pie>(Owner());
}

void PiesController::OnFrame()
{
    if (!m_inputEnabled || !m_currentPie || !QXInput::GetMouseButtonUp(0) || GameManager::IsPointerOverUIElement())
        return;
    const auto hit = Physics::Cast(Camera::Main()->ScreenToRay(Input::PointerPosition()));
    // A tap on nothing costs no pie.
    if (!hit)
        return;
    m_target = hit->collider->Owner()->GetInParents<Student>();
    m_targetPoint = hit->point;
    Punish(m_target.Get());
    ++m_piesThrown;
    // m_currentPie is emptied with the throw, so taps are ignored until Land has spawned another.
    std::exchange(m_currentPie, {})->ThrowPie(*hit, {this, &PiesController::Land});
    for (const auto& student : Row())
        student->SeePie();
    GameplayEvents::PieThrown.Raise();
}

void PiesController::Land()
{
    constexpr int DropsOfCream = 70;
    m_cream->Burst(DropsOfCream, m_targetPoint + glm::vec3(0, 0, 0.1f), {0, 0, -1});
    for (const auto& student : Row())
        if (!m_target)
            student->PlayRandomStandingHappyAnimation();
        else if (student != m_target)
            student->LaughAt(*m_target);
    SpawnNextPie();
}

void PiesController::OfferMoves(Moves& moves) const
{
    if (m_inputEnabled && m_currentPie)
        for (const auto& student : Row())
            moves.Tap(*student->Owner());
}
