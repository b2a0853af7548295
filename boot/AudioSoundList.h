/*
 * Gives sounds a named member each, which holds a clip and its volume. The members are spread over
 * two plain structs that AudioSoundList joins by inheritance, so callers write Sounds().classBell
 * without caring which struct has it. Each struct is followed by a Boost.Describe line that
 * repeats its members, and through it generic code can go over them by name.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/content/Resource.h"

#include <boost/describe/class.hpp>

// A sound and how loud it is, in content: { "audioClip": "Sounds/Bell", "volume": 0.8 }
struct AudioClipReference {
    Resource<AudioClip> audioClip; // without one there is nothing to hear
    float volume = 1;
};
// The empty brackets stand for base classes, of which there are none. A member left out here still
// compiles, but Boost.Describe doesn't know of it.
BOOST_DESCRIBE_STRUCT(AudioClipReference, (), (audioClip, volume))

struct InterfaceSounds {
    // Letter case counts: buttonPositive and ButtonPositive are two members, and so are
    // buttonNegative and ButtonNegative.
    AudioClipReference menuPop, menuNeutral, menuPositive, buttonNegative, buttonPositive, moneylockedButton,
        dayCompleteShine, confettiCannon, sparkle, doubleTripleMoney, moneyCollect, tabSwitched, hapticsOnButton,
        hapticsOffButton, salaryEarned, spinWheel, christmasRewardPopup, UpgradeButton, NewRecord, PrizeBoxCoins,
        PrizeBoxTopReward, PrizeBoxKeyUnlocked, ProgressRewardTargetHit, ButtonPositive, ButtonNegative, AutoButton,
        CoinWidgetTallyUp, CoinWidgetTallyDown, MusicMain, MusicMenu;
};
BOOST_DESCRIBE_STRUCT(InterfaceSounds, (),
                      (menuPop, menuNeutral, menuPositive, buttonNegative, buttonPositive, moneylockedButton,
                       dayCompleteShine, confettiCannon, sparkle, doubleTripleMoney, moneyCollect, tabSwitched,
                       hapticsOnButton, hapticsOffButton, salaryEarned, spinWheel, christmasRewardPopup, UpgradeButton,
                       NewRecord, PrizeBoxCoins, PrizeBoxTopReward, PrizeBoxKeyUnlocked, ProgressRewardTargetHit,
                       ButtonPositive, ButtonNegative, AutoButton, CoinWidgetTallyUp, CoinWidgetTallyDown, MusicMain,
                       MusicMenu))

struct ClassSounds {
    // No name here may also stand in InterfaceSounds, or Sounds() followed by that name would be
    // ambiguous and not compile.
    AudioClipReference shortPositive, shortNegative, correctButton, wrongButton, motorSound, pencilDrawing, classBell,
        concreteFootSteps, electricZap, waterSpray, chalkSqueak, chalkWiped, cameraZoom, negativeReaction,
        positiveReaction, paperSwoosh, cheatingCaught, cheatingScanner, maleReaction, femaleReaction, foundItem,
        bodyScanned, buttonLetGo, buttonPatdown, handScanner, timerCountDown, stunGunner, trapDoorActivated,
        slimeBucket, slimePouring, slimeReaction, pieThrown, pieSplat, failedHang, boyHang, girlHang, Talk;
};
BOOST_DESCRIBE_STRUCT(ClassSounds, (),
                      (shortPositive, shortNegative, correctButton, wrongButton, motorSound, pencilDrawing, classBell,
                       concreteFootSteps, electricZap, waterSpray, chalkSqueak, chalkWiped, cameraZoom,
                       negativeReaction, positiveReaction, paperSwoosh, cheatingCaught, cheatingScanner, maleReaction,
                       femaleReaction, foundItem, bodyScanned, buttonLetGo, buttonPatdown, handScanner, timerCountDown,
                       stunGunner, trapDoorActivated, slimeBucket, slimePouring, slimeReaction, pieThrown, pieSplat,
                       failedHang, boyHang, girlHang, Talk))

// The sounds of the game, by what they are for. Which clips they are stands in resources/Sounds/SoundList.json.
//
//     Riredara::Audio->PlaySFX(Sounds().classBell);
struct AudioSoundList : InterfaceSounds, ClassSounds { };
// It has no members of its own; the bases must be named, or the description would lead to no sound
// at all.
BOOST_DESCRIBE_STRUCT(AudioSoundList, (InterfaceSounds, ClassSounds), ())

// Those that the configuration names; all silent if it names none.
const AudioSoundList& Sounds();
