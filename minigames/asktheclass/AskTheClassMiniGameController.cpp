#include "minigames/asktheclass/AskTheClassMiniGameController.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/DifficultyManager.h"
#include "game/GameBuckets.h"
#include "game/GameLevelManager.h"
#include "game/GameManager.h"
#include "game/GameplayEvents.h"
#include "game/MiniGameManager.h"
#include "game/questions/QuestionsManager.h"
#include "game/TilbaGameSettings.h"
#include "toolkit/QXInput.h"
#include "toolkit/TagsAndLayers.h"

#include <algorithm>

using Shot = CameraManager::GameplayCameras;

namespace {

constexpr std::size_t AmountOfStudentsWithHandsUp = 4;
constexpr int AmountOfQuestionsInTutorial = 2;
constexpr float SelectionRayLength = 100;

constexpr float QuickGameplayWait = 1.4f; // seconds
constexpr float HandsUpWait = 1.5f;
constexpr float MaxHandsUpVariation = 0.5f;
constexpr float ShowButtonDelay = 1.5f;
constexpr float CameraWaitReaction = 1.4f;
constexpr float CameraWaitContinue = 0.6f;
constexpr float ReactionGameplayWait = 2;
constexpr float LevelCompleteCameraPanWait = 1.5f;

const QXTilba::MiniGameSettings& Tuning()
{
    return GameManager::Instance()->GameSetting().MiniGameSettings;
}

} // namespace

void AskTheClassMiniGameController::OnCreated()
{
    SpawnStudents();
    GameplayEvents::LevelCompleteScreenShowing += {this, &AskTheClassMiniGameController::LetTeacherReact};
}

void AskTheClassMiniGameController::OnDestroyed()
{
    GameplayEvents::LevelCompleteScreenShowing -= {this, &AskTheClassMiniGameController::LetTeacherReact};
    GameplayEvents::AnswerAnswered -= {this, &AskTheClassMiniGameController::Judge};
}

// Nobody comes twice before all have come once.
void AskTheClassMiniGameController::SpawnStudents()
{
    std::vector<Resource<Template>> waiting;
    for (const auto& seat : m_positions) {
        if (waiting.empty()) {
            waiting = m_studentTemplates;
            Random::Shuffle(waiting);
        }
        m_spawnedStudents.emplace_back(waiting.at(0).Get()->Instantiate(seat.Get())->Get<Student>());
        m_spawnedStudents.back()->PlaySittingIdle(0);
        waiting.erase(waiting.begin());
    }
}

// What is to come ends with the class.
void AskTheClassMiniGameController::After(float seconds, void (AskTheClassMiniGameController::*step)())
{
    Tween::Delay(this, seconds).Then({this, step});
}

// No two at the same moment.
void AskTheClassMiniGameController::OneByOne(const Students& students, void (Student::*act)())
{
    for (const auto& student : students)
        m_pendingHandUpRoutines.push_back(
            Tween::Delay(this, Random::Between(0.0f, MaxHandsUpVariation)).Then({student.Get(), act}));
}

void AskTheClassMiniGameController::StartMiniGame()
{
    CameraManager::Instance()->AskTheClassStandUp();
    m_isFTUE = m_forceWrongAnswer = !BucketFTUE::SeenAskTheClassFtue();
    QuestionsManager& bank = *QuestionsManager::Instance();
    for (const BaseQuestionData* const row : m_isFTUE
             ? bank.GetFTUEQuestions(QuestionType::ASK_THE_CLASS, AmountOfQuestionsInTutorial)
             : bank.GetQuestions(QuestionType::ASK_THE_CLASS, Tuning().askTheClassQuestion))
        m_questions.push_back(static_cast<const AskTheClass&>(*row));
    After(QuickGameplayWait, &AskTheClassMiniGameController::AskQuestion);
}

void AskTheClassMiniGameController::AskQuestion()
{
    if (m_questionsAnswered >= AmountOfQuestions())
        return Finish();
    const AskTheClass& question = m_questions[static_cast<std::size_t>(m_questionsAnswered)];
    m_possibleAnswers = {question.wrongAnswerA, question.wrongAnswerB, question.wrongAnswerC};
    GameplayEvents::QuestionAsked.Raise(question.question);
    OneByOne(m_spawnedStudents, &Student::SittingConfused); // they think
    After(HandsUpWait, &AskTheClassMiniGameController::PutHandsUp);
}

void AskTheClassMiniGameController::PutHandsUp()
{
    m_studentsWithHandsUp = m_spawnedStudents;
    Random::Shuffle(m_studentsWithHandsUp);
    m_studentsWithHandsUp.resize(std::min(AmountOfStudentsWithHandsUp, m_studentsWithHandsUp.size()));
    CheckForQuestionComplete();
}

void AskTheClassMiniGameController::RaiseHandsWithDelay()
{
    CancelPendingHandsUp();
    OneByOne(m_studentsWithHandsUp, &Student::PutHandUp);
    m_pendingHandUpRoutines.push_back(
        Tween::Delay(this, MaxHandsUpVariation).Then({this, &AskTheClassMiniGameController::EnableSelection}));
}

void AskTheClassMiniGameController::EnableSelection()
{
    m_canSelectStudent = true;
}

void AskTheClassMiniGameController::CancelPendingHandsUp()
{
    m_canSelectStudent = false;
    for (Tween& pending : m_pendingHandUpRoutines)
        pending.Kill();
    m_pendingHandUpRoutines.clear();
}

void AskTheClassMiniGameController::OnFrame()
{
    if (!m_canSelectStudent || !QXInput::GetMouseButtonDown(0))
        return;
    const auto hit = Physics::Cast(Camera::Main()->ScreenToRay(Input::PointerPosition()), SelectionRayLength,
                                   Layers::Mask(TagsAndLayers::LAYER_STUDENT_HITBOX));
    if (Student* const student = hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr) {
        Select(student);
        Riredara::Haptics->Trigger(HapticType::LIGHT);
    }
}

void AskTheClassMiniGameController::Select(Student* student)
{
    if (std::ranges::find(m_studentsWithHandsUp, student) == m_studentsWithHandsUp.end())
        return student->SittingConfused(); // it doesn't know either
    CancelPendingHandsUp();
    GameplayEvents::StudentSelected.Raise(student);
    const std::string answer = ChooseAnswer();
    std::erase(m_studentsWithHandsUp, student);
    for (const auto& other : m_studentsWithHandsUp)
        other->PutHandDown();
    m_currentlySelectedStudent = student;
    student->AnswerQuestion(answer);
    After(ShowButtonDelay, &AskTheClassMiniGameController::AwaitAnswer);
    LookAt(student);
}

// While the child that will give it still has its hand up.
std::string AskTheClassMiniGameController::ChooseAnswer()
{
    const std::vector<float>& chances = Tuning().askTheClassProbabilities;
    const auto index = static_cast<std::size_t>(m_answerIndex++);
    const bool mustKnow = m_studentsWithHandsUp.size() < 2 || index >= chances.size() || m_possibleAnswers.empty();
    m_isDisplayingCorrectAnswer = mustKnow || Random::Between(0.0f, 1.0f) <= chances[index];
    if (m_isFTUE)
        m_isDisplayingCorrectAnswer = m_forceRightAnswer;
    if (m_isDisplayingCorrectAnswer)
        return m_questions[static_cast<std::size_t>(m_questionsAnswered)].rightAnswer;
    const auto wrong = m_possibleAnswers.begin()
        + (m_forceWrongAnswer ? 0 : Random::Index(static_cast<int>(m_possibleAnswers.size())));
    std::string answer = std::move(*wrong);
    m_possibleAnswers.erase(wrong);
    return answer;
}

void AskTheClassMiniGameController::LookAt(Student* student)
{
    auto seat = static_cast<std::size_t>(std::ranges::find(m_spawnedStudents, student) - m_spawnedStudents.begin());
    if (seat >= m_cameraPositions.size()) {
        Debugger::Error("AskTheClass missing desk camera for seat index " + std::to_string(seat)
                        + ". students=" + std::to_string(m_spawnedStudents.size())
                        + ", cameras=" + std::to_string(m_cameraPositions.size()));
        seat = 0;
    }
    const DeskCameraPosition& desk = *m_cameraPositions.at(seat);
    CameraManager::Instance()->SetZoomedCamera(desk.Owner()->WorldPosition(), desk.Owner()->WorldRotation(),
                                               static_cast<float>(desk.fieldOfView()));
    CameraManager::Instance()->ActivateCamera(Shot::AskTheClassZoomed);
    Riredara::Audio->PlayOneShotSFX(Sounds().cameraZoom);
}

void AskTheClassMiniGameController::AwaitAnswer()
{
    if (!m_isDisplayingCorrectAnswer) // those who wanted to say something else show it
        for (const auto& other : m_studentsWithHandsUp)
            other->SittingConfused();
    GameplayEvents::AwaitAnswerReponse.Raise();
    GameplayEvents::AnswerAnswered += {this, &AskTheClassMiniGameController::Judge};
}

void AskTheClassMiniGameController::Judge(bool answer)
{
    GameplayEvents::AnswerAnswered -= {this, &AskTheClassMiniGameController::Judge};
    const bool playerCorrect = answer == m_isDisplayingCorrectAnswer;
    answer ? m_currentlySelectedStudent->Celebrate() : m_currentlySelectedStudent->Sad();
    for (const auto& student : m_spawnedStudents)
        if (student != m_currentlySelectedStudent)
            playerCorrect ? student->SittingHappy() : student->SittingConfused();

    if (playerCorrect) {
        Riredara::Audio->PlaySFX(Sounds().shortPositive);
        GameplayEvents::PlayerCorrect.Raise(m_isDisplayingCorrectAnswer);
    } else {
        ++m_wrongAnswers;
        GameplayEvents::PlayerIncorrect.Raise();
    }
    if (playerCorrect && !answer) {
        After(CameraWaitContinue, &AskTheClassMiniGameController::LookAtClass);
        After(QuickGameplayWait, &AskTheClassMiniGameController::CheckForQuestionComplete);
        m_forceWrongAnswer = false;
        m_forceRightAnswer = m_isFTUE;
    } else {
        EndQuestion(playerCorrect);
    }

    // Off first, so that two alike in a row are seen as two.
    const auto& effect = playerCorrect ? m_correctVFX : m_wrongVFX;
    effect->SetActive(false);
    effect->SetWorldPosition(m_currentlySelectedStudent->Owner()->WorldPosition());
    effect->SetActive(true);
    Riredara::Haptics->Trigger(playerCorrect ? HapticType::LIGHT : HapticType::HEAVY);
}

void AskTheClassMiniGameController::EndQuestion(bool playerCorrect)
{
    GameplayEvents::MinigameProgressMade.Raise();
    GameplayEvents::ShowFeedbackGlow.Raise(playerCorrect);
    StopFTUE();
    m_answerIndex = 0;
    After(CameraWaitReaction, &AskTheClassMiniGameController::LookAtClass);
    After(ReactionGameplayWait, &AskTheClassMiniGameController::NextQuestion);
}

void AskTheClassMiniGameController::LookAtClass()
{
    CameraManager::Instance()->ActivateCamera(Shot::AskTheClass);
}

void AskTheClassMiniGameController::CheckForQuestionComplete()
{
    if (m_studentsWithHandsUp.empty())
        NextQuestion();
    else
        RaiseHandsWithDelay();
}

void AskTheClassMiniGameController::NextQuestion()
{
    if (++m_questionsAnswered >= AmountOfQuestions())
        return Finish();
    for (const auto& student : m_spawnedStudents)
        student->PlaySittingIdle(0.25f);
    After(QuickGameplayWait, &AskTheClassMiniGameController::AskQuestion);
}

void AskTheClassMiniGameController::Finish()
{
    if (std::exchange(m_hasFinished, true))
        return;
    CancelPendingHandsUp();
    GameplayEvents::AnswerAnswered -= {this, &AskTheClassMiniGameController::Judge};
    Tween::KillAllOf(this);
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::ASK_THE_CLASS, ChoiceContext::NO_CHOICE, m_wrongAnswers);
    GameplayEvents::MiniGameFinished.Raise(MiniGameTypes::ASK_THE_CLASS);
    OneByOne(m_spawnedStudents, &Student::RunOut);
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->GetUp();
    CameraManager::Instance()->ActivateCamera(Shot::LevelComplete);
    After(LevelCompleteCameraPanWait, &AskTheClassMiniGameController::ShowResults);
}

void AskTheClassMiniGameController::ShowResults()
{
    MiniGameManager::Instance()->FinishMiniGame();
    GameLevelManager::Instance()->TryShowLevelCompleteScreen(
        {.totalAnswers = AmountOfQuestions(),
         .papersCorrectlyMarked = AmountOfQuestions() - m_wrongAnswers,
         .totalStudents = AmountOfQuestions(),
         .screenType = ScreenType::ASK_THE_CLASS});
    DifficultyManager::Instance()->UpdateDifficulty(m_wrongAnswers, true);
}

void AskTheClassMiniGameController::LetTeacherReact()
{
    GameplayEvents::TeacherReact.Raise(static_cast<float>(AmountOfQuestions() - m_wrongAnswers)
                                       / static_cast<float>(std::max(1, AmountOfQuestions())));
}
