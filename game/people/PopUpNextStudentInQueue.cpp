/*
 * Shows an icon for each student, ticked for those already done, and ticks the current one half a
 * second later. The callback waits in the pop-up until the button hands it to the ad call and
 * closes the pop-up.
 */
#include "game/people/PopUpNextStudentInQueue.h"

#include "ads/vocabulary/AdLocations.h"
#include "game/people/StudentManager.h"
#include "toolkit/Tovalo.h"

#include <utility>

bool PopUpNextStudentInQueue::Show(Callback<> buttonPressedCallback)
{
    auto* const popUp = ShowPopup<PopUpNextStudentInQueue>("Prefabs/Popups/PopUpNextStudentInQueue", {}, false);
    if (popUp)
        popUp->m_buttonPressedCallback = std::move(buttonPressedCallback);
    return popUp;
}

void PopUpNextStudentInQueue::OnStarted()
{
    StartRoutine(TickOff());
}

Routine PopUpNextStudentInQueue::TickOff()
{
    const int done = StudentManager::Instance()->CurrentStudentIndex();
    std::vector<Ref<AnimatorHelper>> icons;
    for (int i = 0; i < StudentManager::Instance()->AmountOfStudents(); ++i) {
        icons.emplace_back(m_studentIcon->Instantiate<AnimatorHelper>(m_studentIconGroupParent.Get()));
        icons.back()->Play(i < done ? "StudentIcon-IdleTicked" : "StudentIcon-Idle");
    }
    co_await Seconds(0.5);
    // With 5 students and index 2, icons 0 and 1 start ticked and icon 2 gets its tick now; index
    // 5 would tick none.
    if (done < static_cast<int>(icons.size()))
        icons[static_cast<std::size_t>(done)]->Play("StudentIcon-Tick");
}

void PopUpNextStudentInQueue::OnButtonPressed()
{
    // The exchange empties the member, so a second press has no callback left to pass on.
    Tovalo::ShowInterstitialAd(AdLocations::Int::NEW_STUDENT_WITH_BUTTON, std::exchange(m_buttonPressedCallback, {}));
    Close(true);
}
