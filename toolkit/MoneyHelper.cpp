/*
 * Writes an amount by filling its rounded digits into a pattern, which sets the thousands mark,
 * the number of decimals and the text around them. The version without a pattern takes one from
 * the localisation, or a built-in one if there is none.
 */
#include "toolkit/MoneyHelper.h"

#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "toolkit/MathHelper.h"

#include <algorithm>
#include <cmath>

std::string MoneyHelper::Format(double amount)
{
    constexpr const char* Usual = "$#,##0";
    return Format(amount, Riredara::Localisation ? Riredara::Localisation->Get("Generic.MoneyFormat", Usual) : Usual);
}

std::string MoneyHelper::Format(double amount, std::string_view pattern)
{
    const std::size_t at = pattern.find_first_of("#0"), ones = pattern.find('0');
    if (ones == pattern.npos)
        return std::to_string(MathHelper::ToLong(std::round(amount)));
    const std::size_t mark = std::min(pattern.find_first_not_of('0', ones), pattern.size());
    std::size_t end = mark;
    std::int64_t parts = 1; // of a whole: 10 with one digit behind the decimal mark
    for (std::size_t digit = mark + 1; digit < pattern.size() && pattern[digit] == '0'; end = ++digit)
        parts *= 10;
    // Rounds in the smallest part shown, so a carry reaches the whole: 1.96 with one decimal is 20
    // parts, hence 2.0.
    const std::int64_t number = MathHelper::ToLong(std::round(std::abs(amount) * static_cast<double>(parts)));
    std::string text = std::to_string(number / parts);
    const std::size_t comma = pattern.find_first_not_of("#0", at); // of thousands only before the ones
    for (std::size_t group = text.size(); comma < ones && group > 3;)
        text.insert(group -= 3, 1, pattern[comma]);
    // Adding `parts` keeps leading zeros: 5 hundredths become 105, then "05".
    if (parts > 1)
        text += pattern[mark] + std::to_string(parts + number % parts).substr(1);
    // An amount that rounds to zero gets no minus. Otherwise it stands before the whole pattern:
    // "-$5".
    const bool isDebt = amount < 0 && number > 0;
    return (isDebt ? "-" : "") + std::string(pattern).replace(at, end - at, text);
}
