#pragma once

#include "boot/MonoSingleton.h"
#include "game/analytics/GameAnalytics.h"
#include "game/vocabulary/GameTypes.h"

#include <glm/vec2.hpp>

#include <map>
#include <vector>

// What a class pays. Each lesson on offer has a band of wages, and today's keeps the one that it was chosen with. How
// well a class went decides for a place in it; the player gets double of that.
class WageManager : public MonoSingleton<WageManager> {
public:
    struct CatagoryValue {
        glm::ivec2 value{0}; // the lowest and the highest wage
        bool highest = false; // no other lesson pays more
    };

    // The lessons on offer, in the order in which they are shown: the first pays best.
    void AssignValues(const std::vector<QuestionCategory>& order);
    CatagoryValue GetAssignValues(QuestionCategory category) const; // the cheapest if it isn't on offer
    void ClearWages(); // the day is over
    int GetWage(float normalisedPercent) const;
    int GetCheapest() const;
    static void Pay(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context);

    void OnStarted() override;

private:
    static constexpr int CLASSROOMS = 2; // that pay more than the cheapest

    void Init() override;
    void SetValue();
    void KeepBandOf(QuestionCategory category);

    float m_rangePercent = 0.2f; // how far the ends of a band lie apart
    float m_classValueIncrease = 0.5f; // from one band to the next
    int m_standardAmountPaid = 50;
    float m_levelMultiplier = 1; // more for each day

    std::vector<CatagoryValue> m_catagoryValues; // the best first
    std::map<QuestionCategory, CatagoryValue> m_values;

    BOOST_DESCRIBE_CLASS(WageManager, (MonoSingleton<WageManager>), (), (),
                         (m_rangePercent, m_classValueIncrease, m_standardAmountPaid, m_levelMultiplier))
};
