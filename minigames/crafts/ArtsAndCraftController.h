#pragma once

#include "engine/drawing/Camera.h"
#include "minigames/common/HandInController.h"

#include <map>
#include <string>

// What the children were told to make, and what came of it. From the front all look alike.
struct CraftData {
    std::string clientID;
    Resource<Template> templateAGrade;
    std::vector<Resource<Template>> templateBGrade; // deserve a C
    std::vector<Resource<Template>> templateCGrade; // deserve an F
    Resource<Template> uiImage; // what the picture on the screen is taken of: children compare
    BOOST_DESCRIBE_CLASS(CraftData, (), (clientID, templateAGrade, templateBGrade, templateCGrade, uiImage), (), ())
};

// One set in one class, and its pieces that no child has yet, by their paths.
struct StageModelData {
    struct Piece {
        const Template* model = nullptr;
        CraftGrade grade = CraftGrade::GRADE_A;
    };

    StageModelData() = default;
    explicit StageModelData(const CraftData& set);

    Piece GetRandomCraftGradeAndModel(); // in the tutorial none that deserves a C; each once, before any comes again

    // Null if there is none.
    const Template* GetModelFromName(const std::string& modelName) const;
    const Template* GetModelFromGrade(CraftGrade grade) const; // any that deserves it
    const Template* GetModelFromGrade(CraftGrade grade, std::size_t idx) const;

    const CraftData* data = nullptr;
    std::map<std::string, CraftGrade> availableModels;

private:
    std::vector<Resource<Template>> ModelsOf(CraftGrade grade) const;
};

// Each child brings what it has made. The finger turns it like a potter's wheel, for the truth is at the back, and the
// player gives a grade.
class ArtsAndCraftController : public HandInController {
public:
    void SetUp() override;
    void CleanUp() override;
    bool CanBeForcedToEnd() const override { return false; }

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    int AmountOfStudents() const override;
    void HandIn(Student& first) override;
    Routine MarkNext() override;
    ClassResult Result() const override;
    void CompletedFTUE() override;

    const CraftData& ChooseSet() const;
    void Receive();

    std::vector<CraftData> m_data;
    Ref<SceneObject> m_artsAndCraftTransform; // the turntable
    Ref<SceneObject> m_finishedModelPlace; // where one stands as it should be
    Ref<Camera> m_finishedModelCamera; // which alone sees it
    float m_inputMultiplier = 100; // degrees for a whole width of the screen

    StageModelData m_stageData;
    int m_studentsMarked = 0;
    int m_craftsMarkedCorrectly = 0;
    float m_rot = 0; // of the turntable at the press, in degrees
    float m_initialPress = 0; // where, as a share of the width
    bool m_allowInput = false;
    bool m_isHeld = false;

    BOOST_DESCRIBE_CLASS(ArtsAndCraftController, (HandInController), (), (),
                         (m_data, m_artsAndCraftTransform, m_finishedModelPlace, m_finishedModelCamera,
                          m_inputMultiplier))
};
