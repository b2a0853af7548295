/*
 * Finds the graphics interface and its version in the text with which the device describes them.
 */
#include "game/quality/GraphicsInfo.h"

#include "engine/core/ParseNumber.h"
#include "engine/window/Device.h"

#include <boost/algorithm/string/case_conv.hpp>

#include <regex>

void GraphicsInfo::Init()
{
    const std::string version = boost::to_lower_copy(Device::Get().graphicsVersion);
    DeviceType = version.find("opengl") != version.npos ? OPENGL
        : version.find("metal") != version.npos         ? METAL
                                                        : UNKOWN;
    Version = FindVersion();
}

float GraphicsInfo::FindVersion()
{
    static const std::regex VERSION_PATTERN(R"(\d+\.\d+)");
    std::smatch number;
    // Takes the first digits with a point between them: "OpenGL ES 3.2" gives 3.2, a text without
    // such a number 0.
    return std::regex_search(Device::Get().graphicsVersion, number, VERSION_PATTERN)
        ? ParseNumber<float>(number.str()).value_or(0)
        : 0;
}
