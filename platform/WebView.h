#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <filesystem>
#include <string>

class CountdownButton;

// Shows a page from a file on a part of the interface. The program talks to it in scripts, and the page sends messages.
//
// A desktop has no browser to put into a game. What stands here shows the page's title over its drawing (see
// DrawnFilm), and understands of all scripts the calls by which an ad gets its buttons. Each button sends the message
// that the page would.
class WebView : public Component {
public:
    Event<const std::string&> OnPageStarted; // its name
    Event<int, const std::string&> OnPageFinished; // 200 if all went well, and its name
    Event<const std::string&> OnMessageReceived;
    Event<const std::string&> OnMraidMessageReceived; // as pages say it that were made for anybody's ads

    static WebView* Open(SceneObject& screen); // all over it
    void Load(std::filesystem::path page);
    void AddJavaScript(const std::string& script); // to the page, before what is evaluated after it
    void EvaluateJavaScript(const std::string& script);
    void Hide(); // the last picture stays, and takes no more taps

    void Send(std::string message); // the page's buttons do
    void OnFrame() override;

private:
    Routine Fetch();

    std::filesystem::path m_page;
    Ref<CountdownButton> m_exit; // the button that counts down: to skip the page, or to close the ad
    float m_seconds = 0, m_secondsLeft = 0;
    bool m_isCounting = false;

    BOOST_DESCRIBE_CLASS(WebView, (Component),
                         (OnPageStarted, OnPageFinished, OnMessageReceived, OnMraidMessageReceived, Send), (), ())
};
