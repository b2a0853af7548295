/*
 * Turns the display's safe area and the banners' height into anchors, which are fractions of the
 * screen. The fitting is done at the start, and again at each change of the banners if both banner
 * settings are on.
 */
#include "toolkit/screens/ScreenSafeAreaScaler.h"

#include "ads/vocabulary/AdEvents.h"
#include "boot/AdsAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/window/Display.h"

#include <glm/vector_relational.hpp>

void ScreenSafeAreaScaler::OnCreated()
{
    if (m_adjustBottomToBanners && m_adjustToBannersDynamically)
        AdEvents::OnBannersStatusChangedEvent += {this, &ScreenSafeAreaScaler::Fit};
}

bool ScreenSafeAreaScaler::HasBanner() const
{
    // Without the dynamic setting, room is kept while ads are enabled, even if no banner is up.
    return m_adjustBottomToBanners && QXConfig::Ads().m_enabled && Riredara::Ads
        && (!m_adjustToBannersDynamically || Riredara::Ads->GetBannerAdsEnabled());
}

void ScreenSafeAreaScaler::Fit()
{
    const Display& display = Display::Get();
    const glm::vec2 screen = display.size;
    Rect* const rect = Fitted();
    // A screen without width or height would mean a division by zero below.
    if (!rect || glm::any(glm::lessThanEqual(screen, glm::vec2(0))))
        return;
    glm::vec2 min = display.safePosition;
    glm::vec2 max = min + glm::vec2(display.safeSize);
    if (!m_useLeftSafeArea)
        min.x = 0;
    if (!m_useBottomSafeArea)
        min.y = 0;
    if (!m_useRightSafeArea)
        max.x = screen.x;
    if (!m_useTopSafeArea)
        max.y = screen.y;
    // On a screen 1000 high, a safe bottom of 50 and banners of 100 give 150, an anchor of 0.15.
    if (HasBanner())
        min.y += Riredara::Ads->GetBannersHeight();
    rect->SetAnchors(min / screen, max / screen);
}
