#pragma once

#include "boot/MonoSingleton.h"

namespace QXCore::Utils {

// Runs routines for whoever is no component, or must outlive one.
class CoroutineHelper : public MonoSingleton<CoroutineHelper> {
public:
    // The handle is empty while the program ends.
    static RoutineHandle Run(Routine routine)
    {
        CoroutineHelper* const helper = Instance();
        return helper ? helper->StartRoutine(std::move(routine)) : RoutineHandle();
    }
};

} // namespace QXCore::Utils

using QXCore::Utils::CoroutineHelper;
