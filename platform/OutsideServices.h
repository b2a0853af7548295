/*
 * Gathers the outside services in one object that owns them, each behind a pointer to its general
 * type and filled with the desktop version unless told otherwise. Users reach a service through
 * that type, so another version can take its place without changes to them.
 */
#pragma once

#include "platform/AppStore.h"
#include "platform/AttributionService.h"
#include "platform/BackEndServices.h"
#include "platform/ConnectivityChecker.h"
#include "platform/ConsentForms.h"
#include "platform/DeviceServices.h"
#include "platform/GamesService.h"
#include "platform/RemoteConfiguration.h"
#include "platform/SavedGames.h"
#include "platform/Sharing.h"
#include "platform/SocialNetwork.h"
#include "platform/Statistics.h"

#include <memory>

// The services outside of the program that one run of it works with: on a desktop, what stands in for them.
struct OutsideServices {
    // Members are made from top to bottom and destroyed in reverse. One that is given a value when
    // the struct is initialised doesn't make its desktop version at all. The struct can be moved
    // but not copied.
    std::unique_ptr<BackEndServices> backEnds = std::make_unique<DesktopBackEndServices>();
    std::unique_ptr<RemoteConfiguration> remoteConfiguration = std::make_unique<DesktopRemoteConfiguration>();
    std::unique_ptr<ConnectivityChecker> connectivity = std::make_unique<DesktopConnectivityChecker>();
    std::unique_ptr<DeviceServices> device = std::make_unique<DesktopDeviceServices>();
    std::unique_ptr<AppStore> appStore = std::make_unique<DesktopAppStore>();
    std::unique_ptr<ConsentForms> consentForms = std::make_unique<DesktopConsentForms>();
    std::unique_ptr<Statistics> statistics = std::make_unique<DesktopStatistics>();
    std::unique_ptr<AttributionService> attribution = std::make_unique<DesktopAttributionService>();
    std::unique_ptr<SocialNetwork> socialNetwork = std::make_unique<DesktopSocialNetwork>();
    std::unique_ptr<GamesService> games = std::make_unique<DesktopGamesService>();
    std::unique_ptr<SavedGames> savedGames = std::make_unique<DesktopSavedGames>();
    std::unique_ptr<Sharing> sharing = std::make_unique<DesktopSharing>();
};
