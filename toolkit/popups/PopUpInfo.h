#pragma once

#include "engine/ui/Label.h"
#include "toolkit/popups/PopUpBase.h"

// Tells the player something; usually that there is no connection.
class PopUpInfo : public AddressablePopup {
public:
    // An empty text leaves the usual one.
    void Init(const std::string& overrideBodyText)
    {
        if (!overrideBodyText.empty())
            m_bodyText->SetText(overrideBodyText);
    }

private:
    Ref<Label> m_bodyText;

    BOOST_DESCRIBE_CLASS(PopUpInfo, (AddressablePopup), (), (), (m_bodyText))
};
