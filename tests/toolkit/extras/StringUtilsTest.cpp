/*
 * Checks how mixed-case text becomes an upper-case constant name.
 */
#include "toolkit/extras/StringUtils.h"

#include <gtest/gtest.h>

TEST(StringUtils, NamesConstants)
{
    // An underscore goes between a small letter and a capital, so HTTPServer, whose S follows a P,
    // gets none.
    for (const auto& [text, name] : {std::pair{"myValueX", "MY_VALUE_X"},
                                     {"camelCase Text", "CAMEL_CASE_TEXT"},
                                     {"HTTPServer", "HTTPSERVER"},
                                     {"", ""}})
        EXPECT_EQ(StringUtils::ConvertToConstCase(text), name);
}
