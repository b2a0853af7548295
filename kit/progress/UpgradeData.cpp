/*
 * Turns a level into a price, a value and their texts for one upgrade. Price and value each come
 * from a manual table if there is one, else from an exponential, quadratic or linear formula; the
 * texts put those results into localised patterns. Take swaps in other settings, and IsAtLevelCap
 * tells when no further level is to be had.
 */
#include "kit/progress/UpgradeData.h"

#include "toolkit/MathHelper.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <cmath>

namespace {

std::string Write(double number, const std::string& numberFormat, const std::string& format)
{
    return Tovalo::GetLocalisedText(format, {MoneyHelper::Format(number, Tovalo::GetLocalisedText(numberFormat))});
}

std::size_t EntryOf(const std::vector<float>& entries, int level)
{
    // The table must not be empty, or size() - 1 would wrap. With three entries, level 7 gives 2
    // and level -1 gives 0.
    return std::min(static_cast<std::size_t>(std::max(level, 0)), entries.size() - 1);
}

} // namespace

void UpgradeData::Take(const UpgradeSettings& settings)
{
    // A cost, value or cap absent from the settings falls to its default, not to the former one,
    // and the manual tables are emptied.
    m_cost = {settings.cost.value_or(UpgradeSettings::Cost())};
    m_value = {settings.value.value_or(UpgradeSettings::Value())};
    m_levelCap = settings.levelCapSettings.value_or(UpgradeLevelCap());
    m_decayData = settings.decaySettings;
    m_freeUpgradeAfterUpgrading = settings.freeUpgradeAfterUpgrading;
    m_order = settings.order;
}

std::string UpgradeData::GetName() const
{
    return Tovalo::GetLocalisedText(m_name);
}

std::int64_t UpgradeData::GetCost(int level) const
{
    const auto first = static_cast<float>(m_cost.initialValue), steps = static_cast<float>(level);
    if (!m_cost.manualEntry.empty())
        return MathHelper::ToLong(m_cost.manualEntry[EntryOf(m_cost.manualEntry, level)]);
    if (m_cost.exponential)
        return MathHelper::ToLong(first * std::pow(m_cost.increaseValue, steps));
    if (m_cost.quadratic)
        return MathHelper::ToLong(first + steps * steps * m_cost.increaseValue);
    // The step is rounded to a whole number first: from 100 with a step of 10.4, level 3 costs
    // 130.
    return MathHelper::ToLong(static_cast<long double>(m_cost.initialValue)
                              + static_cast<long double>(level) * std::nearbyint(m_cost.increaseValue));
}

std::string UpgradeData::GetFormattedCost(int level) const
{
    return Write(static_cast<double>(GetCost(level)), m_costNumberFormat, m_costFormat);
}

float UpgradeData::GetValue(int level, bool capped) const
{
    if (capped && m_levelCap.isCapped && m_levelCap.cappedInternal)
        level = std::min(level, m_levelCap.maxLevel);
    auto steps = static_cast<float>(level);
    float value = m_value.initialValue;
    if (!m_value.manualEntry.empty()) {
        const std::size_t entry = EntryOf(m_value.manualEntry, level);
        value = m_value.manualEntry[entry];
        // The decay below follows the entry used, so it stops growing at the end of the table.
        steps = static_cast<float>(entry);
    } else if (m_value.exponential) {
        value *= std::pow(m_value.increaseValue, steps);
    } else {
        value += m_value.increaseValue * (m_value.quadratic ? steps * steps : steps);
    }
    // Linear, from 10 with an increase of 2 and a decay of 0.5, level 3 gives 16 - 1.5 = 14.5.
    value -= m_value.decay * steps;
    return m_value.maxValue > 0 ? std::min(value, m_value.maxValue) : value;
}

std::string UpgradeData::GetFormattedValue(int level) const
{
    return Write(GetValue(level, false), m_valueNumberFormat, m_valueFormat);
}

bool UpgradeData::IsAtLevelCap(int level) const
{
    // With cappedInternal this stays false: the level may go on rising, and GetValue, when asked
    // for the capped value, stops at maxLevel instead.
    return m_levelCap.isCapped && !m_levelCap.cappedInternal && level >= m_levelCap.maxLevel;
}

UpgradeData UpgradeData::Nothing()
{
    UpgradeData nothing;
    nothing.m_levelCap.isCapped = true;
    return nothing;
}
