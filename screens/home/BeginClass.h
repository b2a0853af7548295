#pragma once

// The player has pressed play on the screen before a class: it begins, unless something must be answered first.
void BeginClass();

// The same before the choice of a lesson.
void BeginLessonChoice();
