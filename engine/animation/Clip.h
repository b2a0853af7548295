#pragma once

#include "engine/animation/Easing.h"
#include "engine/content/Content.h"

#include <boost/json/fwd.hpp>
#include <glm/vec4.hpp>

#include <cstddef>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// How some fields of some objects change over time. Interface and figures use the same:
//
//     "Ring": { "length": 1.2, "loop": true,
//               "tracks": { "Clapper:rotation": [[0, [0, 0, -30]], [0.6, [0, 0, 30]], [1.2, [0, 0, -30]]],
//                           "Label:Label.m_colour": [[0, "#FFFFFF"], [0.3, "#F2555A", "Linear"]] },
//               "events": [[0.6, "PlaySound(Bell)"]] }
//
// A track names an object by its path from the animator, or by its name alone, and what changes there: position,
// rotation (degrees), scale (one number or three), active, child (the name of the only one that is active), or a
// described field of a component. Keys are time, value, and how the change from the key before goes: InOutSine unless
// it says otherwise; active and child stay as they are until the next key. Events call a method on the animator's
// object, or "Path:Method".
class Clip : public Counted {
public:
    // What a track changes. Positions, turns and scales are kept apart because they are most of all there is.
    enum class Target { Position, Rotation, Scale, Active, Child, Field };

    struct Key {
        float time;
        Easing easing; // into it
        glm::vec4 value; // as many numbers as the track is wide, then zeros
    };
    struct Track {
        std::string path, component, field; // the last two only for fields
        Target target;
        int width; // 4 for turns
        std::vector<Key> keys;
        bool flows = false; // made of poses: linear keys are passed through smoothly
    };
    struct Moment {
        float time;
        std::string call;
    };

    // The value that stands for the name of a child.
    static float ChildValue(std::string_view name);

    // Throws ReadError. The library has the poses.
    static Keep<const Clip> Read(const boost::json::value& from, const boost::json::object& library);

    // The value of a track at a time. The key before that time is looked for from the one that is given, any at first.
    void Sample(const Track& track, float time, std::size_t& key, glm::vec4& value) const;

    float length = 0;
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Moment> events; // by time

private:
    glm::vec4 SpeedAt(const Track& track, std::size_t key) const;
};

// A file of clips by name, read once: "Animations/Student".
//
// What a figure does is shorter to say in poses, each a table of its parts and how they are turned (or "Hips:position",
// "Eyes:scale"). A clip goes from pose to pose; where several are named, later ones change the earlier:
//
//     "poses": { "Rest": { "Hips:position": [0, 0.4, 0] },
//                "Sit": { "LegRight": [-85, 0, 0], "LegLeft": [-85, 0, 0] }, "HandUp": { "ArmRight": [0, 0, 130] } },
//     "Character_HandUp_Loop": { "loop": true,
//                                "poses": [[0, "Sit HandUp"], [0.8, "Sit HandUp Lean"], [1.6, "Sit HandUp"]] }
//
// A part that moves in a clip and isn't named at one of its moments is there as the pose "Rest" says, or unturned. A
// pose that is reached "Linear" is passed through without a stop, as the steps of a walk are.
//
// Whoever walks is told so once, and takes steps until the next moment:
//
//     "gaits": { "Walks": { "step": 0.12, "poses": ["StepRight", "PassLeft", "StepLeft", "PassRight"] } },
//     "Leave": { "poses": [[0, "Waves"], [0.5, "Walks Sad"], [2, "Rest"]] }
//
// Nobody moves all at once: "late" tells by how many seconds parts come after the others, or, below 0, before them.
//
//     "late": { "ForearmLeft": 0.05, "Mouth:child": -0.06 }
//
// What is heard of a pose, in whatever clip it is reached, is told once, as a call like those of events:
//
//     "reached": { "StepRight": "Noises/Steps:PlayInTurn", "StepLeft": "Noises/Steps:PlayInTurn" }
//
// A library that names a "template" begins as that file, and what else is written there changes it, at every depth.
class ClipLibrary : public Content<ClipLibrary> {
public:
    static Keep<const ClipLibrary> FromText(std::string_view json, const std::string& name);

    const Clip* Find(std::string_view name) const;

    std::map<std::string, Keep<const Clip>, std::less<>> clips;
    std::string first; // the state an animator begins with
    std::vector<std::string> mistakes;
};
