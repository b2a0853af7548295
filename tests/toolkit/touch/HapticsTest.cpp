/*
 * Runs a HapticsManager on a pretend phone that writes down each pulse, and compares the list with
 * the expected strengths. Pass lets time go by, since bursts and long vibrations are spread over
 * it, and end counts those that finished. A test can call Make again to get a manager on another
 * phone while the same list is kept.
 */
#include "tests/toolkit/PlayedGame.h"
#include "toolkit/touch/HapticsManager.h"

#include <gmock/gmock.h>

#include <algorithm>

using testing::ElementsAre;

namespace {

class HapticsTest : public PlayedGame {
protected:
    // Writes into the fixture's list and not its own, because the manager takes ownership of the
    // phone and the tests keep no pointer to it.
    struct Phone : HapticsBase {
        Phone(std::vector<HapticType>& felt, bool isSupported)
            : m_felt(felt)
            , m_isSupported(isSupported)
        {
        }
        bool IsSupported() override { return m_isSupported; }
        void Trigger(int type) override { m_felt.push_back(static_cast<HapticType>(type)); }

    private:
        std::vector<HapticType>& m_felt;
        bool m_isSupported;
    };

    void Make(bool isSupported)
    {
        haptics = std::make_unique<HapticsManager>(std::make_unique<Phone>(felt, isSupported));
    }
    void SetUp() override
    {
        PlayedGame::SetUp();
        Make(true);
    }

    // Declared before haptics, so that the list the phone refers to outlives the phone.
    std::vector<HapticType> felt;
    std::unique_ptr<HapticsAccess> haptics;
    int ended = 0;
    const Callback<> end = [this] { ++ended; };
};

} // namespace

TEST_F(HapticsTest, ABurstChangesItsStrength)
{
    using enum HapticType;
    using enum HapticIntensityDir;
    // In a burst that rises or falls, the pulses between the first and the last are MEDIUM,
    // however many there are. SUCCESS is repeated unchanged even when the direction is Descending.
    const struct {
        int amount;
        HapticType type;
        HapticIntensityDir direction;
        std::vector<HapticType> felt;
    } cases[] = {
        {5, LIGHT, Ascending, {LIGHT, MEDIUM, MEDIUM, MEDIUM, HEAVY}},
        {3, HEAVY, Descending, {HEAVY, MEDIUM, LIGHT}},
        {2, MEDIUM, Flat, {MEDIUM, MEDIUM}},
        {1, HEAVY, Descending, {HEAVY}},
        {2, SUCCESS, Descending, {SUCCESS, SUCCESS}},
    };
    for (const auto& c : cases) {
        felt.clear();
        haptics->TriggerBurst(
            {.amount = c.amount, .timeBetween = 0.1f, .type = c.type, .intensityDir = c.direction, .onComplete = end});
        Pass(1);
        EXPECT_EQ(felt, c.felt);
    }
    // The count is not reset between cases, so five cases have to give five ends.
    EXPECT_EQ(ended, std::ssize(cases));
}

TEST_F(HapticsTest, AContinuousOnePulsesInBurstsAndIsAlone)
{
    haptics->TriggerForDuration(
        {.type = HapticType::MEDIUM, .totalDuration = 1, .burstDuration = 0.3f, .delay = 0.2f, .callback = end});
    // The first burst lasts until 0.3 and the pause after it until 0.5, so at 0.4 all pulses are
    // those of one burst.
    Pass(0.4f);
    EXPECT_EQ(felt.size(), 5);
    // A refused request loses its callback too: ended is still 0 after 0.9 seconds and only 1
    // after 1.1, which is the end of the first request.
    haptics->TriggerForDuration({.callback = end});
    EXPECT_THAT(complaints, ElementsAre("Haptics already running and cannot start another one"));
    Pass(0.5f);
    EXPECT_EQ(ended, 0);
    Pass(0.2f);
    EXPECT_EQ(ended, 1);
    const std::size_t count = felt.size();
    Pass(1);
    EXPECT_EQ(felt.size(), count);
}

TEST_F(HapticsTest, LongOnesOfABurstFollowEachOther)
{
    using enum HapticType;
    for (const bool useRealTime : {false, true}) {
        felt.clear();
        haptics->TriggerBurst({.amount = 3,
                               .length = 0.2f,
                               .type = LIGHT,
                               .intensityDir = HapticIntensityDir::Ascending,
                               .useRealTime = useRealTime});
        Pass(1);
        // A long one may give many pulses of one strength. Folding equal neighbours into one
        // leaves just the order of the strengths.
        const auto last = std::unique(felt.begin(), felt.end());
        EXPECT_EQ(std::vector(felt.begin(), last), (std::vector{LIGHT, MEDIUM, HEAVY}));
    }
    EXPECT_TRUE(complaints.empty());
}

TEST_F(HapticsTest, BurstsEndWhereNothingIsFelt)
{
    haptics->SetEnabled(false);
    haptics->TriggerBurst({.amount = 3, .length = 0.2f, .timeBetween = 0.1f, .onComplete = end});
    Pass(1);
    haptics->SetEnabled(true);
    Make(false);
    haptics->TriggerBurst({.amount = 3, .timeBetween = 0.1f, .onComplete = end});
    Pass(1);
    EXPECT_EQ(ended, 2);
    EXPECT_TRUE(felt.empty());

    // Stopped before any time has passed, this burst never calls onComplete, so the count keeps
    // the 2 from the bursts above.
    haptics->TriggerBurst({.amount = 3, .timeBetween = 0.1f, .onComplete = end});
    haptics->StopAllHaptics();
    Pass(1);
    EXPECT_EQ(ended, 2);
}
