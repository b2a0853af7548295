#pragma once

#include "engine/animation/Tween.h"
#include "game/cosmetics/CosmeticItem.h"
#include "game/people/Craft.h"
#include "game/people/PaperBase.h"
#include "toolkit/widgets/UIAnimator.h"

#include <vector>

// The player's figure. There is one, made by the CharacterSelectionManager; it lives through all classes, takes papers
// and gives them back, carries the tools, and shows how a class went.
class Teacher : public Component {
public:
    enum class TeacherStandIdleAnimStates { Idle01, Idle02, Idle03 };
    enum class TeacherBadReactionAnimStates { Bad01, Bad02, Bad03 };
    using Idles = std::vector<TeacherStandIdleAnimStates>;
    // Who looks over the shoulder would see nothing but a hand that waves or wags.
    static Idles IdlesThatWave() { return {TeacherStandIdleAnimStates::Idle01, TeacherStandIdleAnimStates::Idle03}; }

    void Show() { Owner()->SetActive(true); }
    void Hide() { Owner()->SetActive(false); }
    void ShowAt(const SceneObject& place);
    void GetUp(); // from below the desks, where the player looks already
    void WalkOff(); // where the player follows him with his eyes; hidden then
    bool IsWalkingOff() const;
    void ClothesEnabled(bool shown); // what would stand in the way of a paper, or of one who looks over her shoulder

    // Outfits. Some classes need the default one for a while.
    void SetupCosmetics();
    std::vector<CosmeticItem*> GetCosmeticItems() const;
    void CleanCosmeticItemCallbacks();
    void SwapToDefaultCosmetic();
    void SwapBackToCachedEquippedCosmetic();

    void PlayRandomIdleStandAnimation(const Idles& exclude = {}); // one after the other
    void React(float percentage); // 0 to 1, how much of the class went right
    void ReactBad(TeacherBadReactionAnimStates stateToPlay);
    void Come(); // to where he stands: from the side, or from wherever he is seen
    void TryOn(); // new clothes: turns round in them, and is pleased
    void PlayRandomClassroomUpgradeCelebrationAnimation(Callback<> finishCallback = {});
    void StepBack(Callback<> callback = {});
    void StepForward(Callback<> callback = {});

    // A paper is shown to the player, as large as it fits, and handed back; the callback comes when it has gone.
    void TakePaper(PaperBase& paper);
    void HandPaperBackToStudent(Callback<> callBack);
    void SetArtsAndCraftTransform(SceneObject* parent) { m_artsAndCraftTransform = parent; }
    void TakeCraft(Craft& craft, SceneObject* craftParentOnStudent);
    void HandCraftBackToStudent();

    // Tools
    void ShowExtinguisher();
    void ShootExtinguisher();
    void IdleExtinguisher();
    void ShowStunGun();
    void HideStunGun();
    void ShootStunGun();
    void IdleStunGun();
    SceneObject* GetPencilHandParent() const { return m_pencilHandTransform.Get(); }
    SceneObject* GetElbow() const { return m_elbow.Get(); }
    SceneObject* StarSpawnPoint() const { return m_starSpawnPoint.Get(); }

    // Through the hall, with the camera on its shoulder; the steps are heard until somebody stops the channel.
    void WalkTo(const glm::vec3& targetPosition, float duration, Callback<> onComplete = {});
    void RotateTo(const glm::vec3& targetRotation, float duration, Callback<> onComplete = {}); // degrees
    void LeadHallCamera() const; // to its shoulder
    void UpdatePositionRotationHallMonitor(const glm::vec3& position, const glm::quat& rotation);
    void UpdateRotationForFireExtinguisher(const glm::quat& rotation);
    void SetLocalPositionAndRotation(const glm::vec3& position, const glm::quat& rotation);
    void ResetRotation();
    void ResetTeacher(); // back to where it was made

    void OnCreated() override;

private:
    void ShowOutfit(const std::string& clientID);
    void Play(const char* state, Callback<> onFinished = {}, float crossFade = 0);
    void GoIdle();
    void StepBackIn();
    void CelebrateUpgrade(ClassroomCosmeticType type, const std::string& clientID);
    void ResetPaperScale();
    float PaperScaleThatFits() const;

    Ref<SceneObject> m_paperTransform; // holds a paper
    Ref<UIAnimator> m_uiAnimator;
    Ref<SceneObject> m_starSpawnPoint;
    Ref<SceneObject> m_teacherLight;
    Ref<UIAnimator> m_paperAnimator; // moves what holds the paper
    std::vector<Ref<SceneObject>> m_hideDuringGameplay;
    Ref<SceneObject> m_cameraPos; // on its shoulder
    Ref<SceneObject> m_pencilHandTransform;
    Ref<SceneObject> m_elbow;
    Ref<SceneObject> m_stunGun;

    glm::vec3 m_startPosition{0};
    glm::quat m_startRotation{1, 0, 0, 0};
    glm::vec3 m_paperTransformDefaultScale{1};
    Tween m_paperScaleTween;
    Ref<SceneObject> m_artsAndCraftTransform;
    Ref<SceneObject> m_artsAndCraftStudentTransform;
    Ref<Craft> m_craft;
    std::size_t m_triedOn = 0; // never the same way twice in a row
    bool m_setupCosmetics = false; // once is enough
    std::string m_cachedEquippedCosmetic; // while it is put aside

    BOOST_DESCRIBE_CLASS(Teacher, (Component), (), (),
                         (m_paperTransform, m_uiAnimator, m_starSpawnPoint, m_teacherLight, m_paperAnimator,
                          m_hideDuringGameplay, m_cameraPos, m_pencilHandTransform, m_elbow, m_stunGun))
};
