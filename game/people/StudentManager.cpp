/*
 * Lines up the children of a class and gives them their turns one after the other.
 * StudentManager::Config picks the line for the kind of class and has to run before Spawn, which
 * fills m_students and starts at index 0. When a child is done, StudentFinished leads through
 * ContinueAfterAd to NextStep, which raises the index and lets the rest move up; at the scanner
 * the last child raises an event instead, and the row for punishment stands still. Places in a
 * moving line count from the current child, so place 0 is whoever has its turn.
 */
#include "game/people/StudentManager.h"

#include "ads/vocabulary/AdLocations.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "game/people/PopUpNextStudentInQueue.h"
#include "game/questions/QuestionsManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

constexpr float WalkTime = 0.5f; // seconds
constexpr float WaitBetweenStudents = 0.3f;
// Length of the blend into and out of the walk, and also how long the slide waits for that blend.
constexpr float CrossOverTime = 0.15f;
constexpr float Padding = 0.75f; // metres between two in a line

constexpr float DeskLineStart = -3.5f;
constexpr float ScannerLineStart = -1.25f;
constexpr float PunishmentOffset = -0.875f;

constexpr int QuestionsOfTutorial = 9;
constexpr int QuestionsOfStudent = 3;

// Different children while there are any; then they come again, but never one after itself unless it is the only one.
class Cast {
public:
    // Keeps a reference, not a copy, so the list has to outlive the cast.
    explicit Cast(const std::vector<Resource<Template>>& all)
        : m_all(all)
    {
    }
    const Template* Next()
    {
        // A new round starts when the last one is used up. With A, B and C a round may go B, A, C;
        // the next one leaves out C for its first pick, so that C does not follow itself.
        if (m_left.empty())
            for (const auto& model : m_all)
                if (model.Get())
                    m_left.push_back(model.Get());
        m_last = m_left.size() > 1 ? Random::OfAllBut(m_left, {m_last}) : Random::Of(m_left);
        // Takes out all equal entries, so a model listed twice still comes once in a round.
        std::erase(m_left, m_last);
        return m_last;
    }

private:
    const std::vector<Resource<Template>>& m_all;
    std::vector<const Template*> m_left;
    const Template* m_last = nullptr;
};

} // namespace

Student* StudentCollection::GetStudentAtIndex(int index) const
{
    return index >= 0 && index < AmountOfStudents() ? m_students[static_cast<std::size_t>(index)].Get() : nullptr;
}

void StudentCollection::DestroyStudents()
{
    for (const auto& student : m_students)
        if (student)
            student->Owner()->DestroyNow(); // before a last word of it reaches the next class
    // The index keeps its old value until the next spawn; with an empty list GetCurrentStudent
    // gives null whatever it is.
    m_students.clear();
}

Student* StudentCollection::Make(const Template& model, SceneObject* parent)
{
    SceneObject* const object = model.Instantiate(parent);
    object->SetActive(false);
    return object->Get<Student>();
}

void StudentCollection::ContinueAfterAd(Callback<> next) const
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    const Ref<const Student> nextStudent = GetStudentAtIndex(m_currentStudentIndex + 1);
    // After the last child there is nobody to bring in, so next runs at once and no ad is asked
    // for.
    if (settings && nextStudent) {
        const Callback<> goOn = [next, nextStudent] {
            if (nextStudent) // the class may be over before the ad is
                next();
        };
        // The order in the settings decides: the first allowed place that can be used wins. A
        // pop-up that returns false lets the search go on. Once a place has taken goOn we must
        // return, or next would run a second time below.
        for (const auto& place : settings->ads.interstitial.locations) {
            if (!place.canShow)
                continue;
            if (place.location == AdLocations::Int::NEW_STUDENT_WITH_BUTTON && PopUpNextStudentInQueue::Show(goOn))
                return;
            if (place.location == AdLocations::Int::NEW_STUDENT) {
                Tovalo::ShowInterstitialAd(AdLocations::Int::NEW_STUDENT, goOn);
                return;
            }
        }
    }
    next();
}

// Marking

void MarkingStudentManager::OnCreated()
{
    GameplayEvents::CheckPaper += {this, &MarkingStudentManager::MarkPaper};
}

void MarkingStudentManager::MarkPaper(int correctAnswers, int correctlyMarkedAnswers, int totalAnswers)
{
    if (Student* const student = GetCurrentStudent())
        student->MarkPaper(correctAnswers, correctlyMarkedAnswers, totalAnswers);
}

// Those behind look past the first one, whose hair would seem to be theirs otherwise.
glm::vec3 MarkingStudentManager::PlaceInLine(int place) const
{
    // With no step aside, places 0, 1 and 2 lie at -3.5, -4.25 and -5.
    return {m_stepAside * static_cast<float>(place), 0, DeskLineStart - Padding * static_cast<float>(place)};
}

void MarkingStudentManager::SpawnStudents(int amountOfStudents)
{
    m_currentStudentIndex = 0;
    const MiniGameTypes kind = StudentManager::Instance()->CurrentMiniGame();
    const QuestionType questionType = QuestionsManager::MiniGameToQuestionType(kind);
    std::vector<const BaseQuestionData*> tutorial;
    // Only picture and text papers have a tutorial, and only until it has been seen; otherwise the
    // list stays empty and each child gets no questions of its own.
    if (kind == MiniGameTypes::MARKING_IMAGE_TEXT && !BucketFTUE::SeenMarkingFtue())
        tutorial = QuestionsManager::Instance()->GetFTUEQuestions(QuestionType::IMAGE_TEXT, QuestionsOfTutorial);

    Cast cast(StudentManager::Instance()->GetPrefabs());
    for (int i = 0; i < amountOfStudents; ++i) {
        const Template* const model = cast.Next();
        Student* const student = model ? Make(*model, m_studentsParent.Get()) : nullptr;
        if (!student)
            continue;
        student->Owner()->SetPosition(PlaceInLine(i));

        std::vector<const BaseQuestionData*> own;
        // Child 0 gets questions 0 to 2, child 1 gets 3 to 5, child 2 gets 6 to 8, and later ones
        // none. The second bound also covers a list shorter than asked for.
        for (int q = i * QuestionsOfStudent; q < (i + 1) * QuestionsOfStudent && q < static_cast<int>(tutorial.size());
             ++q)
            own.push_back(tutorial[static_cast<std::size_t>(q)]);
        student->TellWhenFinished({this, &MarkingStudentManager::StudentFinished});
        student->InitStudent(i == 0 && !own.empty(), questionType, own);
        m_students.emplace_back(student);
    }
}

void MarkingStudentManager::StudentFinished()
{
    ContinueAfterAd({this, &MarkingStudentManager::NextStep});
}

void MarkingStudentManager::NextStep()
{
    // Has to be set before the walks start: the first to arrive takes the flag and clears it, so
    // those behind only stop walking.
    m_showNextInLine = true;
    ++m_currentStudentIndex;
    for (int i = m_currentStudentIndex; i < AmountOfStudents(); ++i)
        if (Student* const student = GetStudentAtIndex(i))
            WalkForward(*student, i - m_currentStudentIndex);
}

void MarkingStudentManager::WalkForward(Student& student, int place)
{
    const float wait = WaitBetweenStudents * static_cast<float>(place);
    student.PlayWalkAnimation(wait, CrossOverTime);
    // The child at place 2 waits 0.6 seconds and begins to slide at 0.75, when its walk has been
    // blended in.
    Tween::Position(student.Owner(), PlaceInLine(place), WalkTime).Ease(m_walkingCurve).After(wait + CrossOverTime);
    StartRoutine(Arrive(&student, place));
}

Routine MarkingStudentManager::Arrive(Ref<Student> student, int place)
{
    // Place 0 resumes after 0.35 seconds and place 1 after 0.65, so the front child gets to the
    // flag first. The child may be destroyed meanwhile, hence the Ref and the check.
    co_await Seconds(WaitBetweenStudents * place + WalkTime - CrossOverTime);
    if (!student)
        co_return;
    student->FinishWalking(CrossOverTime);
    if (!m_showNextInLine)
        co_return;
    m_showNextInLine = false;
    if (StudentManager::Instance()->CurrentMiniGame() == MiniGameTypes::MARKING_ARTSANDCRAFT)
        student->ShowCraft();
    else
        student->ShowPaper();
}

// Punishment

void PunishmentStudentManager::SpawnStudents(int amountOfStudents)
{
    m_currentStudentIndex = 0;
    Cast cast(StudentManager::Instance()->GetPrefabs());
    for (int i = 0; i < amountOfStudents; ++i) {
        const Template* const model = cast.Next();
        Student* const student = model ? Make(*model, Owner()) : nullptr;
        if (!student)
            continue;
        // Make leaves the child inactive, and no later step in this line would wake it.
        student->Owner()->SetActive(true);
        student->PlayRandomIdleAnimation();
        student->Owner()->SetPosition({PunishmentOffset * static_cast<float>(i), 0, 0});
        m_students.emplace_back(student);
    }
}

// Scanner

void ScanStudentManager::OnCreated()
{
    GameplayEvents::GameStarted += {this, &ScanStudentManager::MoveStudentsForward};
}

// The scanner is place 0.
glm::vec3 ScanStudentManager::PlaceInLine(int place) const
{
    if (place == 0)
        return glm::vec3(0);
    // The gap behind the scanner has its own size: place 1 is at -1.25, place 2 at -2, and from
    // there on Padding applies.
    return {m_stepAside * static_cast<float>(place), 0, ScannerLineStart - Padding * static_cast<float>(place - 1)};
}

void ScanStudentManager::Place(Student& student)
{
    // Counted before the child joins the list, so the first one stands at place 1 and the scanner
    // stays empty until the game starts.
    student.Owner()->SetPosition(PlaceInLine(AmountOfStudents() + 1));
    student.InitStudentForPatDown();
    m_students.emplace_back(&student);
}

void ScanStudentManager::SpawnStudents(int amountOfStudents)
{
    // The list is not cleared here: a hostage taker spawned before stays at index 0 and comes on
    // top of the amount.
    m_currentStudentIndex = 0;
    // A copy that has to live as long as the cast, since models may refer to its queue.
    const StudentQueue chosen = Random::Of(m_studentQueues);
    const auto& models = StudentManager::Instance()->ChooseFrom(chosen.queue);
    Cast cast(models);
    // With 5 models, 8 becomes 5 and 0 becomes 1. The inner max keeps the upper bound from falling
    // below the lower one, which std::clamp requires.
    const int amount = std::clamp(amountOfStudents, 1, std::max(1, static_cast<int>(models.size())));
    if (amount != amountOfStudents)
        Debugger::Warning("No " + std::to_string(amountOfStudents) + " children can be scanned; there are "
                          + std::to_string(amount));
    for (int i = 0; i < amount; ++i) {
        const Template* const model = cast.Next();
        if (Student* const student = model ? Make(*model, Owner()) : nullptr)
            Place(*student);
    }
}

void ScanStudentManager::SpawnHostage()
{
    const Template* const model = Random::Of(m_terroristStudents).Get();
    m_hostageStudent = model ? Make(*model, Owner()) : nullptr;
    if (!m_hostageStudent)
        return;
    Place(*m_hostageStudent);
    m_hostageStudent->SetStudentAsHostageTaker();
}

Student* ScanStudentManager::SpawnHostageVictim()
{
    const Template* const model =
        Random::Of(StudentManager::Instance()->ChooseFrom(Random::Of(m_studentQueues).queue)).Get();
    // Made without Make and not put into m_students, so it is not switched off here, gets no turn,
    // and DestroyStudents does not reach it.
    Student* const victim = model ? model->Instantiate<Student>(Owner()) : nullptr;
    if (const Student* const first = GetStudentAtIndex(0); victim && first) {
        victim->Owner()->SetPosition(first->Owner()->Position());
        victim->Owner()->SetRotation(first->Owner()->Rotation());
    }
    return victim;
}

void ScanStudentManager::MoveStudentsForward()
{
    for (int i = m_currentStudentIndex; i < AmountOfStudents(); ++i) {
        const Ref<Student> student = GetStudentAtIndex(i);
        if (!student)
            continue;
        const int place = i - m_currentStudentIndex;
        const bool entersScanner = place == 0;
        Tween walk = Tween::Position(student->Owner(), PlaceInLine(place), WalkTime);
        walk.Ease(Easing::InOutSine).After(WaitBetweenStudents * static_cast<float>(place));
        walk.OnStart([student, entersScanner] { student->PlayWalkTowardsBodyScannerAnimation(entersScanner); });
        if (entersScanner)
            walk.Then([this, student] {
                // The turn may have passed on during the walk; only the child whose turn it still
                // is reports its arrival.
                if (student == GetCurrentStudent())
                    GameplayEvents::StudentEnteredBodyScanner.Raise();
            });
    }
}

void ScanStudentManager::StudentFinished()
{
    if (Student* const student = GetCurrentStudent())
        student->Owner()->SetActive(false);
    // The index stays on the last child here, while the marking line moves past its end.
    if (m_currentStudentIndex + 1 >= AmountOfStudents())
        GameplayEvents::LastStudentScanned.Raise();
    else
        ContinueAfterAd({this, &ScanStudentManager::NextStep});
}

void ScanStudentManager::NextStep()
{
    ++m_currentStudentIndex;
    MoveStudentsForward();
}

void StudentManager::Config(MiniGameTypes miniGame)
{
    m_currentMiniGame = miniGame;
    // DestroyStudents reaches only the current line, so the old one has to be emptied before this
    // changes.
    m_currentManager = GetStudentManagerFromType(miniGame);
}

StudentCollection* StudentManager::GetStudentManagerFromType(MiniGameTypes type) const
{
    if (type == MiniGameTypes::BODY_SCAN)
        return m_scanStudentManager.Get();
    if (type == MiniGameTypes::PUNISHING)
        return m_punishmentStudentManager.Get();
    // Every other kind of class ends up at the desk, so a new kind needs its own case above if it
    // uses another line.
    return m_markingStudentManager.Get();
}
