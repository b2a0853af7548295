#pragma once

// The player has pressed play on the screen before a class: it begins, unless something must be answered first. False
// then, and all stays as it was.
bool BeginClass();

// The player has pressed play before the choice of a lesson.
bool BeginLessonChoice();
