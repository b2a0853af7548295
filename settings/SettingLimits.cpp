/*
 * Walks through a parsed settings document and replaces numbers outside their limits with the
 * nearer limit. Bend finds the limits of the document and parses the text, BendAll goes down the
 * tree with the name that applies, and BendNumber changes a value in place.
 */
#include "settings/SettingLimits.h"

#include "engine/content/Resources.h"
#include "engine/fields/Json.h"
#include "settings/PlayableSettings.h"

#include <boost/json.hpp>

namespace json = boost::json;

namespace {

constexpr const char* File = "Configs/SettingLimits";

void BendNumber(std::string_view name, json::value& number, const json::array& limits)
{
    const double wanted = number.to_number<double>();
    // With limits of 1 and 10, 25 becomes 10 and 0 becomes 1, while 10 stays, as the limits
    // themselves are allowed.
    const json::value& nearest = wanted < limits.at(0).to_number<double>() ? limits.at(0)
        : wanted > limits.at(1).to_number<double>()                        ? limits.at(1)
                                                                           : number;
    // If the number fits, nearest refers to number itself, so comparing addresses is enough.
    if (&nearest == &number)
        return;
    // Told before the assignment, while number still holds what was wanted.
    WarnOnce(std::string(name) + " is " + WriteJson(number) + ", and " + WriteJson(nearest) + " is played.");
    number = nearest;
}

// A list bears one name with all that is in it.
void BendAll(std::string_view name, json::value& value, const json::object& limits)
{
    if (auto* const members = value.if_object())
        for (auto& member : *members)
            BendAll(member.key(), member.value(), limits);
    else if (auto* const list = value.if_array())
        for (json::value& entry : *list)
            BendAll(name, entry, limits);
    else if (const json::value* const known = value.is_number() ? limits.if_contains(name) : nullptr)
        BendNumber(name, value, known->as_array());
}

} // namespace

std::string SettingLimits::Bend(const std::string& document, std::string_view json)
{
    const json::value limits = Resources::Has(File) ? ParseJson(*Resources::Read(File)) : json::object();
    const json::value* const known = limits.as_object().if_contains(document);
    // Without limits for this document the text goes back as it came, not even parsed.
    if (!known)
        return std::string(json);
    json::value settings = ParseJson(json);
    BendAll("", settings, known->as_object());
    return WriteJson(settings);
}
