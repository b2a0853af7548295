/*
 * Checks that a listener hears log lines until it is removed by its number.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include <vector>

TEST(Log, ListenersHearEveryLineUntilTheyLeave)
{
    std::vector<std::string> heard;
    // Copies the text, keeping no view.
    const int id = Log::AddListener([&](LogKind, std::string_view text) { heard.emplace_back(text); });
    Log::Message("one");
    Log::RemoveListener(id);
    Log::Message("two");
    EXPECT_EQ(heard, std::vector<std::string>{"one"});
}
