/*
 * Applies the stored copy of a sheet at the start and replaces it when the settings ask for
 * another version. LoadFromGameSetting compares the required version with the recorded one,
 * Download asks for the file, and TakeFile unpacks, applies, stores and records it, in that order.
 * Both paths go through Apply, and each download ends in one analytics report unless the component
 * is gone by then.
 */
#include "game/sheets/LoadDataFromServer.h"

#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "engine/fields/Records.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "game/records/GameBuckets.h"
#include "game/sheets/DataSheetAnalytics.h"
#include "game/sheets/TextCompression.h"
#include "platform/Http.h"
#include "settings/GameSettingsEvents.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/Tovalo.h"

namespace {

constexpr const char* NoVersion = "default"; // is stored while there is no sheet

} // namespace

void LoadDataFromServer::OnCreated()
{
    GameSettingsEvents::GameSettingsUpdated += {this, &LoadDataFromServer::LoadFromGameSetting};
    LoadingManager::OnMaxLoadingTimeExceeded += {this, &LoadDataFromServer::LoadFromGameSetting};
}

void LoadDataFromServer::OnStarted()
{
    m_time = static_cast<int>(Time::RealSinceStart());
    try {
        if (const auto json = Files::Read(LocalCopy()))
            return Apply(*json);
    } catch (const std::exception& error) {
        Debugger::Error(LocalCopy().string() + ": " + error.what());
    }
    BucketDataSheets::SetCurrentVersion(m_system, NoVersion); // or one that was lost would never be fetched again
}

void LoadDataFromServer::LoadFromGameSetting()
{
    const auto required = GetRequiredVersion();
    // One request at a time: m_requestedVersion must still belong to the file that TakeFile
    // receives.
    if (required && !m_downloading && *required != BucketDataSheets::GetCurrentVersion(m_system, NoVersion))
        Download(*required);
}

void LoadDataFromServer::Download(const std::string& version)
{
    m_downloading = true;
    m_requestedVersion = version;
    Http::Send({.address = "https://" + QXConfig::Core()->m_cloudfrontUrl + "/" + GetFileName(version)},
               {this, &LoadDataFromServer::TakeFile});
}

void LoadDataFromServer::TakeFile(const HttpResponse& file)
{
    // The answer can come after this component has ended, and then none of its members may be
    // used.
    if (!IsAlive())
        return;
    m_downloading = false;
    if (!file.error.empty()) {
        Debugger::Error("Error downloading the file: " + file.error);
        return DataSheetAnalytics::ParseError(file.error, m_requestedVersion, m_system);
    }
    try {
        const std::string json = TextCompression::DecompressString(file.body);
        // Applying comes before storing, so a sheet that throws here never replaces the local
        // copy.
        Apply(json);
        if (!Files::Replace(LocalCopy(), json))
            throw std::runtime_error("the sheet can't be kept");
    } catch (const std::exception& error) {
        return DataSheetAnalytics::ParseError(error.what(), m_requestedVersion, m_system);
    }
    // Comes after all that can throw. After a failure the old version stays recorded, still
    // differs from the required one, and so is fetched again.
    BucketDataSheets::SetCurrentVersion(m_system, m_requestedVersion);
    Tovalo::Save();
    // Counts from OnStarted, not from the request, in whole seconds: from 3.9 to 10.1 is 10 - 3 =
    // 7.
    DataSheetAnalytics::ParseSuccess(m_requestedVersion, m_system, static_cast<int>(Time::RealSinceStart()) - m_time);
}

void LoadDataFromServer::Apply(const std::string& json)
{
    DataSheet sheet;
    ReadRecordOrThrow(json, sheet);
    DataLoaded(sheet);
}

std::filesystem::path LoadDataFromServer::LocalCopy() const
{
    return Files::DataFolder() / GetFileName("");
}

std::string LoadDataFromServer::GetFileName(std::string_view version) const
{
    // For a system "pets", version "1.0.0" gives "pets_data_sheet_1.0.0.txt", and an empty one
    // "pets_data_sheet.txt", the fixed name of the local copy.
    return m_system + "_data_sheet" + (version.empty() ? "" : "_" + std::string(version)) + ".txt";
}
