/*
 * Offers a seasonal cosmetic, for the teacher or for the students, in return for a film. ShowIfDue
 * decides whether to offer one and for whom, and Config dresses the popup accordingly. A claim
 * starts the film, whose success unlocks the reward and turns the popup to its claimed look.
 * Separate flags for the film, the claim and the closing keep repeated presses and late callbacks
 * from doing their work twice.
 */
#include "screens/home/ChristmasCosmeticRewardPopUp.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/GameDocuments.h"
#include "game/records/SelectedCharacter.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "screens/home/HomeScreen.h"
#include "settings/SettingsDocument.h"
#include "toolkit/screens/ScreenManager.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>
#include <utility>

namespace {

constexpr const char* TemplatePath = "Prefabs/Popups/PopUpChristmasTeacherReward";
constexpr const char* TeacherReward = LectovaCosmeticManager::CHRISTMAS_TEACHER_CLIENT_ID;
constexpr const char* StudentReward = LectovaCosmeticManager::CHRISTMAS_STUDENT_CLIENT_ID;

bool IsSeason(const PostTilbaGameSettings::ChristmasCosmeticPopUpSettings& tuning)
{
    const auto season = tuning.TryGetUtcRange();
    const std::int64_t now = Time::EpochMilliseconds();
    // Without a range there is no season; its first and last millisecond both belong to it.
    return season && now >= season->start && now <= season->end;
}

} // namespace

void ChristmasCosmeticRewardPopUp::ShowIfDue()
{
    const bool hasTeachers = LectovaCosmeticManager::Instance()->HasUnlockedCosmetic(TeacherReward);
    const bool hasStudents = std::ranges::count(BucketGameplay::UnlockedShopCosmetics(), StudentReward) > 0;
    const auto settings = SettingsDocument<PostTilbaGameSettings>();
    const auto& tuning = settings->christmasCosmeticPopUpSettings;
    // A boot count other than 0 means that an earlier call got past this line, so the question is
    // settled once for a run of the game. Calls turned back here because of the season or the
    // owned rewards leave the count alone, and a later one may still pass.
    if ((hasTeachers && hasStudents) || !IsSeason(tuning) || s_bootCount != 0)
        return;
    s_bootCount = BucketGameplay::NumberOfGameBoots();
    // With a setting of 3, boots 3, 6 and 9 qualify. Zero or less switches the popup off, and is
    // tested first because a remainder by zero is undefined.
    if (tuning.showPopUpEveryXBoots <= 0 || s_bootCount % tuning.showPopUpEveryXBoots != 0)
        return;

    const bool wasTeachers = BucketGameplay::GetLastShownChristmasCosmeticPopup(NameOf(CosmeticCategory::TEACHER))
        == NameOf(CosmeticCategory::TEACHER);
    // Whoever owns one reward is offered the other; owning both was turned back above. With
    // neither, they take turns: the students follow the teacher, and any other stored name leads
    // to the teacher.
    const bool isForStudents = hasTeachers || (!hasStudents && wasTeachers);
    const CosmeticCategory category = isForStudents ? CosmeticCategory::STUDENT : CosmeticCategory::TEACHER;
    // Stored before the popup opens, so the turn is used up even if none comes.
    BucketGameplay::SetLastShownChristmasCosmeticPopup(NameOf(category));
    if (auto* const popUp = ShowPopup<ChristmasCosmeticRewardPopUp>(TemplatePath, {}, false))
        popUp->Config(category);
}

void ChristmasCosmeticRewardPopUp::OnCreated()
{
    GameplayEvents::RestartedGame += {Owner(), &SceneObject::Destroy}; // another player may have come home
}

void ChristmasCosmeticRewardPopUp::Config(CosmeticCategory category)
{
    Riredara::Audio->PlayOneShotSFX(Sounds().christmasRewardPopup);
    m_category = category;
    m_claimButton->SetActive(true);
    // Hidden until RewardClaimed swaps the two buttons.
    m_closeButton->SetActive(false);
    const auto& picture = IsForStudents() ? m_christmasStudentRewardSprite
        : SelectedCharacter::IsMale()     ? m_christmasMaleTeacherRewardSprite
                                          : m_christmasFemaleTeacherRewardSprite;
    m_mainImage->SetPicture(picture.Path());
    UpdateDescription();
}

void ChristmasCosmeticRewardPopUp::UpdateDescription()
{
    // The ties hold references, so no key is copied. Config comes here before the claim and
    // RewardClaimed after setting its flag, which picks the key and the colour.
    const auto& [before, after] = IsForStudents()
        ? std::tie(m_studentDescriptionBeforePurchaseKey, m_studentDescriptionAfterPurchaseKey)
        : std::tie(m_teacherDescriptionBeforePurchaseKey, m_teacherDescriptionAfterPurchaseKey);
    m_description->SetText(Tovalo::GetLocalisedText(m_hasClaimedReward ? after : before));
    m_description->SetTint(m_hasClaimedReward ? m_descriptionClaimedColour : m_descriptionDefaultColour);
}

void ChristmasCosmeticRewardPopUp::OnClaimRVPressed()
{
    // Testing and setting the flag in one step keeps a second press from starting a second film. A
    // closing popup fails the first test and leaves the flag untouched.
    if (!m_isPopUpClosing && !std::exchange(m_awaitsFilm, true))
        Tovalo::ShowRewardAd(AdLocations::Reward::XMAS_COSMETIC, {this, &ChristmasCosmeticRewardPopUp::RewardClaimed},
                             {this, &ChristmasCosmeticRewardPopUp::OfferAgain});
}

// However late the film tells that it is over, and however often.
void ChristmasCosmeticRewardPopUp::RewardClaimed()
{
    if (std::exchange(m_hasClaimedReward, true))
        return;
    // Before the check for a closed popup, because the reward is earned even when there is nothing
    // left here to show it.
    LectovaCosmeticManager::Instance()->UnlockCosmeticWithClientID(
        m_category, IsForStudents() ? StudentReward : TeacherReward, true);
    // On any other screen the cast gives null, and no buttons are refreshed.
    if (auto* const home = dynamic_cast<HomeScreen*>(ScreenManager::Instance()->GetCurrentScreen()))
        home->ReconfigShopButtons();
    if (!IsActive() || m_isPopUpClosing) // news of another device may have closed it during the film
        return;
    Presence::Of(*m_claimButton).Hide();
    Presence::Of(*m_closeButton).Show();
    if (m_celebration)
        m_celebration->SetActive(true);
    constexpr float SecondsToBrighten = 0.3f; // so that one sees who wears it
    Tween::Alpha(m_shade.Get(), 0, SecondsToBrighten);
    UpdateDescription();
    GameplayEvents::TeacherReact.Raise(1);
}

void ChristmasCosmeticRewardPopUp::StartClosing(const char* method)
{
    // The first call decides the method that is reported; later ones neither close nor raise the
    // event again.
    if (std::exchange(m_isPopUpClosing, true))
        return;
    Close(true);
    GameplayEvents::OnChristmasPopupClosed.Raise(NameOf(m_category), method, m_hasClaimedReward);
}
