#pragma once

#include "engine/core/Event.h"
#include "platform/DeviceServices.h"

#include <string>

// Hands on what the device's system tells every app, to whoever cares:
//
//     AppDelegateLoudspeaker::ReceivedMemoryWarning += &ForgetUnusedContent;
struct AppDelegateLoudspeaker {
    // With the text that belongs to the message, most often an empty one.
#define SYSTEM_MESSAGE_EVENT(name) static inline Event<const std::string&> name;
    SYSTEM_MESSAGES(SYSTEM_MESSAGE_EVENT)
#undef SYSTEM_MESSAGE_EVENT

    static inline Event<> ApplicationReadyToRecieveMessages; // the first of them may come now

    static void SetReadyForMessages(DeviceServices& device);
};
