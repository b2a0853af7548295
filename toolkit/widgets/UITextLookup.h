#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <string>

// Puts a text in the player's language into the label on the same object:
//
//     { "type": "Label" }, { "type": "UITextLookup", "m_stringKey": "PopUpSettings.Title" }
class UITextLookup : public Component {
public:
    Event<> OnTextLocalised;

    void SetText(const std::string& key); // the same one again changes nothing
    const std::string& Key() const { return m_stringKey; }

    void OnCreated() override { SetText(m_stringKey); }

private:
    std::string m_stringKey;
    std::string m_prevStringKey; // whose text the label shows

    BOOST_DESCRIBE_CLASS(UITextLookup, (Component), (OnTextLocalised), (), (m_stringKey))
};
