#pragma once

#include "boot/MonoSingleton.h"

#include <vector>

class CheckMarkRecognizer;

// Remembers where on a paper the player has drawn, so that the marks can be taken back, the last one first.
class GuessingManager : public MonoSingleton<GuessingManager> {
public:
    bool IsDrawing() const; // now, with a finger
    void SetCurrentDrawing(CheckMarkRecognizer* markRecognizer);

    void ClearLastDrawing(); // also when somebody presses "clear"
    void ResetDrawingAreas(); // all of them

private:
    void Init() override;

    Ref<CheckMarkRecognizer> m_currentCheckMarkRecognizer;
    std::vector<Ref<CheckMarkRecognizer>> m_undoStack; // before the current one; who was left and came back, twice

    BOOST_DESCRIBE_CLASS(GuessingManager, (MonoSingleton<GuessingManager>), (), (), ())
};
