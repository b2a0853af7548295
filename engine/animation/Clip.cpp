#include "engine/animation/Clip.h"

#include "engine/core/Log.h"
#include "engine/fields/Json.h"
#include "engine/fields/Values.h"

#include <boost/json.hpp>

#include <algorithm>
#include <sstream>

namespace json = boost::json;

namespace {

Clip::Track ReadName(std::string_view name)
{
    Clip::Track track{};
    const auto colon = name.rfind(':');
    if (colon != name.npos)
        track.path = name.substr(0, colon);
    const std::string_view what = colon == name.npos ? name : name.substr(colon + 1);
    track.width = 3;
    if (what == "position")
        track.target = Clip::Target::Position;
    else if (what == "rotation")
        track.target = Clip::Target::Rotation, track.width = 4;
    else if (what == "scale")
        track.target = Clip::Target::Scale;
    else if (what == "active")
        track.target = Clip::Target::Active, track.width = 1;
    else if (const auto dot = what.find('.'); dot != what.npos)
        track.target = Clip::Target::Field, track.component = what.substr(0, dot), track.field = what.substr(dot + 1),
        track.width = 0;
    else
        throw ReadError("a track changes position, rotation, scale, active or Component.m_field");
    return track;
}

// Appends the floats of a key; answers how many.
int ReadKey(const json::value& from, Clip::Target target, std::vector<float>& values)
{
    if (target == Clip::Target::Rotation) {
        glm::quat turn;
        fields::ReadValue(from, turn);
        values.insert(values.end(), {turn.w, turn.x, turn.y, turn.z});
        return 4;
    }
    if (from.is_string()) {
        Colour colour;
        fields::ReadValue(from, colour);
        values.insert(values.end(), {colour.r, colour.g, colour.b, colour.a});
        return 4;
    }
    if (const json::array* const list = from.if_array()) {
        for (const json::value& number : *list)
            fields::ReadValue(number, values.emplace_back());
        return static_cast<int>(list->size());
    }
    float value = 0;
    if (from.is_bool())
        value = from.get_bool() ? 1 : 0;
    else
        fields::ReadValue(from, value);
    const int copies = target == Clip::Target::Scale ? 3 : 1;
    values.insert(values.end(), static_cast<std::size_t>(copies), value);
    return copies;
}

// From keys that name poses to keys of each part.
json::object TracksOf(const json::array& keys, const json::object& poses)
{
    json::object tracks;
    for (const json::value& key : keys) {
        const json::array& parts = key.as_array();
        std::istringstream names{std::string(parts.at(1).as_string())};
        json::object now;
        for (std::string name; names >> name;) {
            const json::value* const pose = poses.if_contains(name);
            if (!pose)
                throw ReadError("there is no pose \"" + name + "\"");
            for (const auto& [part, value] : pose->as_object())
                now[part.find(':') == part.npos ? std::string(part) + ":rotation" : std::string(part)] = value;
        }
        for (const auto& [track, value] : now) {
            json::value& list = tracks[track];
            json::array& made = list.is_array() ? list.get_array() : list.emplace_array();
            json::array& added = made.emplace_back(json::array{parts[0], value}).get_array();
            if (parts.size() > 2)
                added.push_back(parts[2]);
        }
    }
    return tracks;
}

} // namespace

Keep<const Clip> Clip::Read(const json::value& from, const json::object& poses)
{
    const Keep<Clip> clip = new Clip;
    if (!from.is_object())
        throw ReadError("a clip is an object with tracks or poses");
    for (const auto& [member, value] : from.get_object()) {
        if (member == "length")
            fields::ReadValue(value, clip->length);
        else if (member == "loop")
            fields::ReadValue(value, clip->loop);
        else if (member == "tracks")
            for (const auto& [name, keys] : value.as_object())
                clip->AddTrack(name, keys.as_array());
        else if (member == "poses")
            for (const auto& [name, keys] : TracksOf(value.as_array(), poses))
                clip->AddTrack(name, keys.as_array());
        else if (member == "events")
            for (const json::value& event : value.as_array()) {
                Moment& moment = clip->events.emplace_back();
                fields::ReadValue(event.as_array().at(0), moment.time);
                fields::ReadValue(event.as_array().at(1), moment.call);
            }
        else
            throw ReadError("a clip has no \"" + std::string(member) + "\"");
    }
    std::ranges::stable_sort(clip->events, {}, &Moment::time);
    return clip;
}

void Clip::AddTrack(std::string_view name, const json::array& keys)
try {
    Track track = ReadName(name);
    track.firstTime = static_cast<std::uint32_t>(times.size());
    track.firstValue = static_cast<std::uint32_t>(values.size());
    for (const json::value& key : keys) {
        const json::array& parts = key.as_array();
        fields::ReadValue(parts.at(0), times.emplace_back());
        const int width = ReadKey(parts.at(1), track.target, values);
        if (track.width == 0)
            track.width = width;
        if (width != track.width || width > 4)
            throw ReadError("the keys differ in length");
        Easing easing = Easing::InOutSine;
        if (parts.size() > 2) {
            Reading reading;
            ValueTypeOf<Easing>().read(parts[2], &easing, reading);
        }
        easings.push_back(easing);
        ++track.keyCount;
    }
    if (track.keyCount == 0)
        throw ReadError("there are no keys");
    if (track.target == Target::Rotation) // the short way round from key to key
        for (std::uint32_t i = 1; i < track.keyCount; ++i) {
            float* const q = &values[track.firstValue + i * 4];
            if (q[0] * q[-4] + q[1] * q[-3] + q[2] * q[-2] + q[3] * q[-1] < 0)
                std::transform(q, q + 4, q, std::negate());
        }
    length = std::max(length, times.back());
    tracks.push_back(std::move(track));
} catch (const std::exception& error) {
    throw ReadError(std::string(name) + ": " + error.what());
}

void Clip::Sample(const Track& track, float time, std::uint32_t& hint, float* value) const
{
    const float* const keyTimes = &times[track.firstTime];
    const std::uint32_t last = track.keyCount - 1;
    std::uint32_t key = std::min(hint, last);
    if (keyTimes[key] > time)
        key = 0;
    while (key < last && keyTimes[key + 1] <= time)
        ++key;
    hint = key;

    const int width = track.width;
    const float* const from = &values[track.firstValue + key * static_cast<std::uint32_t>(width)];
    if (key == last || time <= keyTimes[key]) {
        std::copy_n(from, width, value);
        return;
    }
    const float t = (time - keyTimes[key]) / (keyTimes[key + 1] - keyTimes[key]);
    const Easing easing = easings[track.firstTime + key + 1];
    const float share = easing == Easing::InOutSine ? t * t * (3 - 2 * t) : Ease(easing, t); // as good as the sine
    for (int i = 0; i < width; ++i)
        value[i] = from[i] + (from[width + i] - from[i]) * share;
}

Keep<const ClipLibrary> ClipLibrary::FromText(std::string_view text, const std::string& name)
{
    const Keep<ClipLibrary> library = new ClipLibrary;
    try {
        const json::value parsed = ParseJson(text);
        const json::value* const named = parsed.as_object().if_contains("poses");
        const json::object poses = named ? named->as_object() : json::object();
        for (const auto& [member, value] : parsed.as_object()) {
            if (member == "first" && value.is_string()) {
                library->first = value.get_string();
                continue;
            }
            if (member == "poses")
                continue;
            try {
                library->clips.emplace(member, Clip::Read(value, poses));
            } catch (const std::exception& wrong) {
                library->mistakes.push_back(std::string(member) + ": " + wrong.what());
            }
        }
    } catch (const std::exception& wrong) {
        library->mistakes.emplace_back(wrong.what());
    }
    if (!library->first.empty() && !library->Find(library->first))
        library->mistakes.push_back("first: there is no \"" + library->first + "\"");
    for (const std::string& mistake : library->mistakes)
        Log::Error("in the clips " + name + ", " + mistake);
    return library;
}

const Clip* ClipLibrary::Find(std::string_view name) const
{
    const auto found = clips.find(name);
    return found == clips.end() ? nullptr : found->second.get();
}
