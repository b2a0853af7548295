/*
 * Gathers what is known at this moment about the app, the device, the session and the player's
 * progress into one value, made anew at each call. Configuration and application data come first,
 * then the services that may not exist yet: analytics, attribution, core and game core. Where one
 * is absent, its fields keep the defaults of GameFacts, so a call early in the run gives a thinner
 * result instead of failing. The connection is set in two steps, which ties AddCore to what
 * CollectGameFacts has done before it.
 */
#include "analytics/reports/CollectGameFacts.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/Application.h"
#include "boot/AttributionAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/IServerSystem.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TimeUtils.h"
#include "engine/core/Guid.h"
#include "platform/Network.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "savedata/DeviceSettings.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "settings/FirebaseCoreSettingsManager.h"

namespace {

// Expects facts.connection to be set already, as it just refines it.
void AddCore(GameFacts& facts, const CoreServices& core)
{
    facts.isTablet = DeviceSettings::IsTablet();
    facts.screenInches = DeviceSettings::GetPhysicalDiagonalScreenSizeInInches();
    facts.country = core.device->GetMobileNetworkRegion();
    facts.installMode = core.device->Services().GetInstallMode();
    facts.installerName = core.device->Services().GetInstallerName();
    // Being reachable was first taken for WIFI; mobile data turns that into CELLULAR. NONE stays
    // NONE, even if the device reports mobile data.
    if (facts.connection != GameFacts::Connection::NONE && core.device->Services().IsOnMobileData())
        facts.connection = GameFacts::Connection::CELLULAR;
    facts.vendorId = VendorID::Get();
    facts.termsOfUseAccepted = BucketCore::TermsOfUseAccepted();
    // An empty id is not copied, so the default of GameFacts remains in that case.
    if (const std::string installId = BucketUseStats::InstallId(); !installId.empty())
        facts.installId = installId;

    const UseStatsManager& stats = *core.useStats;
    facts.bootCount = BucketUseStats::BootCount();
    facts.sessionPlayTime = stats.GetSessionGameplayDuration();
    facts.sessionAdTime = stats.GetSessionAdWatchedDuration();
    facts.stageFrameRate = stats.DeviceTests().GetAverageFPSPerStage();
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Speed, disk space and memory are filled in just when the settings have arrived and switch
    // the test on; otherwise capacity keeps its default.
    if (settings && settings->xPromo.enableLowEndDeviceSupportTest)
        facts.capacity = {stats.DeviceTests().GetDownloadSpeed(), stats.DeviceTests().GetAvailableDiskSpaceInMB(),
                          stats.DeviceTests().GetAvailableRAMSpaceInMB()};

    // The server may be missing, and it may be there without a player. In the second case the
    // segment is still reported and the player's id keeps its default.
    if (const IServerSystem* const server = core.mainServer) {
        facts.backendName = server->GetBackendName();
        facts.segmentId = server->GetGameSegmentId();
        facts.segmentedSessionId = server->GetGameSegmentedSessionId();
        if (server->HasPlayer())
            facts.playerId = server->GetPlayerID();
    }
}

void AddProgress(GameFacts& facts, const ProgressManager& progress)
{
    facts.level = progress.CurrentLevel();
    facts.stage = progress.CurrentStage();
    facts.lastActiveLevel = progress.LastActiveLevel();
    facts.lastActiveStage = progress.LastActiveStage();
    facts.isStageActive = progress.IsStageActive();
    // Has to come before the attempt count, which is looked up under this id. Without a stored id
    // the key is "none", and without a stored count the result is 0.
    facts.levelClientId = BucketGameCore::GetLevelClientId("none");
    facts.levelAttemptCount = BucketGameCore::GetLevelAttemptCount(facts.levelClientId, 0);
}

// A number for this run of the program, unlike that of any other.
const std::string& RunNumber()
{
    // Made at the first call and then kept, so repeated collections within a run carry the same
    // number. The hash turns the text of the GUID into an integer, written in decimal digits.
    static const std::string Number = std::to_string(std::hash<std::string>{}(NewGuid()));
    return Number;
}

} // namespace

GameFacts CollectGameFacts()
{
    GameFacts facts;
    facts.analyticsEnabled = QXConfig::Analytics().m_enabled;
    facts.gameId = QXConfig::Core()->m_gameId;
    facts.appVersion = Application::GetApplicationVersion();
    facts.sdkVersion = QXConfig::Core()->m_tovaloSdkVersion;
    facts.platform = Application::GetCurrentPlatformString();
    facts.adNetworkAppId = QXConfig::Ads().m_adMobAppIdAndroid;
    facts.bundleId = QXConfig::Build().m_packageNameAndroid;
    facts.engineSessionId = RunNumber();
    facts.trustedTime = TimeUtils::GetEpochTimeMillsServerTime();
    facts.utcOffsetHours = TimeUtils::GetUTCOffsetTime();
    // A first answer that AddCore corrects. While there is no core, a device on mobile data is
    // reported as WIFI.
    facts.connection = Network::IsReachable() ? GameFacts::Connection::WIFI : GameFacts::Connection::NONE;
    if (Riredara::Analytics) {
        facts.instanceId = Riredara::Analytics->GetInstanceID();
        facts.sessionId = Riredara::Analytics->GetCurrentSessionID();
        facts.schemaSessionId = Riredara::Analytics->GetSchemaSessionID();
    }
    if (Riredara::Attribution)
        facts.attributionId = Riredara::Attribution->GetDeviceID();
    // Comes after the connection is set above, since AddCore reads it; in the other order the line
    // above would overwrite CELLULAR.
    if (Riredara::Core)
        AddCore(facts, *Riredara::Core);
    if (Riredara::GameCore)
        AddProgress(facts, *Riredara::GameCore->progress);
    return facts;
}
