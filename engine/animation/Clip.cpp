#include "engine/animation/Clip.h"

#include "engine/animation/Animator.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/fields/Json.h"
#include "engine/fields/Values.h"

#include <boost/json.hpp>

#include <algorithm>
#include <cmath>
#include <iterator>
#include <set>
#include <sstream>

namespace json = boost::json;

namespace {

constexpr struct {
    std::string_view name;
    Clip::Target target;
    int width;
} OfObjects[] = {{"position", Clip::Target::Position, 3},
                 {"rotation", Clip::Target::Rotation, 4},
                 {"scale", Clip::Target::Scale, 3},
                 {"active", Clip::Target::Active, 1},
                 {"child", Clip::Target::Child, 1}};

Clip::Track ReadName(std::string_view name)
{
    Clip::Track track{.target = Clip::Target::Field};
    if (const auto colon = name.rfind(':'); colon != name.npos) {
        track.path = name.substr(0, colon);
        name.remove_prefix(colon + 1);
    }
    for (const auto& [known, target, width] : OfObjects)
        if (known == name) {
            track.target = target;
            track.width = width;
            return track;
        }
    const auto dot = name.find('.');
    if (dot == name.npos)
        throw ReadError("a track changes position, rotation, scale, active, child or Component.m_field");
    track.component = name.substr(0, dot);
    track.field = name.substr(dot + 1);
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
    if (target == Clip::Target::Child) {
        values.push_back(Clip::ChildValue(from.as_string()));
        return 1;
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

// A part alone stands for how it is turned.
constexpr std::string_view Turned = ":rotation";

const json::object& Table(const json::object& library, std::string_view name)
{
    static const json::object none;
    const json::value* const found = library.if_contains(name);
    return found ? found->as_object() : none;
}

// What the named poses say of each part, by the names of tracks.
json::object Combine(const json::object& poses, const std::string& names)
{
    json::object parts;
    std::istringstream words{names};
    for (std::string name; words >> name;) {
        const json::value* const pose = poses.if_contains(name);
        if (!pose)
            throw ReadError("there is no pose \"" + name + "\"");
        for (const auto& [part, value] : pose->as_object())
            parts[part.find(':') == part.npos ? std::string(part).append(Turned) : std::string(part)] = value;
    }
    return parts;
}

json::value Unchanged(std::string_view track)
{
    switch (ReadName(track).target) {
    case Clip::Target::Rotation: return {0, 0, 0};
    case Clip::Target::Scale: return 1;
    default: throw ReadError("the pose \"Rest\" must say where \"" + std::string(track) + "\" is");
    }
}

// Where a moment names a gait, its steps follow each other until the next moment.
json::array WithSteps(const json::array& keys, const json::object& gaits)
{
    const auto time = [&](std::size_t key) { return keys[key].as_array().at(0).to_number<double>(); };
    json::array all;
    std::string going;
    std::size_t step = 0;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        json::array key = keys[i].as_array();
        std::string gait, others;
        std::istringstream words{std::string(key.at(1).as_string())};
        for (std::string name; words >> name;)
            gaits.contains(name) ? gait = name : others += ' ' + name;
        const bool goesOn = gait == going;
        going = gait;
        if (gait.empty()) {
            all.push_back(std::move(key));
            continue;
        }
        const json::object& how = gaits.at(gait).as_object();
        const json::array& poses = how.at("poses").as_array();
        const double from = time(i), until = i + 1 < keys.size() ? time(i + 1) : from;
        const int count =
            std::max(1, static_cast<int>(std::lround((until - from) / how.at("step").to_number<double>())));
        if (!goesOn)
            step = 0;
        for (int k = 0; k < count; ++k) {
            if (goesOn || k > 0) {
                key.resize(3);
                key[2] = "Linear";
            }
            key[0] = from + (until - from) * k / count;
            key[1] = std::string(poses.at(step++ % poses.size()).as_string()) + others;
            all.push_back(key);
        }
    }
    return all;
}

// A moment of a part that comes so much later, but not as late as the next moment. The first and the last stay, so that
// one clip goes on where the other ended.
double Shifted(const json::array& keys, std::size_t i, double late)
{
    const auto time = [&](std::size_t key) { return keys[key].as_array().at(0).to_number<double>(); };
    if (i == 0 || i + 1 == keys.size())
        return time(i);
    constexpr double Most = 0.45; // of the way to the next
    return time(i) + std::clamp(late, (time(i - 1) - time(i)) * Most, (time(i + 1) - time(i)) * Most);
}

std::set<std::string> PosesOf(const json::value& key)
{
    std::istringstream words{std::string(key.as_array().at(1).as_string())};
    return {std::istream_iterator<std::string>(words), {}};
}

// What the library calls wherever a pose is reached that wasn't there the moment before.
std::vector<Clip::Moment> CallsOf(const json::array& keys, const json::object& reached)
{
    std::vector<Clip::Moment> calls;
    for (std::size_t i = 1; i < keys.size(); ++i)
        for (const std::set<std::string> before = PosesOf(keys[i - 1]); const std::string& pose : PosesOf(keys[i]))
            if (const json::value* const call = reached.if_contains(pose); call && !before.contains(pose))
                calls.push_back({keys[i].as_array().at(0).to_number<float>(), std::string(call->as_string())});
    return calls;
}

// From keys that name poses to keys of each part.
json::object TracksOf(const json::array& keys, const json::object& library)
{
    const json::object& poses = Table(library, "poses");
    const json::object& late = Table(library, "late");
    const json::object rest = poses.contains("Rest") ? Combine(poses, "Rest") : json::object();
    std::vector<json::object> moments;
    json::object tracks;
    for (const json::value& key : keys)
        for (const auto& part : moments.emplace_back(Combine(poses, std::string(key.as_array().at(1).as_string()))))
            tracks[part.key()].emplace_array();
    for (auto& track : tracks) {
        const json::value* const resting = rest.if_contains(track.key());
        std::string_view part = track.key();
        if (part.ends_with(Turned))
            part.remove_suffix(Turned.size());
        const json::value* const after = late.if_contains(part);
        for (std::size_t i = 0; i < keys.size(); ++i) {
            const json::value* const there = moments[i].if_contains(track.key());
            json::array key = keys[i].get_array(); // time, value, easing
            if (after)
                key[0] = Shifted(keys, i, after->to_number<double>());
            key[1] = there ? *there : resting ? *resting : Unchanged(track.key());
            track.value().get_array().push_back(std::move(key));
        }
    }
    return tracks;
}

void Change(json::object& what, const json::object& by)
{
    for (const auto& [member, value] : by) {
        json::value& old = what[member];
        if (old.is_object() && value.is_object())
            Change(old.get_object(), value.get_object());
        else
            old = value;
    }
}

json::object ReadLibrary(std::string_view text, int templatesAbove = 0)
{
    const json::value parsed = ParseJson(text);
    const json::object& own = parsed.as_object();
    const json::value* const base = own.if_contains("template");
    if (!base)
        return own;
    constexpr int MostTemplates = 8;
    if (templatesAbove == MostTemplates)
        throw ReadError("its templates name each other in a circle");
    json::object all = ReadLibrary(Resources::Read(base->as_string()).value_or("{}"), templatesAbove + 1);
    Change(all, own);
    all.erase("template");
    return all;
}

} // namespace

float Clip::ChildValue(std::string_view name)
{
    constexpr int Exact = 0xFFFFFF; // more than that a float can't tell apart
    return static_cast<float>(Animator::Hash(name) & Exact);
}

Keep<const Clip> Clip::Read(const json::value& from, const json::object& library)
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
                clip->AddTrack(name, keys.as_array(), false);
        else if (member == "poses") {
            const json::array moments = WithSteps(value.as_array(), Table(library, "gaits"));
            for (const auto& [name, keys] : TracksOf(moments, library))
                clip->AddTrack(name, keys.as_array(), true);
            std::ranges::move(CallsOf(moments, Table(library, "reached")), std::back_inserter(clip->events));
        } else if (member == "events")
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

void Clip::AddTrack(std::string_view name, const json::array& keys, bool flows)
try {
    Track track = ReadName(name);
    track.flows = flows;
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

// How fast a value changes at a key that is passed through: as much as from its neighbour before to the one after.
// Where somebody begins or stops, it is 0.
float Clip::SpeedAt(const Track& track, std::uint32_t key, int i) const
{
    const std::uint32_t last = track.keyCount - 1;
    const bool isEnd = key == 0 || key == last;
    const std::uint32_t before = key == 0 ? last - 1 : key - 1, after = key == last ? 1 : key + 1;
    const auto flowsTo = [&](std::uint32_t to) { return easings[track.firstTime + to] == Easing::Linear; };
    if ((isEnd && !loop) || !flowsTo(isEnd ? last : key) || !flowsTo(after))
        return 0;
    const auto value = [&](std::uint32_t at) {
        return values[track.firstValue + at * static_cast<std::uint32_t>(track.width) + static_cast<std::uint32_t>(i)];
    };
    const float* const keyTimes = &times[track.firstTime];
    const float passed = keyTimes[after] - keyTimes[before] + (isEnd ? length : 0);
    return (value(after) - value(before)) / passed;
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
    if (track.target == Target::Child || track.target == Target::Active) {
        *value = from[track.flows && t >= 0.5f ? 1 : 0]; // a face changes on its way to the next pose
        return;
    }
    const Easing easing = easings[track.firstTime + key + 1];
    if (track.flows && easing == Easing::Linear) {
        const float seconds = keyTimes[key + 1] - keyTimes[key], rest = 1 - t;
        for (int i = 0; i < width; ++i)
            value[i] = rest * rest * ((1 + 2 * t) * from[i] + t * seconds * SpeedAt(track, key, i))
                + t * t * ((3 - 2 * t) * from[width + i] - rest * seconds * SpeedAt(track, key + 1, i));
        return;
    }
    const float share = easing == Easing::InOutSine ? t * t * (3 - 2 * t) : Ease(easing, t); // as good as the sine
    for (int i = 0; i < width; ++i)
        value[i] = from[i] + (from[width + i] - from[i]) * share;
}

Keep<const ClipLibrary> ClipLibrary::FromText(std::string_view text, const std::string& name)
{
    const Keep<ClipLibrary> library = new ClipLibrary;
    try {
        const json::object all = ReadLibrary(text);
        for (const auto& [member, value] : all) {
            if (member == "first" && value.is_string()) {
                library->first = value.get_string();
                continue;
            }
            if (member == "poses" || member == "gaits" || member == "late" || member == "reached")
                continue;
            try {
                library->clips.emplace(member, Clip::Read(value, all));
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
