#pragma once

#include "crosspromo/adflow/CreativeRendererBase.h"

class WebView;

// A page, which has buttons of its own. What it needs to know about this program and its ads, it gets from scripts
// among the resources: "mraid", which pages know that were made for anybody's ads, and "TovaloHTMLInject".
class Html5CreativeRenderer : public CreativeRendererBase {
public:
    // What the page counts down: SKIP until the player may go on, CLOSE if nothing comes after it.
    void SetTimer(TimerType type, float seconds);

    bool StartRendering() override;
    void StopRendering() override;
    void OnFocus(bool focused) override;

private:
    void OnPageStarted(const std::string& url);
    void OnPageFinished(int status, const std::string& url);
    void HandleHtml5Message(const std::string& path);
    void HandleMraidMessage(const std::string& path);
    void DisableVideoControls() const;
    void InitialiseHtml5UI() const;
    Routine WaitForPage();

    Ref<WebView> m_webView;
    RoutineHandle m_wait;
    TimerType m_timerType = TimerType::SKIP;
    float m_seconds = 0;
};
