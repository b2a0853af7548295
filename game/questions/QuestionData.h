#pragma once

#include "game/vocabulary/GameTypes.h"

#include <boost/describe/class.hpp>

#include <optional>
#include <string>

// One question, as a row of a question sheet says it. On a paper its student has written the right answer or a wrong
// one; in "ask the class" each child has one of its own.
//
//     { "category": "QuizCategory_SCIENCE", "difficulty": "DiffEasy",
//       "question": "A spider has _ legs.", "rightAnswer": "8", "wrongAnswer": "6" }
struct BaseQuestionData {
    std::string image; // see ImageLoader
    std::string question; // the answer stands where it has a "_", or else behind it
    std::string rightAnswer, wrongAnswer;
    std::string difficulty; // one of the sheet's names for it
    std::string category; // 13 letters that don't matter, and the QuestionCategory
    int ftueOrder = 0; // its place among the questions of the tutorial; 0 for all others
    std::string answeredCorrectly, level, student; // columns of the tutorial

    // Worked out from them
    int parsedDifficulty = 0; // 0 to 4
    bool parsedAnsweredCorrectly = false;
    int parsedLevel = 0, parsedStudent = 0;
    bool isFTUEQuestion = false;

    virtual ~BaseQuestionData() = default;

    // Nothing for a category that the game doesn't know.
    std::optional<QuestionCategory> Category() const;
    // Questions about a picture that isn't there can't be asked.
    virtual bool HasItsPicture() const { return true; }

    BOOST_DESCRIBE_CLASS(BaseQuestionData, (),
                         (image, question, rightAnswer, wrongAnswer, difficulty, category, ftueOrder, answeredCorrectly,
                          level, student),
                         (), ())
};

// A sentence with the answer in it.
struct TextQuestionData : BaseQuestionData {
    BOOST_DESCRIBE_CLASS(TextQuestionData, (BaseQuestionData), (), (), ())
};

// A picture and what the student takes it for.
struct ImageTextQuestionData : BaseQuestionData {
    std::string forceAnswer; // the tutorial wants this answer; elsewhere chance decides

    bool HasItsPicture() const override;
    BOOST_DESCRIBE_CLASS(ImageTextQuestionData, (BaseQuestionData), (forceAnswer), (), ())
};

// A picture and its name, in which a letter was missing.
struct MissingLetterData : BaseQuestionData {
    bool HasItsPicture() const override;
    BOOST_DESCRIBE_CLASS(MissingLetterData, (BaseQuestionData), (), (), ())
};

// Something to draw, and what a student drew.
struct DrawingQuestionData : BaseQuestionData {
    std::string correctImage, wrongImage; // what they show, in words
    std::string correctID, wrongID; // the pictures; one of them is enough

    bool HasItsPicture() const override;
    BOOST_DESCRIBE_CLASS(DrawingQuestionData, (BaseQuestionData), (correctImage, correctID, wrongImage, wrongID), (),
                         ())
};

struct AskTheClass : BaseQuestionData {
    std::string wrongAnswerA, wrongAnswerB, wrongAnswerC;
    BOOST_DESCRIBE_CLASS(AskTheClass, (BaseQuestionData), (wrongAnswerA, wrongAnswerB, wrongAnswerC), (), ())
};
