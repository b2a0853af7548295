/*
 * Answers each rewarded ad request at once with Finished, showing nothing.
 */
#include "boot/AdsAccess.h"

#include "ads/vocabulary/ImpressionData.h"

void AdsAccess::ShowRewardAd(const std::string&, Callback<VideoResult> finished)
{
    finished(VideoResult::Finished);
}
