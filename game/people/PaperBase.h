#pragma once

#include "engine/scene/SceneObject.h"
#include "game/vocabulary/GameTypes.h"

#include <vector>

struct BaseQuestionData;

// What students and teacher need of a paper: they hold it, hand it over and show it. What stands on it, and how it is
// marked, is the business of Paper.
class PaperBase : public Component {
public:
    // The questions of the tutorial; a paper without them draws its own.
    virtual void InitPaper(bool showFTUE, QuestionType questionType,
                           const std::vector<const BaseQuestionData*>& ftueQuestions) = 0;
    virtual void EnableCanvas() = 0; // it can be seen
    virtual void ShowPaper() = 0; // it is on its way to the player
    virtual void QuestionCompleted(int questionID) = 0; // a question on it tells that its mark has changed

    // It has changed hands.
    void ResetTransform()
    {
        Owner()->SetPosition(glm::vec3(0));
        Owner()->SetRotation(glm::quat(1, 0, 0, 0));
        Owner()->SetScale(1);
    }

private:
    BOOST_DESCRIBE_CLASS(PaperBase, (Component), (), (), ())
};
