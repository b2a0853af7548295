#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/SceneObject.h"

#include <string>

// What the phone itself shows over the game: a template with a canvas of its own, and a "PopUp" on it.
namespace PhoneScreen {

SceneObject* Open(const std::string& path);
bool IsOpen(); // one is: the game behind hears of no key
void Close(SceneObject& screen, Callback<> gone = {}); // from now on it takes no more taps

} // namespace PhoneScreen
