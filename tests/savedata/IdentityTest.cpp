/*
 * Checks what identifies a player or a build: digests in the form that servers compare, version
 * numbers that are cut and ordered, and a vendor id that stays the same between runs.
 */
#include "boot/Application.h"
#include "boot/Digests.h"
#include "boot/QXConfig.h"
#include "engine/window/Device.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

using testing::MatchesRegex;

TEST(Digests, AreThoseThatServersExpect)
{
    EXPECT_EQ(Encryption::CalculateMD5Hash("abc"), "900150983CD24FB0D6963F7D28E17F72");
    // Characters outside ASCII are each replaced by a question mark before hashing, so different
    // texts can share a hash.
    EXPECT_EQ(Encryption::CalculateMD5Hash("é€"), Encryption::CalculateMD5Hash("??"));
    EXPECT_EQ(Crypto::GetHMAC("key", "The quick brown fox jumps over the lazy dog"),
              "97yD9DBThCSxMpjmqm+xQ+9NWaFJRhdZl0edvC0aPNg=");
}

TEST(Application, VersionsCanBeCutAndCompared)
{
    QXConfig config;
    config.m_core.m_applicationVersion = "1";
    config.m_build.m_buildNumber = 2;
    QXConfig::Use(&config);
    // The build number follows the version, and missing parts are filled with zeros; depth 0 gives
    // the version as it is.
    const std::pair<int, const char*> cuts[] = {{0, "1"}, {1, "1"}, {2, "1.2"}, {4, "1.2.0.0"}};
    for (const auto& [depth, version] : cuts)
        EXPECT_EQ(Application::GetApplicationVersion(depth), version);
    QXConfig::Use(nullptr);

    // Parts are compared as numbers, so 10 comes after 2.
    const std::pair<const char*, const char*> ascending[] = {{"1.2.3", "1.10.0"}, {"1.2", "1.2.1"}, {"1.9.9", "2"}};
    for (const auto& [older, newer] : ascending) {
        EXPECT_TRUE(Application::PrecedesVersion(older, newer)) << older;
        EXPECT_FALSE(Application::PrecedesVersion(newer, older)) << older;
    }
    EXPECT_FALSE(Application::PrecedesVersion("1.2", "1.2"));
}

TEST_F(SavedGame, TheVendorIdIsMadeOnceAndKept)
{
    const std::string id = VendorID::Get();
    EXPECT_THAT(id, MatchesRegex("random[0-9A-F]{26}"));
    SaveAndStartAgain();
    EXPECT_EQ(VendorID::Get(), id);
    BucketUseStats::SetInstallId("x");
    VendorID::ForceRandomVendorID();
    EXPECT_NE(VendorID::Get(), id);
    // Forcing a new vendor id also clears the install id.
    EXPECT_EQ(BucketUseStats::InstallId(), "");

    BucketDevice::SetVendorId("");
    Device::Get().id = "phone 7";
    // Without a saved id, the device's own goes before a random one.
    EXPECT_EQ(VendorID::Get(), "phone 7");
    Device::Get().id = "n/a";
}
