#pragma once

#include "ads/providers/AdsProviderBase.h"

#include <memory>
#include <vector>

// Knows all providers that the program has, in a fixed order, and finds those that the settings name.
class AdsProviderChecker {
public:
    using Providers = std::vector<std::unique_ptr<AdsProviderBase>>;

    explicit AdsProviderChecker(Providers projectProviders)
        : m_projectProviders(std::move(projectProviders))
    {
    }

    const Providers& GetAllProjectProviders() const { return m_projectProviders; }
    // In the order of the names; a name that nobody has is skipped.
    std::vector<AdsProviderBase*> GetAvailableProviders(const std::vector<std::string>& waterfallProviders) const
    {
        std::vector<AdsProviderBase*> available;
        for (const std::string& name : waterfallProviders)
            for (const auto& provider : m_projectProviders)
                if (provider->GetProviderName() == name)
                    available.push_back(provider.get());
        return available;
    }

private:
    const Providers m_projectProviders;
};
