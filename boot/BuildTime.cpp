/*
 * Turns the build's seconds into milliseconds, multiplying in 64 bits.
 */
#include "boot/BuildTime.h"

const std::int64_t BuildTime::BUILD_TIME = std::int64_t{LECTOVA_BUILD_SECONDS} * 1000;
