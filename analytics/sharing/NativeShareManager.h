#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "platform/Sharing.h"

#include <filesystem>
#include <string>

// Who takes a picture of the screen may want to show it: if the publisher has a link for that, the player is offered to
// send a picture of the game along with it.
class NativeShareManager : public Component {
public:
    void Initialise(Sharing& sharing);

    void OnScreenshotTaken();
    void ShareScreenshot();
    void ShareText(const std::string& text) { m_sharing->ShareText(text); }
    void ShareTextAndImage(const std::string& text, const std::filesystem::path& image)
    {
        m_sharing->ShareTextAndImage(text, image);
    }

    void OnDestroyed() override { m_sharing->StopDetectingScreenshots(); }

private:
    Routine TakeAndShare(std::string link);

    Sharing* m_sharing = nullptr;

    BOOST_DESCRIBE_CLASS(NativeShareManager, (Component), (), (), ())
};
