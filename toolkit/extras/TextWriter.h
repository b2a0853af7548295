#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Label.h"

#include <string>

// Writes a text letter by letter, as fast as somebody speaks, and lets them be heard.
class TextWriter : public Component {
public:
    // The callback comes after the last letter, unless another text or FinishMessage comes first.
    void SetText(const std::string& text, float typeSpeed = 0.015f, Callback<> callback = {});
    void FinishMessage();
    void ClearMessage();

    void OnCreated() override;

private:
    Routine Write(Callback<> callback);
    std::size_t EndOfStep(std::size_t at) const;

    Ref<Label> m_textComp; // the one on the same object if none is named
    bool m_sound = true; // every other letter
    std::string m_message;
    float m_typeSpeed = 0.015f; // seconds a letter

    BOOST_DESCRIBE_CLASS(TextWriter, (Component), (FinishMessage, ClearMessage), (),
                         (m_textComp, m_sound, m_message, m_typeSpeed))
};
