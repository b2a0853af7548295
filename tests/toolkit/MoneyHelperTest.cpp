/*
 * Checks that amounts are written by a pattern's separators, decimals and currency sign, and that
 * the pattern comes from the language in use when none is given.
 */
#include "toolkit/MoneyHelper.h"

#include "boot/Riredara.h"
#include "boot/TextManager.h"

#include <gtest/gtest.h>

TEST(MoneyHelper, WritesMoneyAsEachLanguageDoes)
{
    // Halves round away from zero, 2.5 to 3, and -0.2 becomes 0 without a minus sign.
    const struct {
        double amount;
        const char* pattern;
        const char* text;
    } cases[] = {
        {0, "$#,##0", "$0"},
        {999, "$#,##0", "$999"},
        {1234567, "$#,##0", "$1,234,567"},
        {2.5, "$#,##0", "$3"},
        {-1000, "$#,##0", "-$1,000"},
        {-0.2, "$#,##0", "$0"},
        {9007199254740991, "#.##0 $", "9.007.199.254.740.991 $"},
        {0.05, "0.00 s", "0.05 s"},
        {1234.56, "#.##0,0", "1.234,6"},
        {1234, "$#,000", "$1,234"}, // a translator's slip mustn't change the price
        {1234, "$00000", "$1234"},
        {1200, "-KEY NOT FOUND-", "1200"},
    };
    for (const auto& [amount, pattern, text] : cases)
        EXPECT_EQ(MoneyHelper::Format(amount, pattern), text);

    EXPECT_EQ(MoneyHelper::Format(4140), "$4,140");
    TextManager german("de");
    Riredara::Localisation.Initialise(german);
    EXPECT_EQ(MoneyHelper::Format(4140), "4.140\u00A0$");
    // The German texts are local to this test, so the registration must end before they do.
    Riredara::Clear();
}
