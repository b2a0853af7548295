/*
 * Ties the named elements of a page's head and foot to two objects through which the page sets
 * texts, progress and buttons. Their constructors look everything up once below the root and keep
 * references that may be empty. Later calls test these references and pass over what isn't there.
 * Clicks go the other way, from the buttons to events that the page subscribes to.
 */
#include "toolkit/extras/UnitTestControls.h"

#include "boot/Debugger.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/extras/UnitTestingConstants.h"

#include <algorithm>

namespace UnitTesting {

namespace {

using Head = UnitTestingConstants::HeaderComponentUI;
using Foot = UnitTestingConstants::UnitTestFooterComponentUI;

// Null, and a word on the page, if there is no such part of it.
SceneObject* FindPart(SceneObject& root, const std::string& name)
{
    SceneObject* const part = root.Find(name);
    if (!part) {
        const std::string complaint = "There is no \"" + name + "\" on this page.";
        Debugger::Error(complaint);
        SceneObject::Create("Error", &root)->Add<Label>()->SetText(complaint);
    }
    return part;
}

// A null part gives a null element, so the footer can go on after a failed FindPart without a test
// of its own. Nothing is logged here; warning is left to the callers.
template <class T> Ref<T> FindElement(const SceneObject* part, const char* name)
{
    const SceneObject* const element = part ? part->Find(name) : nullptr;
    return element ? element->Get<T>() : nullptr;
}

// Only an empty label is filled, so words that the template brings along stay.
void FillIn(Label* label, const char* usual)
{
    if (label && label->Text().empty())
        label->SetText(usual);
}

} // namespace

UnitTestHeaderControl::UnitTestHeaderControl(SceneObject& root, const std::string& headerInstance)
{
    const SceneObject* const header = FindPart(root, headerInstance);
    // FindPart has complained already, so the warnings for the single elements are left out.
    if (!header)
        return;
    m_backButton = FindElement<Button>(header, Head::BACK_BUTTON);
    m_titleLabel = FindElement<Label>(header, Head::TITLE);
    if (m_backButton)
        m_backButton->OnClicked += {this, &UnitTestHeaderControl::GoBack};
    else
        Debugger::Warning("The header has no HeaderBackButton.");
    if (!m_titleLabel)
        Debugger::Warning("The header has no HeaderTitle.");
}

// The subscription points to this object, so it has to end with it, or a later click would call
// into one that is gone. The button may have gone first, hence the test.
UnitTestHeaderControl::~UnitTestHeaderControl()
{
    if (m_backButton)
        m_backButton->OnClicked -= {this, &UnitTestHeaderControl::GoBack};
}

void UnitTestHeaderControl::SetHeaderTitle(const std::string& title)
{
    if (m_titleLabel)
        m_titleLabel->SetText(title);
    else
        Debugger::Warning("The header has no HeaderTitle.");
}

UnitTestFooterControl::UnitTestFooterControl(SceneObject& root, const std::string& footerInstance)
{
    const SceneObject* const footer = FindPart(root, footerInstance);
    m_progressStatusLabel = FindElement<Label>(footer, Foot::PROGRESS_STATUS);
    m_progressValueLabel = FindElement<Label>(footer, Foot::PROGRESS_VALUE);
    m_mainProgressBar = FindElement<Image>(footer, Foot::PROGRESS_BAR);
    m_runButton = FindElement<Button>(footer, Foot::RUN_BUTTON);
    m_resetButton = FindElement<Button>(footer, Foot::RESET_BUTTON);
    FillIn(m_progressStatusLabel.Get(), "Idle");
    FillIn(m_progressValueLabel.Get(), "-/-");
    FillIn(RunText(), "Run All Tests");
    // The bar starts empty, whatever fill the template was saved with.
    SetProgressPercent(0);
}

// Without the button the caller gets an event of the footer's own that no button raises, so it can
// subscribe without a test. The reference is good only as long as the button, or the footer,
// lives.
Event<>& UnitTestFooterControl::ClicksOf(const Ref<Button>& button)
{
    if (button)
        return button->OnClicked;
    Debugger::Warning("Attempted to subscribe to RunButtonClicked, but RunButton is null.");
    return m_never;
}

void UnitTestFooterControl::SetProgressStatus(const std::string& statusText)
{
    if (m_progressStatusLabel)
        m_progressStatusLabel->SetText(statusText);
}

void UnitTestFooterControl::SetProgressValues(int current, int total)
{
    if (m_progressValueLabel)
        m_progressValueLabel->SetText(std::to_string(current) + "/" + std::to_string(total));
    // A total of 0 or less is replaced by 100 for the bar alone, so nothing is divided by zero: 3
    // of 12 fills 0.25, and 0 of 0 fills nothing, though the label reads "0/0".
    SetProgressPercent(static_cast<float>(current) / static_cast<float>(total > 0 ? total : 100));
}

void UnitTestFooterControl::SetProgressPercent(float percent)
{
    // Counts that run over are cut off: 13 of 12 still fills just 1.
    if (m_mainProgressBar)
        m_mainProgressBar->SetFill(std::clamp(percent, 0.0f, 1.0f));
}

// Looked up among the button's children at each call and not kept. Null if there is no run button
// or no label in it; FillIn, ButtonText and SetButtonText all allow for that.
Label* UnitTestFooterControl::RunText() const
{
    return m_runButton ? m_runButton->Owner()->GetInChildren<Label>() : nullptr;
}

std::string UnitTestFooterControl::ButtonText() const
{
    const Label* const text = RunText();
    return text ? text->Text() : "";
}

void UnitTestFooterControl::SetButtonText(const std::string& text)
{
    if (Label* const label = RunText())
        label->SetText(text);
}

void UnitTestFooterControl::SetButtonEnabled(bool enabled)
{
    if (m_runButton)
        m_runButton->SetInteractable(enabled);
}

// Switches the button's whole object, while SetButtonEnabled leaves the object of the run button
// as it is and changes only whether it can be pressed.
void UnitTestFooterControl::SetResetButtonVisible(bool visible)
{
    if (m_resetButton)
        m_resetButton->Owner()->SetActive(visible);
}

} // namespace UnitTesting
