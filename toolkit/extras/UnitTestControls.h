#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <string>

// What a page needs that runs checks inside of the game, on the device itself: its head and its foot, as the templates
// of Prefabs/UnitTesting have them. A game brings the pages along, with checks of its own.
namespace UnitTesting {

enum class TestRunEnvironment { EDIT_MODE, PLAY_MODE, DEVICE_MODE, PLAY_AND_DEVICE_MODE };
enum class UnitTestOutput { IN_PROGRESS, SUCCESS, FAIL, SKIPPED };

// A title, and the way back.
class UnitTestHeaderControl {
public:
    // What the template lacks is told in the log, and on the page if it is all of it.
    UnitTestHeaderControl(SceneObject& root, const std::string& headerInstance);
    ~UnitTestHeaderControl();
    UnitTestHeaderControl(const UnitTestHeaderControl&) = delete;
    UnitTestHeaderControl& operator=(const UnitTestHeaderControl&) = delete;

    Event<> BackButtonClicked;

    std::string Title() const { return m_titleLabel ? m_titleLabel->Text() : ""; }
    void SetHeaderTitle(const std::string& title);

private:
    void GoBack() { BackButtonClicked.Raise(); }

    Ref<Button> m_backButton;
    Ref<Label> m_titleLabel;
};

// How far the checks are, and the buttons that run them and forget what came of them.
class UnitTestFooterControl {
public:
    UnitTestFooterControl(SceneObject& root, const std::string& footerInstance);

    // With a warning in the log if there is no such button: then nobody will ever press it.
    Event<>& RunButtonClicked() { return ClicksOf(m_runButton); }
    Event<>& ResetButtonClicked() { return ClicksOf(m_resetButton); }

    void SetProgressStatus(const std::string& statusText);
    void SetProgressValues(int current, int total);
    void SetProgressPercent(float percent); // 0 to 1

    std::string ButtonText() const;
    void SetButtonText(const std::string& text);
    bool IsButtonEnabled() const { return m_runButton && m_runButton->IsInteractable(); }
    void SetButtonEnabled(bool enabled);
    void SetResetButtonVisible(bool visible);

private:
    Event<>& ClicksOf(const Ref<Button>& button);
    Label* RunText() const;

    Ref<Label> m_progressStatusLabel, m_progressValueLabel;
    Ref<Image> m_mainProgressBar;
    Ref<Button> m_runButton, m_resetButton;
    Event<> m_never;
};

} // namespace UnitTesting
