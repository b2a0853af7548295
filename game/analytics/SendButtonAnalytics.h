#pragma once

#include "engine/ui/Button.h"

// On a button whose presses a service could ask about. None does.
class SendButtonAnalytics : public Component {
public:
    void OnCreated() override { Get<Button>()->OnClicked += {this, &SendButtonAnalytics::Send}; }
    void Send() { }

private:
    BOOST_DESCRIBE_CLASS(SendButtonAnalytics, (Component), (), (), ())
};
