#pragma once

#include "engine/core/Callback.h"

#include <memory>
#include <string>
#include <vector>

class BucketBase;

// A service that keeps a copy of the player's cloud buckets, so that they outlive the device. It answers on a later
// frame; the buckets may change until then.
class CloudSaveServerInterface {
public:
    using Buckets = std::vector<std::unique_ptr<BucketBase>>;
    using Answer = Callback<const std::string&>; // hears why it failed, or an empty text

    virtual ~CloudSaveServerInterface() = default;

    virtual void Initialise() = 0;
    virtual bool HandleCloudSave() const = 0; // whether it is to do the job in this run

    virtual void SaveOnCloudServer(const Buckets& buckets, bool init, Answer answer) = 0;
    // Puts what the cloud holds into the buckets, if that is the better state.
    virtual void LoadFromCloudServer(const Buckets& buckets, Answer answer) = 0;

    // What to call once the service is ready for a first exchange, and whenever its data should be taken.
    virtual void RegisterInitialisationCallback(Callback<> callback) = 0;
    virtual void RegisterRestoreCallback(Callback<> callback) = 0;
};
