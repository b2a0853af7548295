/*
 * Moves the pencil each frame: straight to the pointer while somebody draws, otherwise gliding to
 * the waiting place or off the paper.
 */
#include "minigames/marking/MarkingPencil.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "minigames/marking/GuessingManager.h"

#include <glm/common.hpp>

#include <cmath>

void MarkingPencil::OnEnabled()
{
    Owner()->SetPosition(m_away);
}

void MarkingPencil::OnFrame()
{
    const Rect& canvas = *Rect::Of(Owner()->Parent());
    if (m_place && GuessingManager::Instance()->IsDrawing()) {
        const glm::vec2 point = Canvas::ToLocal(canvas, Input::PointerPosition());
        // Beyond the edge of the canvas the pencil doesn't follow the finger but glides back to
        // its place.
        if (canvas.Contains(point)) {
            Owner()->SetPosition({point, 0});
            return;
        }
    }
    glm::vec3 to = m_away;
    if (m_place) {
        // The place may hang anywhere in the scene, while the pencil's position counts from its
        // parent, the canvas.
        const glm::mat4 toCanvas = glm::inverse(canvas.Owner()->WorldMatrix());
        to = toCanvas * glm::vec4(m_place->WorldPosition(), 1);
        // Negative z is above the paper: with a height of 40 and a bob of 12 it swings between -28
        // and -52.
        to.z = -m_height - m_bob * static_cast<float>(std::sin(Time::SinceStart() * 4));
    }
    constexpr float Quickness = 9; // shares of the way a second
    // The exponential makes the glide independent of the frame rate: two frames of 1/60 s cover
    // the same share as one of 1/30 s, about 26%.
    Owner()->SetPosition(glm::mix(Owner()->Position(), to, 1 - std::exp(-Quickness * Time::Delta())));
}
