#pragma once

#include "boot/QXConfig.h"
#include "engine/scene/SceneObject.h"

// What stands where banners will be, in a program that has none. With ads it makes room for theirs.
class MAXBannerBackgroundCtrl : public Component {
public:
    void OnEnabled() override
    {
        if (QXConfig::Ads().m_enabled)
            Owner()->SetActive(false);
    }

private:
    BOOST_DESCRIBE_CLASS(MAXBannerBackgroundCtrl, (Component), (), (), ())
};
