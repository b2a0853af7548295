#pragma once

#include "engine/content/Content.h"

#include <string>
#include <string_view>
#include <vector>

// How loud each group is, in the order of the groups: 0 is silent, 1 as recorded.
struct AudioSnapshot {
    std::string name;
    std::vector<float> volumes;
};

// Groups of sounds whose volumes change together. The first group is the master, which the others pass through.
//
//     { "groups": ["Master", "Music", "SFX"],
//       "snapshots": [ { "name": "AllOn", "volumes": [1, 1, 1] }, { "name": "MusicOnly", "volumes": [1, 1, 0] } ] }
//
// It starts with the first snapshot. How it is set is no part of the content, so that whoever has a mixer can set it.
class AudioMixer : public Content<AudioMixer> {
public:
    static Keep<const AudioMixer> FromText(std::string_view json, const std::string& name = "test");

    const std::vector<std::string>& Groups() const { return m_groups; }
    const AudioSnapshot* FindSnapshot(std::string_view name) const;

    // Blends from what is heard now, in the player's seconds.
    void SwitchTo(const AudioSnapshot& snapshot, float seconds = 0) const;

    float Volume(std::size_t group) const;

private:
    AudioMixer() = default;
    float OwnVolume(std::size_t group) const;

    std::vector<std::string> m_groups;
    std::vector<AudioSnapshot> m_snapshots;
    mutable std::vector<float> m_from, m_to;
    mutable double m_start = 0;
    mutable float m_seconds = 0;
};
