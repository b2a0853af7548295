/*
 * Holds amounts by id and stores every change under a prefixed key. RegisterResource loads the
 * stored amount and must come first; Add and Purchase then change it through OverrideValue.
 */
#include "kit/progress/ResourcesManager.h"

#include "kit/progress/StoredSettingsExtension.h"
#include "toolkit/MathHelper.h"

namespace {

constexpr const char* PREFS_RESOURCE = "Resource_";

} // namespace

bool ResourcesManager::IsKnown(const std::string& id) const
{
    const bool isKnown = m_resourcesValues.contains(id);
    if (!isKnown)
        Debugger::Error("there is no resource \"" + id + "\"");
    return isKnown;
}

void ResourcesManager::RegisterResource(const std::string& id)
{
    if (m_resourcesValues.contains(id))
        return Debugger::Error("there is a resource \"" + id + "\" already");
    // An id with nothing stored begins at 0.
    const std::int64_t value = StoredSettingsExtension::GetLong(PREFS_RESOURCE + id, 0);
    m_resourcesValues[id] = value;
    ResourceValueChanged.Raise(id, value);
}

std::int64_t ResourcesManager::GetResource(const std::string& id) const
{
    return IsKnown(id) ? m_resourcesValues.at(id) : 0;
}

void ResourcesManager::OverrideValue(const std::string& id, std::int64_t newValue)
{
    if (!IsKnown(id))
        return;
    m_resourcesValues[id] = newValue;
    StoredSettingsExtension::SetLong(PREFS_RESOURCE + id, newValue);
    StoredSettings::Get().Flush();
    // Raised last, so that a listener who asks for the amount gets the new one.
    ResourceValueChanged.Raise(id, newValue);
}

void ResourcesManager::Add(const std::string& id, std::int64_t amount)
{
    // The sum is made in long double because adding two 64-bit integers could overflow.
    if (IsKnown(id))
        OverrideValue(id, MathHelper::ToLong(static_cast<long double>(GetResource(id)) + amount));
}

bool ResourcesManager::Purchase(const std::string& id, std::int64_t cost)
{
    // A negative cost would raise the amount, so it is refused. A cost equal to the amount is
    // allowed and leaves 0.
    if (!IsKnown(id) || cost < 0 || !CanAfford(id, cost))
        return false;
    OverrideValue(id, GetResource(id) - cost);
    return true;
}
