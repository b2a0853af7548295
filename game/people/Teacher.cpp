/*
 * Moves and animates the player's figure. States on the UI animator are started through Play, and
 * a finish callback often leads on to the next: an entrance ends in GoIdle, and an idle picks its
 * successor when it is over. OnCreated notes the starting place and the paper's scale, which Come,
 * the resets and the paper methods return to, so it has to run before them. Walks and turns are
 * tweens on the owner, while a paper moves with an animator of its own and a craft changes its
 * parent from hand to hand.
 */
#include "game/people/Teacher.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/SelectedCharacter.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/CameraUtils.h"

#include <algorithm>
#include <cmath>

namespace {

using Idle = Teacher::TeacherStandIdleAnimStates;

// Joins the key that callers exclude by with the name that the animator knows.
struct IdleState {
    Idle key;
    const char* state;
};
constexpr IdleState Idles[] = {
    {Idle::Idle01, "Teacher-Idle-01"}, {Idle::Idle02, "Teacher-Idle-02"}, {Idle::Idle03, "Teacher-Idle-03"}};
// In the order of TeacherBadReactionAnimStates, because ReactBad uses the enum's value as the
// index. A new value needs its name at the same place.
constexpr const char* BadReactions[] = {"Teacher-Bad-01", "Teacher-Bad-02", "Teacher-Bad-03"};
constexpr const char* PerfectReactions[] = {"Teacher-Perfect-01", "Teacher-Perfect-02"};
constexpr const char* GreatReactions[] = {"Teacher-Great-01", "Teacher-Great-02"};
constexpr const char* UpgradeCelebrations[] = {"Teacher-Great-01", "Teacher-Great-02", "Teacher-Perfect-01",
                                               "Teacher-Perfect-02"};
constexpr const char* Mirror[] = {"Teacher-TriesOn-01", "Teacher-TriesOn-02"};
constexpr float Fade = 0.15f; // seconds

// Wanders from one hand to the other.
void Hold(SceneObject& held, SceneObject* hand)
{
    constexpr float Seconds = 0.3f;
    // An earlier handover may still be under way, and its tweens would write the same position,
    // rotation and scale as the three below.
    Tween::KillAllOf(&held);
    held.SetParent(hand, true);
    // These targets are local to the new parent: no offset, no rotation and scale one mean that
    // the thing lies exactly in the hand.
    Tween::Position(&held, glm::vec3(0), Seconds).Ease(Easing::OutQuad);
    Tween::Rotation(&held, glm::quat(1, 0, 0, 0), Seconds).Ease(Easing::OutQuad);
    Tween::Scale(&held, glm::vec3(1), Seconds).Ease(Easing::OutBack);
}

// The key depends on who is selected at the moment of the call, so the answer can differ after
// another character has been chosen.
std::string WornOutfit()
{
    const std::string gender = SelectedCharacter::GetSelectedCharString();
    return BucketGameplay::GetEquippedShopCosmetic(LectovaCosmeticManager::TeacherKey(gender),
                                                   LectovaCosmeticManager::DEFAULT_SKIN);
}

// Goes to "Paper-Intro" as its finish callback, so that marking begins when the paper has arrived
// and not while it still moves.
void LetPlayerMark()
{
    GameplayEvents::PaperMarkStart.Raise();
}

} // namespace

void Teacher::OnCreated()
{
    // Must be read before anything moves the figure, since Come, StepBackIn and the resets take
    // this for home.
    m_startPosition = Owner()->WorldPosition();
    m_startRotation = Owner()->WorldRotation();
    if (m_paperTransform)
        m_paperTransformDefaultScale = m_paperTransform->Scale();
    GameplayEvents::TeacherReact += {this, &Teacher::React};
    GameplayEvents::RestartedGame += {this, &Teacher::GoIdle};
    GameplayEvents::ClassroomCosmeticUpdated += {this, &Teacher::CelebrateUpgrade};
}

// Expects m_uiAnimator to be set. The callback is moved on to the animator, and without a
// crossFade the new state starts with no blending.
void Teacher::Play(const char* state, Callback<> onFinished, float crossFade)
{
    m_uiAnimator->PlayAnimation(state, std::move(onFinished), 0, false, crossFade);
}

void Teacher::ShowAt(const SceneObject& place)
{
    Show();
    Owner()->SetWorldPosition(place.WorldPosition());
    Owner()->SetWorldRotation(place.WorldRotation());
}

// Lifts the object that carries the animator, in local space: it starts 1.3 below its place and
// rises to zero in 0.45 seconds, where OutBack takes it slightly too far before it settles.
void Teacher::GetUp()
{
    Show();
    SceneObject* const figure = m_uiAnimator->Owner();
    figure->SetPosition({0, -1.3f, 0});
    Tween::Position(figure, glm::vec3(0), 0.45f).Ease(Easing::OutBack);
}

// Hide is the finish callback, so the figure stays active while it leaves. IsWalkingOff relies on
// that and tells this time by the name of the state.
void Teacher::WalkOff()
{
    if (Owner()->IsActive())
        Play("Teacher-Leaves", {this, &Teacher::Hide}, Fade);
}

bool Teacher::IsWalkingOff() const
{
    return Owner()->IsActive() && m_uiAnimator->GetCurrentAnim() == "Teacher-Leaves";
}

void Teacher::ClothesEnabled(bool shown)
{
    for (const auto& part : m_hideDuringGameplay)
        part->SetActive(shown);
}

void Teacher::SetupCosmetics()
{
    // The exchange sets the flag and gives back its old value: false at the first call, true at
    // later ones, which end here.
    if (std::exchange(m_setupCosmetics, true))
        return;
    const std::string worn = WornOutfit();
    for (CosmeticItem* const item : GetCosmeticItems())
        item->Setup(worn);
}

// Searches the children anew at each call, so items that were added later are found too. The
// pointers own nothing and are good only as long as those children exist.
std::vector<CosmeticItem*> Teacher::GetCosmeticItems() const
{
    std::vector<CosmeticItem*> items;
    Owner()->ForEachInChildren<CosmeticItem>(true, [&](CosmeticItem& item) { items.push_back(&item); });
    return items;
}

void Teacher::CleanCosmeticItemCallbacks()
{
    for (CosmeticItem* const item : GetCosmeticItems())
        item->ClearDelegates();
}

void Teacher::ShowOutfit(const std::string& clientID)
{
    for (CosmeticItem* const item : GetCosmeticItems())
        item->ToggleCosmetic(true, clientID);
}

void Teacher::SwapToDefaultCosmetic()
{
    const std::string worn = WornOutfit();
    if (worn.empty() || worn == LectovaCosmeticManager::DEFAULT_SKIN)
        return;
    // Noted only when another outfit than the default is worn. Otherwise nothing is changed, and
    // there is nothing to bring back.
    m_cachedEquippedCosmetic = worn;
    ShowOutfit(LectovaCosmeticManager::DEFAULT_SKIN);
}

void Teacher::SwapBackToCachedEquippedCosmetic()
{
    // Emptying the cache in the same step makes a second call do nothing until the next swap has
    // filled it again.
    if (!m_cachedEquippedCosmetic.empty())
        ShowOutfit(std::exchange(m_cachedEquippedCosmetic, {}));
}

// Collects the states that are neither excluded nor unknown to the animator, plays one of them,
// and calls itself with the same exclusions when that one is over. One call is therefore enough to
// keep the figure idling.
void Teacher::PlayRandomIdleStandAnimation(const Idles& exclude)
{
    if (!m_uiAnimator)
        return;
    std::vector<std::string> allowed;
    // The leading colons choose the table above; within the class, plain Idles is the type of the
    // exclusion list.
    for (const IdleState& idle : ::Idles) // one that isn't there would be over at once, and call the next, for ever
        if (std::ranges::find(exclude, idle.key) == exclude.end()
            && m_uiAnimator->HasAnimationStateWithName(idle.state))
            allowed.push_back(idle.state);
    if (allowed.empty()) {
        Debugger::Error("All anim states are excluded, cannot play any idle animation.");
        return;
    }
    const std::string last = m_uiAnimator->GetCurrentAnim();
    // The state that ran last is left out of the draw, which needs at least two candidates. With
    // IdlesThatWave excluded only "Teacher-Idle-02" can remain, and it simply repeats.
    const std::string next = allowed.size() > 1 ? Random::OfAllBut(allowed, {last}) : allowed.front();
    // The callback keeps its own copy of exclude, because the reference may belong to a temporary,
    // such as the default argument, that is gone when the animation ends.
    Play(
        next.c_str(), [this, exclude] { PlayRandomIdleStandAnimation(exclude); }, Fade);
}

void Teacher::GoIdle()
{
    // A hidden figure starts no idle, but the light goes out in either case.
    if (Owner()->IsActive())
        PlayRandomIdleStandAnimation();
    if (m_teacherLight)
        m_teacherLight->SetActive(false);
}

// 1 or more is perfect, 0.5 up to just below 1 is great, and the rest is bad: 0.5 still gets a
// great reaction, 0.49 a toss between Bad01 and Bad02. No finish callback is passed on, so idling
// has to be started again by somebody else.
void Teacher::React(float percentage)
{
    if (percentage >= 1)
        Play(Random::Of(PerfectReactions));
    else if (percentage >= 0.5f)
        Play(Random::Of(GreatReactions));
    else
        ReactBad(Random::Chance(0.5f) ? TeacherBadReactionAnimStates::Bad01 : TeacherBadReactionAnimStates::Bad02);
}

void Teacher::ReactBad(TeacherBadReactionAnimStates stateToPlay)
{
    const auto index = static_cast<std::size_t>(stateToPlay);
    // The cast makes a negative value a huge index, so this one comparison catches values on both
    // sides of the table.
    if (index < std::size(BadReactions))
        Play(BadReactions[index], {}, Fade);
    else
        Debugger::Error("Animation " + std::to_string(index) + " not found in TeacherBadReactionAnimStates enum.");
}

void Teacher::PlayRandomClassroomUpgradeCelebrationAnimation(Callback<> finishCallback)
{
    Play(Random::Of(UpgradeCelebrations), std::move(finishCallback));
}

// The arguments are there only to fit the event; the celebration is the same for whatever was
// bought or changed.
void Teacher::CelebrateUpgrade(ClassroomCosmeticType, const std::string&)
{
    if (Owner()->IsActive()) // in some classes he isn't there
        PlayRandomClassroomUpgradeCelebrationAnimation([this] { PlayRandomIdleStandAnimation(); });
}

// There are three ways to arrive. An active figure away from its starting place walks back to it,
// one that is just leaving turns round in a short cross fade, and otherwise the entrance plays
// from its beginning.
void Teacher::Come()
{
    constexpr float TimeToTurnBack = 0.3f;
    if (Owner()->IsActive() && Owner()->WorldPosition() != m_startPosition)
        return StepBackIn();
    // Has to be asked before Hide, since IsWalkingOff is false for an inactive figure. While
    // "Teacher-Leaves" runs this gives 0.3, and the figure stays visible for the blend.
    const float turning = IsWalkingOff() ? TimeToTurnBack : 0;
    if (turning == 0)
        Hide(); // or he would be seen gliding out from where he stood
    Show();
    Play("Teacher-Comes", {this, &Teacher::GoIdle}, turning);
}

void Teacher::StepBackIn()
{
    constexpr float TimeToWalk = 0.8f, TimeToTurn = 0.25f;
    const glm::vec3 way = m_startPosition - Owner()->WorldPosition();
    // The angle is measured from the z axis towards x: a way along z gives 0 degrees, one along x
    // gives 90. Height plays no part, so the figure stays upright.
    const glm::quat ahead = RotationFromEuler({0, glm::degrees(std::atan2(way.x, way.z)), 0});
    Play("Walk", {}, Fade);
    Tween::WorldRotation(Owner(), ahead, TimeToTurn).Ease(Easing::OutQuad);
    Tween::WorldPosition(Owner(), m_startPosition, TimeToWalk).Ease(Easing::InOutSine).Then({this, &Teacher::GoIdle});
    // Waits 0.8 - 0.25 = 0.55 seconds, so this turn ends together with the walk. The first turn is
    // over after 0.25 seconds, and the two never work on the rotation at once.
    Tween::WorldRotation(Owner(), m_startRotation, TimeToTurn).After(TimeToWalk - TimeToTurn).Ease(Easing::InOutSine);
}

void Teacher::TryOn()
{
    // The counter runs on and the remainder chooses: 0 gives the first state, 1 the second, 2 the
    // first again.
    Play(Mirror[m_triedOn++ % std::size(Mirror)], {this, &Teacher::GoIdle});
}

void Teacher::StepBack(Callback<> callback)
{
    Play("CharSelect-StepBack", std::move(callback));
}

void Teacher::StepForward(Callback<> callback)
{
    Play("CharSelect-StepFoward", std::move(callback));
}

void Teacher::ResetPaperScale()
{
    // Comes first, because a tween that still runs would overwrite the scale set below.
    m_paperScaleTween.Kill();
    m_paperTransform->SetScale(m_paperTransformDefaultScale);
}

// What the paper must be scaled with so that all of it is in the picture where "Paper-Intro" takes it; at most 1.
float Teacher::PaperScaleThatFits() const
{
    constexpr float EdgePadding = 0.01f;
    const Camera* const camera = CameraManager::Instance()->MainCamera();
    // A result of 1 means no shrinking, since TakePaper acts only on less.
    if (!camera)
        return 1;
    Animator& way = *m_paperAnimator->GetAnimator();
    // Jumps to the end of the animation, and the advance by zero applies that pose without letting
    // time pass. The matrix and the bounds below then belong to the place where the paper will
    // rest.
    way.Play("Paper-Intro", 0, 1);
    way.Advance(0);
    const glm::mat4 place = m_paperTransform->WorldMatrix();
    const auto bounds = CameraUtils::TryGetHierarchyWorldBounds(m_paperTransform.Get(), place);
    // Back to the beginning, applied at once as well, so that the measuring leaves no trace in the
    // pose.
    way.Play("Paper-Intro");
    way.Advance(0);
    return bounds ? CameraUtils::GetUniformScaleToFitBoundsInView(*camera, *bounds, EdgePadding, place) : 1;
}

void Teacher::TakePaper(PaperBase& paper)
{
    // Comes before the measuring, because PaperScaleThatFits judges by the main camera's view.
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::Paper);
    m_paperTransform->SetActive(true);
    paper.Owner()->SetParent(m_paperTransform.Get());
    paper.ResetTransform();
    // The size has to be measured at the default scale, because the factor is multiplied with it
    // below. Measured on a paper that is still shrunk from last time, the factor would come out
    // too large.
    ResetPaperScale();
    // A factor of 0.8 ends at 0.8 times the default scale, half a second later. Unscaled lets the
    // tween go on at its own pace when game time is slowed or stopped.
    if (const float scale = PaperScaleThatFits(); scale < 1)
        m_paperScaleTween = Tween::Scale(m_paperTransform.Get(), m_paperTransformDefaultScale * scale, 0.5f)
                                .Ease(Easing::OutQuad)
                                .Unscaled();
    m_paperAnimator->PlayAnimation("Paper-Intro", &LetPlayerMark);
}

void Teacher::HandPaperBackToStudent(Callback<> callBack)
{
    // The scale goes back only after the outro, so the paper doesn't grow while it can still be
    // seen, and the caller finds it at its default size.
    m_paperAnimator->PlayAnimation("Paper-Outro", [this, callBack] {
        ResetPaperScale();
        callBack();
    });
}

// SetArtsAndCraftTransform must have named the figure's hand before. The craft and the student's
// hand are remembered, because HandCraftBackToStudent gets no arguments.
void Teacher::TakeCraft(Craft& craft, SceneObject* craftParentOnStudent)
{
    m_craft = &craft;
    m_artsAndCraftStudentTransform = craftParentOnStudent;
    Hold(*craft.Owner(), m_artsAndCraftTransform.Get());
    // Marking begins at once here, while the craft is still on its way to the hand; a paper waits
    // for its intro.
    GameplayEvents::PaperMarkStart.Raise();
    GameplayEvents::CraftRecieved.Raise();
}

void Teacher::HandCraftBackToStudent()
{
    if (m_craft)
        Hold(*m_craft->Owner(), m_artsAndCraftStudentTransform.Get());
}

void Teacher::ShowExtinguisher()
{
    Play("Teacher-Extinguisher");
}

void Teacher::ShootExtinguisher()
{
    Play("Teacher-Extinguisher-Shoot");
}

void Teacher::IdleExtinguisher()
{
    Play("Teacher-Extinguisher-Idle");
}

// Drawing the weapon leads into its idle state by itself, whereas the extinguisher's states each
// have to be called for. HideStunGun puts away the object only and leaves the animation as it is.
void Teacher::ShowStunGun()
{
    m_stunGun->SetActive(true);
    Play("Teacher-Stungun", {this, &Teacher::IdleStunGun});
}

void Teacher::HideStunGun()
{
    m_stunGun->SetActive(false);
}

void Teacher::ShootStunGun()
{
    Play("Teacher-Stungun-Shoot");
}

void Teacher::IdleStunGun()
{
    Play("Teacher-Stungun-Idle");
}

void Teacher::LeadHallCamera() const
{
    CameraManager::Instance()->SetHallMonitorPositionRotation(m_cameraPos->WorldPosition(),
                                                              m_cameraPos->WorldRotation());
}

void Teacher::WalkTo(const glm::vec3& targetPosition, float duration, Callback<> onComplete)
{
    Riredara::Audio->PlaySFX(Sounds().concreteFootSteps, {.looping = true});
    // Taken once, so that each step mixes between two fixed ends: a share of 0.25 is a quarter of
    // the way, wherever the last frame left the figure.
    const glm::vec3 from = Owner()->WorldPosition();
    Tween::Custom(Owner(), duration, [this, from, targetPosition](float share) {
        Owner()->SetWorldPosition(glm::mix(from, targetPosition, share));
        // Follows the move, since the camera's place is read from the shoulder.
        LeadHallCamera();
    }).Then(std::move(onComplete));
}

void Teacher::RotateTo(const glm::vec3& targetRotation, float duration, Callback<> onComplete)
{
    const glm::quat from = Owner()->WorldRotation();
    Tween::Custom(Owner(), duration,
                  [this, from, to = RotationFromEuler(targetRotation)](float share) {
                      // Turning between quaternions takes the shorter way: from 350 to 10 degrees
                      // about one axis it goes through 20 degrees, not back through 340.
                      Owner()->SetWorldRotation(glm::slerp(from, to, share));
                      LeadHallCamera();
                  })
        .Ease(Easing::InOutSine)
        .Then(std::move(onComplete));
}

void Teacher::UpdatePositionRotationHallMonitor(const glm::vec3& position, const glm::quat& rotation)
{
    LeadHallCamera();
    Owner()->SetWorldPosition(position);
    Owner()->SetWorldRotation(rotation);
}

void Teacher::UpdateRotationForFireExtinguisher(const glm::quat& rotation)
{
    // Comes before the camera, which would otherwise get the shoulder's place from before the
    // turn.
    Owner()->SetWorldRotation(rotation);
    CameraManager::Instance()->SetBreakUpFightRotation(m_cameraPos->WorldPosition(), m_cameraPos->WorldRotation());
}

void Teacher::SetLocalPositionAndRotation(const glm::vec3& position, const glm::quat& rotation)
{
    Owner()->SetPosition(position);
    Owner()->SetRotation(rotation);
}

void Teacher::ResetRotation()
{
    Tween::KillAllOf(Owner()); // a class may end in the middle of a walk
    Owner()->SetWorldRotation(m_startRotation);
    PlayRandomIdleStandAnimation();
}

void Teacher::ResetTeacher()
{
    // Comes first because it kills the owner's tweens; a walk still under way would carry the
    // figure off again from the position set below.
    ResetRotation();
    Owner()->SetWorldPosition(m_startPosition);
    ClothesEnabled(true);
}
