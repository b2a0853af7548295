#pragma once

#include "toolkit/popups/PopUpBase.h"

#include <string_view>

// Covers the whole screen, so that the game can change what is behind, and opens again:
//
//     if (auto* const fade = PopUpBase::ShowPopup<PopUpFullScreenFade>(PopUpFullScreenFade::Prefab, {}, false))
//         fade->DoFade({this, &GameLevelManager::StartPunishment});
//
// The player can't close it, and touches nothing before it has gone.
class PopUpFullScreenFade : public PopUpBase {
public:
    static constexpr std::string_view Prefab = "Prefabs/Popups/PopUpFullScreenFade";

    // Covers, calls, uncovers, calls, and closes. One that is under way isn't disturbed by a second.
    void DoFade(Callback<> afterFadeInCallback, Callback<> finishedCallback = {});

    // The halves of it, for whoever must wait in between.
    void DoUpFade(Callback<> afterFadeInCallback);
    void DoDownFade(Callback<> afterFadeOutCallback, bool close); // goes without a sound if it isn't to close

protected:
    bool AllowHardBackButtonPress() const override { return false; } // who waits for the callbacks would wait for ever

private:
    void Uncover();
    void Finish();
    void FinishDownFade();

    Callback<> m_afterFadeIn, m_afterFadeOut;
    bool m_doingFade = false;
    bool m_closes = true;

    BOOST_DESCRIBE_CLASS(PopUpFullScreenFade, (PopUpBase), (), (), ())
};
