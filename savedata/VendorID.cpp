/*
 * Hands out the stored vendor identifier, choosing it on first use from the device or at random; a
 * forced change also clears the install identifier.
 */
#include "savedata/VendorID.h"

#include "boot/Digests.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "savedata/SdkBuckets.h"

std::string VendorID::Get()
{
    std::string id = BucketDevice::VendorId();
    if (id.empty()) {
        const std::string& device = Device::Get().id;
        // "n/a" stands for a device without an identifier.
        id = device == "n/a" ? GetRandomVendorID() : device;
        BucketDevice::SetVendorId(id);
    }
    return id;
}

std::string VendorID::GetRandomVendorID()
{
    const std::string seed = std::to_string(Time::EpochMilliseconds()) + NewGuid();
    // In hex, an MD5 digest has 32 digits; with "random" that makes 38 characters, cut to 32, so
    // 26 digits remain.
    return ("random" + Encryption::CalculateMD5Hash(seed)).substr(0, 32);
}

void VendorID::ForceRandomVendorID()
{
    BucketDevice::SetVendorId(GetRandomVendorID());
    ResetPlayerID();
}

void VendorID::ResetPlayerID()
{
    BucketUseStats::SetInstallId("");
}
