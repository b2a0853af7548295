/*
 * Turns the JSON of a library into clips and tells the value of a track at a time. ReadLibrary
 * lays the text over its template, and Clip::Read takes each clip from the result. Clips told in
 * poses become stances first, then tracks and events like those written out, so that Sample meets
 * only keys. The helpers throw; ReadTrack puts the track's name before what is wrong, and FromText
 * gathers it by clip, so that one bad clip doesn't cost the others. Sample counts on keys that
 * rise in time, and on at least one in each track.
 */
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
#include <ranges>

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

// Splits at the last colon, then at the first dot: "Label:Label.m_colour" gives the path "Label",
// the component "Label" and the field "m_colour". Without a colon the path stays empty. The width
// of a field stays 0 here, until AddKey takes it from the first key.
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
        // The real part goes first, so whoever makes a turn of these four numbers again must take
        // them in this order.
        value = {turn.w, turn.x, turn.y, turn.z};
        return 4;
    }
    if (target == Clip::Target::Child) {
        value.x = Clip::ChildValue(from.as_string());
        return 1;
    }
    // Any string left here is a colour. At a position it gives four numbers, which AddKey refuses
    // because the track is three wide.
    if (from.is_string()) {
        Colour colour;
        fields::ReadValue(from, colour);
        value = {colour.r, colour.g, colour.b, colour.a};
        return 4;
    }
    if (const json::array* const list = from.if_array()) {
        // Checked before the loop, because the vector has no fifth place to write to.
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
    // One number scales evenly: 0.5 becomes 0.5, 0.5, 0.5 and counts as three, so it may stand
    // beside keys that are written with three.
    value.y = value.z = value.x;
    return 3;
}

double TimeOf(const json::value& key)
{
    return key.as_array().at(0).to_number<double>();
}

Easing EasingOf(const json::value& key)
{
    Easing easing = Easing::InOutSine;
    if (const json::value* const written = key.as_array().if_contains(2)) {
        Reading reading;
        ValueTypeOf<Easing>().read(*written, &easing, reading);
    }
    return easing;
}

// The first key settles the width of a field; all others must match it, since Sample blends whole
// vectors.
void AddKey(Clip::Track& track, double time, Easing easing, const json::value& from)
{
    Clip::Key key{static_cast<float>(time), easing, glm::vec4(0)};
    const int width = ReadValue(from, track.target, key.value);
    if (track.width == 0)
        track.width = width;
    if (width != track.width)
        throw ReadError("the keys differ in length");
    // A turn and its negative are the same turn, but blending their numbers would lead the long
    // way. The key is compared with the last one as it was stored, perhaps negated itself, so that
    // the whole row agrees.
    if (track.target == Clip::Target::Rotation && !track.keys.empty()
        && glm::dot(track.keys.back().value, key.value) < 0)
        key.value = -key.value; // the short way round
    track.keys.push_back(key);
}

// What is wrong with it is told with its name.
Clip::Track ReadTrack(std::string_view name, const auto& addKeys)
try {
    // The name comes first: ReadValue needs the target, and AddKey the width.
    Clip::Track track = ReadName(name);
    addKeys(track);
    // Clip::Read looks at the last key of each track and Sample at the first, so a track without
    // keys must not get through.
    if (track.keys.empty())
        throw ReadError("there are no keys");
    return track;
} catch (const std::exception& error) {
    throw ReadError(std::string(name) + ": " + error.what());
}

const json::object& Table(const json::object& library, std::string_view name)
{
    // Static, because a reference to it is handed out. A table that isn't written thus counts as
    // empty, and callers needn't ask.
    static const json::object none;
    const json::value* const found = library.if_contains(name);
    return found ? found->as_object() : none;
}

// A moment of a clip that is told in poses, by their names in the library.
struct Stance {
    double time;
    Easing easing; // into it
    // These look into the JSON of the library and the clip, which must outlive the stances.
    std::vector<std::string_view> poses;
};

// Where a moment names a gait, its steps follow each other until the next moment.
std::vector<Stance> StancesOf(const json::array& keys, const json::object& gaits)
{
    std::vector<Stance> all;
    std::string_view going;
    // Kept across moments, so that a gait named again at the next one goes on with the step that
    // is due, not with the first.
    std::size_t step = 0;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        Stance stance{TimeOf(keys[i]), EasingOf(keys[i]), {}};
        std::string_view gait;
        for (const auto word : std::views::split(std::string_view(keys[i].as_array().at(1).as_string()), ' ')) {
            const std::string_view name(word.begin(), word.end());
            gaits.contains(name) ? gait = name : stance.poses.emplace_back(name);
        }
        const bool goesOn = gait == going;
        going = gait;
        if (gait.empty()) {
            all.push_back(std::move(stance));
            continue;
        }
        const json::object& how = gaits.at(gait).as_object();
        const json::array& steps = how.at("poses").as_array();
        // The last moment has no next, so its time span is 0 and the gait takes just one step
        // there.
        const double from = stance.time, until = i + 1 < keys.size() ? TimeOf(keys[i + 1]) : from;
        // Steps are stretched or squeezed to fill the time: from 0 to 1 with a step of 0.12 makes
        // 8.33, so 8 steps, 0.125 apart. The next moment itself isn't among them.
        const int count =
            std::max(1, static_cast<int>(std::lround((until - from) / how.at("step").to_number<double>())));
        if (!goesOn)
            step = 0;
        // A place at the front for the pose of the step, so that the other poses named at this
        // moment change it, wherever the gait stands in the text.
        stance.poses.emplace(stance.poses.begin());
        for (int k = 0; k < count; ++k) {
            // Only the first step of a new gait is reached as the moment says; the others are
            // passed through without a stop.
            if (goesOn || k > 0)
                stance.easing = Easing::Linear;
            stance.time = from + (until - from) * k / count;
            stance.poses.front() = steps.at(step++ % steps.size()).as_string();
            all.push_back(stance);
        }
    }
    return all;
}

// When a part gets there that comes so much later, but not as late as the next moment. The first and the last stay, so
// that one clip goes on where the other ended.
double Shifted(const std::vector<Stance>& stances, std::size_t i, double late)
{
    const double time = stances[i].time;
    if (i == 0 || i + 1 == stances.size())
        return time;
    constexpr double Most = 0.45; // of the way to the next
    // Two neighbours that move towards each other cover at most 0.9 of the way between them, so
    // keys never change places. With moments at 0, 1 and 2, a part that is 0.6 late gets to the
    // middle one at 1.45.
    return time + std::clamp(late, (stances[i - 1].time - time) * Most, (stances[i + 1].time - time) * Most);
}

// What the library calls wherever a pose is reached that wasn't there the moment before.
std::vector<Clip::Moment> CallsOf(const std::vector<Stance>& stances, const json::object& reached)
{
    std::vector<Clip::Moment> calls;
    // Begins with the second moment, as the first has none before it to compare with. A pose held
    // over several moments calls once, at the time of the stance and not of parts that come late.
    for (std::size_t i = 1; i < stances.size(); ++i)
        for (const std::string_view pose : stances[i].poses)
            if (const json::value* const call = reached.if_contains(pose);
                call && std::ranges::count(stances[i - 1].poses, pose) == 0)
                calls.push_back({static_cast<float>(stances[i].time), std::string(call->as_string())});
    return calls;
}

// A part alone stands for how it is turned.
constexpr std::string_view Turned = ":rotation";

using Parts = std::map<std::string_view, const json::value*>;

// What the poses say of each part, the later ones instead of the earlier.
Parts Combine(const json::object& poses, const std::vector<std::string_view>& names)
{
    Parts parts;
    for (const std::string_view name : names) {
        const json::value* const pose = poses.if_contains(name);
        if (!pose)
            throw ReadError("there is no pose \"" + std::string(name) + "\"");
        for (const auto& [written, value] : pose->as_object()) {
            std::string_view part = written;
            // "ArmRight" and "ArmRight:rotation" must share one entry, or a later pose couldn't
            // replace what an earlier one says.
            if (part.ends_with(Turned))
                part.remove_suffix(Turned.size());
            parts[part] = &value;
        }
    }
    return parts;
}

// How a part is where no pose names it.
const json::value& Resting(const Parts& rest, std::string_view part, Clip::Target target)
{
    static const json::value Unturned{0, 0, 0}, Whole = 1;
    if (const auto found = rest.find(part); found != rest.end())
        return *found->second;
    // Only turns and scales have a neutral value; the single 1 is spread to three numbers by
    // ReadValue.
    switch (target) {
    case Clip::Target::Rotation: return Unturned;
    case Clip::Target::Scale: return Whole;
    default: throw ReadError("the pose \"Rest\" must say where it is");
    }
}

std::vector<Clip::Track> TracksOf(const std::vector<Stance>& stances, const json::object& library)
{
    const json::object& poses = Table(library, "poses");
    const json::object& late = Table(library, "late");
    const Parts rest = poses.contains("Rest") ? Combine(poses, {"Rest"}) : Parts();
    std::vector<Parts> said; // by moment
    Parts all;
    for (const Stance& stance : stances) {
        said.push_back(Combine(poses, stance.poses));
        // Only the names matter here: a part named at any moment gets a key at every moment, with
        // Resting filling the gaps.
        all.insert(said.back().begin(), said.back().end());
    }
    std::vector<Clip::Track> tracks;
    for (const auto& [part, first] : all) {
        const std::string name = std::string(part).append(part.find(':') == part.npos ? Turned : "");
        tracks.push_back(ReadTrack(name, [&](Clip::Track& track) {
            track.flows = true;
            // Looked up by the short name, so a turned part stands in "late" without ":rotation".
            const json::value* const after = late.if_contains(part);
            for (std::size_t i = 0; i < stances.size(); ++i) {
                const auto there = said[i].find(part);
                AddKey(track, after ? Shifted(stances, i, after->to_number<double>()) : stances[i].time,
                       stances[i].easing, there == said[i].end() ? Resting(rest, part, track.target) : *there->second);
            }
        }));
    }
    return tracks;
}

// Tables merge member by member; all else, lists of keys too, is replaced whole. {"A": 1, "B": 2}
// changed by {"B": 3} gives {"A": 1, "B": 3}.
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
    json::value parsed = ParseJson(text);
    json::object& own = parsed.as_object();
    const json::value* const base = own.if_contains("template");
    if (!base)
        return std::move(own);
    constexpr int MostTemplates = 8;
    // A chain of eight templates is still read; a circle would otherwise never end.
    if (templatesAbove == MostTemplates)
        throw ReadError("its templates name each other in a circle");
    json::object all = ReadLibrary(Resources::Read(base->as_string()).value_or("{}"), templatesAbove + 1);
    Change(all, own);
    // Change has copied it from the own text, and FromText would take it for a clip.
    all.erase("template");
    return all;
}

} // namespace

float Clip::ChildValue(std::string_view name)
{
    constexpr int Exact = 0xFFFFFF; // more than that a float can't tell apart
    // Keeps the lowest 24 bits, so the result is a whole number from 0 to 16777215. Names that
    // share those bits get the same value.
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
            for (const auto& track : value.as_object())
                clip->tracks.push_back(ReadTrack(track.key(), [&](Track& to) {
                    for (const json::value& key : track.value().as_array())
                        AddKey(to, TimeOf(key), EasingOf(key), key.as_array().at(1));
                }));
        else if (member == "poses") {
            const std::vector<Stance> stances = StancesOf(value.as_array(), Table(library, "gaits"));
            std::ranges::move(TracksOf(stances, library), std::back_inserter(clip->tracks));
            std::ranges::move(CallsOf(stances, Table(library, "reached")), std::back_inserter(clip->events));
        } else if (member == "events")
            for (const json::value& event : value.as_array()) {
                Moment& moment = clip->events.emplace_back();
                fields::ReadValue(event.as_array().at(0), moment.time);
                fields::ReadValue(event.as_array().at(1), moment.call);
            }
        else
            throw ReadError("a clip has no \"" + std::string(member) + "\"");
    }
    // A written length can hold the end for longer but not cut off keys: 1 with a last key at 1.6
    // becomes 1.6. Events don't lengthen the clip.
    for (const Track& track : clip->tracks)
        clip->length = std::max(clip->length, track.keys.back().time);
    // Stable, so that calls at the same time keep the order in which they were added.
    std::ranges::stable_sort(clip->events, {}, &Moment::time);
    return clip;
}

// How fast a value changes at a key that is passed through: as much as from its neighbour before to the one after.
// Where somebody begins or stops, it is 0.
glm::vec4 Clip::SpeedAt(const Track& track, std::size_t key) const
{
    // Needs two keys at least, which Sample ensures by asking only where a next key exists.
    const std::size_t last = track.keys.size() - 1;
    const bool isEnd = key == 0 || key == last;
    // In a loop the first and last key are one seam, with neighbours on both sides of it. With
    // keys at 0, 0.4, 1.2 and 1.6 and a length of 1.6, the time between them is 0.4 - 1.2 + 1.6 =
    // 0.8.
    const Key &before = track.keys[key == 0 ? last - 1 : key - 1], &after = track.keys[key == last ? 1 : key + 1];
    const Key& there = track.keys[isEnd ? last : key];
    if ((isEnd && !loop) || there.easing != Easing::Linear || after.easing != Easing::Linear)
        return glm::vec4(0);
    return (after.value - before.value) / (after.time - before.time + (isEnd ? length : 0));
}

void Clip::Sample(const Track& track, float time, std::size_t& key, glm::vec4& value) const
{
    const std::vector<Key>& keys = track.keys;
    // The given key may come from a longer track or a later time, so it is first brought back into
    // range and then moved forward to the last key that isn't after the time.
    while (key >= keys.size() || (key > 0 && keys[key].time > time))
        --key;
    while (key + 1 < keys.size() && keys[key + 1].time <= time)
        ++key;
    const Key& from = keys[key];
    value = from.value;
    // Before the first key and from the last one on, the value stands still. Past this line the
    // next key is later than this one, so the division is never by 0.
    if (key + 1 == keys.size() || time <= from.time)
        return;
    const Key& to = keys[key + 1];
    const float seconds = to.time - from.time, t = (time - from.time) / seconds;
    // These are never blended, as a number between two names would stand for neither.
    if (track.target == Target::Child || track.target == Target::Active) {
        if (track.flows && t >= 0.5f)
            value = to.value; // a face changes on its way to the next pose
    } else if (track.flows && to.easing == Easing::Linear) {
        const float rest = 1 - t;
        // A cubic curve through both keys with the given speeds, which are per second and so
        // multiplied by the length of the stretch. Both stretches at a key use the same speed, so
        // nothing jerks there. With speeds of 0 it is the smooth step below.
        value = rest * rest * ((1 + 2 * t) * from.value + t * seconds * SpeedAt(track, key))
            + t * t * ((3 - 2 * t) * to.value - rest * seconds * SpeedAt(track, key + 1));
    } else { // a smooth step is as good as the sine
        // At a quarter of the time the smooth step gives 0.156 and the sine 0.146.
        value += (to.value - from.value) * (to.easing == Easing::InOutSine ? t * t * (3 - 2 * t) : Ease(to.easing, t));
    }
}

Keep<const ClipLibrary> ClipLibrary::FromText(std::string_view text, const std::string& name)
{
    const Keep<ClipLibrary> library = new ClipLibrary;
    try {
        const json::object all = ReadLibrary(text);
        for (const auto& [member, value] : all) {
            // Only a text names the first state; a clip may be called "first" too.
            if (member == "first" && value.is_string()) {
                library->first = value.get_string();
                continue;
            }
            if (member == "poses" || member == "gaits" || member == "late" || member == "reached")
                continue;
            try {
                library->clips.emplace(member, Clip::Read(value, all));
            } catch (const std::exception& wrong) {
                // The clip is left out, and the rest are still read.
                library->mistakes.push_back(std::string(member) + ": " + wrong.what());
            }
        }
    } catch (const std::exception& wrong) {
        library->mistakes.emplace_back(wrong.what());
    }
    // Asked after all clips are read, so it also finds a first state whose clip was left out.
    if (!library->first.empty() && !library->Find(library->first))
        library->mistakes.push_back("first: there is no \"" + library->first + "\"");
    for (const std::string& mistake : library->mistakes)
        Log::Error("in the clips " + name + ", " + mistake);
    return library;
}

// The clip belongs to the library; null if there is none of that name.
const Clip* ClipLibrary::Find(std::string_view name) const
{
    const auto found = clips.find(name);
    return found == clips.end() ? nullptr : found->second.get();
}
