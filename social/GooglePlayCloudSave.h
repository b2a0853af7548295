#pragma once

#include "platform/SavedGames.h"
#include "social/SaveDataConflictManager.h"

class GooglePlayPlatform;

enum class CloudOperation { None, Load, Save, Delete };

// The player's one saved game at the games service. It does one thing at a time and refuses what comes meanwhile; but
// if a state was to be saved or loaded while another one was on its way there, the newest follows that, and is compared
// anew. What is on its way when another player signs in is given up.
//
// Several devices can share it. A save gives way to what another one has left there, if that is to stay; and one that a
// newer version of the game has written is not touched for the rest of the run.
class GooglePlayCloudSave {
public:
    static constexpr const char* FILE_NAME_FOR_SAVE_DATA = "SocialSaveData";

    using Data = std::optional<GameSaveData>;

    GooglePlayCloudSave(SavedGames& service, const GooglePlayPlatform& platform);

    bool IsEnabled = false;
    bool IsCloudVersionHigher() const { return m_isCloudVersionHigher; }

    void SaveProgressToCloud(GameSaveData data, Callback<bool> answer);
    void LoadProgressFromCloud(Callback<const Data&> answer); // nothing if there is none, or if it failed
    void DeleteDataFromCloud(Callback<bool> answer);
    ConflictResolutionResult ManualConflictResolution(const Data& cloudData, const Data& localData);

private:
    using Words = const char*; // for the log; null if it says nothing, or if the reason doesn't count
    bool IsRefused(const std::string& call, Words whenHigher, Words whenSignedOut, Words whenBusy) const;
    template <class Then> auto ForPlayer(Then then);
    void Open(CloudOperation operation, Callback<bool> finished, Callback<> opened);
    void Read(Callback<const Data&> then);
    void TakeConflict(const SavedGames::Conflict& conflict);
    void SaveOver(const Data& cloud, const GameSaveData& data);
    void Finish(bool success);

    SavedGames& m_service;
    const GooglePlayPlatform& m_platform;
    SaveDataConflictManager m_conflictManager;
    bool m_isCloudVersionHigher = false;

    CloudOperation m_cloudOperation = CloudOperation::None;
    std::string m_player; // who waits for it
    Callback<bool> m_finished; // hears whether it was a success
    bool m_isNewerDue = false; // after what is being saved
};
