/*
 * Sets the wages of the lessons on offer and pays for finished classes. SetValue derives bands of
 * wages from the player's level, AssignValues ties them to lessons, and the choice of a lesson
 * stores its band in the saved buckets. GetWage reads only those buckets, so the bands on offer
 * can be cleared without changing today's pay.
 */
#include "game/day/WageManager.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/core/Random.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "progress/ProgressManager.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

int PartOf(float share, int amount)
{
    return static_cast<int>(std::floor(share * static_cast<float>(amount)));
}

} // namespace

void WageManager::Init()
{
    GameplayEvents::ClassroomSelected += {this, &WageManager::KeepBandOf};
    GameplayEvents::RestartedGame += {this, &WageManager::ClearWages};
}

void WageManager::OnStarted()
{
    SetValue();
}

int WageManager::GetCheapest() const
{
    return m_standardAmountPaid + PartOf(m_levelMultiplier, Riredara::GameCore->progress->CurrentLevel());
}

void WageManager::SetValue()
{
    m_catagoryValues.clear();
    int lowest = GetCheapest();
    for (int i = 0; i <= CLASSROOMS; ++i) {
        // Each dearer band goes in at the front, so the best ends up first. With the default
        // settings and level 0 the bands are 50 to 60, 75 to 90 and 112 to 134, as fractions are
        // dropped.
        m_catagoryValues.insert(m_catagoryValues.begin(), {{lowest, lowest + PartOf(m_rangePercent, lowest)}});
        lowest += PartOf(m_classValueIncrease, lowest);
    }
    m_catagoryValues.front().highest = true;
}

void WageManager::AssignValues(const std::vector<QuestionCategory>& order)
{
    // While wages are assigned the bands stay as they are; once cleared, they are worked out again
    // for the level reached by then.
    if (m_values.empty())
        SetValue();
    // Lessons beyond the last band share that one, the cheapest.
    for (std::size_t i = 0; i < order.size(); ++i)
        m_values[order[i]] = m_catagoryValues[std::min(i, m_catagoryValues.size() - 1)];
}

WageManager::CatagoryValue WageManager::GetAssignValues(QuestionCategory category) const
{
    const auto assigned = m_values.find(category);
    if (assigned != m_values.end())
        return assigned->second;
    return m_catagoryValues.empty() ? CatagoryValue{} : m_catagoryValues.back();
}

void WageManager::ClearWages()
{
    m_values.clear();
}

void WageManager::KeepBandOf(QuestionCategory category)
{
    if (m_values.empty() && BucketGameplay::MaxWagePerMiniGame() > 0)
        return; // nothing is on offer: the day that was chosen in an earlier run goes on
    glm::ivec2 band = GetAssignValues(category).value;
    // A lesson that isn't on offer would get the cheapest band, so it takes a random one of those
    // on offer instead.
    if (!m_values.empty() && !m_values.contains(category))
        band = std::next(m_values.begin(), Random::Index(static_cast<int>(m_values.size())))->second.value;
    BucketGameplay::SetMinWagePerMiniGame(band.x);
    BucketGameplay::SetMaxWagePerMiniGame(band.y);
    Tovalo::Save(); // the lesson is saved already, and mustn't be paid like yesterday's
}

int WageManager::GetWage(float normalisedPercent) const
{
    const auto least = static_cast<float>(BucketGameplay::MinWagePerMiniGame());
    const auto most = static_cast<float>(BucketGameplay::MaxWagePerMiniGame());
    const float share = std::clamp(normalisedPercent, 0.0f, 1.0f);
    // Rounded down before doubling, so the wage is always even: a band of 50 to 60 and a share of
    // 0.25 give 52.5, then 52, and pay 104.
    return 2 * static_cast<int>(std::floor(share * (most - least) + least));
}

void WageManager::Pay(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context)
{
    BaseBank* const bank = Riredara::GameCore->bank;
    if (bank)
        bank->AddMoney(money, "level_complete", "collect", bank->GetGameRewardCurrencyID());
    // The bank gets the full amount; the event takes an int, so a larger sum is capped there
    // instead of wrapping.
    constexpr std::int64_t Most = std::numeric_limits<int>::max();
    CurrencyAnalyticsEvents::SendEarned(static_cast<int>(std::min(money, Most)), "coins", context);
}
