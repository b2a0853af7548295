#pragma once

#include "boot/Debugger.h"

#include <stdexcept>

class AdsAccess;
class AnalyticsAccess;
class AttributionAccess;
class AudioAccess;
class FirebaseCoreSettingsManager;
class FirebaseServerManager;
class GDPRManager;
class HapticsAccess;
class IMarketServer;
class LoadingManager;
class LocalPushNotificationsManager;
class RatingsManager;
class SocialPlatformManager;
class TextManager;
struct CoreServices;
struct GameCoreServices;

// One area of the services around the game. Nobody is there until the start-up has come to it; whoever is then stays
// for the whole run.
template <class Service> class ServiceArea {
public:
    constexpr explicit ServiceArea(const char* complaint)
        : m_complaint(complaint)
    {
    }

    void Initialise(Service& service)
    {
        if (m_service && m_complaint)
            Debugger::Assert(false, m_complaint);
        else
            m_service = &service;
    }
    void Clear() { m_service = nullptr; }

    Service* Get() const { return m_service; }
    explicit operator bool() const { return m_service != nullptr; }
    Service& operator*() const { return *operator->(); }
    Service* operator->() const
    {
        if (!m_service)
            throw std::logic_error("a service was asked for before it was there");
        return m_service;
    }

private:
    Service* m_service = nullptr;
    const char* m_complaint; // about a second one; without it, that takes the place of the first
};

// Where game and services find each other:
//
//     Riredara::Ads->ShowRewardAd("DoubleWage", {this, &ResultScreen::DoubleWage});
//
// An area is empty until the start-up has come to it: ads, audio, haptics and rating come last, just before the game's
// scene. From then on what can be switched off answers all the same: see AdsAccess and its like for what a program
// without them does.
struct Riredara {
    // At every start.
    static inline ServiceArea<CoreServices> Core{"Trying to set saveDataManager again, should only happen once"};
    static inline ServiceArea<AnalyticsAccess> Analytics{
        "Trying to set AnalyticsAccess again, should only happen once"};
    static inline ServiceArea<AttributionAccess> Attribution{
        "Trying to create new attributionAccess again, should only happen once"};
    static inline ServiceArea<LoadingManager> Loading{"Trying to set m_loadingManager again, should only happen once"};
    static inline ServiceArea<GDPRManager> GDPR{"Trying to set m_gdprAccess again, should only happen once"};
    static inline ServiceArea<GameCoreServices> GameCore{"Trying to set gameCoreAccess again, should only happen once"};
    static inline ServiceArea<TextManager> Localisation{"Localisation Riredara already initialised"};
    static inline ServiceArea<IMarketServer> TilbaMarket{
        "Trying to set m_tilbaMarketAccess again, should only happen once"};
    static inline ServiceArea<AdsAccess> Ads{"Trying to create new adsAccess again, should only happen once"};
    static inline ServiceArea<RatingsManager> Rating{
        "Trying to create new ratingsManager again, should only happen once"};
    static inline ServiceArea<AudioAccess> Audio{"Trying to initialise Audio Riredara again, should only happen once"};
    static inline ServiceArea<HapticsAccess> Haptics{"Trying to set m_hapticsAccess again, should only happen once"};

    // Only if they are switched on.
    static inline ServiceArea<FirebaseServerManager> Firebase{nullptr};
    static inline ServiceArea<FirebaseCoreSettingsManager> GameSettings{
        "Trying to set m_gameSettingsAccess again, should only happen once"};
    static inline ServiceArea<LocalPushNotificationsManager> PushNotifications{
        "Trying to set m_pushNotificationsAccess again, should only happen once"};
    static inline ServiceArea<SocialPlatformManager> SocialPlatforms{
        "Trying to set m_socialPlatformsAccess again, should only happen once"};

    // The run is over.
    static void Clear()
    {
        const auto clear = [](auto&... areas) { (areas.Clear(), ...); };
        clear(Core, Analytics, Loading, GDPR, GameCore, Localisation, Ads, Rating, Audio, Haptics, Attribution,
              Firebase, GameSettings, TilbaMarket, PushNotifications, SocialPlatforms);
    }
};
