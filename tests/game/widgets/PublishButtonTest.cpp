/*
 * Checks that PublishButton is active only with a publishing link, and that a press opens that
 * link, or nothing if it is empty; what was opened is learnt from log lines that begin with "Opens
 * ".
 */
#include "game/widgets/PublishButton.h"

#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/Pass.h"
#include "tests/settings/PublisherSettings.h"

#include <gtest/gtest.h>

TEST(PublishButton, IsThereWhileItHasSomewhereToLead)
{
    Time::Reset(true);
    std::vector<std::string> opened;
    const int listener = Log::AddListener([&](LogKind, std::string_view text) {
        if (text.starts_with("Opens "))
            opened.emplace_back(text.substr(6));
    });
    for (const std::string link : {"", "https://games"}) {
        const World world;
        const PublisherSettings settings(R"({ "links": { "publishingLink": ")" + link + R"(" } })");
        auto* const button = SceneObject::Create("Publish")->Add<PublishButton>();
        Pass(0.1);
        EXPECT_EQ(button->Owner()->IsActive(), !link.empty());
        // Pressed even when the button is inactive, so that the empty link is put to the handler
        // too.
        button->OnPublishPressed();
    }
    EXPECT_EQ(opened, std::vector<std::string>{"https://games"});
    Log::RemoveListener(listener);
}
