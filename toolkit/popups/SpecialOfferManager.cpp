/*
 * Finds an offer in the market's catalogue that fits a place in the game, and shows it in a
 * pop-up. The constructor requests the offers' pictures and hands the market a function to call;
 * the destructor takes both back. That function leads through TryShowSpecialOfferAtLocation to
 * FindValidSpecialOfferAtLocation, which puts the offers one by one to IsValid: ownership,
 * location, picture, repeats and triggers, in that order. Counts and times are read afresh at each
 * check and pictures arrive by callback, so the same question may soon get another answer.
 */
#include "toolkit/popups/SpecialOfferManager.h"

#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "platform/Network.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "toolkit/popups/SpecialOfferPopup.h"

#include <algorithm>
#include <cstdlib>

namespace {

void LogOffer(const std::string& text)
{
    Debugger::Log(text, SharedSystems::SPECIAL_OFFER);
}

std::string Text(bool value)
{
    return value ? "True" : "False";
}

// Milliseconds. A clock that was turned back leaves times of the future.
std::int64_t Since(std::int64_t time)
{
    // A time 5000 ms ahead of the clock counts as 5000 ms ago, not as a negative span that would
    // hold a trigger back until the clock caught up.
    return std::abs(Time::EpochMilliseconds() - time);
}

// What must have grown to some value before an offer is shown.
struct TriggerType {
    std::string_view conditionType;
    const char* name;
    const char* value;
    std::int64_t (*now)();
};
// The lambdas capture nothing, which lets them turn into plain function pointers; each reads its
// value when a trigger is checked.
constexpr TriggerType TriggerTypes[] = {
    {"boot_count", "TRIGGER_TYPE_BOOT_COUNT", "BOOT_COUNT", [] { return std::int64_t{BucketUseStats::BootCount()}; }},
    {"session_count", "TRIGGER_TYPE_SESSION_COUNT", "SESSION_COUNT",
     [] { return std::int64_t{BucketUseStats::SessionCount()}; }},
    {"time_since_install", "TRIGGER_TYPE_TIME_SINCE_INSTALL", "INSTALL_TIME diff",
     [] { return Since(BucketUseStats::InstallTime()); }},
    {"time_since_last_offer", "TRIGGER_TYPE_TIME_SINCE_LAST_OFFER", "LAST_OFFER_TIME diff",
     [] { return Since(BucketSpecialOffer::LastOfferTime()); }},
    {"time_since_session_start", "TRIGGER_TYPE_TIME_SINCE_SESSION_START", "SESSION_START_TIME diff",
     [] { return Riredara::Core->useStats->GetTimeSinceSessionStartTime(); }},
    {"interstitials_watched", "TRIGGER_INTERSTITIALS_WATCHED", "INTERSTITIALS_WATCHED",
     [] { return std::int64_t{BucketUseStats::InterstitialsWatched()}; }},
};

// The first one must be known and come true; of the others, those that are known.
bool AreTriggersMet(const std::vector<ProductSpecialOffer::Trigger>& triggers)
{
    for (const auto& [conditionType, value] : triggers) {
        const auto* const type = std::ranges::find(TriggerTypes, conditionType, &TriggerType::conditionType);
        if (type == std::end(TriggerTypes)) {
            // The binding refers to the list's own element, so equal addresses mean the first
            // trigger.
            if (&conditionType == &triggers.front().conditionType)
                return false;
            continue;
        }
        const std::int64_t now = type->now();
        LogOffer(std::string("trigger ") + type->name + " value: " + std::to_string(value) + ", " + type->value + ": "
                 + std::to_string(now));
        if (now < value)
            return false;
    }
    // An empty list skips the loop and gets false: an offer needs at least one trigger to be
    // shown.
    return !triggers.empty();
}

// All three waits must be over, and the first that isn't ends the check, so the later ones aren't
// logged. With cooldownBoots at 3, an offer last shown at boot 10 has waited long enough from boot
// 13 on.
bool HasCooledDown(const ProductSpecialOffer& offer)
{
    const std::string& id = offer.objectID;
    const auto isOver = [](const char* name, const char* stored, std::int64_t least, std::int64_t since) {
        LogOffer(std::string("repeat ") + name + ": " + std::to_string(least) + ", " + stored
                 + " diff: " + std::to_string(since));
        return since >= least;
    };
    return isOver("cooldownTimer", "REPEAT_COOLDOWN_LAST_SHOWN_TIME", offer.cooldownTimer,
                  Since(BucketSpecialOffer::GetRepeatCooldownLastShownTime(id, 0)))
        && isOver("cooldownBoots", "REPEAT_COOLDOWN_BOOTS_AT_LAST_SHOWN", offer.cooldownBoots,
                  BucketUseStats::BootCount() - BucketSpecialOffer::GetRepeatCooldownBootsAtLastShown(id, 0))
        && isOver("cooldownSessions", "REPEAT_COOLDOWN_SESSIONS_AT_LAST_SHOWN", offer.cooldownSessions,
                  BucketUseStats::SessionCount() - BucketSpecialOffer::GetRepeatCooldownSessionsAtLastShown(id, 0));
}

// An offer that may be repeated r times is shown r + 1 times.
bool MayBeRepeated(const ProductSpecialOffer& offer)
{
    const int shown = BucketSpecialOffer::GetRepeatShownCount(offer.objectID, 0);
    LogOffer("repeatCount: " + std::to_string(offer.repeatCount) + ", REPEAT_SHOWN_COUNT: " + std::to_string(shown));
    // -1 means no limit. With repeatCount 2, shown counts of 0, 1 and 2 pass and 3 doesn't. An
    // offer not shown yet has nothing to cool down from.
    if ((offer.repeatCount != -1 && offer.repeatCount < shown) || (shown != 0 && !HasCooledDown(offer)))
        return false;
    LogOffer("FindValidSpecialOfferAtLocation() - repeat checks pass for: " + offer.objectID);
    return true;
}

} // namespace

SpecialOfferManager::SpecialOfferManager(IMarketServer& market)
    : m_market(market)
{
    // The function keeps a pointer to this object, so the destructor has to take it back.
    m_market.ShowSpecialOffer = [this](const std::string& location, bool allowOverOtherPopups) {
        return TryShowSpecialOfferAtLocation(location, allowOverOtherPopups);
    };
    const auto& offers = m_market.GetCatalogue().SpecialOffers();
    LogOffer("SetSpecialOffers() count: " + std::to_string(offers.size()));
    LogOffer("LoadImages()");
    for (const ProductSpecialOffer& offer : offers)
        if (offer.imageURL.empty())
            LogOffer("LoadImages() Empty image url for special offer: " + offer.objectID);
        else
            LoadImage(offer);
}

SpecialOfferManager::~SpecialOfferManager()
{
    // The success function writes to this object's map, so it must not run once the object has
    // gone.
    WebImage::CancelRequest(CancelKey);
    m_market.ShowSpecialOffer = nullptr;
}

void SpecialOfferManager::LoadImage(const ProductSpecialOffer& offer)
{
    const std::string address = "https://" + QXConfig::Core()->m_cloudfrontUrl + "/" + offer.imageURL;
    LogOffer("LoadImage() imageUrl: " + address);
    const std::string& id = offer.objectID;
    // Both functions keep their own copy of the id, though it is a reference here, so they don't
    // depend on the offer living on.
    WebImage::Request(
        address,
        {.success =
             [this, id](const WebImage::ServerImage& image) {
                 LogOffer("AddImageForID() id: " + id);
                 m_specialOfferTextures[id] = image.picture;
             },
         .failed =
             [id](const std::string& reason) { LogOffer("LoadImages() failed for: " + id + ", reason: " + reason); }},
        CancelKey);
}

const ProductSpecialOffer* SpecialOfferManager::FindValidSpecialOfferAtLocation(const std::string& location) const
{
    LogOffer("FindValidSpecialOfferAtLocation() location: " + location);
    const bool hasInternetAccess = Network::IsReachable();
    LogOffer("hasInternetAccess: " + Text(hasInternetAccess));
    if (!hasInternetAccess)
        return nullptr;
    // The catalogue's order is the priority: the first valid offer wins and the rest aren't
    // checked.
    for (const ProductSpecialOffer& offer : m_market.GetCatalogue().SpecialOffers())
        if (IsValid(offer, location)) {
            LogOffer("found specialOffer");
            return &offer;
        }
    return nullptr;
}

bool SpecialOfferManager::IsValid(const ProductSpecialOffer& offer, const std::string& location) const
{
    LogOffer("starting to check specialOffer: " + offer.objectID);
    // Owning either product for good rules the offer out; a code that is empty or not in the
    // catalogue doesn't.
    if (IsOwned(offer.oldProductCode) || IsOwned(offer.productCode))
        return false;
    // An offer that names no location fits everywhere.
    const bool hasLocation = offer.locations.empty() || std::ranges::count(offer.locations, location) > 0;
    LogOffer("hasLocation: " + Text(hasLocation));
    if (!hasLocation)
        return false;
    // An offer with an image address waits until the picture is in the map, so it stays out after
    // a failed download; one without doesn't wait.
    if (!offer.imageURL.empty() && !m_specialOfferTextures.contains(offer.objectID)) {
        LogOffer("do not have image: " + offer.imageURL);
        return false;
    }
    // Repeats come first: an offer that has used them up doesn't get its triggers looked at.
    return MayBeRepeated(offer) && AreTriggersMet(offer.triggers);
}

// For good: what can be used up is offered again.
bool SpecialOfferManager::IsOwned(const std::string& productCode) const
{
    const Product* const product =
        productCode.empty() ? nullptr : m_market.GetCatalogue().GetProductWithCode(productCode);
    if (!product)
        return false;
    const bool isOwned = m_market.HasPurchasedProduct(*product);
    LogOffer("purchasedProduct: " + Text(isOwned) + " productCode: " + productCode
             + ". Is Consumable: " + Text(product->consumable));
    return isOwned && !product->consumable;
}

bool SpecialOfferManager::CanShowSpecialOfferAtLocation(const std::string& location) const
{
    // Says no while a pop-up is open, even where TryShowSpecialOfferAtLocation could show one with
    // allowOverOtherPopups.
    return !PopUpBase::IsTherePopupActive() && FindValidSpecialOfferAtLocation(location);
}

bool SpecialOfferManager::TryShowSpecialOfferAtLocation(const std::string& location, bool allowOverOtherPopups)
{
    if (PopUpBase::IsTherePopupActive() && !allowOverOtherPopups)
        return false;
    const ProductSpecialOffer* const offer = FindValidSpecialOfferAtLocation(location);
    // Null both when no offer is valid and when the pop-up couldn't be made; the caller gets false
    // either way.
    auto* const popUp = offer ? PopUpBase::ShowPopup<SpecialOfferPopup>(PrefabTypes::SpecialOfferPopup) : nullptr;
    if (!popUp)
        return false;
    // No entry is normal for an offer without an image address, and the pop-up then gets null.
    const auto picture = m_specialOfferTextures.find(offer->objectID);
    popUp->Init(*offer, picture == m_specialOfferTextures.end() ? nullptr : picture->second);
    return true;
}
