/*
 * Holds the start-up at the terms of use until their popup is closed, and announces an acceptance.
 * The step ends in FinishStep on each path, whether or not the popup was shown.
 */
#include "analytics/consent/QXTermsOfUsePopupManager.h"

#include "analytics/consent/QXTermsOfUsePopup.h"
#include "boot/CoreEvents.h"

QXTermsOfUsePopupManager::QXTermsOfUsePopupManager(EventsQueue& eventsQueue)
    : m_eventsQueue(eventsQueue)
{
    m_eventsQueue.Subscribe({this, &QXTermsOfUsePopupManager::TryShowTermsOfUsePopup}, BootSteps::TermsOfUse);
}

void QXTermsOfUsePopupManager::TryShowTermsOfUsePopup()
{
    // If the popup can't be shown no answer will come, so the step ends here and the start-up
    // doesn't hang.
    if (AreTermsOfUseAccepted()
        || !PopUpBase::ShowPopup<QXTermsOfUsePopup>(PrefabTypes::TermsOfUsePopup,
                                                    {this, &QXTermsOfUsePopupManager::AnnounceAnswer}))
        FinishStep();
}

void QXTermsOfUsePopupManager::FinishStep()
{
    m_eventsQueue.Unsubscribe({this, &QXTermsOfUsePopupManager::TryShowTermsOfUsePopup});
}

void QXTermsOfUsePopupManager::AnnounceAnswer()
{
    // Comes before the check, so that the back key lets the game go on too.
    FinishStep();
    if (!AreTermsOfUseAccepted()) // the back key closes it as well
        return;
    CoreEvents::OnTermsOfUseAccepted.Raise();
    SaveDataManager::Current().Save(false); // the next step may be a question that is open for long
}
