/*
 * Keeps a saved game in two places: a cloud folder, and a device record with the cloud's bytes at
 * the last meeting and whatever was saved here since. Open compares these to see whether it can
 * bring both sides together by itself or must ask through a conflict. CommitUpdate writes to both
 * sides if the cloud is unchanged, and otherwise to the device alone.
 */
#include "platform/SavedGames.h"

#include "platform/Network.h"
#include "platform/OutsideWorld.h"
#include "platform/ServiceRecord.h"

namespace {

OutsideWorld::GamesService Service()
{
    return OutsideWorld::Now().gamesService;
}

// What this device knows of a saved game.
struct DeviceCopy {
    std::string cloud; // as it was when they last met
    std::optional<std::string> own; // saved here since, without a network
};
BOOST_DESCRIBE_STRUCT(DeviceCopy, (), (cloud, own))

std::filesystem::path DeviceFile(const std::string& name)
{
    return Files::DataFolder() / "saved_games" / Service().player / (name + ".json");
}
std::filesystem::path CloudFile(const std::string& name)
{
    return Service().PlayerFolder() / name;
}

// Nothing if it can't be read, which is not the same as a game that nobody has saved.
std::optional<std::string> ReadCloud(const std::string& name)
{
    auto bytes = Files::Read(CloudFile(name));
    return bytes || Files::IsThere(CloudFile(name)) ? bytes : "";
}

std::optional<DeviceCopy> ReadDeviceCopy(const std::string& name)
{
    return ReadServiceRecord<DeviceCopy>(DeviceFile(name));
}

bool Store(const std::string& name, const DeviceCopy& copy)
{
    return Files::Replace(DeviceFile(name), WriteRecord(copy));
}

bool StoreInBoth(const std::string& name, const std::string& bytes)
{
    // The cloud goes first: if that fails, the device record still has its own bytes for another
    // try. Naming just cloud leaves own empty, which marks the two as met.
    return Files::Replace(CloudFile(name), bytes) && Store(name, {.cloud = bytes});
}

} // namespace

void DesktopSavedGames::Open(const std::string& name, Callback<const Conflict&> conflict, Callback<const bool&> answer)
{
    Service().Answer([=] {
        if (Service().Fails("Open"))
            return answer(false);
        if (!Network::IsReachable())
            return answer(true);
        const auto device = ReadDeviceCopy(name);
        const auto cloud = ReadCloud(name);
        if (!device || !cloud)
            return answer(false);
        // A conflict needs a cloud that differs from both device texts. Say they last met at "A"
        // and own is "B": a cloud of "C" must be asked about, but one still at "A" simply takes
        // "B", and one already at "B" leaves nothing to choose.
        if (device->own && device->own != cloud && device->cloud != *cloud)
            conflict({{name, *cloud}, {name, *device->own}, [name, answer](const Copy& chosen) {
                          answer(StoreInBoth(name, chosen.bytes));
                      }});
        else
            answer(StoreInBoth(name, device->own.value_or(*cloud)));
    });
}

void DesktopSavedGames::ReadBinaryData(const std::string& name, Callback<const bool&, const std::string&> answer)
{
    const auto device = ReadDeviceCopy(name);
    Service().Answer([=] {
        // What was saved here since the last meeting goes before the cloud's bytes.
        answer(device && !Service().Fails("ReadBinaryData"), device ? device->own.value_or(device->cloud) : "");
    });
}

void DesktopSavedGames::CommitUpdate(const std::string& name, const std::string& bytes, Callback<const bool&> answer)
{
    bool done = false;
    if (auto device = ReadDeviceCopy(name); device && !Service().Fails("CommitUpdate")) {
        // The cloud may be overwritten only while it holds what this device last saw. A cloud that
        // can't be read equals no text, and so takes the other branch too.
        if (Network::IsReachable() && ReadCloud(name) == device->cloud) {
            done = StoreInBoth(name, bytes);
        } else { // or somebody else was faster: a conflict, for who opens it next
            // The cloud field keeps the old bytes, because Open needs them to notice that the
            // cloud has moved on.
            device->own = bytes;
            done = Store(name, *device);
        }
    }
    Service().Answer([answer, done] { answer(done); });
}

void DesktopSavedGames::Delete(const std::string& name)
{
    // Empty bytes stand for a deleted game, the same that ReadCloud gives for a missing file.
    StoreInBoth(name, "");
}
