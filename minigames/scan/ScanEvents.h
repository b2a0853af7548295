/*
 * Holds the events through which the parts of the scan reach each other without knowing who
 * listens. Being inline, each is one object shared by all sources that include it.
 */
#pragma once

#include "engine/core/Event.h"
#include "game/vocabulary/GameTypes.h"

class BodyCheckItem;
struct BodyCheckItemData;

// Scanning for what is forbidden
namespace GameplayEvents {

inline Event<bool> BodyScannerAnimationFinished; // whether a hostage is taken instead
inline Event<bool> BodyScannerActionPressed; // let go, or pat down
inline Event<bool> TogglePatDownGroup;
inline Event<> ShowNoObjectsFound;
// Raised when the thing is already off its controller's list, but before it jumps out.
inline Event<BodyCheckItem*> BodyScanItemFound;
// The share found so far, above 0 and up to 1.
inline Event<float> UpdatePatDownProgress;
inline Event<> FinishedPattingDown;
inline Event<const BodyCheckItemData*> OnTimeToDecide;
inline Event<ItemQuality> ItemQualityDecisionMade;
inline Event<bool> ShowScanStudentSprayPanel;
inline Event<float> UpdateScanFireExtinguisherProgressbar;
// Answered by things that are in the scanner and of BAD quality.
inline Event<> FlashBadItemsEvent;
inline Event<> BodyScannerHostageFinishedGrabbingVictim;
inline Event<> HostageRewardWatched;
inline Event<> HostageWalkedAway;
inline Event<float> UpdateHostageStunGunProgressBar;
inline Event<> HostageStunGunReadyToFire;

} // namespace GameplayEvents
