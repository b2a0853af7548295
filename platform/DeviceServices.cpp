/*
 * Answers questions about language, country and connection from Device and OutsideWorld, shows the
 * snackbar as a scene object, and turns changes of focus into system messages. The snackbar lives
 * in m_snackbar, with its action beside it, and is closed either by its timer or by a press, which
 * also calls the action.
 */
#include "platform/DeviceServices.h"

#include "engine/animation/Animator.h"
#include "engine/content/Template.h"
#include "engine/core/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/window/Device.h"
#include "engine/window/Focus.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"
#include "platform/PhoneScreen.h"

#include <utility>

DesktopDeviceServices::~DesktopDeviceServices()
{
    // The event belongs to no instance and would otherwise still hold this one after its end.
    Focus::OnChanged -= {this, &DesktopDeviceServices::TellFocus};
}

std::string DesktopDeviceServices::GetLanguageCode()
{
    const Device& device = Device::Get();
    // "en" and "GB" give "en-GB"; without a region the language stands alone.
    return device.region.empty() ? device.language : device.language + "-" + device.region;
}

std::string DesktopDeviceServices::GetCountryBasedOnSimCardOrNetwork()
{
    return Device::Get().region;
}

bool DesktopDeviceServices::IsOnMobileData() const
{
    return OutsideWorld::Now().device.isOnMobileData;
}

void DesktopDeviceServices::RequestStoreCountry(Callback<const std::string&> answer)
{
    // The region is read when the answer is given, not when it is asked for.
    AnswerLater([answer] { answer(Device::Get().region); });
}

void DesktopDeviceServices::RequestAdvertisingId(Callback<const std::string&, bool> answer)
{
    AnswerLater([answer] { answer("00000000-0000-0000-0000-000000000000", false); });
}

void DesktopDeviceServices::ShowSnackbar(const std::string& message, const std::string& actionTitle,
                                         Callback<> onActionClicked, bool isLong)
{
    const Template* const look = Template::Load("Prefabs/Core/Snackbar");
    if (!look)
        return;
    // The action of the bar that is replaced is overwritten below without being called.
    if (m_snackbar)
        m_snackbar->Destroy(); // there is one at a time
    m_snackbar = look->Instantiate();
    m_snackbar->SurviveSceneLoads();
    // Message and Action are looked up from the object that holds the Animator, which need not be
    // the root of the template.
    const SceneObject& bar = *m_snackbar->GetInChildren<Animator>()->Owner();
    bar.Find("Message")->Get<Label>()->SetText(message);
    SceneObject* const action = bar.Find("Action");
    action->SetActive(!actionTitle.empty());
    action->Get<Label>()->SetText(actionTitle);
    action->Get<Button>()->OnClicked += {this, &DesktopDeviceServices::PressSnackbar};
    m_onActionClicked = std::move(onActionClicked);
    // The lambda captures nothing on purpose: parameters are kept in the coroutine's frame, while
    // captures would be gone with the lambda at the end of this statement, long before the 4 or 10
    // seconds are over.
    bar.Get<Animator>()->StartRoutine([](DesktopDeviceServices& phone, double seconds) -> Routine {
        co_await RealSeconds(seconds);
        phone.CloseSnackbar();
    }(*this, isLong ? 10 : 4));
}

void DesktopDeviceServices::CloseSnackbar()
{
    PhoneScreen::Close(*m_snackbar);
}

void DesktopDeviceServices::PressSnackbar()
{
    // Left running, the timer could close the bar a second time.
    m_snackbar->GetInChildren<Animator>()->StopRoutines(); // its time doesn't matter any more
    CloseSnackbar();
    m_onActionClicked();
}

void DesktopDeviceServices::StartLocationRecorder(const std::string&)
{
    Log::Message("A phone would record where it is now.");
}

void DesktopDeviceServices::ListenToSystem(Callback<SystemMessage, const std::string&> listener)
{
    // Removing first keeps one subscription however often somebody starts to listen; the new
    // listener takes the place of the old.
    Focus::OnChanged -= {this, &DesktopDeviceServices::TellFocus};
    Focus::OnChanged += {this, &DesktopDeviceServices::TellFocus};
    m_listener = std::move(listener);
}

void DesktopDeviceServices::TellFocus(bool here)
{
    m_listener(here ? SystemMessage::ApplicationDidBecomeActive : SystemMessage::ApplicationWillResignActive, "");
}
