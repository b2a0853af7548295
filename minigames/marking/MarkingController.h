#pragma once

#include "minigames/common/HandInController.h"

// Marking papers, with ticks and crosses that the player draws on them.
class MarkingController : public HandInController {
public:
    void CleanUp() override;

private:
    int AmountOfStudents() const override;
    void HandIn(Student& first) override;
    Routine MarkNext() override;
    void ReturnPaper();
    void ReturnUnmarked(); // the class has ended before

    void PackUp() override;
    ClassResult Result() const override;
    void CompletedFTUE() override;

    int m_papersMarked = 0;
    int m_totalAnswers = 0;
    int m_papersMarkedCorrectly = 0;

    BOOST_DESCRIBE_CLASS(MarkingController, (HandInController), (), (), ())
};
