#pragma once

#include <string>

// The calls that led here, or to the exception that is being handled, innermost first. Each line ends with an address
// that addr2line turns into a line of code.
std::string StackTrace();
