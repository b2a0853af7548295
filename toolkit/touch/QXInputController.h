#pragma once

#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

#include <deque>
#include <string>
#include <vector>

class PopUpBase;

// The player's fingers as the game sees them: a fixed number of slots, most often one, so that a second finger can't
// disturb the first. While a full-screen ad or a pop-up that the configuration names has the player's attention, no
// finger reaches the game.
class QXInputController : public Component {
public:
    void Initialise();

    bool GetMouseButtonDown(int fingerIndex) const { return AllowInput(&Slot::isPressed, fingerIndex); } // this frame
    bool GetMouseButton(int fingerIndex) const { return AllowInput(&Slot::isHeld, fingerIndex); }
    bool GetMouseButtonUp(int fingerIndex) const { return AllowInput(&Slot::isReleased, fingerIndex); } // this frame
    // The first slot of which that is true, or -1.
    int GetAnyMouseButtonDown() const { return FindAny(&Slot::isPressed); }
    int GetAnyMouseButton() const { return FindAny(&Slot::isHeld); }
    int GetAnyMouseButtonUp() const { return FindAny(&Slot::isReleased); }

    glm::vec2 GetMousePosition(int fingerIndex) const; // pixels from the bottom left; 0 without a finger

    void OnFrame() override;
    void OnDestroyed() override;

private:
    static constexpr int Free = -1;

    struct Slot {
        int finger = Free;
        bool isPressed = false, isHeld = false, isReleased = false;
    };

    void ForEachEvent(auto&& change);
    Slot* FindSlot(int finger);
    bool AllowInput(bool Slot::*flag, int fingerIndex) const;
    int FindAny(bool Slot::*flag) const;

    void HandleAdCalled(const std::string&) { HandleAdStarted(); } // it slides in
    void HandleAdStarted();
    void HandleAdShown(const std::string& location);
    void HandleAdFailed();
    void HandlePopUpShown(PopUpBase* popUp);
    void HandlePopUpClosed(PopUpBase* popUp);

    std::vector<Slot> m_slots;
    std::deque<int> m_indexPool; // free slots; the one that has been free for longest is next
    bool m_interstitialShowing = false;
    std::vector<const PopUpBase*> m_showingPopUps; // that have the player's attention

    BOOST_DESCRIBE_CLASS(QXInputController, (Component), (), (), ())
};
