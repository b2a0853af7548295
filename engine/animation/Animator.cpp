/*
 * Plays clips on a scene object and what is below it, in layers that fade between states. Bind
 * turns a state's tracks into indices of shared targets. CrossFade only notes what comes next, and
 * the next Advance starts it. StepAll calls Advance for the active animators: it moves the times,
 * poses all layers into one array of values by target, writes that array to the scene, and calls
 * the clips' events last. The buffers at the top are shared by all animators, so stepping belongs
 * on one thread.
 */
#include "engine/animation/Animator.h"

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/fields/Values.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Raw pointers: OnEnabled adds an animator and OnDisabled takes it out again.
std::vector<Animator*> s_active;

// Kept between steps, so that a frame allocates nothing.
std::vector<Animator*> s_stepping;
// Element i belongs to target i of the animator being advanced, so the contents mean nothing to
// the next one.
std::vector<glm::vec4> s_values, s_before; // by target
std::vector<bool> s_isTouched; // by target

// Tracks may name a part alone, wherever in the figure it is.
SceneObject* FindPart(const SceneObject& top, std::string_view name)
{
    // What the object itself finds under the name goes first. Otherwise the search goes depth
    // first, and of two parts with the same name the earlier one wins.
    if (SceneObject* const found = top.Find(name))
        return found;
    for (const SceneObject* child : top.Children())
        if (SceneObject* const found = FindPart(*child, name))
            return found;
    return nullptr;
}

// A turn lies in the vector with w first, the order of glm's constructor, so value.x is w.
// FromTurn must keep to the same order.
glm::quat AsTurn(const glm::vec4& value)
{
    return {value.x, value.y, value.z, value.w};
}
glm::vec4 FromTurn(const glm::quat& turn)
{
    return {turn.w, turn.x, turn.y, turn.z};
}

// What an additive layer begins with: no change.
glm::vec4 Nothing(Clip::Target kind)
{
    return kind == Clip::Target::Rotation ? glm::vec4(1, 0, 0, 0) : glm::vec4(kind == Clip::Target::Scale ? 1 : 0);
}

// A turn is applied in the frame of what is below, a scale multiplies and the rest is summed:
// scale 2 with change 1.5 gives 3, position 2 with change 1.5 gives 3.5.
glm::vec4 Add(Clip::Target kind, const glm::vec4& below, const glm::vec4& change)
{
    switch (kind) {
    case Clip::Target::Rotation: return FromTurn(AsTurn(below) * AsTurn(change));
    case Clip::Target::Scale: return below * change;
    default: return below + change;
    }
}

// Leaves a value only that share of its way from another.
void Mix(Clip::Target kind, const glm::vec4& from, glm::vec4& value, float share)
{
    // On-off values and the choice of a child have nothing in between, so they switch over at half
    // the way.
    if (kind == Clip::Target::Active || kind == Clip::Target::Child) {
        if (share < 0.5f)
            value = from;
        return;
    }
    // A quaternion and its negative are the same turn. Flipping the sign makes the mix go the
    // shorter way round.
    if (kind == Clip::Target::Rotation && glm::dot(from, value) < 0)
        value = -value;
    // From 2 to 6 with a share of 0.25 gives 3.
    value = from + (value - from) * share; // a turn is made one again when it is written
}

} // namespace

// Zero is kept for "no state", which is what CurrentState answers for an empty layer, so a hash of
// zero becomes 1.
int Animator::Hash(std::string_view state)
{
    const std::uint32_t hash = StableHash(state);
    return hash ? static_cast<int>(hash) : 1;
}

// The play's number must still be the layer's: a later CrossFade on that layer ends this one at
// once. A state that still waits to begin counts as running. A looping clip counts as over after
// its first round, since its time isn't wrapped.
bool PlayedState::IsRunning() const
{
    const Animator* const animator = m_animator.Get();
    const Animator::Layer* const on = animator && animator->IsActive() ? animator->FindLayer(m_layer) : nullptr;
    return on && on->play == m_play && (on->next >= 0 || animator->NormalisedTime(m_layer) < 1);
}

// Bindings point into the old library's clips, and playing states are indices of bindings, so both
// go together. Weights set by SetLayerWeight go with them. The targets stay, so that what is still
// held can be given back its rest value.
void Animator::SetClips(const ClipLibrary* library)
{
    m_library = library;
    m_bindings.clear();
    m_playing.clear();
    if (IsActive())
        OnEnabled();
}

// The avatar and the root motion flag both decide what Carries answers, so the targets have to be
// chosen again after either changes.
void Animator::SetAvatar(SceneObject* avatar)
{
    m_avatar = avatar;
    m_isNewCast = true;
}

void Animator::SetRootMotion(bool hasRootMotion)
{
    m_hasRootMotion = hasRootMotion;
    m_isNewCast = true;
}

void Animator::OnEnabled()
{
    // SetClips calls this on an animator that is already active, so it must not be entered twice.
    if (std::ranges::find(s_active, this) == s_active.end())
        s_active.push_back(this);
    m_settled = false;
    m_isNewCast = true;
    const ClipLibrary* const clips = Clips();
    if (!clips)
        return;
    const auto begin = [this](const std::string& state, std::size_t index) {
        const auto layer = static_cast<int>(index);
        const Layer& on = LayerAt(layer);
        // Only a layer with nothing playing and nothing waiting gets its first state. One that was
        // merely switched off goes on where it was, and a state asked for earlier isn't replaced.
        if (!state.empty() && on.now.binding < 0 && on.next < 0)
            Play(state, layer, m_startsAnywhere ? Random::Between(0.0f, 1.0f) : 0);
    };
    begin(m_first.empty() ? clips->first : m_first, 0);
    // Layer 0 is the base, so the further layer i plays at index i + 1.
    for (std::size_t i = 0; i < m_layers.size(); ++i)
        begin(m_layers[i].first, i + 1);
}

// If the whole object went inactive, the states are forgotten and begin anew next time. If only
// the component was switched off, they are kept.
void Animator::OnDisabled()
{
    std::erase(s_active, this);
    if (!Owner()->IsActive())
        m_playing.clear();
}

Animator::Layer& Animator::LayerAt(int index)
{
    while (static_cast<int>(m_playing.size()) <= index) {
        Layer& layer = m_playing.emplace_back();
        // With one layer this wraps round to a huge number, which the test of the size keeps from
        // being used. With three layers it is 1, the second of the further ones.
        const std::size_t above = m_playing.size() - 2;
        if (m_playing.size() > 1 && above < m_layers.size())
            layer.how = m_layers[above];
    }
    return m_playing[static_cast<std::size_t>(index)];
}

const Animator::Layer* Animator::FindLayer(int index) const
{
    return index >= 0 && index < static_cast<int>(m_playing.size()) ? &m_playing[static_cast<std::size_t>(index)]
                                                                    : nullptr;
}

// Takes effect in the next Advance, so a second call before then replaces the first, whose
// PlayedState stops running. An unknown state or a negative layer gives an error in the log and an
// empty PlayedState.
PlayedState Animator::CrossFade(std::string_view state, float seconds, int layer, float normalisedStart)
{
    const int binding = Bind(state);
    if (binding < 0 || layer < 0) {
        Log::Error("the animator of \"" + Owner()->Path() + "\" has no state \"" + std::string(state) + "\"");
        return {};
    }
    Layer& on = LayerAt(layer);
    on.next = binding;
    on.nextStart = normalisedStart;
    // An asked 0.1 seconds becomes 0.2 if that is the least fade. A layer that plays nothing yet
    // takes the asked time as it is.
    on.nextFade = on.now.binding < 0 ? seconds : std::max(seconds, m_leastFade);
    on.play = ++m_plays;
    PlayedState played;
    played.m_animator = this;
    played.m_layer = layer;
    played.m_play = on.play;
    return played;
}

bool Animator::HasState(int hash) const
{
    return Clips() && std::ranges::any_of(Clips()->clips, [&](const auto& clip) { return Hash(clip.first) == hash; });
}

// During a fade this is already the new state. While a CrossFade still waits for the next step it
// is the old one.
int Animator::CurrentState(int layer) const
{
    const Layer* const on = FindLayer(layer);
    return on && on->now.binding >= 0 ? m_bindings[static_cast<std::size_t>(on->now.binding)].hash : 0;
}

float Animator::CurrentLength(int layer) const
{
    const Layer* const on = FindLayer(layer);
    return on && on->now.binding >= 0 ? m_bindings[static_cast<std::size_t>(on->now.binding)].clip->length : 0;
}

// Not wrapped for loops: 5 seconds into a clip of 2 seconds gives 2.5.
double Animator::NormalisedTime(int layer) const
{
    const float length = CurrentLength(layer);
    if (CurrentState(layer) == 0)
        return 0;
    return length > 0 ? FindLayer(layer)->now.time / length : 1; // an empty state is over at once
}

float Animator::LengthOf(std::string_view state) const
{
    const Clip* const clip = Clips() ? Clips()->Find(state) : nullptr;
    return clip ? clip->length : 0;
}

// A weight of zero takes hold of nothing, so the targets are chosen anew. A figure that stands
// still must also be posed once more to show the new weight.
void Animator::SetLayerWeight(int layer, float weight)
{
    LayerAt(layer).how.weight = weight;
    m_settled = false;
    m_isNewCast = true;
}

// Each state is searched for once and found by its hash afterwards. The answer is an index, which
// stays right while further bindings are added, or -1 for an unknown state.
int Animator::Bind(std::string_view state)
{
    const int hash = Hash(state);
    for (std::size_t i = 0; i < m_bindings.size(); ++i)
        if (m_bindings[i].hash == hash)
            return static_cast<int>(i);
    const Clip* const clip = Clips() ? Clips()->Find(state) : nullptr;
    if (!clip)
        return -1;
    Binding& binding = m_bindings.emplace_back();
    binding.clip = clip;
    binding.hash = hash;
    for (const Clip::Track& track : clip->tracks)
        if (const int target = TargetOf(track); target >= 0)
            binding.tracks.emplace_back(&track, target);
    // An event whose method wasn't found still gets its empty entry, because Tell pairs
    // binding.events[i] with clip.events[i].
    for (const Clip::Moment& event : clip->events)
        binding.events.push_back(MethodOf(event.call));
    return static_cast<int>(m_bindings.size()) - 1;
}

// Does the search for all states beforehand, so that the first CrossFade to one needn't.
void Animator::BindAll()
{
    if (Clips())
        for (const auto& [state, clip] : Clips()->clips)
            Bind(state);
}

int Animator::TargetOf(const Clip::Track& track)
{
    Target target{.kind = track.target, .object = FindPart(*Owner(), track.path), .width = track.width};
    if (target.object && track.target == Clip::Target::Field) {
        for (const auto& component : target.object->Components())
            if (!target.component && component->Type().name == track.component)
                target.component = component.get();
        target.field = target.component ? target.component->Type().record().FindField(track.field) : nullptr;
        // Read and Write copy as many floats as the track has, so a field of another size would be
        // overrun or half filled.
        if (target.field && target.field->type->floats != track.width)
            target.field = nullptr;
    }
    if (!target.object || (track.target == Clip::Target::Field && !target.field)) {
        Log::Error("the animator of \"" + Owner()->Path() + "\" finds nothing to change at \"" + track.path + ":"
                   + track.component + " " + track.field + "\"");
        return -1;
    }
    // Clips that change the same thing share one target. Only so do layers and fades meet in the
    // same value.
    for (std::size_t i = 0; i < m_targets.size(); ++i)
        if (const Target& known = m_targets[i]; known.kind == target.kind && known.object == target.object
            && known.component == target.component && known.field == target.field)
            return static_cast<int>(i);
    m_targets.push_back(target);
    return static_cast<int>(m_targets.size()) - 1;
}

// As it is now.
glm::vec4 Animator::Target::Read() const
{
    glm::vec4 value(0);
    const SceneObject* const on = object.Get();
    if (!on)
        return value;
    switch (kind) {
    case Clip::Target::Position: return glm::vec4(on->Position(), 0);
    case Clip::Target::Rotation: return FromTurn(on->Rotation());
    case Clip::Target::Scale: return glm::vec4(on->Scale(), 0);
    case Clip::Target::Active: value.x = on->IsActiveSelf(); break;
    case Clip::Target::Child:
        // If several children are active the last one counts; if none is, the value stays 0.
        for (const SceneObject* const child : on->Children())
            if (child->IsActiveSelf())
                value.x = Clip::ChildValue(child->Name());
        break;
    case Clip::Target::Field:
        if (Component* const of = component.Get())
            std::copy_n(static_cast<const float*>(field->of(of)), width, &value.x);
        break;
    }
    return value;
}

BoundMethod Animator::MethodOf(const std::string& text) const
{
    const WrittenCall call(text);
    try {
        const SceneObject* const object = Owner()->Find(call.path);
        if (!object)
            throw ReadError("there is no object \"" + std::string(call.path) + "\"");
        // In the same order as the components, so the index that ChooseAmong gives fits both
        // lists.
        std::vector<const ComponentType*> types;
        for (const auto& component : object->Components())
            types.push_back(&component->Type());
        const auto [component, method, argument] = call.ChooseAmong(types);
        return {object->Components()[component].get(), method, argument};
    } catch (const ReadError& error) {
        Log::Error("the animator of \"" + Owner()->Path() + "\" can't call \"" + text + "\": " + error.text);
        return {};
    }
}

// Adds the calls of all moments after a time and until now.
void Animator::Tell(const Playing& playing, double after, std::vector<BoundMethod>& due) const
{
    const Binding& binding = m_bindings[static_cast<std::size_t>(playing.binding)];
    const Clip& clip = *binding.clip;
    // Counts how often a moment has come by a given time. In a loop of 2 seconds with a moment at
    // 0.5 that is 0 at 0.4, 1 at 2.4 and 2 at 2.6, so a step from 2.4 to 2.6 tells it.
    const auto timesUntil = [&](double time, float moment) {
        return time < moment ? 0 : clip.loop && clip.length > 0 ? 1 + std::floor((time - moment) / clip.length) : 1;
    };
    for (std::size_t i = 0; i < clip.events.size(); ++i) {
        const float moment = clip.events[i].time;
        // Compares counts, so a moment is told at most once a step, and one exactly at the step's
        // end belongs to this step and not to the next.
        if (binding.events[i].method && timesUntil(playing.time, moment) > timesUntil(after, moment))
            due.push_back(binding.events[i]);
    }
}

// Answers whether the pose changes.
bool Animator::Move(Playing& playing, float seconds, std::vector<BoundMethod>* due) const
{
    if (playing.binding < 0)
        return false;
    const Binding& binding = m_bindings[static_cast<std::size_t>(playing.binding)];
    const Clip& clip = *binding.clip;
    const double before = playing.time;
    playing.time += seconds;
    if (due)
        Tell(playing, before, *due);
    // Asks about the time before the step, so the step that crosses the end still shows the last
    // pose. With a length of 1, going from 0.98 to 1.01 changes the pose, and the step after it
    // doesn't.
    return clip.loop || before <= clip.length;
}

// Whether it is what root motion does for the animator's own object.
bool Animator::Carries(const Target& target) const
{
    // ChooseTargets leaves these out: Travel moves the animator's own object in their place, and
    // both together would move the figure twice.
    return m_hasRootMotion && m_avatar && target.object == m_avatar
        && (target.kind == Clip::Target::Position || target.kind == Clip::Target::Rotation);
}

// Goes the part of a clip's way between that time and now.
void Animator::Travel(const Playing& playing, double after)
{
    if (!m_hasRootMotion || playing.binding < 0)
        return;
    const Binding& binding = m_bindings[static_cast<std::size_t>(playing.binding)];
    const Clip& clip = *binding.clip;
    const auto go = [&](float from, float to) {
        glm::vec3 way(0);
        glm::quat turnedBefore(1, 0, 0, 0), turned = turnedBefore;
        for (const auto& [track, target] : binding.tracks) {
            if (!Carries(m_targets[target]))
                continue;
            std::size_t key = 0;
            glm::vec4 start, end;
            clip.Sample(*track, from, key, start);
            clip.Sample(*track, to, key, end);
            if (track->target == Clip::Target::Position) {
                way = glm::vec3(end - start);
            } else {
                turnedBefore = glm::normalize(AsTurn(start));
                turned = glm::normalize(AsTurn(end));
            }
        }
        // The way the clip's own axes lie in the world now. With the object at 90 degrees about an
        // axis and the clip turning about it from 30 to 40, the heading is 60 and the new turn
        // 100: ten more, as in the clip.
        const glm::quat heading = Owner()->Rotation() * glm::inverse(turnedBefore);
        Owner()->SetPosition(Owner()->Position() + heading * (way * Owner()->Scale()));
        Owner()->SetRotation(glm::normalize(heading * turned));
    };
    if (!clip.loop || clip.length <= 0)
        return go(static_cast<float>(after), static_cast<float>(playing.time));
    const auto from = static_cast<float>(std::fmod(after, clip.length));
    const auto to = static_cast<float>(std::fmod(playing.time, clip.length));
    // The loop began again within the step. In a clip of 2 seconds, 1.9 to 2.1 is walked as 1.9 to
    // 2 and 0 to 0.1; in one piece it would lead back over nearly the whole round.
    if (to < from) {
        go(from, clip.length);
        go(0, to);
    } else {
        go(from, to);
    }
}

void Animator::Pose(Playing& playing, const AnimatorLayer& how, std::vector<glm::vec4>& values) const
{
    if (playing.binding < 0)
        return;
    const Binding& binding = m_bindings[static_cast<std::size_t>(playing.binding)];
    const Clip& clip = *binding.clip;
    double time = playing.time;
    // Rounding down also brings a negative time into the clip: -0.5 in a loop of 2 seconds becomes
    // 1.5.
    if (clip.loop && clip.length > 0)
        time -= std::floor(time / clip.length) * clip.length;
    for (const auto& [track, target] : binding.tracks) {
        glm::vec4& value = values[target];
        const glm::vec4 below = value;
        clip.Sample(*track, static_cast<float>(time), playing.key, value);
        // The weight shrinks an additive change towards no change before it is put on top: 0.4 at
        // half weight over 3 gives 3.2. Otherwise the value is mixed with what the layers below
        // made.
        if (how.weight < 1)
            Mix(track->target, how.additive ? Nothing(track->target) : below, value, how.weight);
        if (how.additive)
            value = Add(track->target, below, value);
    }
}

// Times first, then the pose, then the events. If nothing moves and the last pose has settled, the
// scene isn't touched.
void Animator::Advance(float seconds)
{
    seconds *= m_speed;
    std::vector<BoundMethod> happened;
    bool moves = false;
    for (Layer& layer : m_playing) {
        if (layer.next >= 0) {
            // The state that was playing becomes the one to fade from. If it was still fading in
            // itself, the one before it is dropped.
            layer.before = layer.nextFade > 0 ? std::move(layer.now) : Playing();
            layer.now = {.binding = layer.next};
            layer.now.time = layer.nextStart * m_bindings[static_cast<std::size_t>(layer.next)].clip->length;
            layer.fadeSeconds = layer.nextFade;
            layer.fade = layer.nextFade > 0 ? 0 : 1;
            layer.next = -1;
            m_isNewCast = true;
            // Starting from just below the start time makes an event exactly at the start count as
            // passed, but none before it.
            Tell(layer.now, std::nextafter(layer.now.time, -1.0), happened); // what comes with its beginning
            moves = true;
        } else {
            const double before = layer.now.time;
            moves |= Move(layer.now, seconds, &happened);
            // Only the base layer carries the object along, and only by its new state while it
            // fades.
            if (&layer == &m_playing.front())
                Travel(layer.now, before);
            if (layer.fade < 1) {
                // The fading state moves on, but its events are no longer told.
                Move(layer.before, seconds, nullptr);
                // A step of 0.1 seconds in a fade of 0.5 adds 0.2.
                layer.fade = std::min(1.0f, layer.fade + seconds / layer.fadeSeconds);
                m_isNewCast |= layer.fade == 1;
                moves = true;
            }
        }
    }
    if (moves || !m_settled) {
        if (std::exchange(m_isNewCast, false))
            ChooseTargets();
        std::vector<glm::vec4> values = std::move(s_values); // hooks that run while writing may let others step
        values.resize(m_targets.size());
        // Begins from the rest values, so a target that no state touches any more is written back
        // to its rest.
        std::ranges::transform(m_targets, values.begin(), &Target::rest);
        for (Layer& layer : m_playing)
            if (layer.now.binding >= 0)
                PoseLayer(layer, values);
        // Set before writing, so that a hook which changes a weight meanwhile can still ask for
        // another pose.
        m_settled = !moves;
        Write(values);
        s_values = std::move(values);
    }
    // These are copies and each target is looked up just before its call, so an event may change
    // the bindings or destroy a later target.
    for (const BoundMethod& event : happened) // it may play, or destroy
        if (Component* const told = event.target.Get())
            Guard(*told, [&] { event.Call(); });
}

// Takes hold of what the states of this step touch, and lets go of the rest.
void Animator::ChooseTargets()
{
    s_isTouched.assign(m_targets.size(), false);
    const auto touch = [&](const Playing& playing) {
        if (playing.binding >= 0)
            for (const auto& [track, target] : m_bindings[static_cast<std::size_t>(playing.binding)].tracks)
                if (!Carries(m_targets[target]))
                    s_isTouched[target] = true;
    };
    for (const Layer& layer : m_playing)
        if (layer.how.weight > 0) {
            touch(layer.now);
            if (layer.fade < 1)
                touch(layer.before);
        }
    using Grip = Target::Grip;
    for (std::size_t i = 0; i < m_targets.size(); ++i) {
        Target& target = m_targets[i];
        if (s_isTouched[i]) {
            // The rest value is read only from a free target. One that is just being let go still
            // shows the animation's value, so it keeps the rest it had.
            if (target.grip == Grip::Free) {
                target.rest = target.Read();
                target.written = glm::vec4(0);
            }
            target.grip = Grip::Held;
        } else if (target.grip == Grip::Held) {
            constexpr float Rounding = 1e-3f;
            // If something else has changed the value since it was written, it is left alone.
            // Otherwise it gets one last write: written as 2 and now 2.0005 it returns to rest, at
            // 2.5 it stays.
            const bool isAsWritten = glm::distance(target.Read(), target.written) < Rounding;
            target.grip = isAsWritten ? Grip::LettingGo : Grip::Free;
        }
    }
}

void Animator::PoseLayer(Layer& layer, std::vector<glm::vec4>& values) const
{
    if (layer.fade < 1) {
        // Both states are posed over the same values from the layers below. So where only one of
        // them has a track, the fade runs between that track and what is below.
        s_before = values;
        Pose(layer.before, layer.how, s_before);
    }
    Pose(layer.now, layer.how, values);
    if (layer.fade < 1)
        for (std::size_t i = 0; i < values.size(); ++i)
            Mix(m_targets[i].kind, s_before[i], values[i], layer.fade);
}

void Animator::Write(const std::vector<glm::vec4>& values)
{
    Component* changed = nullptr;
    for (std::size_t i = 0; i < values.size(); ++i) {
        Target& target = m_targets[i];
        SceneObject* const object = target.object.Get();
        // A free target belongs to the rest of the game and isn't written.
        if (!object || target.grip == Target::Grip::Free)
            continue;
        // Let go already here, because the write that follows, of the rest value, is the last.
        if (target.grip == Target::Grip::LettingGo)
            target.grip = Target::Grip::Free;
        glm::vec4 value = values[i];
        if (target.kind == Clip::Target::Rotation)
            value = FromTurn(glm::normalize(AsTurn(value)));
        else if (target.kind == Clip::Target::Active)
            value.x = value.x > 0.5f;
        // Kept after normalising and rounding, so that ChooseTargets compares with what the object
        // really got.
        const glm::vec4 before = std::exchange(target.written, value);
        switch (target.kind) {
        case Clip::Target::Position: object->SetPosition(value); break;
        case Clip::Target::Rotation: object->SetRotation(AsTurn(value)); break;
        case Clip::Target::Scale: object->SetScale(glm::vec3(value)); break;
        case Clip::Target::Active:
            if (object->IsActiveSelf() != (value.x == 1))
                object->SetActive(value.x == 1);
            break;
        case Clip::Target::Child:
            // Goes through all children, so it is done only when the choice changes. The child
            // whose name has the value becomes active, the others inactive.
            if (before != value)
                for (std::size_t child = 0; child < object->Children().size(); ++child) {
                    SceneObject& each = *object->Children()[child];
                    each.SetActive(Clip::ChildValue(each.Name()) == value.x);
                }
            break;
        case Clip::Target::Field:
            if (Component* const component = target.component.Get()) {
                std::copy_n(&value.x, target.width, static_cast<float*>(target.field->of(component)));
                // A component is told once its run of fields is over: two fields of one and then a
                // field of another make two calls, not three. The last component is told after the
                // loop.
                if (changed && changed != component)
                    changed->OnFieldsChanged();
                changed = component;
            }
            break;
        }
    }
    if (changed)
        changed->OnFieldsChanged();
}

void Animator::StepAll()
{
    // A copy, because hooks may switch animators on or off and so change s_active during the loop.
    // One switched off meanwhile is skipped, and one switched on waits for the next step.
    s_stepping = s_active; // the memory of what is destroyed outlives the frame
    for (Animator* const animator : s_stepping)
        if (animator->IsActive())
            Guard(*animator, [&] { animator->Advance(animator->m_unscaled ? Time::MotionDelta() : Time::Delta()); });
}
