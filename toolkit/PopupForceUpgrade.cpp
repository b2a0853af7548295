#include "toolkit/PopupForceUpgrade.h"

#include "boot/AdsAccess.h"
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
    const auto settings = Riredara::GameSettings ? Riredara::GameSettings->GetGameSettings() : nullptr;
    OpenUrl(settings ? settings->links.appstoreAndroidURL : QXConfig::Core()->m_nativeShareLink);
}
