#pragma once

#include "engine/ui/Label.h"

#include <cstdint>
#include <string>

// Shows the money that the game pays in, plainly. CoinWidget counts, and can show any other.
class BankDisplay : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void TakeChange(std::int64_t, const std::string&, std::int64_t) { OnStarted(); }

    Ref<Label> m_displayValue;

    BOOST_DESCRIBE_CLASS(BankDisplay, (Component), (), (), (m_displayValue))
};
