/*
 * Chooses what the upgrade button does: start the in-app update if settings exist, no fallback is
 * asked for and the core has one to start, else open a link.
 */
#include "toolkit/popups/PopupForceUpgrade.h"

#include "boot/AdsAccess.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/window/OpenUrl.h"
#include "settings/FirebaseCoreSettingsManager.h"

void PopupForceUpgrade::OnCreated()
{
    if (Riredara::Ads)
        Riredara::Ads->SetBannerAdsEnabled(IsEnabled());
}

void PopupForceUpgrade::OnUpgradePressed()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    const Callback<>& startInAppUpdate = Riredara::Core->startInAppUpdate;
    if (settings && !m_shouldFallbackToCustomForceUpdate && startInAppUpdate) {
        startInAppUpdate();
        return;
    }
    // Without settings the configuration's share link stands in; if the chosen link is empty, one
    // is built from the package name.
    const std::string link = settings ? settings->links.appstoreAndroidURL : QXConfig::Core()->m_nativeShareLink;
    OpenUrl(link.empty() ? "market://details?id=" + QXConfig::Build().m_packageNameAndroid : link);
}
