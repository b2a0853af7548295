#include "engine/window/OpenUrl.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

#include <SDL.h>

#include <algorithm>
#include <initializer_list>
#include <string_view>
#include <strings.h>

void OpenUrl(const std::string& address)
{
    const auto startsWith = [&](std::string_view scheme) {
        return strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0;
    };
    if (!std::ranges::any_of(std::initializer_list<std::string_view>{"http://", "https://", "market://", "mailto:"},
                             startsWith))
        Log::Error("an address that is no page, store or mail was not opened: " + address);
    else if (Time::IsSimulated())
        Log::Message("Opens " + address);
    else if (SDL_OpenURL(address.c_str()) != 0)
        Log::Error("opening " + address + " failed: " + SDL_GetError());
}
