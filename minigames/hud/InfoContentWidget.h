/*
 * Holds a picture and its words, and plays their entrance only when asked, so that an owner can
 * fill several and reveal them in turn.
 */
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "toolkit/widgets/AnimatorHelper.h"

// One picture of how a class is played, with its words.
class InfoContentWidget : public Component {
public:
    // Takes the words as they are to be read; the caller has translated them.
    void SetValue(const std::string& sprite, const std::string& text)
    {
        m_image->SetPicture(sprite);
        m_text->SetText(text);
    }
    void Animate(Callback<> onFinished = {}) { m_animator->Play("Anim-Swipe", std::move(onFinished)); }

private:
    Ref<Image> m_image;
    Ref<Label> m_text;
    Ref<AnimatorHelper> m_animator;

    BOOST_DESCRIBE_CLASS(InfoContentWidget, (Component), (), (), (m_image, m_text, m_animator))
};
