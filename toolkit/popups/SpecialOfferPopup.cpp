/*
 * Fills the pop-up from an offer of the catalogue, notes in the save data that it was seen, and
 * sells the product behind its button. Init has to run before a press, because the press reads the
 * offer that Init keeps. The market answers later through ProductPurchased, and until a purchase
 * succeeds the pop-up stays open.
 */
#include "toolkit/popups/SpecialOfferPopup.h"

#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "boot/AudioAccess.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"
#include "toolkit/popups/CoreUI.h"

void SpecialOfferPopup::Init(const ProductSpecialOffer& offer, std::shared_ptr<const Picture> picture)
{
    m_specialOffer = &offer;
    // Needs the offer set just above, as it reads the id from there.
    RecordShowing();
    m_titleText->SetText(offer.title);
    m_subtitleText->SetText(offer.subtitle);
    m_bodyText->SetText(offer.body);

    const Catalogue& catalogue = Riredara::TilbaMarket->GetCatalogue();
    const bool hasOldProduct = !offer.oldProductCode.empty();
    // An offer without an old product hides both labels, and the catalogue isn't asked for an
    // empty code.
    m_offerText->Owner()->SetActive(hasOldProduct);
    m_offerDescriptorText->Owner()->SetActive(hasOldProduct);
    if (const Product* const old = hasOldProduct ? catalogue.GetProductWithCode(offer.oldProductCode) : nullptr) {
        m_offerText->SetText(old->localizedPrice);
        m_offerDescriptorText->SetText(offer.previousPricingDescriptor);
    }
    // A descriptor "Now" and a price "4.99" give "Now 4.99". For a code the catalogue doesn't
    // know, the label keeps its text.
    if (const Product* const product = catalogue.GetProductWithCode(offer.productCode))
        m_cbaButtonText->SetText(offer.currentPricingDescriptor + " " + product->localizedPrice);
    // Without a picture the image stays as the template has it.
    if (picture)
        m_mainImage->SetPicture(std::move(picture));
}

// One reading of the clock serves both times, so the general one and the offer's own agree. Boots
// and sessions are stored as the counts reached at this showing, so a later distance is the
// current count less the stored one.
void SpecialOfferPopup::RecordShowing() const
{
    const std::string& id = m_specialOffer->objectID;
    const std::int64_t now = Time::EpochMilliseconds();
    BucketSpecialOffer::SetLastOfferTime(now);
    BucketSpecialOffer::IncrementAndSetRepeatShownCount(id, 1);
    BucketSpecialOffer::SetRepeatCooldownLastShownTime(id, now);
    BucketSpecialOffer::SetRepeatCooldownBootsAtLastShown(id, BucketUseStats::BootCount());
    BucketSpecialOffer::SetRepeatCooldownSessionsAtLastShown(id, BucketUseStats::SessionCount());
}

void SpecialOfferPopup::OnCTAPressed()
{
    if (Riredara::Audio)
        Riredara::Audio->PlaySFX(Sounds().ButtonNegative);
    if (PlayerPopupSchema* const schema = GetSchema())
        schema->SetCloseType("Purchase");
    // Offline, no purchase is begun; the player gets the information pop-up instead.
    if (!Network::IsReachable())
        return Riredara::Core->ui->ShowInfoPopUp();
    Riredara::TilbaMarket->BuyProduct(
        Riredara::TilbaMarket->GetCatalogue().GetProductWithCode(m_specialOffer->productCode),
        {this, &SpecialOfferPopup::ProductPurchased});
}

void SpecialOfferPopup::ProductPurchased(const Product*, PurchaseResult result)
{
    if (result == PurchaseResult::SUCCESS)
        Close(false);
}
