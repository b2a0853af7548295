#pragma once

#include "ads/AdSystemBase.h"
#include "settings/AdSettings.h"

#include <optional>

// Greets a player who comes to the game with an ad, at some of the starts. No provider has such ads yet.
class AdSystemOpen : public AdSystemBase {
public:
    struct Callbacks {
        Callback<> onClosed, onDisplay, onAdClick;
    };

    AdSystemOpen()
        : AdSystemBase(AppOpen)
    {
    }
    ~AdSystemOpen() override;

    void Initialise(const std::vector<AdsProviderBase*>& providers) override;
    bool IsAllowedToShow() const; // at this start
    // Where no ad comes, no callback does.
    void TryShowOpenAd(const std::string& location, Callbacks callbacks);

private:
    void ForEachEvent(auto&& change);
    bool CanShowAdAtLocation(const std::string& name) const;
    std::string GetProviderName() const;

    void HandleClosed();
    void HandleDisplayed();
    void HandleFailed(const std::string& error, int code);
    void HandleClicked();
    void HandleLoaded();
    void HandleRequested();

    bool m_initialised = false;
    QXGameSettings::AdsAppOpen m_adsAppOpen;
    Callbacks m_callbacks;
    bool m_bannerCheck = false; // banners were on, and come back when the ad has gone
};
