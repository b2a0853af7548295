/*
 * Acts out a child's part in each scene by naming animation states and hanging the next step on
 * the finish callback of the last one. Idles follow each other this way, papers and crafts reach
 * the teacher, and answers at a desk end in sitting down again. Flags such as
 * m_isAnsweringQuestion, m_craftShown and m_paperMarked keep late callbacks and events from acting
 * out of turn. On the pegs, physics takes the limbs over from the animator until StandUp gives
 * them back. The pointer finds its place by measuring the distance to the other children.
 */
#include "game/people/Student.h"

#include "boot/AudioAccess.h"
#include "boot/CoroutineHelper.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/Teacher.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <string_view>

namespace {

constexpr const char* Idle[] = {"Character_Idle_01", "Character_Idle_02", "Character_Idle_03", "Character_Idle_04"};
constexpr const char* IdleFear[] = {"Character_Fear_Idle01", "Character_Fear_Idle02", "Character_Fear_Idle03"};
constexpr const char* Hooked[] = {"Anim-Hooked01", "Anim-Hooked02"};
constexpr const char* IdleSitting[] = {"Character_SittingIdle_01", "Character_SittingIdle_02",
                                       "Character_SittingIdle_03", "Character_SittingIdle_04"};
constexpr const char* HandUpLoop[] = {"Character_HandUp_Loop", "Character_HandUp_Loop02"};
constexpr const char* SittingConfusedStates[] = {"Character_SittingConfused_01", "Character_SittingConfused_02",
                                                 "Character_SittingConfused_03"};
constexpr const char* SittingHappyStates[] = {"Character_SittingHappy_01", "Character_SittingHappy_02",
                                              "Character_SittingHappy_03"};
constexpr const char* ToPrinciple[] = {"Character_HallMonitor_Principal_A", "Character_HallMonitor_Principal_B"};
constexpr const char* SittingTest[] = {"Character_SittingTest1", "Character_SittingTest2", "Character_SittingTest3",
                                       "Character_SittingTest4", "Character_SittingTest5", "Character_SittingTest6",
                                       "Character_SittingTest7"};
constexpr const char* CraftHappy[] = {"Character_StandingHappy_01", "Character_StandingHappy_02",
                                      "Character_StandingHappy_03"};
constexpr const char* SeesTick[] = {"Character_SeesTick_01", "Character_SeesTick_02", "Character_SeesTick_03"};
constexpr const char* CraftConfused[] = {"Character_StandingConfused_01", "Character_StandingConfused_02",
                                         "Character_StandingConfused_03"};
constexpr const char* SlimeReactions[] = {"Character_Slime_React", "Character_Slime_React 1",
                                          "Character_Slime_React 2"};
constexpr const char* GradeA[] = {"Character_GradeA-01", "Character_GradeA-02"};
constexpr const char* GradeB[] = {"Character_GradeB-01", "Character_GradeB-02"};
constexpr const char* GradeC[] = {"Character_GradeC-01", "Character_GradeC-02"};
constexpr const char* GradeD[] = {"Character_GradeD-01", "Character_GradeD-02"};
constexpr const char* GradeF[] = {"Character_GradeF-01", "Character_GradeF-02"};

constexpr const char* PunishmentReasons[] = {"Punishment.Reason.Bully",      "Punishment.Reason.Cheated",
                                             "Punishment.Reason.Disruptive", "Punishment.Reason.Liar",
                                             "Punishment.Reason.Prankster",  "Punishment.Reason.Thief"};

constexpr float CheatingCaughtFade = 0.15f; // seconds
constexpr float TurningTime = 1;
constexpr float TimeToGrasp = 0.12f;
constexpr float RagdollFlingForwardForce = 100;
constexpr double RagdollTime = 3;
constexpr float TimeHatHangs = 0.45f;
constexpr float TimeHatFalls = 0.35f;

// The state for the right comes first. RunOut at world x = -1 has left true and so gets
// Character_SchoolIsOut_Left, its last argument.
const char* RightOrLeft(bool left, const char* right, const char* ofLeft)
{
    return left ? ofLeft : right;
}

// One right answer of one earns an A but one of three a D; two earn a B whatever the total, and
// none an F. GradeC is reached only through a craft's grade.
std::span<const char* const> ReactionTo(int correctAnswers, int totalAnswers)
{
    if (correctAnswers == 3 || (correctAnswers == 1 && totalAnswers == 1))
        return GradeA;
    if (correctAnswers == 2)
        return GradeB;
    return correctAnswers == 1 ? std::span<const char* const>(GradeD) : GradeF;
}

// Where the arrow that means a child ends, and how it leans: beside the head or over it.
struct PointerPlace {
    glm::vec3 tip;
    float tilt;
};
// The order matters twice: on equal room the earliest place wins, and the height of the first,
// 1.08, is what TogglePointerAboveCharacter takes as beside the head.
constexpr PointerPlace PointerPlaces[] = {{{0.2f, 1.08f, 0.1f}, -62},
                                          {{-0.2f, 1.08f, 0.1f}, 62},
                                          {{0, 1.34f, 0.1f}, 0},
                                          {{0.13f, 1.28f, 0.1f}, -32},
                                          {{-0.13f, 1.28f, 0.1f}, 32}};

} // namespace

void Student::OnCreated()
{
    GameplayEvents::CraftGraded += {this, &Student::ReactToCraft};
}

void Student::OnDestroyed()
{
    GameplayEvents::CraftGraded -= {this, &Student::ReactToCraft};
    // It was started through CoroutineHelper instead of on this component, so the component stops
    // it itself.
    m_initPaperCoroutine.Stop();
}

void Student::Play(const char* state, Callback<> onFinished, float crossFade, float startTime)
{
    // The helper takes the start time before the cross-fade, the reverse of the order here. Both
    // are floats, so the compiler wouldn't notice a swap.
    m_uiAnimator->PlayAnimation(state, std::move(onFinished), startTime, false, crossFade);
}

// Each as often as the others, but never the same twice in a row.
void Student::PlayOneOf(States states, Callback<> onFinished, float crossFade)
{
    // These strings have to live until Play returns, as the state it gets may point into them.
    // While Character_Idle_02 plays, the draw is among the other three idles; coming from a state
    // outside the list, all four take part.
    const std::vector<std::string> names(states.begin(), states.end());
    Play(Random::OfAllBut(names, {m_uiAnimator->GetCurrentAnim()}).c_str(), std::move(onFinished), crossFade);
}

void Student::PlayRandomIdleAnimation(float crossFade)
{
    PlayOneOf(Idle, {this, &Student::IdleAnimationFinished}, crossFade);
}

// Closes the circle of idles. One-off states such as those of Come, TryOn and LaughAt also name it
// as their callback and so drop back into idling.
void Student::IdleAnimationFinished()
{
    PlayRandomIdleAnimation();
}

// Unlike the plain idles it passes no callback, so no further state is chosen when this one ends.
void Student::PlayRandomIdleFearAnimation()
{
    PlayOneOf(IdleFear);
}

void Student::Come(bool fromLeft)
{
    Owner()->SetActive(true);
    Play(fromLeft ? "Comes-FromRight" : "Comes-FromLeft", {this, &Student::IdleAnimationFinished}); // its own right
}

void Student::Go(bool toLeft)
{
    // The object is switched off only by the callback, or the way out couldn't be seen.
    Play(toLeft ? "Goes-ToRight" : "Goes-ToLeft", [this] { Owner()->SetActive(false); });
}

void Student::TryOn(bool nudges)
{
    Play(nudges ? "TriesOn-Nudges" : "TriesOn-IsNudged", {this, &Student::IdleAnimationFinished});
}

void Student::PlayRandomStandingHappyAnimation()
{
    PlayOneOf(CraftHappy);
}

void Student::PlayWalkAnimation(float startTime, float crossOverTime, Callback<> callback)
{
    Play("Walk", std::move(callback), crossOverTime, startTime);
}

void Student::FinishWalking(float crossFade)
{
    Play("Base", {}, crossFade);
}

void Student::Turn(bool away)
{
    // An older turn would go on writing the same rotation. The target is absolute, 0 or 180
    // degrees, so a turn broken off halfway still ends facing one way or the other.
    m_turn.Kill();
    m_turn = Tween::Rotation(Owner(), RotationFromEuler({0, away ? 180 : 0, 0}), TurningTime).Ease(Easing::InOutSine);
}

// Papers and crafts

Teacher* Student::GetTeacher()
{
    // The manager is asked again whenever the reference is empty. Before a character is chosen the
    // result is null, which is why callers test it.
    if (!m_teacher)
        m_teacher = CharacterSelectionManager::Instance()->GetTeacher();
    return m_teacher.Get();
}

void Student::InitStudent(bool showFTUE, QuestionType questionType,
                          const std::vector<const BaseQuestionData*>& ftueQuestions)
{
    GetTeacher();
    // A wait left over from an earlier call could still fill the paper with the former questions.
    m_initPaperCoroutine.Stop();
    if (m_paper)
        m_paper->Owner()->SetActive(questionType != QuestionType::ARTS_AND_CRAFT);
    if (questionType != QuestionType::ARTS_AND_CRAFT)
        m_initPaperCoroutine = CoroutineHelper::Run(InitPaper(showFTUE, questionType, ftueQuestions));
    Owner()->SetActive(true);
    PlayRandomIdleAnimation();
}

// Waits until the paper is active, as InitStudent starts it before it activates the child. The
// questions are taken by value, because a reference could dangle once the caller has gone on past
// the first co_await. The paper is tested again after the wait, since the loop also ends when the
// reference is empty.
Routine Student::InitPaper(bool showFTUE, QuestionType questionType, std::vector<const BaseQuestionData*> ftueQuestions)
{
    const Ref<PaperBase> paper = m_paper;
    while (paper && !paper->IsActive())
        co_await NextFrame();
    if (paper)
        paper->InitPaper(showFTUE, questionType, ftueQuestions);
}

void Student::ShowPaper(bool show)
{
    // Unlike InitStudent and ReceivePaper, this needs m_paper to be set. Hiding ends here; showing
    // goes on to the pass clip, at whose end PaperShowAnimCompleted hands the paper over.
    m_paper->Owner()->SetActive(show);
    if (!show)
        return;
    m_paper->EnableCanvas();
    Play("Character_Pass", {this, &Student::PaperShowAnimCompleted});
}

void Student::PaperShowAnimCompleted()
{
    if (Teacher* const teacher = GetTeacher())
        teacher->TakePaper(*m_paper);
    m_paper->ShowPaper();
}

void Student::ReceivePaper(bool triggerCallBack)
{
    // Only with the callback does the chain go on: the grade reaction, then StudentAnimDone, which
    // reports to m_finished and sends the child away.
    Play("Character_HandBack", triggerCallBack ? Callback<>{this, &Student::ShowGradeReaction} : Callback<>{});
    if (m_paper) {
        SceneObject* const paper = m_paper->Owner();
        paper->SetParent(m_paperTransform.Get(), true); // the hand is still on its way to it
        // Zero position, no rotation and scale 1 relative to m_paperTransform are the pose in the
        // hand, so the paper glides there in 0.12 seconds instead of jumping.
        Tween::Position(paper, glm::vec3(0), TimeToGrasp);
        Tween::Rotation(paper, glm::quat(1, 0, 0, 0), TimeToGrasp);
        Tween::Scale(paper, glm::vec3(1), TimeToGrasp);
    }
}

void Student::SeeMark(bool isTick)
{
    PlayOneOf(isTick ? States(SeesTick) : States(CraftConfused), {}, 0.1f);
}

void Student::MarkPaper(int correctAnswers, int /*correctlyMarkedAnswers*/, int totalAnswers)
{
    // Only kept here. ShowGradeReaction reads the counts after the hand-back clip, so they have to
    // be set by then.
    m_correctAnswers = correctAnswers;
    m_totalAnswers = totalAnswers;
}

void Student::ShowGradeReaction()
{
    const Callback<> done{this, &Student::StudentAnimDone};
    // COUNT means that no craft grade applies, and the counts from MarkPaper decide. With any of
    // the three craft grades the counts are ignored.
    switch (m_craftGrade) {
    case CraftGrade::GRADE_A: return PlayOneOf(GradeA, done);
    case CraftGrade::GRADE_C: return PlayOneOf(GradeC, done);
    case CraftGrade::GRADE_F: return PlayOneOf(GradeF, done);
    case CraftGrade::COUNT: return PlayOneOf(ReactionTo(m_correctAnswers, m_totalAnswers), done);
    }
}

void Student::StudentAnimDone()
{
    if (m_paperMarked)
        return;
    // Set before m_finished is called, so that a way back into this method from there returns at
    // once and the end is reported a single time. The child is still active during that call and
    // leaves after it.
    m_paperMarked = true;
    m_finished();
    Leave();
}

void Student::Leave()
{
    Owner()->SetActive(false);
}

void Student::SetupCraftModel(const Template& craft, const StageModelData* stageData, CraftGrade deserved)
{
    // Null if the instance carries no Craft; ModelShowAnimCompleted then hands nothing over.
    m_craft = craft.Instantiate(m_craftModelParent.Get())->Get<Craft>();
    if (m_craft)
        m_craft->stageData = stageData;
    m_passGrade = deserved;
}

void Student::ShowCraft()
{
    // From here on, CraftGraded can't break into this child's pass clip or what follows it.
    m_craftShown = true;
    Play("Character_Pass", {this, &Student::ModelShowAnimCompleted});
}

void Student::ModelShowAnimCompleted()
{
    if (Teacher* const teacher = GetTeacher(); teacher && m_craft)
        teacher->TakeCraft(*m_craft, m_craft->Owner()->Parent());
}

// Who has its turn still before it takes part in the joy and the doubts of the others.
void Student::ReactToCraft(CraftGrade, bool correctGrade)
{
    if (!m_craftShown)
        PlayOneOf(correctGrade ? States(CraftHappy) : States(CraftConfused));
}

// At a desk

void Student::PlaySittingIdle(float crossFade)
{
    // The given cross-fade holds for the first clip alone, and the following ones blend over 0.2
    // seconds. SitDown passes 0 and so starts without a blend.
    PlayOneOf(
        IdleSitting, [this] { PlaySittingIdle(0.2f); }, crossFade);
}

void Student::PlayRandomTestAnimation()
{
    PlayOneOf(SittingTest, {this, &Student::PlayRandomTestAnimation});
}

void Student::FeelWatched()
{
    // Breaks into the round of test clips; the callback starts that round again.
    Play("Character_Sitting_Watched", {this, &Student::PlayRandomTestAnimation}, 0.1f);
}

void Student::SittingConfused()
{
    PlayOneOf(SittingConfusedStates, {this, &Student::SitDown});
}

void Student::SittingHappy()
{
    PlayOneOf(SittingHappyStates, {this, &Student::SitDown});
}

void Student::PutHandUp()
{
    if (m_isAnsweringQuestion)
        return;
    Play(
        "Character_HandUp01",
        [this] {
            // Tested again, since the child may have been called on while its hand was rising. The
            // pointer would otherwise come back after AnswerQuestion had switched it off.
            if (m_isAnsweringQuestion)
                return;
            TogglePointerAboveCharacter(true);
            KeepHandUp();
        },
        0.1f);
}

void Student::KeepHandUp()
{
    // Each loop clip calls back here for the next, until AnswerQuestion raises the flag.
    if (!m_isAnsweringQuestion)
        PlayOneOf(HandUpLoop, {this, &Student::KeepHandUp});
}

void Student::PutHandDown()
{
    // A child that has been called on is already standing up, and must not be put back into a
    // sitting idle.
    if (m_isAnsweringQuestion)
        return;
    TogglePointerAboveCharacter(false);
    PlaySittingIdle(0);
}

void Student::AnswerQuestion(const std::string& answer)
{
    // Raised before anything is played, so that callbacks of the rising or waving hand find it and
    // do nothing.
    m_isAnsweringQuestion = true;
    TogglePointerAboveCharacter(false);
    Play("Character_HandUp_Stand", {this, &Student::SayAnswer});
    // The bubble opens only in SayAnswer, after the child has stood up, so the text is in place by
    // then.
    m_answerText->SetText(answer);
}

void Student::SayAnswer()
{
    // The answer may have been settled, or the child seated, before it stood upright; the bubble
    // must stay shut then.
    if (!m_isAnsweringQuestion)
        return;
    Play("Character-Answering01");
    Presence::Of(*m_questionBubble).Show();
}

std::string Student::GetAnswetText() const
{
    return m_answerText->Text();
}

void Student::SitDown()
{
    // While this flag is up, PutHandUp and PutHandDown both refuse to act.
    m_isAnsweringQuestion = false;
    PlaySittingIdle(0);
}

void Student::Celebrate()
{
    // Lowered before the clip and not just in SitDown, so that a SayAnswer still to come can't
    // open the bubble again.
    m_isAnsweringQuestion = false;
    Presence::Of(*m_questionBubble).Hide();
    Play("Character-AnswerRight", {this, &Student::SitDown});
}

void Student::Sad()
{
    m_isAnsweringQuestion = false;
    Presence::Of(*m_questionBubble).Hide();
    Play("Character-AnswerWrong", {this, &Student::SitDown});
}

void Student::RunOut()
{
    const bool left = Owner()->WorldPosition().x < 0;
    Play(RightOrLeft(left, "Character_SchoolIsOut_Right", "Character_SchoolIsOut_Left"), {this, &Student::Leave});
}

void Student::StartCheating(bool left, Callback<> onAnimComplete)
{
    // Stays up through PlayIdleCheating, until the child either stops by itself or is spotted.
    m_isCheating = true;
    Play(RightOrLeft(left, "Character_Sitting_Cheating_01_In", "Character_Sitting_Cheating_02_In"),
         std::move(onAnimComplete));
}

void Student::PlayIdleCheating(bool left, Callback<> onAnimComplete)
{
    Play(RightOrLeft(left, "Character_Sitting_Cheating_01", "Character_Sitting_Cheating_02"),
         std::move(onAnimComplete));
}

void Student::PlayEndCheating(bool left, Callback<> onAnimComplete)
{
    m_isCheating = false;
    Play(RightOrLeft(left, "Character_Sitting_Cheating_01_Out", "Character_Sitting_Cheating_02_Out"),
         std::move(onAnimComplete));
}

void Student::SpottedCheating(bool left, Callback<> onAnimComplete)
{
    m_isCheating = false;
    Play(
        RightOrLeft(left, "Character_Sitting_Cheating_01_Caught", "Character_Sitting_Cheating_02_Caught"),
        [this, onAnimComplete] {
            // The child leaves first, so onAnimComplete runs when it is already inactive.
            Leave();
            onAnimComplete();
        },
        CheatingCaughtFade);
}

// In the hall

void Student::StartFighting()
{
    Play("Character-Fight-Idle");
}

void Student::StopFighting()
{
    Play("Character-Fight-Finish");
}

void Student::Extinguished()
{
    Play("Character_Extinguished");
}

void Student::Sprayed()
{
    // Repeated calls while the clip is current would start it over.
    if (m_uiAnimator->GetCurrentAnim() != "Sprayed")
        Play("Sprayed");
}

void Student::Tasered()
{
    // The clips start from an unturned child, whichever way it faced before.
    Owner()->SetRotation(glm::quat(1, 0, 0, 0));
    Play("Tasered", [this] { Play("Tasered_Fall"); });
}

void Student::Bully()
{
    Play("Anim-Bully-Idle");
}

void Student::BullyReact()
{
    Play("Anim-Bully-React");
}

void Student::Victim()
{
    Play("Anim-Victim-Idle");
}

void Student::VictimReact()
{
    Play("Anim-Victim-React", [this] { StartRoutine(RunAway()); });
}

Routine Student::RunAway()
{
    co_await Finished(Tween::Rotation(Owner(), RotationFromEuler({0, -90, 0}), 0.25f).Ease(Easing::InOutSine));
    Play("Character_Run");
    // The change from -90 to 90 degrees happens in the same step as the change of clip, with no
    // wait between them, so the two lines belong together.
    Owner()->SetRotation(RotationFromEuler({0, 90, 0}));
    // A steady 2.5 units a second: 5 along world x in 2 seconds. Neither the routine nor the tween
    // deactivates the child at the end.
    Tween::WorldPosition(Owner(), Owner()->WorldPosition() + glm::vec3(5, 0, 0), 2).Ease(Easing::Linear);
}

void Student::Nervous()
{
    Play("Character_HallMonitor_NervousIdle");
}

void Student::LetGo()
{
    Play("Character_HallMonitor_LetGo", {this, &Student::Leave});
}

void Student::SendToPrinciple(Callback<> callback)
{
    // Without a callback the child simply leaves. A caller who passes one takes over that step and
    // has to send the child away itself.
    PlayOneOf(ToPrinciple, callback ? callback : Callback<>{this, &Student::Leave});
}

// At the scanner

void Student::InitStudentForPatDown()
{
    GetTeacher();
    if (m_paper)
        m_paper->Owner()->SetActive(false);
    Owner()->SetActive(true);
    PlayRandomIdleAnimation(0.1f);
    // With root motion the clips move the object themselves; the walks to and from the scanner
    // start no tween for it.
    m_uiAnimator->GetAnimator()->SetRootMotion(true);
}

void Student::UseAnimatorAvatar(bool use)
{
    // The hostage methods below switch the avatar on before they play. None of them switches it
    // off, so it stays until this is called with false.
    m_uiAnimator->GetAnimator()->SetAvatar(use ? m_animatorAvatar.Get() : nullptr);
}

void Student::PlayWalkTowardsBodyScannerAnimation(bool isEnteringScanner)
{
    // Only the walk along the queue drops back into idling. After the walk into the scanner the
    // caller chooses the next state.
    if (isEnteringScanner)
        Play("QueueWalk-IntoScanner-TS");
    else
        Play("QueueWalk-TS", {this, &Student::IdleAnimationFinished});
}

void Student::PlayRelievedAnimation(Callback<> finishCallback)
{
    Play("Relieved", std::move(finishCallback));
}

void Student::PlayScannerWalkAwayAnimation(Callback<> finishCallback)
{
    Play("Scanner_Walkaway", std::move(finishCallback));
}

void Student::PlayCharacterWaiting()
{
    Play("Character-Waiting", {}, 0.1f);
}

void Student::PlayScannedDetention(Callback<> finishCallback)
{
    Play("Character_Scanner_Detention", std::move(finishCallback), 0.1f);
}

void Student::PlayHostageGrabAnim(Callback<> finishCallback)
{
    UseAnimatorAvatar(true);
    Play("Hostage_Grab", [this, finishCallback] {
        // Started before finishCallback, so that a state played from there comes after the swaying
        // and isn't replaced by it.
        Play("Hostage_Sways", {}, 0.1f);
        finishCallback();
    });
}

void Student::PlayHostageGrabWalkawayAnim(Callback<> finishCallback)
{
    UseAnimatorAvatar(true);
    Play("Hostage_Grab_Walkaway", std::move(finishCallback));
}

void Student::PlayHostageTakerTasedAnim(Callback<> finishCallback)
{
    UseAnimatorAvatar(true);
    Play("Hostage_Grab_Tazed_Alt", std::move(finishCallback));
}

void Student::PlayGrabbedByHostageAnim()
{
    UseAnimatorAvatar(true);
    Play("Hostage_Grabbed");
}

void Student::PlayGrabbedByHostageWalkawayAnim()
{
    UseAnimatorAvatar(true);
    Play("Hostage_Grabbed_Walkaway");
}

void Student::PlayGrabbedByHostageEscapeAnim()
{
    UseAnimatorAvatar(true);
    Play("Hostage_Grabbed_Escape");
}

void Student::AnimEvent_OnTeacherShootStunGun()
{
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->ShootStunGun();
}

// Punished

void Student::SeePie()
{
    Play("Character_SeesPie", {}, 0.1f);
}

void Student::PlayHitByPie()
{
    Play("Character_PieThrown", {this, &Student::IdleAnimationFinished});
}

void Student::LaughAt(const Student& other)
{
    const bool left = other.Owner()->Position().x < Owner()->Position().x;
    Play(RightOrLeft(left, "Character_LaughsAtRight", "Character_LaughsAtLeft"),
         {this, &Student::IdleAnimationFinished}, 0.1f);
}

void Student::PutOnHat()
{
    m_hat->SetActive(true);
}

void Student::PlayFallIntoTrapdoor()
{
    Play(
        "Character_TrapDown", [this] { Play("Character_InTheBalls"); }, 0.05f);
    StartRoutine(LetHatFollow());
}

// The child stands on air for a moment. So does its hat, but for longer.
Routine Student::LetHatFollow()
{
    // Parent and place are remembered before the hat is detached, as both are needed to bring it
    // back.
    SceneObject* const head = m_hat->Parent();
    const glm::vec3 onHead = m_hat->Position();
    // The hat stays on the head until the clip has taken the body below its starting height of 0.
    while (m_animatorAvatar->Position().y >= 0)
        co_await NextFrame();
    // From here it hangs on the child's own object, which the clip's drop of the avatar doesn't
    // move, and so stays behind in the air.
    m_hat->SetParent(Owner(), true);
    co_await Finished(Tween::Rotation(m_hat.Get(), RotationFromEuler({0, 540, 0}), TimeHatHangs).Ease(Easing::Linear));
    const glm::vec3 inAir = m_hat->WorldPosition();
    // A share of 0 is the place in the air and 1 the place on the head. That target is worked out
    // anew at each step, because the head goes on falling; a fixed one would let the hat land
    // where the head had been.
    const auto fall = [hat = m_hat, head, onHead, inAir](float share) {
        hat->SetWorldPosition(glm::mix(inAir, glm::vec3(head->WorldMatrix() * glm::vec4(onHead, 1)), share));
    };
    co_await Finished(Tween::Custom(m_hat.Get(), TimeHatFalls, fall).Ease(Easing::InQuad));
    m_hat->SetParent(head, true);
    // The spin ends at 540 degrees, which is half a turn off, so what remains is turned back once
    // the hat sits on the head.
    Tween::Rotation(m_hat.Get(), glm::quat(1, 0, 0, 0), TimeToGrasp);
}

void Student::DanceOut()
{
    Play("Character_DancesOut", {}, 0.1f);
}

void Student::PlaySlimeReact()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().slimeReaction, 1, AudioAccess::CHANNEL_PROJECT_2);
    PlayOneOf(SlimeReactions);
}

void Student::OnPegDragBegins()
{
    Riredara::Audio->PlayOneShotSFX(m_isMale ? Sounds().boyHang : Sounds().girlHang, 1, AudioAccess::CHANNEL_PROJECT_1);
    // StandUp also returns the child to its former start, so the position recorded next is that
    // place again.
    if (m_isRagdolling)
        StandUp(); // caught again before it could do so itself
    m_dragStartPosition = Owner()->WorldPosition();
    Play("Anim-Drag", {}, 0.1f);
    // While it is dragged, the clip alone moves the limbs: no hitboxes, and bodies that physics
    // doesn't drive.
    DisableAllHitboxes();
    ToggleRagdoll(false);
}

void Student::OnPegDragEnds(bool didHookOntoPeg)
{
    if (didHookOntoPeg) {
        // A hooked child hangs in an animated state, so its bodies stay kinematic and no routine
        // is started to get it up.
        SetAnimated(true);
        PlayOneOf(Hooked, {}, 0.1f);
        DisableAllHitboxes();
        ToggleRagdoll(false);
        return;
    }
    m_isRagdolling = true;
    // The helper and the animator stop first, or they would go on writing the poses that physics
    // is about to change.
    SetAnimated(false);
    m_posesBeforeFall.clear();
    // Saved before the bodies are let loose, and in the order of m_ragdollBodies: StandUp pairs
    // the two lists by index.
    for (const auto& body : m_ragdollBodies)
        m_posesBeforeFall.emplace_back(body->Owner()->Position(), body->Owner()->Rotation());
    EnablePreciseHitboxes();
    ToggleRagdoll(true);
    // The first body alone gets the push, 100 against z, and the others are drawn along by it. A
    // child without bodies just waits to get up.
    if (!m_ragdollBodies.empty())
        m_ragdollBodies.front()->AddImpulse({0, 0, -RagdollFlingForwardForce});
    // Kept so that a new drag within the 3 seconds can stop it through StandUp.
    m_getUpCoroutine = StartRoutine(GetUpAgain());
}

Routine Student::GetUpAgain()
{
    co_await Seconds(RagdollTime);
    StandUp();
    PlayRandomIdleFearAnimation();
}

// Where it was picked up, in one piece: the fall has left its limbs anywhere.
void Student::StandUp()
{
    m_getUpCoroutine.Stop();
    // The bodies become kinematic before the limbs are placed, or physics could move them away
    // again.
    ToggleRagdoll(false);
    m_isRagdolling = false;
    // Runs over the saved poses, so nothing is moved if no fall has saved one.
    for (std::size_t i = 0; i < m_posesBeforeFall.size(); ++i) {
        SceneObject& limb = *m_ragdollBodies[i]->Owner();
        limb.SetPosition(m_posesBeforeFall[i].first);
        limb.SetRotation(m_posesBeforeFall[i].second);
    }
    Owner()->SetWorldPosition(m_dragStartPosition);
    Owner()->SetRotation(glm::quat(1, 0, 0, 0));
    // Last, when the limbs are back in the pose they had before the fall.
    SetAnimated(true);
}

void Student::SetAnimated(bool animated)
{
    m_uiAnimator->SetEnabled(animated);
    m_uiAnimator->GetAnimator()->SetEnabled(animated);
}

void Student::ToggleRagdoll(bool toggle)
{
    // A kinematic body follows its object and a free one follows physics, hence the negation.
    for (const auto& body : m_ragdollBodies)
        body->SetKinematic(!toggle);
}

void Student::TogglePunishmentSpeechBubble(bool enabled)
{
    m_punishmentSpeechBubble->SetActive(enabled);
    if (!enabled)
        return;
    constexpr float Closer = 0.09f; // to the middle than the child, or the outer ones would touch the edges
    glm::vec3 place = m_punishmentSpeechBubble->Position();
    // A child at world x = 1 gets its bubble at local x = -0.09, one at -2 at 0.18, and one in the
    // middle straight above. Height and depth stay as they are.
    place.x = -Closer * Owner()->WorldPosition().x;
    m_punishmentSpeechBubble->SetPosition(place);
    // Static, so all children draw from one list and its order carries over from one bubble to the
    // next.
    static std::vector<const char*> s_reasons(std::begin(PunishmentReasons), std::end(PunishmentReasons));
    const auto reason = s_reasons.begin() + Random::Index(3); // none of the last three, for up to four stand in a row
    // The chosen reason moves to the end and is read from there. With A B C D E F and index 1 the
    // list becomes A C D E F B, and B is shown. It takes three more draws until B is among the
    // first three again.
    std::rotate(reason, reason + 1, s_reasons.end());
    m_punishmentSpeechBubbleText->SetText(Tovalo::GetLocalisedText(s_reasons.back()));
}

// Where it is farthest from the faces of the others, and from their arrows.
void Student::TogglePointerAboveCharacter(bool toggle)
{
    m_pointer->SetActive(toggle);
    if (!toggle)
        return;
    SceneObject& arrow = *m_pointer->Find("Arrow");
    const auto put = [&](const PointerPlace& place) {
        SetPointerLocalPosition(place.tip);
        arrow.SetEulerAngles({0, 0, place.tilt});
    };
    // Each measurement moves the real pointer, so it may be left at a place other than the best,
    // which is why that one is put again below. Without a main camera every place scores 0 and the
    // first is taken.
    const auto best = std::ranges::max_element(PointerPlaces, {}, [&](const PointerPlace& tried) {
        put(tried);
        return RoomAroundPointer();
    });
    put(*best);
    // Fingers reach it there, too; over the head it takes no more room than the arrow.
    SceneObject& hitbox = *m_pointer->Find("Hitbox");
    // Subtracting the tip undoes the offset that the pointer has been given. For the place at
    // height 1.34 this is (0, 0.26, 0) - (0, 1.34, 0.1) = (0, -1.08, -0.1); for a low one only the
    // negated tip remains, which puts the hitbox back in the middle of the child.
    hitbox.SetPosition(glm::vec3(0, best->tip.y - PointerPlaces->tip.y, 0) - best->tip);
    hitbox.SetScale({best->tip.y > PointerPlaces->tip.y ? 0.5f : 1, 1, 1});
}

glm::vec3 Student::MiddleOfPointer() const
{
    constexpr glm::vec3 Middle(0, 0.117f, 0);
    // The middle lies 0.117 up the arrow's own axis, so a tilted arrow has it to one side of the
    // tip. The 1 as fourth component makes the matrix apply the position too.
    return m_pointer->Find("Arrow")->WorldMatrix() * glm::vec4(Middle, 1);
}

// In the picture, to the nearest other child: metres, below 0 if they cover each other.
float Student::RoomAroundPointer() const
{
    constexpr float Face = 0.32f, Arrow = 0.22f; // how far their middles must be away
    constexpr glm::vec3 MiddleOfFace(0, 0.95f, 0);
    const Camera* const camera = Camera::Main();
    if (!camera)
        return 0;
    const glm::vec3 middle = MiddleOfPointer(), eye = camera->Owner()->WorldPosition();
    constexpr float Edge = 0.45f; // of the picture
    // Accepts viewport x from 0.05 to 0.95. The distances below can't score less than -0.32, so a
    // place too near the edge loses to any other.
    if (std::abs(camera->WorldToViewport(middle).x - 0.5f) > Edge)
        return -1;
    const auto distance = [&, sight = glm::normalize(middle - eye)](const glm::vec3& thing) {
        // The length of the cross product with a unit vector is the distance from the line of
        // sight, so depth doesn't count. Something 5 ahead and 0.3 aside gives 0.3, as it would 10
        // ahead.
        return glm::length(glm::cross(sight, thing - eye));
    };
    // Room beyond 1 makes no difference, so among places with plenty of it the earlier one wins.
    float room = 1;
    // The search begins two levels up, because each child has a parent of its own below the common
    // one.
    Owner()->Parent()->Parent()->ForEachInChildren<Student>(false, [&](const Student& other) {
        if (&other == this)
            return;
        // A face 0.5 away leaves 0.18, and an arrow 0.3 away leaves 0.08; the smaller, 0.08, is
        // the score.
        room = std::min(room, distance(other.Owner()->WorldPosition() + MiddleOfFace) - Face);
        // Pointers that are switched off take no room, so children who raise their hands one after
        // another each make way for the arrows already there.
        if (other.m_pointer->IsActive())
            room = std::min(room, distance(other.MiddleOfPointer()) - Arrow);
    });
    return room;
}

void Student::SetPointerLocalPosition(const glm::vec3& position)
{
    m_pointer->SetPosition(position);
}

void Student::EnablePreciseHitboxes()
{
    // The rough box and those of the limbs exclude each other: each way of enabling one kind
    // switches the other off.
    m_hitBox->SetEnabled(false);
    for (const auto& limb : m_foamHitboxes)
        limb->SetEnabled(true);
}

void Student::EnableRoughHitboxes()
{
    // Clears the limbs' boxes as well; the rough one, switched off along with them, comes back on
    // the next line.
    DisableAllHitboxes();
    m_hitBox->SetEnabled(true);
}

void Student::DisableAllHitboxes()
{
    m_hitBox->SetEnabled(false);
    for (const auto& limb : m_foamHitboxes)
        limb->SetEnabled(false);
}
