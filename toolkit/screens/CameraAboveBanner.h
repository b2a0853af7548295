#pragma once

#include "boot/AdsAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/drawing/Camera.h"
#include "engine/window/Display.h"

// Ends a camera's picture where a banner begins, so that the room stands on it, as the screens do.
class CameraAboveBanner : public Component {
public:
    void OnFrame() override // banners come and go, and windows change their size
    {
        const bool hasBanner = QXConfig::Ads().m_enabled && Riredara::Ads && Riredara::Ads->GetBannerAdsEnabled();
        const float covered =
            hasBanner ? Riredara::Ads->GetBannersHeight() / static_cast<float>(Display::Get().size.y) : 0;
        Get<Camera>()->SetViewport({0, covered, 1, 1 - covered});
    }

private:
    BOOST_DESCRIBE_CLASS(CameraAboveBanner, (Component), (), (), ())
};
