#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"

// A verdict in large letters, over whatever class is played: "Exactly!" There are never two of them at once: the last
// one to appear waits until the one before has faded away.
//
//     { "name": "Perfect", "template": "Prefabs/Widgets/BigWord",
//       "components": [ { "type": "UITextLookup", "m_stringKey": "Feedback.Perfect" } ] }
class BigWord : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { m_fade.Kill(); }

private:
    static constexpr float LeaveSeconds = 0.1f;

    void GiveWay();

    static inline Ref<BigWord> s_last;

    Tween m_fade;

    BOOST_DESCRIBE_CLASS(BigWord, (Component), (), (), ())
};
