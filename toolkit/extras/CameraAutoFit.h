#pragma once

#include "engine/drawing/Camera.h"
#include "engine/window/Display.h"

#include <glm/common.hpp>

// Keeps a camera's picture as slender as that of the reference phone, with bars beside it or above and below.
class CameraAutoFit : public Component {
public:
    void OnFrame() override // windows change their size
    {
        constexpr float Aspect = 0.56097174f; // width over height
        const glm::vec2 screen = Display::Get().size;
        const float width = glm::min(Aspect * screen.y / screen.x, 1.0f);
        const float height = glm::min(screen.x / screen.y / Aspect, 1.0f);
        Get<Camera>()->SetViewport({(1 - width) / 2, (1 - height) / 2, width, height});
    }

private:
    BOOST_DESCRIBE_CLASS(CameraAutoFit, (Component), (), (), ())
};
