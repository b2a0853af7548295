#pragma once

#include "ads/AdsSettings.h"
#include "engine/scene/SceneObject.h"

// The word "Ad" beside the buttons that begin a rewarded video. The publisher may do without it.
class AndroidAdIcon : public Component {
public:
    void OnCreated() override
    {
        const auto settings = CurrentAdsSettings();
        Owner()->SetActive(!settings || settings->rewardAds.enableRVAdText);
    }

private:
    BOOST_DESCRIBE_CLASS(AndroidAdIcon, (Component), (), (), ())
};
