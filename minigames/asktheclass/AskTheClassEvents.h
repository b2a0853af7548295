#pragma once

#include "engine/core/Event.h"

#include <string>

class Student;

// Ask the class
namespace GameplayEvents {

inline Event<const std::string&> QuestionAsked;
inline Event<Student*> StudentSelected;
inline Event<> AwaitAnswerReponse; // the child has answered: right or wrong?
inline Event<bool> AnswerAnswered; // so says the player
inline Event<bool> PlayerCorrect; // and the child was right, or wrong
inline Event<> PlayerIncorrect;
inline Event<bool> ShowFeedbackGlow;

} // namespace GameplayEvents
