/*
 * A pop-up for a single offer: whoever opens it passes offer and picture to Init, and the button's
 * press starts the purchase.
 */
#pragma once

#include "economy/IMarketServer.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "toolkit/popups/PopUpBase.h"

// Shows one offer, and buys it if the player wants.
class SpecialOfferPopup : public AddressablePopup {
public:
    static constexpr const char* PREFAB_NAME = "Prefabs/Popups/SpecialOfferPopup";

    // Keeps the offer by address, so it must outlive the pop-up; the picture is shared and may be
    // null.
    void Init(const ProductSpecialOffer& offer, std::shared_ptr<const Picture> picture);
    void OnCTAPressed();

private:
    void RecordShowing() const;
    void ProductPurchased(const Product* product, PurchaseResult result);

    Ref<Label> m_titleText;
    Ref<Label> m_subtitleText;
    Ref<Label> m_bodyText;
    Ref<Label> m_offerText; // the old product's price
    Ref<Label> m_offerDescriptorText;
    Ref<Label> m_cbaButtonText;
    Ref<RawImage> m_mainImage;
    const ProductSpecialOffer* m_specialOffer = nullptr; // of the catalogue

    // The offer isn't listed among the described members, since it comes from Init and not from
    // the template.
    BOOST_DESCRIBE_CLASS(SpecialOfferPopup, (AddressablePopup), (OnCTAPressed), (),
                         (m_titleText, m_subtitleText, m_bodyText, m_offerText, m_offerDescriptorText, m_cbaButtonText,
                          m_mainImage))
};
