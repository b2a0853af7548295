/*
 * Answers at once without a video: Failed if ads are enabled, otherwise Finished.
 */
#include "boot/AdsAccess.h"

#include "boot/QXConfig.h"

void AdsAccess::ShowRewardAd(const std::string&, Callback<VideoResult> finished)
{
    finished(QXConfig::Ads().m_enabled ? VideoResult::Failed : VideoResult::Finished);
}
