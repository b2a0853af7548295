/*
 * Keeps the player's buckets and moves them between memory, the local store and one cloud server.
 * Initialise registers the buckets, loads them, lets them transfer and drop old keys, and only
 * then announces OnLoaded and binds a cloud server. Afterwards Save writes to the store and, if a
 * server save is due, to the cloud; a return from pause reads the cloud again. Steps hold saves
 * back through a shared counter, and RegisterBucket behaves differently once m_hasLoaded is set.
 */
#include "savedata/SaveDataManager.h"

#include "boot/Debugger.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/SdkBuckets.h"

#include <boost/core/demangle.hpp>

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace {

SaveDataManager* s_current = nullptr;

} // namespace

SaveDataManager::SaveDataManager(StoredSettings& store, std::string applicationVersion)
    : m_store(store)
    , m_applicationVersion(std::move(applicationVersion))
{
    // The manager made last is the current one, even while an earlier one still lives.
    s_current = this;
}

SaveDataManager::~SaveDataManager()
{
    // If a second manager has taken over, the end of the first must not clear the pointer to it.
    if (s_current == this)
        s_current = nullptr;
}

SaveDataManager& SaveDataManager::Current()
{
    if (!s_current)
        throw std::logic_error("save data is used before it is there");
    return *s_current;
}

bool SaveDataManager::IsThere()
{
    return s_current;
}

void SaveDataManager::Initialise(Setup setup)
{
    CreateCoreBuckets(setup);
    // m_hasLoaded is still false here, so registering only adds the bucket; the passes below do
    // the rest.
    for (auto& bucket : setup.projectBuckets)
        RegisterBucket(std::move(bucket));

    // Three separate passes: a bucket may hand keys to one that was registered after it, so all
    // must be loaded before the first transfer, and all transfers done before old keys go.
    for (const auto& bucket : m_buckets)
        bucket->LoadFromDisk();
    for (const auto& bucket : m_buckets)
        bucket->TransferAnyKeysToAnotherBucket(*this);
    for (const auto& bucket : m_buckets)
        bucket->RemoveAnyOldKeys(*this);
    // Set before the event, so that a bucket registered by a listener is loaded at once instead of
    // being left out.
    m_hasLoaded = true;
    OnLoaded.Raise(*this);

    Debugger::Log("Initialising cloud save", SharedSystems::SAVE_DATA);
    const auto server = std::ranges::find_if(setup.cloudServers, &CloudSaveServerInterface::HandleCloudSave);
    if (server == setup.cloudServers.end())
        return;
    m_cloudServer = *server;
    // Bound last, because both callbacks pass m_buckets to the server and need them loaded.
    m_cloudServer->RegisterInitialisationCallback({this, &SaveDataManager::InitialiseFromServer});
    m_cloudServer->RegisterRestoreCallback({this, &SaveDataManager::RestoreFromServer});
}

void SaveDataManager::CreateCoreBuckets(const Setup& setup)
{
    RegisterBucket<BucketDevice>();
    RegisterBucket<BucketUseStats>();
    RegisterBucket<BucketDebug>();
    RegisterBucket<BucketGameCore>();
    RegisterBucket<BucketCore>();
    if (setup.ads)
        RegisterBucket<BucketAds>();
    RegisterBucket<BucketGDPR>();
    if (setup.audio)
        RegisterBucket<BucketAudio>();
    RegisterBucket<BucketRating>();
    if (setup.haptics)
        RegisterBucket<BucketHaptic>();
    if (setup.analytics) {
        RegisterBucket<BucketAnalyticsLocalStorage>();
        RegisterBucket<LegacyBucketAnalyticsProviderLocalStorage>();
        RegisterBucket<LegacyBucketAnalytics>();
        RegisterBucket<BucketAnalytics>();
    }
    if (setup.attribution)
        RegisterBucket<BucketAttribution>();
    for (const auto& registerBuckets : setup.backEnds)
        registerBuckets(*this);
}

void SaveDataManager::RegisterBucket(std::unique_ptr<BucketBase> bucket)
{
    // typeid of a reference to the object yields its real class, not BucketBase. The reference
    // also keeps the test apart from the pointer that is moved below.
    const BucketBase& registered = *bucket;
    const std::string key = registered.GetBucketKey();
    // The key is tested first, so a taken key leaves the map as it was; try_emplace likewise
    // inserts nothing for a known class.
    if (GetBucketForKey(key) || !m_bucketsByType.try_emplace(typeid(registered), bucket.get()).second)
        throw std::logic_error("bucket '" + key + "' is registered twice");
    bucket->m_manager = this;
    // The map's plain pointer stays valid, as the move changes the owner and not the place of the
    // bucket.
    m_buckets.push_back(std::move(bucket));
    if (m_hasLoaded) {
        m_buckets.back()->LoadFromDisk();
        m_buckets.back()->TransferAnyKeysToAnotherBucket(*this);
        m_buckets.back()->RemoveAnyOldKeys(*this);
    }
}

BucketBase& SaveDataManager::FindBucket(std::type_index type) const
{
    const auto found = m_bucketsByType.find(type);
    if (found == m_bucketsByType.end())
        throw std::logic_error("no bucket of this kind is registered: " + boost::core::demangle(type.name()));
    return *found->second;
}

BucketBase* SaveDataManager::GetBucketForKey(std::string_view key) const
{
    const auto found = std::ranges::find(m_buckets, key, &BucketBase::GetBucketKey);
    return found == m_buckets.end() ? nullptr : found->get();
}

void SaveDataManager::Save(bool saveToServer)
{
    // Noted before the early return: a server save asked for within a step, or while saving is
    // off, stays due.
    m_isServerDue |= saveToServer;
    if (m_doNotSave || m_steps > 0)
        return;
    Debugger::Log("Saving data", SharedSystems::SAVE_DATA);
    for (const auto& bucket : m_buckets)
        bucket->SaveToDisk(false);
    m_store.Flush();
    // The flag is cleared even when there is no server.
    if (std::exchange(m_isServerDue, false)
        && m_cloudServer) // without waiting: the next save tries again if this one fails
        m_cloudServer->SaveOnCloudServer(m_buckets, false, {});
}

SaveDataManager::Step::Step()
    : m_saveData(&Current())
{
    ++m_saveData->m_steps;
}

SaveDataManager::Step::~Step()
{
    // With two nested steps the count goes from 2 to 1 without a save, then to 0 and saves. False
    // adds no server save, but one asked for meanwhile is still due and goes out now.
    if (--m_saveData->m_steps == 0)
        m_saveData->Save(false);
}

void SaveDataManager::DeleteAll()
{
    for (const auto& bucket : m_buckets)
        bucket->DeleteAll();
}

void SaveDataManager::DoOnApplicationPause(bool paused)
{
    if (paused)
        Save(true);
    else if (m_cloudServer) // he may have played elsewhere, and what he buys here would undo that
        RestoreFromServer();
}

void SaveDataManager::DoOnApplicationQuit()
{
    Debugger::Log("DoOnApplicationQuit", SharedSystems::SERVER);
    Save(true);
}

void SaveDataManager::InitialiseFromServer()
{
    Debugger::Log("Cloud Save - Initialise from server", SharedSystems::SAVE_DATA);
    InitialisingFromServer.Raise(true);
    // The answer may come late; the handle held by the callback keeps the manager alive until
    // then.
    const Keep<SaveDataManager> self = this;
    // Sends first and loads only after success. Either way the path ends in FinishInitialisation,
    // so the event's true is followed by its false.
    m_cloudServer->SaveOnCloudServer(m_buckets, true, [self](const std::string& failure) {
        if (failure.empty())
            self->m_cloudServer->LoadFromCloudServer(self->m_buckets,
                                                     {self.get(), &SaveDataManager::FinishInitialisation});
        else
            self->FinishInitialisation(failure);
    });
}

void SaveDataManager::FinishInitialisation(const std::string& failure)
{
    InitialisingFromServer.Raise(false);
    if (failure.empty())
        BucketsUpdated.Raise();
    else
        Debugger::Error("Cloud Save - Couldn't initialise from server: " + failure);
}

void SaveDataManager::RestoreFromServer()
{
    Debugger::Log("Cloud Save - Restore from server", SharedSystems::SAVE_DATA);
    const Keep<SaveDataManager> self = this;
    m_cloudServer->LoadFromCloudServer(m_buckets, [self](const std::string& failure) {
        if (!failure.empty())
            Debugger::Log("Cloud Save - Couldn't restore from server :" + failure, SharedSystems::SAVE_DATA);
        // Raised after a failure too, unlike in FinishInitialisation, so whoever waits for the end
        // of the exchange hears of it.
        self->BucketsUpdated.Raise();
    });
}
