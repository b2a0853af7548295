#pragma once

#include <string>
#include <string_view>

struct StringUtils {
    // The name of a constant: "camelCase Text" is CAMEL_CASE_TEXT.
    static std::string ConvertToConstCase(std::string_view input);
};
