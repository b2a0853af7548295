#pragma once

#include <string>

class BackEndServices;
struct CoreMediatorImpressionData;

// Tells app analytics what each ad has earned, and of every fifth that the player has watched.
class FirebaseRevenueImpression {
public:
    explicit FirebaseRevenueImpression(BackEndServices& services);
    ~FirebaseRevenueImpression();
    FirebaseRevenueImpression(const FirebaseRevenueImpression&) = delete;
    FirebaseRevenueImpression& operator=(const FirebaseRevenueImpression&) = delete;

private:
    void TakeRevenue(const CoreMediatorImpressionData& impression);
    void CountAd(const std::string& location);

    BackEndServices& m_services;
};
