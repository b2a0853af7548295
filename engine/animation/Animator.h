#pragma once

#include "engine/animation/Clip.h"
#include "engine/content/Resource.h"
#include "engine/fields/BoundMethod.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What an animator plays beside its main layer, such as breathing under whatever else a figure does.
struct AnimatorLayer {
    std::string first; // the state it begins with; none if empty
    bool additive = false; // moves and turns from where the layers below put things, instead of replacing that
    float weight = 1;
};
BOOST_DESCRIBE_STRUCT(AnimatorLayer, (), (first, additive, weight))

class Animator;

// A state that an animator was asked for. A routine waits for its end:
//
//     co_await Finished(m_animator->Play("Ring"));
//
// It has ended once it was played through, looping or not; and also when another state has taken its place, when the
// animator is switched off or gone, and from the start if there is no such state. So whoever waits always goes on.
class PlayedState {
public:
    explicit operator bool() const { return m_play != 0; } // whether there is such a state
    bool IsRunning() const;

private:
    friend class Animator;

    Ref<const Animator> m_animator;
    int m_layer = 0;
    int m_play = 0;
};

// Plays named states, which are the clips of a library, on the objects below its own.
//
//     { "type": "Animator", "m_clips": "Animations/Bell" }
//     m_animator->Play("Ring");
//
// A state that is asked for becomes current at the next step of the animators, after all frames and routines; so its
// end can never be seen inside the call that started it. Normalised time counts passes: it goes on beyond 1, and the
// last pose of a clip that doesn't loop stays, free to be changed by others.
//
// Only what the current states touch is the animator's. It finds each thing as others have left it, and when no state
// touches it any more, puts it back there, unless somebody else has changed it since. Then it belongs to others.
//
// Deactivating the object forgets the states: it begins anew with the library's first one.
class Animator : public Component {
public:
    // A state that isn't there is an error in the log, and what plays goes on.
    PlayedState Play(std::string_view state, int layer = 0, float normalisedStart = 0)
    {
        return CrossFade(state, 0, layer, normalisedStart);
    }
    PlayedState CrossFade(std::string_view state, float seconds, int layer = 0, float normalisedStart = 0);

    bool HasState(std::string_view state) const { return Clips() && Clips()->Find(state); }
    bool HasState(int hash) const;
    static int Hash(std::string_view state); // never 0

    int CurrentState(int layer = 0) const; // the hash of its name, 0 for none
    bool IsCurrent(std::string_view state, int layer = 0) const { return CurrentState(layer) == Hash(state); }
    double NormalisedTime(int layer = 0) const;
    float CurrentLength(int layer = 0) const; // seconds, 0 if there is nothing to play
    float LengthOf(std::string_view state) const;

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }
    // Goes on while the game's clock stands still, as pop-ups do.
    void SetUnscaled(bool unscaled) { m_unscaled = unscaled; }
    void SetClips(const ClipLibrary* library);
    // The avatar is the part below that carries a figure, or null. With root motion the animator's own object goes the
    // ways on which the clips of the main layer lead that part, and stays where they end.
    void SetAvatar(SceneObject* avatar);
    void SetRootMotion(bool hasRootMotion);
    void SetLayerWeight(int layer, float weight);

    // Finds the objects and methods of all clips now, so that the log tells at once what leads nowhere.
    void BindAll();

    // Does a step now, by itself.
    void Advance(float seconds);

    // The engine's turn in a frame.
    static void StepAll();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PlayedState;

    // One thing that clips change.
    struct Target {
        glm::vec4 Read() const;

        Clip::Target kind;
        Ref<SceneObject> object;
        Ref<Component> component; // of fields
        const Field* field = nullptr;
        int width = 0;
        enum class Grip { Free, Held, LettingGo } grip = Grip::Free;
        glm::vec4 rest{0}; // as others left it
        glm::vec4 written{0}; // last
    };
    // A clip of the library as it lies on this animator's objects.
    struct Binding {
        Keep<const Clip> clip;
        int hash = 0;
        std::vector<std::pair<const Clip::Track*, std::size_t>> tracks; // with their targets
        std::vector<BoundMethod> events; // by event; without a method if the call leads nowhere
    };
    struct Playing {
        int binding = -1;
        double time = 0; // also of a loop that goes on for days
        std::size_t key = 0; // of the track that was looked at last; the next is mostly there too
    };
    struct Layer {
        AnimatorLayer how;
        Playing now, before; // before fades out
        float fade = 1, fadeSeconds = 0; // share of now
        int next = -1; // binding asked for
        float nextStart = 0, nextFade = 0;
        int play = 0; // the number of the last call that asked
    };

    const ClipLibrary* Clips() const { return m_library ? m_library.get() : m_clips.Get(); }
    int Bind(std::string_view state);
    int TargetOf(const Clip::Track& track);
    BoundMethod MethodOf(const std::string& call) const;
    Layer& LayerAt(int index);
    const Layer* FindLayer(int index) const;
    void Tell(const Playing& playing, double after, std::vector<BoundMethod>& due) const;
    bool Move(Playing& playing, float seconds, std::vector<BoundMethod>* due) const;
    bool Carries(const Target& target) const;
    void Travel(const Playing& playing, double after);
    void Pose(Playing& playing, const AnimatorLayer& how, std::vector<glm::vec4>& values) const;
    void PoseLayer(Layer& layer, std::vector<glm::vec4>& values) const;
    void ChooseTargets();
    void Write(const std::vector<glm::vec4>& values);

    Resource<ClipLibrary> m_clips;
    std::string m_first; // instead of the library's first
    std::vector<AnimatorLayer> m_layers; // above the main one
    float m_speed = 1;
    bool m_unscaled = false;
    bool m_startsAnywhere = false; // in its first states, so that no two of a crowd move alike
    float m_leastFade = 0; // seconds that each state takes to follow another, so that no limb jumps

    Keep<const ClipLibrary> m_library; // instead of the described one
    Ref<SceneObject> m_avatar;
    bool m_hasRootMotion = false;
    std::vector<Target> m_targets;
    std::vector<Binding> m_bindings;
    std::vector<Layer> m_playing;
    int m_plays = 0; // how often somebody asked for a state
    bool m_isNewCast = true; // other states play than in the last step
    bool m_settled = false; // nothing has moved since the last step

    BOOST_DESCRIBE_CLASS(Animator, (Component), (), (),
                         (m_clips, m_first, m_layers, m_speed, m_unscaled, m_startsAnywhere, m_leastFade))
};
