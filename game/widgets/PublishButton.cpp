/*
 * Shows a button to the publisher's link with a banner picture fetched from the web. OnStarted
 * reads the current settings: without a link it switches the object off, without a banner path it
 * keeps the picture it has, otherwise it requests the banner. The answer comes later through the
 * callbacks, and OnDestroyed cancels by the same key.
 */
#include "game/widgets/PublishButton.h"

#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "boot/WebImage.h"
#include "settings/FirebaseCoreSettingsManager.h"

namespace {

constexpr const char* CancelKey = "PublishingBanner";

void Tell(const std::string& text)
{
    Debugger::Log("LoadImage() " + text, SharedSystems::CROSS_PROMOTION);
}
void TellFailure(const std::string& reason)
{
    Tell("failed for: publishing banner ad, reason: " + reason);
}

} // namespace

void PublishButton::OnStarted()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings || settings->links.publishingLink.empty()) {
        Owner()->SetActive(false);
        return;
    }
    if (settings->links.publishingBannerURI.empty())
        return;
    // The scheme and the slash are added here, so the settings must hold neither.
    const std::string address =
        "https://" + QXConfig::Core()->m_cloudfrontUrl + "/" + settings->links.publishingBannerURI;
    Tell("imageUrl: " + address);
    WebImage::Request(address,
                      {.success =
                           [banner = m_banner](const WebImage::ServerImage& image) {
                               // The lambda holds the Ref and not the button, and tests it because
                               // the image may be gone when the picture arrives.
                               if (banner)
                                   banner->SetPicture(image.picture);
                           },
                       .failed = &TellFailure},
                      CancelKey);
}

void PublishButton::OnDestroyed()
{
    WebImage::CancelRequest(CancelKey);
}
