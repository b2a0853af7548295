#include "tests/social/Phone.h"

#include <map>
#include <random>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int Phones = 3, Players = 2;
constexpr const char* Moods[] = {"", R"(,"seconds":0.4)", R"(,"seconds":1.5)", R"(,"failing":["CommitUpdate"])"};

struct Order {
    char what;
    int number;
};

// What a phone shows after an order. Each state has the number of the order that made it out of the one before.
struct Sight {
    int before = 0, state = 0, level = 0, bought = 0;
    std::pair<int, int> Worth() const { return {level, bought}; }
};

// Each phone is a process of its own, so that all play at the same time, and can be killed at any.
class CloudHistories : public Phone {
protected:
    [[noreturn]] void Live(int line)
    {
        for (Order order; read(line, &order, sizeof order) == sizeof order;) {
            auto& ledger = manager->GetBucket<BucketMutationHistory>();
            const auto state = [] { return static_cast<int>(BucketGameCore::GetSimpleBankMoneyCore("", 100)) - 100; };
            const int before = state();
            BucketGameCore::IncrementAndSetLevelAttemptCount("", 1); // the game counts something
            if (order.what == 'p')
                Pass(order.number / 10.0);
            else if (order.what == 'n')
                Network::SetSimulated(order.number % 2);
            else if (order.what == 'l' || order.what == 'r') // he leaves the game, or comes back to it
                manager->DoOnApplicationPause(order.what == 'l');
            else if (BucketSocialPlatforms::SavedGamePlayer()
                     == player) { // he chooses or buys something, or a day is over
                progress->OverrideLevel(progress->CurrentLevel() + (order.what == 'd'));
                if (order.what == 'e')
                    ledger.SetString("transhist_transaction_", R"({"amount":1})", std::to_string(order.number));
                BucketGameCore::SetSimpleBankMoneyCore("", 100 + order.number); // as long as any other
                manager->Save(order.number % 2);
            }
            const Sight sight{before, state(), progress->CurrentLevel(),
                              static_cast<int>(ledger.GetSubkeys("transhist_transaction_").size())};
            static_cast<void>(write(line, &sight, sizeof sight));
        }
        _exit(0);
    }
    void Begin(int phone, int who, const char* mood = "")
    {
        int lines[2];
        ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, lines), 0);
        if (close(std::exchange(m_lines[phone], lines[0])) == 0)
            wait(nullptr); // whoever played there is dead
        if (fork() == 0) {
            for (const int other : m_lines)
                close(other);
            player = std::to_string(who) + " of " + std::to_string(m_seed);
            Start((std::to_string(phone) + " of " + std::to_string(m_seed)).c_str(), mood);
            Live(lines[1]);
        }
        close(lines[1]);
        Tell(phone, 'p', 0); // it runs
    }
    Sight Tell(int phone, char what, int number)
    {
        const Order order{what, number};
        Sight sight;
        EXPECT_EQ(write(m_lines[phone], &order, sizeof order), sizeof order);
        EXPECT_EQ(read(m_lines[phone], &sight, sizeof sight), sizeof sight);
        return sight;
    }

    int m_seed = 0;
    int m_lines[Phones] = {-1, -1, -1};
};

} // namespace

// Whatever two players do on three phones, in the end each has his best state on all, and none that another replaced.
TEST_F(CloudHistories, EndWell)
{
    const char* const wanted = std::getenv("LECTOVA_HISTORIES");
    for (m_seed = 1; m_seed <= (wanted ? std::atoi(wanted) : 3) && !HasFailure(); ++m_seed) {
        std::minstd_rand random(m_seed * 7919);
        const auto any = [&random](int count) { return static_cast<int>(random() / 16 % count); };
        struct State {
            int who = 0;
            std::pair<int, int> worth;
            bool isOld = false;
        };
        std::map<int, State> states;
        int players[Phones];
        std::string history;
        for (int number = 1; number < 25; ++number) {
            const int phone = number <= Phones ? number - 1 : any(Phones);
            const char what = number <= Phones ? 'b' : "bdceellrrn"[any(10)];
            history += " " + std::to_string(number) + what + std::to_string(phone);
            if (what == 'b') {
                players[phone] = any(Players);
                Network::SetSimulated(any(4));
                Begin(phone, players[phone], Moods[any(std::size(Moods))]);
            } else if (const Sight sight = Tell(phone, what, number); sight.state == number) {
                states[number] = {players[phone], sight.Worth()};
                states[sight.before].isOld = true;
            }
            for (int steps = any(5); steps > 0; --steps)
                for (int each = 0; each < std::min(number, Phones); ++each)
                    Tell(each, 'p', 2);
        }
        SCOPED_TRACE(std::to_string(m_seed) + ":" + history);
        Network::SetSimulated(true);
        for (int round = 0; round < 3; ++round)
            for (int who = 0; who < Players; ++who)
                for (int phone = 0; phone < Phones; ++phone) {
                    Begin(phone, who);
                    const Sight end = Tell(phone, 'p', 5);
                    for (const auto& [number, state] : states)
                        if (round == 2 && number > 0 && state.who == who) {
                            EXPECT_EQ(states[end.state].who, who);
                            EXPECT_FALSE(states[end.state].isOld) << end.state;
                            EXPECT_GE(end.Worth(), state.worth) << number;
                        }
                    Tell(phone, 'l', 0);
                    Tell(phone, 'p', 5);
                }
    }
}
