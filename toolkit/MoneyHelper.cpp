#include "toolkit/MoneyHelper.h"

#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "toolkit/MathHelper.h"

#include <cmath>

std::string MoneyHelper::Format(double amount)
{
    constexpr const char* Usual = "$#,##0";
    return Format(amount, Riredara::Localisation ? Riredara::Localisation->Get("Generic.MoneyFormat", Usual) : Usual);
}

std::string MoneyHelper::Format(double amount, std::string_view pattern)
{
    constexpr std::string_view Number = "#,##0";
    const std::size_t at = pattern.find('#');
    if (at == pattern.npos || at + Number.size() > pattern.size())
        return std::to_string(MathHelper::ToLong(std::round(amount)));
    std::string text = std::to_string(MathHelper::ToLong(std::round(std::abs(amount))));
    for (std::size_t group = text.size(); group > 3;)
        text.insert(group -= 3, 1, pattern[at + 1]);
    const bool isDebt = amount < 0 && text != "0";
    return (isDebt ? "-" : "") + std::string(pattern).replace(at, Number.size(), text);
}
