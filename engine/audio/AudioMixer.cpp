#include "engine/audio/AudioMixer.h"

#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

AudioMixer::AudioMixer(std::vector<std::string> groups, std::vector<AudioSnapshot> snapshots)
    : m_groups(std::move(groups))
    , m_snapshots(std::move(snapshots))
{
    if (m_snapshots.empty())
        throw std::invalid_argument("a mixer needs a snapshot");
    for (const AudioSnapshot& snapshot : m_snapshots)
        if (snapshot.volumes.size() != m_groups.size())
            throw std::invalid_argument("the snapshot " + snapshot.name + " needs one volume for each group");
    m_from = m_to = m_snapshots.front().volumes;
}

const AudioSnapshot* AudioMixer::FindSnapshot(std::string_view name) const
{
    const auto found = std::ranges::find(m_snapshots, name, &AudioSnapshot::name);
    return found == m_snapshots.end() ? nullptr : &*found;
}

void AudioMixer::SwitchTo(const AudioSnapshot& snapshot, float seconds)
{
    std::vector<float> now;
    for (std::size_t group = 0; group < m_groups.size(); ++group)
        now.push_back(OwnVolume(group));
    m_from = std::move(now);
    m_to = snapshot.volumes;
    m_start = Time::RealSinceStart();
    m_seconds = seconds;
}

float AudioMixer::Volume(int group) const
{
    const float own = OwnVolume(static_cast<std::size_t>(group));
    return group == 0 ? own : own * OwnVolume(0);
}

float AudioMixer::OwnVolume(std::size_t group) const
{
    const float passed = static_cast<float>(Time::RealSinceStart() - m_start);
    return passed >= m_seconds ? m_to[group] : std::lerp(m_from[group], m_to[group], passed / m_seconds);
}
