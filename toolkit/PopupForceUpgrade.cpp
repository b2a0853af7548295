/*
 * Takes the player to an update: by the in-app update where that is offered and wanted, else by
 * the store link from the settings.
 */
#include "toolkit/PopupForceUpgrade.h"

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
    // May be null. That case is dealt with first, using the link from the local configuration,
    // because the last branch reads the settings.
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    const Callback<>& startInAppUpdate = Riredara::Core->startInAppUpdate;
    if (!settings)
        OpenUrl(QXConfig::Core()->m_nativeShareLink);
    else if (!m_shouldFallbackToCustomForceUpdate && startInAppUpdate)
        startInAppUpdate();
    else
        OpenUrl(settings->links.appstoreAndroidURL);
}
