#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Event.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Things that the player collects, by name, besides his money: stars, keys, wood. They are kept from run to run.
class ResourcesManager : public MonoSingleton<ResourcesManager> {
public:
    static inline Event<const std::string&, std::int64_t> ResourceValueChanged; // which, and how many there are now

    void RegisterResource(const std::string& id); // before anything else

    bool IsRegistered(const std::string& id) const { return m_resourcesValues.contains(id); }

    std::int64_t GetResource(const std::string& id) const;
    bool CanAfford(const std::string& id, std::int64_t cost) const { return GetResource(id) >= cost; }
    void Add(const std::string& id, std::int64_t amount);
    void OverrideValue(const std::string& id, std::int64_t newValue);
    bool Purchase(const std::string& id, std::int64_t cost); // whether there was enough

private:
    bool IsKnown(const std::string& id) const; // complains if not

    std::map<std::string, std::int64_t> m_resourcesValues;

    BOOST_DESCRIBE_CLASS(ResourcesManager, (MonoSingleton), (), (), ())
};
