/*
 * Fits the home screen to a layout with or without the toolbar. Both play buttons are off from
 * creation until the start reads the setting, makes room for the toolbar if needed and enables the
 * button of that layout. With a toolbar, each late frame then moves the page sideways along with
 * the home tab.
 */
#include "screens/home/HomeScreenUIHandler.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "screens/toolbar/TabToolbar.h"
#include "toolkit/Tovalo.h"

void HomeScreenUIHandler::OnCreated()
{
    m_oldPlayButton.Disable(true);
    m_newPlayButton.Disable(true);
}

void HomeScreenUIHandler::OnStarted()
{
    const bool useToolbar = GameManager::Exist() && GameManager::Instance()->GameSetting().GeneralSettings.useToolbar;
    m_tabToolbar->SetActive(useToolbar);
    if (useToolbar) {
        const float height = Rect::Of(m_tabToolbar.Get())->Size().y;
        // For a page centred at 0, a height of 1920 and a toolbar of 200 give 1720 and a shift of
        // 100: one edge stays at 960, the other goes from -960 to -760.
        m_page->SetHeight(m_page->Size().y - height);
        m_page->SetPosition({0, height / 2});
    }
    if (m_descriptiveText && useToolbar)
        m_descriptiveText->HideText();
    (useToolbar ? m_newPlayButton : m_oldPlayButton)
        .Enable(Tovalo::GetLocalisedText("StartScreen.TapToStart"), {m_homeScreen.Get(), &HomeScreen::StartGame});
}

// What belongs to home is pushed aside with its tab; but not that to which the player is led, for nothing else can be
// pressed then.
void HomeScreenUIHandler::OnLateFrame()
{
    if (!m_tabToolbar->IsActiveSelf())
        return;
    if (m_homeScreen->IsBeingLedToShop() || m_homeScreen->IsBeingForcedToUnlockMiniGame())
        ComeHome();
    m_page->SetPosition(
        {Rect::Of(m_homeTab->Owner()->Parent())->Position().x + m_homeTab->Position().x, m_page->Position().y});
}

void HomeScreenUIHandler::ComeHome()
{
    const TabToolbar& tabs = *m_tabToolbar->GetInChildren<TabToolbar>();
    // Asked again each frame while the player is led, so a tab already selected isn't pressed
    // anew.
    if (tabs.SelectedTabIndex() != 0)
        tabs.GetTab(0)->PressButton();
}

void HomeScreenUIHandler::PlayButton::Enable(const std::string& text, const Callback<>& onPressed)
{
    m_text->SetText(text);
    m_button->OnClicked += [sound = m_audio] { Riredara::Audio->PlayOneShotSFX(sound); };
    m_button->OnClicked += onPressed;
    ToggleInteractiblity(true, true, {});
}

void HomeScreenUIHandler::PlayButton::ToggleInteractiblity(bool enable, bool force, const std::string& anim)
{
    m_button->SetInteractable(enable);
    const Callback<> finish = [parent = m_parent, enable] { parent->SetActive(enable); };
    // Without an animation that plays, the parent is switched here, so it always follows the
    // button.
    if (force || !m_anim || !m_anim->Play(anim, finish))
        finish();
}
