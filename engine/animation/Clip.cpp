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

// Answers how many numbers the value has.
int ReadValue(const json::value& from, Clip::Target target, glm::vec4& value)
{
    if (target == Clip::Target::Rotation) {
        glm::quat turn;
        fields::ReadValue(from, turn);
        value = {turn.w, turn.x, turn.y, turn.z};
        return 4;
    }
    if (target == Clip::Target::Child) {
        value.x = Clip::ChildValue(from.as_string());
        return 1;
    }
    if (from.is_string()) {
        Colour colour;
        fields::ReadValue(from, colour);
        value = {colour.r, colour.g, colour.b, colour.a};
        return 4;
    }
    if (const json::array* const list = from.if_array()) {
        if (list->size() > 4)
            throw ReadError("a key has more than four numbers");
        for (int i = 0; const json::value& number : *list)
            fields::ReadValue(number, value[i++]);
        return static_cast<int>(list->size());
    }
    if (from.is_bool())
        value.x = from.get_bool() ? 1 : 0;
    else
        fields::ReadValue(from, value.x);
    if (target != Clip::Target::Scale)
        return 1;
    value.y = value.z = value.x;
    return 3;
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
    for (const json::value& from : keys) {
        const json::array& parts = from.as_array();
        Key key{.easing = Easing::InOutSine};
        fields::ReadValue(parts.at(0), key.time);
        const int width = ReadValue(parts.at(1), track.target, key.value);
        if (track.width == 0)
            track.width = width;
        if (width != track.width)
            throw ReadError("the keys differ in length");
        if (parts.size() > 2) {
            Reading reading;
            ValueTypeOf<Easing>().read(parts[2], &key.easing, reading);
        }
        if (track.target == Target::Rotation && !track.keys.empty() && glm::dot(track.keys.back().value, key.value) < 0)
            key.value = -key.value; // the short way round
        track.keys.push_back(key);
    }
    if (track.keys.empty())
        throw ReadError("there are no keys");
    length = std::max(length, track.keys.back().time);
    tracks.push_back(std::move(track));
} catch (const std::exception& error) {
    throw ReadError(std::string(name) + ": " + error.what());
}

// How fast a value changes at a key that is passed through: as much as from its neighbour before to the one after.
// Where somebody begins or stops, it is 0.
glm::vec4 Clip::SpeedAt(const Track& track, std::size_t key) const
{
    const std::size_t last = track.keys.size() - 1;
    const bool isEnd = key == 0 || key == last;
    const Key &before = track.keys[key == 0 ? last - 1 : key - 1], &after = track.keys[key == last ? 1 : key + 1];
    const Key& there = track.keys[isEnd ? last : key];
    if ((isEnd && !loop) || there.easing != Easing::Linear || after.easing != Easing::Linear)
        return glm::vec4(0);
    return (after.value - before.value) / (after.time - before.time + (isEnd ? length : 0));
}

void Clip::Sample(const Track& track, float time, std::size_t& key, glm::vec4& value) const
{
    const std::vector<Key>& keys = track.keys;
    while (key >= keys.size() || (key > 0 && keys[key].time > time))
        --key;
    while (key + 1 < keys.size() && keys[key + 1].time <= time)
        ++key;
    const Key& from = keys[key];
    value = from.value;
    if (key + 1 == keys.size() || time <= from.time)
        return;
    const Key& to = keys[key + 1];
    const float seconds = to.time - from.time, t = (time - from.time) / seconds;
    if (track.target == Target::Child || track.target == Target::Active) {
        if (track.flows && t >= 0.5f)
            value = to.value; // a face changes on its way to the next pose
    } else if (track.flows && to.easing == Easing::Linear) {
        const float rest = 1 - t;
        value = rest * rest * ((1 + 2 * t) * from.value + t * seconds * SpeedAt(track, key))
            + t * t * ((3 - 2 * t) * to.value - rest * seconds * SpeedAt(track, key + 1));
    } else { // a smooth step is as good as the sine
        value += (to.value - from.value) * (to.easing == Easing::InOutSine ? t * t * (3 - 2 * t) : Ease(to.easing, t));
    }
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
