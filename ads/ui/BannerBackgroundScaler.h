#pragma once

#include "boot/AdsAccess.h"
#include "boot/Riredara.h"
#include "engine/ui/Canvas.h"

// Makes what lies behind a banner as high as that.
class BannerBackgroundScaler : public Component {
public:
    void OnStarted() override
    {
        Rect::Need(*Owner()).SetHeight(Riredara::Ads->GetBannersHeight() / Canvas::ScreenScale());
    }

private:
    BOOST_DESCRIBE_CLASS(BannerBackgroundScaler, (Component), (), (), ())
};
