#pragma once

#include "platform/SavedGames.h"
#include "social/SaveDataConflictManager.h"

class GooglePlayPlatform;

enum class CloudOperation { None, Load, Save, Delete };

// The player's one saved game at the games service. It does one thing at a time and refuses what comes meanwhile; but
// the last state that was to be saved follows the one that is on its way.
//
// Two devices can share it, and what the player would miss is never written over: whenever another device has changed
// the saved game, its state stays if nothing was done on this one since they were alike, and else the better of the
// two; if that is the cloud's, this device gives up its save. One that a newer version of the game has written is not
// touched at all for the rest of the run.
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
    static void RememberExchange(const GameSaveData& data); // device and cloud hold this now
    // The player whose progress this device has; empty before anybody has signed in.
    static std::string Holder();
    static void SetHolder(const std::string& player);
    bool IsEmpty() const { return m_lastSeen && m_lastSeen->empty(); } // as loaded last: nobody has saved anything yet

private:
    static constexpr const char* SAVED_GAME_PLAYER = "SAVED_GAME_PLAYER";

    using Words = const char*; // for the log; null if it says nothing, or if the reason doesn't count
    bool IsRefused(const std::string& call, Words whenHigher, Words whenSignedOut, Words whenBusy) const;
    void Open(CloudOperation operation, Callback<bool> finished, Callback<> opened);
    void TakeConflict(const SavedGames::Conflict& conflict);
    void SaveOver(const std::string& saved, const GameSaveData& data);
    void GiveWayToCloud();
    void Finish(bool success);

    SavedGames& m_service;
    const GooglePlayPlatform& m_platform;
    SaveDataConflictManager m_conflictManager;
    bool m_isCloudVersionHigher = false;

    CloudOperation m_cloudOperation = CloudOperation::None;
    Callback<bool> m_finished; // hears whether it was a success
    bool m_cloudHasWon = false; // a conflict with what this operation brings
    Data m_newer; // than what is being saved
    std::optional<std::string> m_lastSeen; // the saved game as it was: what differs now, somebody else has saved
};
