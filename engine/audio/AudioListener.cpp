/*
 * Late in the frame, tells OpenAL where the owner stands and faces, with each z negated; the
 * orientation array has to hold forward first, then up.
 */
#include "engine/audio/AudioListener.h"

#include "engine/scene/SceneObject.h"

#include <AL/al.h>

void AudioListener::OnLateFrame()
{
    // OpenAL is right-handed: its z points the other way.
    const glm::vec3 position = Owner()->WorldPosition();
    const glm::vec3 forward = Owner()->Forward();
    const glm::vec3 up = Owner()->WorldRotation() * glm::vec3(0, 1, 0);
    const float directions[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, directions);
}
