#pragma once

#include "boot/IQXAdditionalSystem.h"
#include "boot/WebImage.h"

#include <map>
#include <memory>
#include <string>

class IMarketServer;
struct ProductSpecialOffer;

// Finds the special offer that the player should see at some place of the game, if any, and shows it. Everything about
// an offer stands in the catalogue; here is remembered when it was last seen.
class SpecialOfferManager : public IQXAdditionalSystem {
public:
    static constexpr const char* CancelKey = "SpecialOfferManager"; // of the pictures

    // The market asks it from then on. Begins to load the offers' pictures; until its own is there, none is shown.
    explicit SpecialOfferManager(IMarketServer& market);
    ~SpecialOfferManager() override;
    SpecialOfferManager(const SpecialOfferManager&) = delete;
    SpecialOfferManager& operator=(const SpecialOfferManager&) = delete;

    // The first of the catalogue for which everything is right, or null.
    const ProductSpecialOffer* FindValidSpecialOfferAtLocation(const std::string& location) const;
    bool CanShowSpecialOfferAtLocation(const std::string& location) const;
    bool TryShowSpecialOfferAtLocation(const std::string& location, bool allowOverOtherPopups);

private:
    void LoadImage(const ProductSpecialOffer& offer);
    bool IsValid(const ProductSpecialOffer& offer, const std::string& location) const;
    bool IsOwned(const std::string& productCode) const;

    IMarketServer& m_market;
    std::map<std::string, std::shared_ptr<const Picture>> m_specialOfferTextures; // by the offer's id
};
