#pragma once

#include "engine/core/Event.h"

struct PunishmentData;

// The punishment at the end of a day
namespace GameplayEvents {

inline Event<const PunishmentData*> StartDecidePunishment;
inline Event<> NoPunishmentSelected;
inline Event<> BeginPunishment;
inline Event<int> TrapdoorButtonPressed;
inline Event<> PieThrown;
inline Event<> StudentHung;
inline Event<float> SlimePouredProgress;
inline Event<> EndPunishment;

} // namespace GameplayEvents
