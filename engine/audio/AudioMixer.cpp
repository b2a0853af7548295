/*
 * Reads groups and snapshots from JSON and works out volumes from the clock whenever it is asked,
 * so a blend needs no step of its own. SwitchTo only notes both ends, the start and the length.
 */
#include "engine/audio/AudioMixer.h"

#include "engine/fields/Records.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

BOOST_DESCRIBE_STRUCT(AudioSnapshot, (), (name, volumes))

namespace {

struct Desk {
    std::vector<std::string> groups;
    std::vector<AudioSnapshot> snapshots;
};
BOOST_DESCRIBE_STRUCT(Desk, (), (groups, snapshots))

Desk ReadDesk(std::string_view json)
{
    Desk desk;
    ReadContentOrThrow(json, desk);
    // Later code leans on these checks: group 0 and the first snapshot must exist, and volumes are
    // indexed by group without a test.
    if (desk.groups.empty() || desk.snapshots.empty())
        throw ReadError("it needs a group and a snapshot");
    for (const AudioSnapshot& snapshot : desk.snapshots)
        if (snapshot.volumes.size() != desk.groups.size())
            throw ReadError("the snapshot " + snapshot.name + " needs one volume for each group");
    return desk;
}

} // namespace

Keep<const AudioMixer> AudioMixer::FromText(std::string_view json, const std::string& name)
{
    const Keep<AudioMixer> mixer = new AudioMixer;
    try {
        Desk desk = ReadDesk(json);
        mixer->m_groups = std::move(desk.groups);
        mixer->m_snapshots = std::move(desk.snapshots);
    } catch (const ReadError& error) {
        Log::Error("the mixer " + name + " can't be used: " + error.text);
        return nullptr;
    }
    mixer->m_from = mixer->m_to = mixer->m_snapshots.front().volumes;
    return mixer;
}

const AudioSnapshot* AudioMixer::FindSnapshot(std::string_view name) const
{
    const auto found = std::ranges::find(m_snapshots, name, &AudioSnapshot::name);
    return found == m_snapshots.end() ? nullptr : &*found;
}

void AudioMixer::SwitchTo(const AudioSnapshot& snapshot, float seconds) const
{
    // Gathered apart, because OwnVolume still reads the old blend; a switch halfway through one
    // thus goes on without a jump. Volume would be wrong here, as it has the master in it already.
    std::vector<float> now;
    for (std::size_t group = 0; group < m_groups.size(); ++group)
        now.push_back(OwnVolume(group));
    m_from = std::move(now);
    m_to = snapshot.volumes;
    m_start = Time::RealSinceStart();
    m_seconds = seconds;
}

float AudioMixer::Volume(std::size_t group) const
{
    const float own = OwnVolume(group);
    // A group at 0.8 under a master at 0.5 gives 0.4; the master isn't multiplied by itself.
    return group == 0 ? own : own * OwnVolume(0);
}

float AudioMixer::OwnVolume(std::size_t group) const
{
    const float passed = static_cast<float>(Time::RealSinceStart() - m_start);
    // From 1 to 0 in 2 seconds, it is 0.75 after half a second.
    return passed >= m_seconds || m_seconds <= 0 ? m_to[group]
                                                 : std::lerp(m_from[group], m_to[group], passed / m_seconds);
}
