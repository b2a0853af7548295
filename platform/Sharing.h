#pragma once

#include "engine/core/Callback.h"

#include <filesystem>
#include <string>

// The player's way to tell friends: the phone's own list of people and programs to send something to, and its own key
// for a picture of the screen.
class Sharing {
public:
    virtual ~Sharing() = default;

    virtual void StartDetectingScreenshots(Callback<> taken) = 0; // in a later turn
    virtual void StopDetectingScreenshots() = 0;

    virtual void ShareText(const std::string& text) = 0;
    virtual void ShareTextAndImage(const std::string& text, const std::filesystem::path& image) = 0;
};

// A desktop doesn't tell programs of such pictures, and has no such list; the log says what a phone would share.
class DesktopSharing : public Sharing {
public:
    void StartDetectingScreenshots(Callback<>) override { }
    void StopDetectingScreenshots() override { }
    void ShareText(const std::string& text) override;
    void ShareTextAndImage(const std::string& text, const std::filesystem::path& image) override;
};
