#pragma once

#include "engine/core/Object.h"

#include <boost/describe/class.hpp>

#include <string>
#include <string_view>
#include <vector>

// How loud each group is, in the order of the groups: 0 is silent, 1 as recorded.
struct AudioSnapshot {
    std::string name;
    std::vector<float> volumes;
};
BOOST_DESCRIBE_STRUCT(AudioSnapshot, (), (name, volumes))

// Groups of sounds whose volumes change together. The first group is the master, which the others pass through.
class AudioMixer : public Counted {
public:
    // The mixer starts with the first snapshot. Throws std::invalid_argument if a snapshot lacks a group.
    AudioMixer(std::vector<std::string> groups, std::vector<AudioSnapshot> snapshots);

    const std::vector<std::string>& Groups() const { return m_groups; }
    const AudioSnapshot* FindSnapshot(std::string_view name) const;

    // Blends from what is heard now, in the player's seconds.
    void SwitchTo(const AudioSnapshot& snapshot, float seconds = 0);

    float Volume(int group) const;

private:
    float OwnVolume(std::size_t group) const;

    std::vector<std::string> m_groups;
    std::vector<AudioSnapshot> m_snapshots;
    std::vector<float> m_from, m_to;
    double m_start = 0;
    float m_seconds = 0;
};
