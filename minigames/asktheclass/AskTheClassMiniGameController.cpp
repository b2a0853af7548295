/*
 * Runs the question round as nested coroutines: AskQuestions goes through the questions, Ask picks
 * the children for one of them, and LetOneAnswer repeats until the question is settled or no hand
 * is left. Taps on children are read here each frame, while the verdict comes from the UI through
 * the AnswerAnswered event. The outcome goes back as PlayerCorrect, PlayerIncorrect and
 * ShowFeedbackGlow. The mistakes counted on the way feed both the difficulty and the result.
 */
#include "minigames/asktheclass/AskTheClassMiniGameController.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/questions/QuestionsManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/asktheclass/AskTheClassEvents.h"
#include "toolkit/TagsAndLayers.h"
#include "toolkit/touch/RoomTouch.h"

#include <algorithm>

using Shot = CameraManager::GameplayCameras;

namespace {

// One more than the three wrong answers of a question, so three children can each give a different
// one before the last, who knows.
constexpr std::size_t AmountOfStudentsWithHandsUp = 4;
constexpr int AmountOfQuestionsInTutorial = 2;
constexpr float SelectionRayLength = 100;

constexpr float QuickGameplayWait = 1.4f; // seconds
constexpr float HandsUpWait = 1.5f;
constexpr float ShowButtonDelay = 1.5f;
// Both camera waits are the first part of a longer pause and must not exceed it: after a verdict
// that ends the question 1.4 of 2 seconds pass before the camera turns back, otherwise 0.6 of 1.4.
// The rest is waited out afterwards.
constexpr float CameraWaitReaction = 1.4f;
constexpr float CameraWaitContinue = 0.6f;
constexpr float ReactionGameplayWait = 2;

const QXTilba::MiniGameSettings& Tuning()
{
    return GameManager::Instance()->GameSetting().MiniGameSettings;
}

// The child that the finger touches in this frame
Student* TappedChild()
{
    if (!RoomTouch::HasBegun())
        return nullptr;
    // The mask leaves only the hitboxes of students, so that desks and other things in front don't
    // catch the ray. The collider may sit below the Student, hence the search through the parents.
    const auto hit = Physics::Cast(Camera::Main()->ScreenToRay(Input::PointerPosition()), SelectionRayLength,
                                   Layers::Mask(TagsAndLayers::LAYER_STUDENT_HITBOX));
    return hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr;
}

void LookAtClass()
{
    CameraManager::Instance()->ActivateCamera(Shot::AskTheClass);
}

} // namespace

AskTheClassMiniGameController::AskTheClassMiniGameController()
    : SeatedClassController({.seconds = 1.5f, .isOverBefore = true})
{
}

void AskTheClassMiniGameController::SetUp()
{
    CharacterSelectionManager::HideTeacher();
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
    QuestionsManager::Instance(); // reads all sheets here, where nobody waits for the answer to a tap
}

void AskTheClassMiniGameController::StartMiniGame()
{
    CameraManager::Instance()->AskTheClassStandUp();
    // Both flags start alike, but m_forceWrongAnswer falls after the first wrong answer seen
    // through, whereas m_isFTUE lasts until the question is settled. The second tutorial question
    // is thus already played by chance.
    m_isFTUE = m_forceWrongAnswer = !BucketFTUE::SeenAskTheClassFtue();
    QuestionsManager& bank = *QuestionsManager::Instance();
    // The cast isn't checked at run time; it relies on both calls asking for ASK_THE_CLASS rows.
    // The rows are copied, and their number is what Sections reports.
    for (const BaseQuestionData* const row : m_isFTUE
             ? bank.GetFTUEQuestions(QuestionType::ASK_THE_CLASS, AmountOfQuestionsInTutorial)
             : bank.GetQuestions(QuestionType::ASK_THE_CLASS, Tuning().askTheClassQuestion))
        m_questions.push_back(static_cast<const AskTheClass&>(*row));
    StartRoutine(AskQuestions());
}

Routine AskTheClassMiniGameController::AskQuestions()
{
    co_await Seconds(QuickGameplayWait);
    for (std::size_t i = 0; i < m_questions.size(); ++i) {
        // The first question has had its wait above; only later ones must first calm the children
        // down from their reactions.
        if (i > 0) {
            for (const auto& student : Seated())
                student->PlaySittingIdle(0.25f);
            co_await Seconds(QuickGameplayWait);
        }
        co_await Ask(m_questions[i]);
    }
    Finish();
}

// Takes the question by value: the copy lives in the coroutine's frame and stays valid across
// every wait.
Routine AskTheClassMiniGameController::Ask(AskTheClass question)
{
    m_possibleAnswers = {question.wrongAnswerA, question.wrongAnswerB, question.wrongAnswerC};
    m_answerIndex = 0;
    m_isAnswered = false;
    GameplayEvents::QuestionAsked.Raise(question.question);
    OneByOne(Seated(), &Student::SittingConfused); // they think
    co_await Seconds(HandsUpWait);

    m_studentsWithHandsUp = Seated();
    Random::Shuffle(m_studentsWithHandsUp);
    // With fewer than four children seated all of them raise a hand; with none the loop below
    // doesn't run.
    m_studentsWithHandsUp.resize(std::min(AmountOfStudentsWithHandsUp, m_studentsWithHandsUp.size()));
    while (!m_isAnswered && !m_studentsWithHandsUp.empty())
        co_await LetOneAnswer(question.rightAnswer);
}

Routine AskTheClassMiniGameController::LetOneAnswer(std::string rightAnswer)
{
    OneByOne(m_studentsWithHandsUp, &Student::PutHandUp);
    co_await Seconds(OneByOneSeconds);
    co_await LetPlayerChoose();

    GameplayEvents::StudentSelected.Raise(m_currentlySelectedStudent.Get());
    // Must come before the child is erased, as ChooseAnswer takes a single raised hand to mean the
    // last child.
    const std::string answer = ChooseAnswer(rightAnswer);
    std::erase(m_studentsWithHandsUp, m_currentlySelectedStudent);
    // The others lower their hands while one speaks. If the question stays open, the next round
    // starts by raising them again.
    for (const auto& other : m_studentsWithHandsUp)
        other->PutHandDown();
    m_currentlySelectedStudent->AnswerQuestion(answer);
    LookAt(m_currentlySelectedStudent.Get());
    co_await Seconds(ShowButtonDelay);

    GameplayEvents::AwaitAnswerReponse.Raise();
    // Listening can begin after the event above, because the UI only shows its buttons then and
    // answers at a later press.
    Reply<bool> verdict(GameplayEvents::AnswerAnswered);
    co_await verdict;

    // The verdict says whether the child is right, not whether the player is. "Wrong" to a wrong
    // answer gives false == false, so the player is correct; "Right" to the same answer makes it
    // his mistake.
    const bool playerCorrect = verdict.Get() == m_isDisplayingCorrectAnswer;
    React(verdict.Get(), playerCorrect);
    // Only a wrong answer seen through keeps the question open. In the tutorial the next child is
    // then made to know.
    if (playerCorrect && !verdict.Get()) {
        m_forceWrongAnswer = false;
        m_forceRightAnswer = m_isFTUE;
        co_await Seconds(CameraWaitContinue);
        LookAtClass();
        co_await Seconds(QuickGameplayWait - CameraWaitContinue);
    } else {
        // Reached with a right answer accepted, a right one refused or a wrong one accepted.
        // Progress is therefore raised once for a settled question, however many children spoke.
        m_isAnswered = true;
        m_isFTUE = m_forceWrongAnswer = m_forceRightAnswer = false;
        GameplayEvents::MinigameProgressMade.Raise();
        GameplayEvents::ShowFeedbackGlow.Raise(playerCorrect);
        co_await Seconds(CameraWaitReaction);
        LookAtClass();
        co_await Seconds(ReactionGameplayWait - CameraWaitReaction);
    }
}

Routine AskTheClassMiniGameController::LetPlayerChoose()
{
    // The step of the loop runs before its condition is tested, so one more frame passes after a
    // choice too, and the same tap isn't read twice.
    for (m_currentlySelectedStudent = nullptr; !m_currentlySelectedStudent; co_await NextFrame())
        if (Student* const student = TappedChild()) {
            Riredara::Haptics->Trigger(HapticType::LIGHT);
            if (std::ranges::find(m_studentsWithHandsUp, student) != m_studentsWithHandsUp.end())
                m_currentlySelectedStudent = student;
            else
                student->SittingConfused(); // it doesn't know either
        }
}

// While the child that will give it still has its hand up.
std::string AskTheClassMiniGameController::ChooseAnswer(const std::string& rightAnswer)
{
    const std::vector<float>& chances = Tuning().askTheClassProbabilities;
    const std::size_t index = m_answerIndex++;
    // With four hands up and three chances or more, the first three children go by chances[0] to
    // chances[2], and the fourth has to know. A list of only two chances already makes the third
    // know. The last test guards the erase below against an empty list.
    const bool mustKnow = m_studentsWithHandsUp.size() < 2 || index >= chances.size() || m_possibleAnswers.empty();
    m_isDisplayingCorrectAnswer = mustKnow || Random::Between(0.0f, 1.0f) <= chances[index];
    // Overrules chance and mustKnow alike: in the tutorial only m_forceRightAnswer decides.
    if (m_isFTUE)
        m_isDisplayingCorrectAnswer = m_forceRightAnswer;
    if (m_isDisplayingCorrectAnswer)
        return rightAnswer;
    const auto wrong = m_possibleAnswers.begin()
        + (m_forceWrongAnswer ? 0 : Random::Index(static_cast<int>(m_possibleAnswers.size())));
    // The text is moved out before its slot is erased, so no two children give the same slot's
    // answer to one question.
    std::string answer = std::move(*wrong);
    m_possibleAnswers.erase(wrong);
    return answer;
}

void AskTheClassMiniGameController::LookAt(const Student* student)
{
    const DeskCameraPosition& desk = DeskOf(student);
    CameraManager::Instance()->SetZoomedCamera(desk.Owner()->WorldPosition(), desk.Owner()->WorldRotation(),
                                               static_cast<float>(desk.fieldOfView()));
    CameraManager::Instance()->ActivateCamera(Shot::AskTheClassZoomed);
    Riredara::Audio->PlayOneShotSFX(Sounds().cameraZoom);
}

void AskTheClassMiniGameController::React(bool answer, bool playerCorrect)
{
    // The child believes the player: it celebrates a "Right" even when its answer was wrong. The
    // rest of the class reacts to whether the player judged well.
    answer ? m_currentlySelectedStudent->Celebrate() : m_currentlySelectedStudent->Sad();
    for (const auto& student : Seated())
        if (student != m_currentlySelectedStudent)
            playerCorrect ? student->SittingHappy() : student->SittingConfused();

    if (playerCorrect) {
        Riredara::Audio->PlaySFX(Sounds().shortPositive);
        GameplayEvents::PlayerCorrect.Raise(m_isDisplayingCorrectAnswer);
    } else {
        // At most one for a question, since a mistake also ends it. That keeps the difference in
        // Result from falling below zero.
        ++m_wrongAnswers;
        GameplayEvents::PlayerIncorrect.Raise();
    }

    // Off first, so that two alike in a row are seen as two.
    const auto& effect = playerCorrect ? m_correctVFX : m_wrongVFX;
    effect->SetActive(false);
    effect->SetWorldPosition(m_currentlySelectedStudent->Owner()->WorldPosition());
    effect->SetActive(true);
    Riredara::Haptics->Trigger(playerCorrect ? HapticType::LIGHT : HapticType::HEAVY);
}

void AskTheClassMiniGameController::PackUp()
{
    BucketFTUE::SetSeenAskTheClassFtue(true);
    DifficultyManager::Instance()->UpdateDifficulty(m_wrongAnswers, true);
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::ASK_THE_CLASS, ChoiceContext::NO_CHOICE, m_wrongAnswers);
    OneByOne(Seated(), &Student::RunOut);
}

ClassResult AskTheClassMiniGameController::Result() const
{
    // All counts are questions, even totalStudents: five questions with two mistakes give 5, 3 and
    // 5.
    return {.totalAnswers = Sections(),
            .papersCorrectlyMarked = Sections() - m_wrongAnswers,
            .totalStudents = Sections(),
            .screenType = ScreenType::ASK_THE_CLASS};
}

void AskTheClassMiniGameController::OfferMoves(Moves& moves) const
{
    for (const auto& student : Seated()) // also those who don't know
        moves.Tap(*student->Owner());
    // The judgement that suits the child's answer is named first, the mistaken one second.
    moves.Choose(m_isDisplayingCorrectAnswer ? "Right" : "Wrong", m_isDisplayingCorrectAnswer ? "Wrong" : "Right");
}
