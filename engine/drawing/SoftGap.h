#pragma once

#include "engine/scene/Component.h"

#include <glm/vec4.hpp>

#include <algorithm>
#include <span>
#include <vector>

// Places that soft masses leave free, whatever is poured over them: the eyes of a face. They reach forwards, along the
// +Z of their object, so that nothing hangs before them either.
//
//     { "type": "SoftGap", "m_places": [[0.08, 0, 0.18, 0.03], [-0.08, 0, 0.18, 0.03]] }
class SoftGap : public Component {
public:
    static std::span<const SoftGap* const> Active() { return s_active; }

    std::span<const glm::vec4> Places() const { return m_places; }

    void OnEnabled() override { s_active.push_back(this); }
    void OnDisabled() override { std::erase(s_active, this); }

private:
    static inline std::vector<const SoftGap*> s_active;

    std::vector<glm::vec4> m_places; // x, y, z, radius

    BOOST_DESCRIBE_CLASS(SoftGap, (Component), (), (), (m_places))
};
