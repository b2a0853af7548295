#pragma once

#include <boost/json/fwd.hpp>

#include <string_view>

// Text that people may have written: comments are fine. Throws ReadError, which names the line.
boost::json::value ParseJson(std::string_view text);
