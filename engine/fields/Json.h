#pragma once

#include <boost/json/fwd.hpp>

#include <string>
#include <string_view>

// Text that people may have written: comments are fine. Throws ReadError, which names the line.
boost::json::value ParseJson(std::string_view text);

// Members keep their order, and numbers stand as people write them: 0.1, not 1E-1.
std::string WriteJson(const boost::json::value& value);
