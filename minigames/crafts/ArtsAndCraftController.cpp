/*
 * Runs the craft lesson: it chooses a set of models, gives each child a piece and counts how many
 * grades the player gets right. SetUp fills m_stageData first and then deals from it. After that
 * events drive the work: CraftRecieved unlocks the turntable and passes the right grade to the UI,
 * and CraftGraded wakes MarkNext, which locks the turntable, counts the answer and sends the piece
 * back.
 */
#include "minigames/crafts/ArtsAndCraftController.h"

#include "engine/core/Random.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Reply.h"
#include "game/day/GameLevelManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/crafts/ArtsAndCraftEvents.h"
#include "settings/PlayableSettings.h"
#include "toolkit/touch/ControlUtils.h"
#include "toolkit/touch/RoomTouch.h"

#include <algorithm>

StageModelData::StageModelData(const CraftData& set)
    : data(&set)
{
    // A path keeps the first grade it is entered with, so a model listed twice counts as the
    // better one: A before C before F.
    for (const CraftGrade grade : {CraftGrade::GRADE_A, CraftGrade::GRADE_C, CraftGrade::GRADE_F})
        for (const Resource<Template>& model : ModelsOf(grade))
            availableModels.emplace(model.Path(), grade);
    BucketGameplay::SetStageModels("availableStageModels", availableModels);
}

std::vector<Resource<Template>> StageModelData::ModelsOf(CraftGrade grade) const
{
    // The field names are a grade off: templateBGrade holds the C pieces and templateCGrade the F
    // pieces.
    switch (grade) {
    case CraftGrade::GRADE_A: return {data->templateAGrade};
    case CraftGrade::GRADE_C: return data->templateBGrade;
    case CraftGrade::GRADE_F: return data->templateCGrade;
    case CraftGrade::COUNT: break;
    }
    return {};
}

const Template* StageModelData::GetModelFromName(const std::string& modelName) const
{
    for (const CraftGrade grade : {CraftGrade::GRADE_A, CraftGrade::GRADE_C, CraftGrade::GRADE_F})
        for (const Resource<Template>& model : ModelsOf(grade))
            if (model.Path() == modelName)
                return model.Get();
    return nullptr;
}

const Template* StageModelData::GetModelFromGrade(CraftGrade grade) const
{
    const std::vector<Resource<Template>> models = ModelsOf(grade);
    return models.empty() ? nullptr : Random::Of(models).Get();
}

const Template* StageModelData::GetModelFromGrade(CraftGrade grade, std::size_t idx) const
{
    const std::vector<Resource<Template>> models = ModelsOf(grade);
    return idx < models.size() ? models[idx].Get() : nullptr;
}

StageModelData::Piece StageModelData::GetRandomCraftGradeAndModel()
{
    std::vector<std::string> candidates;
    // Until the tutorial has been seen, C pieces stay in the map but are passed over. The draw is
    // over pieces, not grades: with one A, two C and three F to choose from, half of the
    // candidates are F.
    for (const auto& [model, grade] : availableModels)
        if (BucketFTUE::SeenArtsAndCraftsFtue() || grade != CraftGrade::GRADE_C)
            candidates.push_back(model);
    if (candidates.empty()) {
        WarnOnce("The craft set " + data->clientID + " has fewer pieces than there are children.");
        *this = StageModelData(*data);
        // The refilled map has the A piece, which passes the filter above, so the second call
        // finds a candidate and goes no deeper.
        return GetRandomCraftGradeAndModel();
    }
    const auto chosen = availableModels.extract(Random::Of(candidates));
    return {GetModelFromName(chosen.key()), chosen.mapped()};
}

// Those that the player hasn't seen yet come first; when he has seen all, all are new again.
const CraftData& ArtsAndCraftController::ChooseSet() const
{
    std::vector<std::string> used = BucketGameplay::UsedModels();
    std::vector<const CraftData*> fresh;
    for (const CraftData& set : m_data)
        if (std::ranges::find(used, set.clientID) == used.end())
            fresh.push_back(&set);
    const CraftData& chosen = fresh.empty() ? m_data.front() : *Random::Of(fresh);
    // Choosing the last fresh set empties the list. With two of three sets used, the third is
    // played, and next time all three are open again, even the one just played.
    if (fresh.size() <= 1)
        used.clear();
    else
        used.push_back(chosen.clientID);
    BucketGameplay::SetUsedModels(used);
    return chosen;
}

void ArtsAndCraftController::SetUp()
{
    HandInController::SetUp();
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->SetArtsAndCraftTransform(m_artsAndCraftTransform.Get());
    m_stageData = StageModelData(ChooseSet());
    for (const auto& student : StudentManager::Instance()->CurrentManager()->SpawnedStudentsList()) {
        const StageModelData::Piece piece = m_stageData.GetRandomCraftGradeAndModel();
        // Each child gets the address of m_stageData itself, so the set is chosen before this
        // loop, and a refill assigns into the same object instead of making another.
        student->SetupCraftModel(*piece.model, &m_stageData, piece.grade);
    }
    SceneObject* const finished = m_stageData.data->uiImage->Instantiate(&*m_finishedModelPlace);
    finished->SetLayer(Layers::Number(Camera::UnseenLayer), true);
    GameplayEvents::CraftRecieved += {this, &ArtsAndCraftController::Receive};
}

int ArtsAndCraftController::AmountOfStudents() const
{
    return std::max(1, GameLevelManager::Instance()->GetCurrentLevel().amountOfStudents);
}

void ArtsAndCraftController::HandIn(Student& first)
{
    first.ShowCraft();
}

void ArtsAndCraftController::Receive()
{
    m_allowInput = true;
    // A finger that is already down can't turn the new piece until it is pressed again.
    m_isHeld = false;
    m_artsAndCraftTransform->SetRotation(glm::quat(1, 0, 0, 0));
    if (const Student* const student = StudentManager::Instance()->GetCurrentStudent())
        GameplayEvents::ArtsAndCraftStarted.Raise(&*m_finishedModelCamera, student->PassGrade());
}

void ArtsAndCraftController::OnFrame()
{
    if (!m_allowInput)
        return;
    const float finger = ControlUtils::UnscaledMousePosition().x;
    if (RoomTouch::HasBegun()) {
        m_isHeld = true;
        m_initialPress = finger;
        m_rot = m_artsAndCraftTransform->EulerAngles().y;
    } else if (m_isHeld && RoomTouch::IsHeld()) {
        // Reckoned from the press, not from the last frame. With a multiplier of 100, a press at
        // 0.5 with the table at 30 degrees and a slide to 0.7 give 30 - 0.2 * 100 = 10 degrees.
        m_artsAndCraftTransform->SetEulerAngles({0, m_rot - (finger - m_initialPress) * m_inputMultiplier, 0});
    } else {
        m_isHeld = false;
    }
}

Routine ArtsAndCraftController::MarkNext()
{
    Reply<CraftGrade, bool> mark(GameplayEvents::CraftGraded);
    co_await mark;
    const bool isRight = mark.Get<1>();
    m_allowInput = false;
    GameplayEvents::MinigameProgressMade.Raise();
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::MARKING_ARTSANDCRAFT, ChoiceContext::NO_CHOICE, !isRight);
    ++m_studentsMarked;
    m_craftsMarkedCorrectly += isRight;
    // Passes the number of wrong grades so far: five marked and three right make 2.
    DifficultyManager::Instance()->UpdateDifficulty(m_studentsMarked - m_craftsMarkedCorrectly, false);
    Student* const student = StudentManager::Instance()->GetCurrentStudent();
    Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher();
    // The answer is already counted here, so without a child or a teacher only the handing back is
    // left out.
    if (!student || !teacher)
        co_return;
    student->MarkCraft(mark.Get<0>());
    teacher->HandCraftBackToStudent();
    student->ReceivePaper();
}

ClassResult ArtsAndCraftController::Result() const
{
    // At least 1, even if the lesson ends before a grade was given.
    return {.totalAnswers = std::max(1, m_studentsMarked),
            .papersCorrectlyMarked = m_craftsMarkedCorrectly,
            .totalStudents = Sections(),
            .screenType = ScreenType::MARKING};
}

void ArtsAndCraftController::CompletedFTUE()
{
    BucketFTUE::SetSeenArtsAndCraftsFtue(true);
}

void ArtsAndCraftController::CleanUp()
{
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->SetArtsAndCraftTransform(nullptr);
    HandInController::CleanUp();
}

void ArtsAndCraftController::OfferMoves(Moves& moves) const
{
    const Student* const student = StudentManager::Instance()->GetCurrentStudent();
    if (!m_allowInput || !student)
        return;
    // Whoever is to do right avoids the two wrong grades, whoever is to do wrong avoids only the
    // right one: for a C piece that is A and F, or C alone.
    for (const auto& [name, grade] :
         {std::pair{"A", CraftGrade::GRADE_A}, {"C", CraftGrade::GRADE_C}, {"F", CraftGrade::GRADE_F}})
        if ((student->PassGrade() == grade) != moves.DoesRight())
            moves.Avoid(name);
}
