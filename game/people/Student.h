#pragma once

#include "engine/animation/Tween.h"
#include "engine/content/Template.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Label.h"
#include "game/people/Craft.h"
#include "game/people/PaperBase.h"
#include "toolkit/widgets/UIAnimator.h"

#include <span>

class Teacher;

// A child of the class. What it does is a word to it, and a state of its animator: it raises its hand, hands in its
// paper, cheats, or runs. Many of these go on by themselves: idles follow each other, and a child that has got its
// paper back shows how it feels, and goes.
//
// Whoever hands in a callback is called when the state has ended.
class Student : public Component {
public:
    // Standing and walking
    void PlayRandomIdleAnimation(float crossFade = 0);
    void PlayRandomIdleFearAnimation();
    void PlayRandomStandingHappyAnimation();
    void PlayWalkAnimation(float startTime, float crossOverTime, Callback<> callback = {});
    void FinishWalking(float crossFade);
    void Turn(bool away); // from where it was sent, or back; in a second

    // Before a mirror, beside a friend: the one on the left of the picture, or on the right
    void Come(bool fromLeft);
    void Go(bool toLeft); // hidden then
    void TryOn(bool nudges); // new clothes: one nudges the other, both laugh, and then they agree

    // Papers and crafts. The child hands its work to the teacher, and gets it back with a grade.
    void InitStudent(bool showFTUE, QuestionType questionType,
                     const std::vector<const BaseQuestionData*>& ftueQuestions);
    void TellWhenFinished(Callback<> finished) { m_finished = std::move(finished); } // when it has got its work back
    void ShowPaper(bool show = true);
    void ReceivePaper(bool triggerCallBack = true);
    void SeeMark(bool isTick); // being drawn on its paper: joy, or doubt
    void MarkPaper(int correctAnswers, int correctlyMarkedAnswers, int totalAnswers);
    void SetupCraftModel(const Template& craft, const StageModelData* stageData, CraftGrade deserved);
    void ShowCraft();
    void MarkCraft(CraftGrade grade) { m_craftGrade = grade; }
    Craft* GetCraft() const { return m_craft.Get(); }
    CraftGrade PassGrade() const { return m_passGrade; } // that the craft deserves

    // At a desk
    void PlaySittingIdle(float crossFade);
    void PlayRandomTestAnimation();
    void FeelWatched(); // during a test
    void SittingConfused();
    void SittingHappy();
    void PutHandUp();
    void PutHandDown();
    void AnswerQuestion(const std::string& answer);
    std::string GetAnswetText() const;
    void SitDown();
    void Celebrate();
    void Sad();
    void RunOut(); // over its desk, to the nearer side, and gone

    void StartCheating(bool left, Callback<> onAnimComplete = {});
    void PlayIdleCheating(bool left, Callback<> onAnimComplete = {});
    void PlayEndCheating(bool left, Callback<> onAnimComplete = {});
    void SpottedCheating(bool left, Callback<> onAnimComplete = {}); // and gone
    bool IsCheating() const { return m_isCheating; }

    // In the hall
    void StartFighting();
    void StopFighting();
    void Extinguished();
    void Sprayed();
    void Tasered();
    void Bully();
    void BullyReact();
    void Victim();
    void VictimReact(); // and runs away
    void Nervous();
    void LetGo(); // and gone
    void SendToPrinciple(Callback<> callback = {}); // and gone, unless somebody waits for it

    // At the scanner
    void InitStudentForPatDown();
    void UseAnimatorAvatar(bool use); // from then on a walk leads it to another place
    void PlayWalkTowardsBodyScannerAnimation(bool isEnteringScanner);
    void PlayRelievedAnimation(Callback<> finishCallback = {});
    void PlayScannerWalkAwayAnimation(Callback<> finishCallback = {});
    void PlayCharacterWaiting();
    void PlayScannedDetention(Callback<> finishCallback = {});
    void SetStudentAsHostageTaker() { m_isHostageTaker = true; }
    bool IsHostageTaker() const { return m_isHostageTaker; }
    void PlayHostageGrabAnim(Callback<> finishCallback);
    void PlayHostageGrabWalkawayAnim(Callback<> finishCallback);
    void PlayHostageTakerTasedAnim(Callback<> finishCallback);
    void PlayGrabbedByHostageAnim();
    void PlayGrabbedByHostageWalkawayAnim();
    void PlayGrabbedByHostageEscapeAnim();
    void AnimEvent_OnTeacherShootStunGun();
    int BodyScanGoodItemsOverride() const { return m_bodyScanGoodItemsOverride; } // -1: as many as usual

    // Punished, or let off
    void SeePie(); // come flying
    void PlayHitByPie();
    void LaughAt(const Student& other);
    void PutOnHat();
    void PlayFallIntoTrapdoor(); // and come up laughing
    void DanceOut();
    void PlaySlimeReact();
    void OnPegDragBegins();
    void OnPegDragEnds(bool didHookOntoPeg);
    bool IsRagdolling() const { return m_isRagdolling; }
    void ToggleRagdoll(bool toggle);
    void TogglePunishmentSpeechBubble(bool enabled);

    void TogglePointerAboveCharacter(bool toggle);
    void SetPointerLocalPosition(const glm::vec3& position);

    // What rays meet: the whole child roughly, each limb precisely, or nothing.
    void EnablePreciseHitboxes();
    void EnableRoughHitboxes();
    void DisableAllHitboxes();

    bool IsMale() const { return m_isMale; }
    UIAnimator* GetAnimator() const { return m_uiAnimator.Get(); }

    // What follows when a state has ended.
    void IdleAnimationFinished();
    void PaperShowAnimCompleted();
    void ModelShowAnimCompleted();
    void StudentAnimDone();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    using States = std::span<const char* const>;

    void Play(const char* state, Callback<> onFinished = {}, float crossFade = 0, float startTime = 0);
    void PlayOneOf(States states, Callback<> onFinished = {}, float crossFade = 0);

    Teacher* GetTeacher();
    Routine InitPaper(bool showFTUE, QuestionType questionType, std::vector<const BaseQuestionData*> ftueQuestions);
    void ShowGradeReaction();
    void ReactToCraft(CraftGrade grade, bool correctGrade);
    void KeepHandUp();
    void SayAnswer();
    void Leave();
    Routine RunAway();
    Routine GetUpAgain();
    Routine LetHatFollow();
    void StandUp();
    void SetAnimated(bool animated);
    glm::vec3 MiddleOfPointer() const;
    float RoomAroundPointer() const;

    Ref<SceneObject> m_paperTransform; // where it holds its paper
    Ref<PaperBase> m_paper;
    Ref<SceneObject> m_craftModelParent;
    Ref<UIAnimator> m_uiAnimator;
    Ref<SceneObject> m_animatorAvatar; // the part of the figure that walks, and takes the child along
    Ref<SceneObject> m_hat;
    Ref<SceneObject> m_pointer;
    Ref<SceneObject> m_questionBubble;
    Ref<Label> m_answerText;
    std::vector<Ref<Collider>> m_foamHitboxes; // one for each limb
    Ref<Collider> m_hitBox;
    std::vector<Ref<RigidBody>> m_ragdollBodies; // the first is the one that is pushed
    bool m_isMale = false;
    Ref<SceneObject> m_punishmentSpeechBubble;
    Ref<Label> m_punishmentSpeechBubbleText;
    int m_bodyScanGoodItemsOverride = -1;

    Callback<> m_finished;
    Ref<Teacher> m_teacher;
    Ref<Craft> m_craft;
    CraftGrade m_passGrade = CraftGrade::COUNT;
    CraftGrade m_craftGrade = CraftGrade::COUNT; // none: it reacts to its paper
    int m_correctAnswers = 0;
    int m_totalAnswers = 0;
    bool m_isCheating = false;
    bool m_isAnsweringQuestion = false;
    bool m_paperMarked = false;
    bool m_craftShown = false;
    bool m_isRagdolling = false;
    bool m_isHostageTaker = false;
    glm::vec3 m_dragStartPosition{0};
    std::vector<std::pair<glm::vec3, glm::quat>> m_posesBeforeFall; // of the ragdoll's bodies, in their parents
    Tween m_turn;
    RoutineHandle m_getUpCoroutine;
    RoutineHandle m_initPaperCoroutine;

    BOOST_DESCRIBE_CLASS(Student, (Component), (AnimEvent_OnTeacherShootStunGun), (),
                         (m_paperTransform, m_paper, m_craftModelParent, m_uiAnimator, m_animatorAvatar, m_hat,
                          m_pointer, m_questionBubble, m_answerText, m_foamHitboxes, m_hitBox, m_ragdollBodies,
                          m_isMale, m_punishmentSpeechBubble, m_punishmentSpeechBubbleText,
                          m_bodyScanGoodItemsOverride))
};
