/*
 * Gives the ad systems the revenue and the JSON text of an ad of the mediation service.
 */
#pragma once

#include "ads/vocabulary/ImpressionDataWrapperBase.h"
#include "platform/MediationService.h"

// Follows an ad of the mediation service.
class MAXImpressionDataWrapper : public ImpressionDataWrapperBase<MediationService::AdInfo> {
public:
    explicit MAXImpressionDataWrapper(const MediationService& service)
        : ImpressionDataWrapperBase("MAX")
        , m_service(service)
    {
    }

    std::optional<double> GetRevenue() const override
    {
        // No ad gives an empty optional, which orders below even a revenue of 0.
        return GetImpressionData() ? std::optional(GetImpressionData()->revenue) : std::nullopt;
    }
    std::string GetJsonRepresentation() const override;

private:
    // Only referred to, so the service has to outlive this.
    const MediationService& m_service;
};
