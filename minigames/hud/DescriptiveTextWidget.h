#pragma once

#include "engine/ui/Label.h"
#include "game/vocabulary/GameTypes.h"
#include "toolkit/widgets/Presence.h"

#include <string>

// A hint in one line. The next tap takes it away, unless it was meant for a pop-up, and so does the end of a class.
class DescriptiveTextWidget : public Component {
public:
    void SetValue(const std::string& locKey);
    void ShowText() { Presence::Of(*Owner()).Show(); }
    void HideText() { Presence::Of(*Owner()).Hide(); }

    void OnCreated() override;
    void OnFrame() override;

private:
    void HideAfterClass(MiniGameTypes) { HideText(); }

    bool m_autoAssign = false;
    std::string m_stringKey; // shown from the start
    Ref<Label> m_text;

    BOOST_DESCRIBE_CLASS(DescriptiveTextWidget, (Component), (), (), (m_autoAssign, m_stringKey, m_text))
};
