/*
 * Shows a page in a web view and translates between it and the ad flow. Calls go in as scripts:
 * MRAID support when the page starts, then the size, the buttons and the countdown when it has
 * loaded. Messages come back as short words and are raised as the base class's events. SetTimer
 * has to be called before the page has loaded, as its values are handed over at that point. A page
 * that doesn't load in time, or loads with an error, is reported as failed.
 */
#include "crosspromo/adflow/Html5CreativeRenderer.h"

#include "crosspromo/XPromoLog.h"
#include "engine/content/Resources.h"
#include "engine/ui/Canvas.h"
#include "platform/WebView.h"

#include <initializer_list>

namespace {

std::string Script(const char* name)
{
    return Resources::Read(std::string("Pages/") + name, ".js").value_or("");
}

// With numbers as scripts have them: 10, not 10.0.
std::string Call(const char* function, std::initializer_list<float> arguments = {})
{
    std::string call = function;
    call += '(';
    for (const float argument : arguments) {
        char number[32];
        // The comma is left out after the opening bracket: setSize with {1080, 1920} becomes
        // setSize(1080,1920); and a call without arguments ends in (). %g keeps six significant
        // digits, so 12.5 stays 12.5 and 10 gets no decimal point.
        std::snprintf(number, sizeof number, "%s%g", call.back() == '(' ? "" : ",", argument);
        call += number;
    }
    return call + ");";
}

} // namespace

void Html5CreativeRenderer::SetTimer(TimerType type, float seconds)
{
    m_timerType = type;
    m_seconds = seconds;
}

bool Html5CreativeRenderer::StartRendering()
{
    m_webView = WebView::Open(*Owner());
    if (!m_webView)
        return false;
    // Connected before Load, so that no event of the page can be missed.
    m_webView->OnPageStarted += {this, &Html5CreativeRenderer::OnPageStarted};
    m_webView->OnPageFinished += {this, &Html5CreativeRenderer::OnPageFinished};
    m_webView->OnMessageReceived += {this, &Html5CreativeRenderer::HandleHtml5Message};
    m_webView->OnMraidMessageReceived += {this, &Html5CreativeRenderer::HandleMraidMessage};
    LogXPromo("[HTML5CreativeRenderer] Loading HTML5 content from: " + GetFile().string());
    m_webView->Load(GetFile());
    LogXPromo("[HTML5CreativeRenderer] HTML5 WebView created successfully");
    m_wait = StartRoutine(WaitForPage());
    return true;
}

// Until the page is there it has no buttons, and so the player no way out.
Routine Html5CreativeRenderer::WaitForPage()
{
    constexpr double LongestWait = 5;
    // OnPageFinished and StopRendering stop this routine; if neither does so within 5 seconds, the
    // creative is given up.
    co_await RealSeconds(LongestWait);
    OnCreativeFailed.Raise("the page never came");
}

void Html5CreativeRenderer::OnPageStarted(const std::string& url)
{
    LogXPromo("[HTML5CreativeRenderer] Page loading started: " + url);
    DisableVideoControls();
    // The bridge's script has to go in first, as the calls below use window.mraidbridge and the
    // mraid constants.
    m_webView->AddJavaScript(Script("mraid"));
    for (const char* const script :
         {"window.app.type = \"native\";", "window.mraidbridge.setState(mraid.STATES.DEFAULT);",
          "window.mraidbridge.setPlacementType(mraid.INTERSTITIAL);", "window.mraidbridge.setIsViewable(true);",
          "window.mraidbridge.notifyStateChangeEvent();", "window.mraidbridge.notifyViewableChangeEvent();"})
        m_webView->EvaluateJavaScript(script);
    LogXPromo("[HTML5CreativeRenderer] MRAID support injected");
}

void Html5CreativeRenderer::OnPageFinished(int status, const std::string& url)
{
    LogXPromo("[HTML5CreativeRenderer] Page loading finished: " + url + " (Status: " + std::to_string(status) + ")");
    // Stopped for an error as well, so that the wait can't report a second failure for the same
    // page.
    m_wait.Stop();
    if (status != 200) {
        OnCreativeFailed.Raise("the page can't be loaded: " + std::to_string(status));
        return;
    }
    const glm::vec2 size = Rect::Need(*m_webView->Owner()).Size() * Canvas::ScreenScale();
    m_webView->AddJavaScript(Script("TovaloHTMLInject"));
    m_webView->EvaluateJavaScript(Call("setSize", {size.x, size.y}));
    m_webView->EvaluateJavaScript("window.mraidbridge.fireReadyEvent();");
    LogXPromo("[HTML5CreativeRenderer] Tovalo HTML support injected");
    InitialiseHtml5UI();
    OnCreativeShown.Raise();
}

// A countdown of 0 is told, too: its button works at once.
void Html5CreativeRenderer::InitialiseHtml5UI() const
{
    std::vector<std::string> calls{Call("disableVideoControls"), Call("initCTAButton")};
    // One kind of countdown is set up, not both. SKIP with 5 seconds sends setSkipTimeInitial(5);
    // setSkipTimeRemaining(5); startSkipTimer(); initSkipTimer(); in that order.
    if (m_timerType == TimerType::SKIP)
        calls.insert(calls.end(),
                     {Call("setSkipTimeInitial", {m_seconds}), Call("setSkipTimeRemaining", {m_seconds}),
                      Call("startSkipTimer"), Call("initSkipTimer")});
    else
        calls.insert(calls.end(),
                     {Call("setTimeInitial", {m_seconds}), Call("setCloseTimeRemaining", {m_seconds}),
                      Call("startCloseTimer"), Call("initCloseTimer")});
    calls.push_back(Call("initInfoButton"));
    for (const std::string& call : calls)
        m_webView->EvaluateJavaScript(call);
    LogXPromo("[HTML5CreativeRenderer] HTML5 UI initialised");
}

void Html5CreativeRenderer::DisableVideoControls() const
{
    m_webView->EvaluateJavaScript(Script("DisableVideoControls"));
}

// They come back when the player does.
void Html5CreativeRenderer::OnFocus(bool focused)
{
    // The focus may change while there is no web view.
    if (focused && m_webView)
        DisableVideoControls();
}

void Html5CreativeRenderer::HandleHtml5Message(const std::string& path)
{
    LogXPromo("[HTML5CreativeRenderer] HTML5 message received: " + path);
    const auto press = [](const char* button, const Event<>& event) {
        LogXPromo(std::string("[HTML5CreativeRenderer] ") + button + " button clicked");
        event.Raise();
    };
    // skip_ad and close_ad both raise OnSkipPressed, so the listener has to know for itself
    // whether anything follows this creative; OnClosePressed isn't raised here. Words not listed
    // are logged and otherwise ignored.
    if (path == "cta_clicked")
        press("CTA", OnCreativeClicked);
    else if (path == "skip_ad" || path == "close_ad")
        press("Skip", OnSkipPressed);
    else if (path == "open_info")
        press("Info", OnInfoPressed);
}

void Html5CreativeRenderer::HandleMraidMessage(const std::string& path)
{
    LogXPromo("[HTML5CreativeRenderer] MRAID message received: " + path);
    if (path == "open")
        OnCreativeClicked.Raise();
}

void Html5CreativeRenderer::StopRendering()
{
    m_wait.Stop();
    // OnDestroyed comes here too, even if the web view could not be opened.
    if (!m_webView)
        return;
    for (const char* const script : {"stopTimer();", "stopSkipTimer();", "removeVideoPlayer();"})
        m_webView->EvaluateJavaScript(script);
    m_webView->Hide();
}
