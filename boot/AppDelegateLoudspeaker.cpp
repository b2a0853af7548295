/*
 * Passes the system's messages on to the event of the same name and logs them. SetReadyForMessages
 * starts this by giving Broadcast to the device.
 */
#include "boot/AppDelegateLoudspeaker.h"

#include "boot/Debugger.h"

#include <utility>

namespace {

void Broadcast(SystemMessage message, const std::string& text)
{
    using Speaker = AppDelegateLoudspeaker;
#define SYSTEM_MESSAGE_ROW(name) {#name, &Speaker::name},
    // Indexed by the message's value, so the rows must stand in the order of the enum.
    static constexpr std::pair<const char*, const Event<const std::string&>*> Messages[] = {
        SYSTEM_MESSAGES(SYSTEM_MESSAGE_ROW)};
#undef SYSTEM_MESSAGE_ROW

    const auto& [name, event] = Messages[static_cast<int>(message)];
    // Without listeners the message is not even logged.
    if (event->Count() == 0)
        return;
    const bool isSerious = message == SystemMessage::ReceivedMemoryWarning
        || message == SystemMessage::SignificantTimeChange || message == SystemMessage::ApplicationWillTerminate;
    if (isSerious)
        Debugger::Warning(name, SharedSystems::OS_MESSAGES);
    else
        Debugger::Log(name, SharedSystems::OS_MESSAGES);
    event->Raise(text);
}

} // namespace

void AppDelegateLoudspeaker::SetReadyForMessages(DeviceServices& device)
{
    Debugger::Log("ApplicationReadyToRecieveMessages", SharedSystems::OS_MESSAGES);
    // Raised before the device is listened to, so that listeners can prepare for the first
    // message.
    ApplicationReadyToRecieveMessages.Raise();
    device.ListenToSystem(&Broadcast);
}
