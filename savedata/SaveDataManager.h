#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "savedata/BucketBase.h"
#include "savedata/CloudSaveServerInterface.h"

#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

class StoredSettings;

// Holds everything the player has, as buckets. It reads them all at the start, writes those that changed when the
// program loses the focus, quits or asks for it, and keeps the cloud in step.
class SaveDataManager : public Counted {
public:
    // What the program brings along at the start.
    struct Setup {
        // Modules that are switched on: without them their buckets don't exist.
        bool ads = false;
        bool audio = false;
        bool haptics = false;
        bool analytics = false;
        bool attribution = false;

        std::vector<Callback<SaveDataManager&>> backEnds; // register the buckets of their own
        std::vector<std::unique_ptr<BucketBase>> projectBuckets;
        std::vector<CloudSaveServerInterface*> cloudServers; // the first that handles cloud saving does it
    };

    SaveDataManager(StoredSettings& store, std::string applicationVersion);
    ~SaveDataManager() override;

    // The one that this run lives with. Throws if there is none.
    static SaveDataManager& Current();
    static bool IsThere();

    // Every bucket has been read, and nobody has used any yet.
    static inline Event<SaveDataManager&> OnLoaded;

    void Initialise(Setup setup);

    // Two buckets of one class or one stored key are an error in the program and throw. One that comes after the others
    // have loaded does so at once.
    template <class T> void RegisterBucket() { RegisterBucket(std::make_unique<T>()); }
    void RegisterBucket(std::unique_ptr<BucketBase> bucket);

    // Throws if no such bucket is registered.
    template <class T> T& GetBucket() const { return static_cast<T&>(FindBucket(typeid(T))); }
    BucketBase* GetBucketForKey(std::string_view key) const;

    void Save(bool saveToServer);
    // What belongs together is saved as one, at the end of the outermost step, however many save meanwhile. Whoever is
    // stopped before has lost nothing of it, and won nothing:
    //
    //     const SaveDataManager::Step purchase;
    //     UnlockItem(item);
    //     bank.Purchase(price);
    class Step {
    public:
        Step();
        ~Step();
        Step(const Step&) = delete;
        Step& operator=(const Step&) = delete;

    private:
        const Keep<SaveDataManager> m_saveData;
    };
    void DoNotSave() { m_doNotSave = true; } // for the rest of the run
    void DeleteAll();
    void DoOnApplicationPause(bool paused);
    void DoOnApplicationQuit();

    Event<> BucketsUpdated; // an exchange with the cloud is over
    Event<bool> InitialisingFromServer; // the first exchange with the cloud begins (true) and is over (false)

    StoredSettings& Store() const { return m_store; }
    const std::string& ApplicationVersion() const { return m_applicationVersion; }

private:
    BucketBase& FindBucket(std::type_index type) const;
    void CreateCoreBuckets(const Setup& setup);
    void InitialiseFromServer();
    void FinishInitialisation(const std::string& failure);
    void RestoreFromServer();

    StoredSettings& m_store;
    std::string m_applicationVersion;
    CloudSaveServerInterface::Buckets m_buckets; // in the order in which they load and save
    std::unordered_map<std::type_index, BucketBase*> m_bucketsByType;
    CloudSaveServerInterface* m_cloudServer = nullptr;
    bool m_hasLoaded = false;
    int m_steps = 0; // that have begun
    bool m_isServerDue = false; // at their end
    bool m_doNotSave = false;
};
