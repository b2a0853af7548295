#pragma once

#include "engine/scene/Reply.h"
#include "minigames/common/ClassController.h"
#include "minigames/common/FireExtinguisher.h"
#include "minigames/scan/HandDetector.h"
#include "minigames/scan/HostageCameraController.h"

class ScanStudentsMiniGame;
class ScanStudentManager;

// One child after the other steps into a scanner, whose screen shows the shadows of what it carries. The player lets it
// go, or searches it; who finds something decides what becomes of the child. Right is to let nobody get away with
// anything forbidden. Now and then the first one is a villain who takes a hostage, which costs nothing but time.
class ScanStudentsMiniGameController : public LessonController {
public:
    ScanStudentsMiniGameController();

    void SetUp() override;
    void StartMiniGame() override;
    bool MayEndWithoutProgress() const override { return true; } // where all pockets are empty
    int Sections() const override; // one for each child but the villain
    void CleanUp() override;

    void OnCreated() override;
    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    void PackUp() override;
    ClassResult Result() const override;
    void LetTeacherReact() override;

    void Receive();
    Routine SeeXRayOnce();
    Routine Check();
    Routine Scan();
    Routine LetGo();
    Routine PatDown();
    Routine Search();
    Routine Decide();
    Routine Spray();
    Routine SendAway(ItemQuality decision);
    Routine TakeHostage();
    Routine StunVillain();
    void BeginPatDown();
    void EndPatDown();
    void ClearHostage();
    void LookAtScanner();
    static void PutTeacherBack();
    void Judge(bool correct);
    void HoldBreath(bool hot); // who waits

    static ScanStudentManager& Line();
    static Student* CurrentStudent();
    static bool IsHostageLevel();
    void CountFoam(Student*);

    Ref<VirtualCamera> m_lineCamera; // live until the first one is called
    Ref<UIAnimator> m_scannerAnimator;
    Ref<HandDetector> m_scannerWand;
    Ref<SceneObject> m_xrayCharacterGroup, m_maleXRay, m_femaleXRay; // what the screen shows of a child
    Ref<SceneObject> m_patDownCharacterPos, m_teacherPosition, m_teacherSprayPosition, m_teacherHostagePosition;
    Ref<FireExtinguisher> m_fireExtinguisher;
    Ref<HostageCameraController> m_hostageCamera;
    Resource<Template> m_pockets; // which every child but the villain gets
    BodyCheckData m_bodyCheckData;

    Ref<SceneObject> m_shadow; // of the child in the scanner
    Ref<Student> m_hostageVictim;
    BodyCheckItemData m_found; // what ended the search
    int m_numberOfCorrectAnswers = 0;
    float m_sprayFillAmount = 0;
    bool m_isSprayingStudent = false;

    BOOST_DESCRIBE_CLASS(ScanStudentsMiniGameController, (LessonController), (), (),
                         (m_lineCamera, m_scannerAnimator, m_scannerWand, m_xrayCharacterGroup, m_maleXRay,
                          m_femaleXRay, m_patDownCharacterPos, m_teacherPosition, m_teacherSprayPosition,
                          m_teacherHostagePosition, m_fireExtinguisher, m_hostageCamera, m_pockets, m_bodyCheckData))
};
