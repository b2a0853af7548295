/*
 * Plays the part of a browser for ad pages. Load starts a routine that checks the file, shows its
 * title over a drawing and reports 200 or 404. Scripts aren't run: the name before the first
 * bracket is matched, to set, start or stop the countdown or to show a button. OnFrame counts down
 * on the exit button and unlocks it at the end, and Hide halts both routine and countdown.
 */
#include "platform/WebView.h"

#include "engine/content/Template.h"
#include "engine/core/ParseNumber.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CountdownButton.h"
#include "engine/ui/Label.h"
#include "platform/DrawnFilm.h"
#include "platform/OutsideWorld.h"

#include <map>

namespace {

// The scripts by which an ad gets its buttons.
const std::map<std::string_view, const char*> Buttons{{"initCTAButton", "CtaButton"},
                                                      {"initInfoButton", "InfoButton"},
                                                      {"initSkipTimer", "SkipButton"},
                                                      {"initCloseTimer", "CloseButton"}};

// Takes the first match of before: "setTimeInitial(5)" with "(" and ")" gives "5". Without before
// the result is empty; without after it runs to the end of the text, since substr takes npos as no
// limit.
std::string_view Between(std::string_view text, std::string_view before, std::string_view after)
{
    const std::size_t start = text.find(before);
    if (start == text.npos)
        return {};
    text.remove_prefix(start + before.size());
    return text.substr(0, text.find(after));
}

} // namespace

WebView* WebView::Open(SceneObject& screen)
{
    const Template* const look = Template::Load("Prefabs/Core/WebView");
    return look ? look->Instantiate<WebView>(&screen) : nullptr;
}

void WebView::Load(std::filesystem::path page)
{
    m_page = std::move(page);
    StartRoutine(Fetch());
}

Routine WebView::Fetch()
{
    co_await NextFrame();
    const std::string name = m_page.filename().string(), answer = OutsideWorld::Now().media.pages;
    OnPageStarted.Raise(name);
    co_await NextFrame();
    // With "ever" this never comes true, as answer is a copy made above: the page keeps loading
    // until Hide stops the routine.
    co_await Until([&answer] { return answer != "ever"; });
    const std::string page = Files::Read(m_page).value_or("");
    // A file that can't be read has become an empty text, and so ends here as well.
    if (answer == "fail" || page.find("<html") == page.npos) {
        OnPageFinished.Raise(404, name);
        co_return;
    }
    Owner()->Find("Waiting")->SetActive(false);
    Owner()->Find("Title")->Get<Label>()->SetText(Between(page, "<title>", "</title>"));
    DrawnFilm::Show(m_page, *Owner());
    OnPageFinished.Raise(200, name);
}

void WebView::AddJavaScript(const std::string&)
{
    // Only a browser could run it.
}

void WebView::EvaluateJavaScript(const std::string& script)
{
    const std::string_view call = std::string_view(script).substr(0, script.find('('));
    // A time that can't be parsed becomes 0. OnFrame then unlocks the button at the first frame it
    // counts, and never divides by that 0.
    if (call == "setSkipTimeInitial" || call == "setTimeInitial")
        m_seconds = m_secondsLeft = ParseNumber<float>(Between(script, "(", ")")).value_or(0);
    else if (call == "startSkipTimer" || call == "startCloseTimer")
        m_isCounting = true;
    else if (call == "stopSkipTimer" || call == "stopTimer")
        m_isCounting = false;
    if (const auto button = Buttons.find(call); button != Buttons.end()) {
        SceneObject* const shown = Owner()->Find(button->second);
        shown->SetActive(true);
        // Only a button with a CountdownButton becomes the exit, and a later one takes the place
        // of an earlier one.
        if (auto* const exit = shown->Get<CountdownButton>())
            m_exit = exit;
    }
}

void WebView::OnFrame()
{
    // If counting starts before there is an exit button, the time stands still until one is shown.
    if (!m_isCounting || !m_exit)
        return;
    m_secondsLeft -= Time::UnscaledDelta();
    if (m_secondsLeft > 0) {
        // Gets the seconds left and their share of the whole: with 2 of 5 seconds left, 2 and 0.4.
        m_exit->Show(m_secondsLeft, m_secondsLeft / m_seconds);
    } else {
        m_exit->Unlock();
        m_isCounting = false;
    }
}

void WebView::Send(std::string message)
{
    OnMessageReceived.Raise(message);
}

void WebView::Hide()
{
    m_isCounting = false;
    // Ends a Fetch that is still waiting, so that it reports no page after this.
    StopRoutines();
    Get<CanvasGroup>()->SetInteractable(false);
    DrawnFilm::Stop(*Owner());
}
