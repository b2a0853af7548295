/*
 * Runs a pop-up's life from its template to the callback of whoever showed it. ShowPopup places a
 * copy on a canvas and calls Initialise, which counts it, listens for the back key and plays the
 * intro. Close blocks the buttons and plays the outro, whose end destroys the object and runs the
 * callback. OnDestroyed takes back the count and the listening, and finishes a close that was cut
 * short. The count of active pop-ups is shared by all of them.
 */
#include "toolkit/popups/PopUpBase.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "boot/AudioAccess.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "engine/ui/Selectable.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/widgets/AnimatorHelper.h"

SceneObject* PopUpBase::Instantiate(const Template* model, bool useCoreCanvas)
{
    Debugger::Assert(model, "Prefab object is null from prefab Object");
    const CoreUI& ui = *Riredara::Core->ui;
    const Canvas* canvas = useCoreCanvas ? ui.GetCoreCanvas() : ui.GetGameplayCanvas();
    if (canvas && !canvas->IsActive()) // something else has taken the place of the game
        canvas = ui.GetCoreCanvas();
    Debugger::Assert(canvas,
                     useCoreCanvas
                         ? "No Core Canvas found to display popup. Please assign the Core canvas in Bootstrap."
                         : "No Gameplay Canvas was found. Please check the Gameplay Canvas option in the main Gameplay "
                           "Canvas.");
    return model && canvas ? model->Instantiate(canvas->Owner()) : nullptr; // over all that is there already
}

void PopUpBase::GiveUp(SceneObject& shown)
{
    Debugger::Assert(false,
                     "Failed to get popupScript from popup: " + shown.Name() + ". Failed to Initialise correctly");
    shown.Destroy(); // nobody could close it
}

void PopUpBase::Initialise(Callback<> closedCallback)
{
    m_closedcallback = std::move(closedCallback);
    CreateSchema();
    CoreEvents::PopupShown.Raise(this);
    m_initialised = true;
    ++s_popupsActive;
    UIEvents::PopUpShown.Raise(s_popupsActive);
    CoreEvents::SystemBackPressed += {this, &PopUpBase::TakeBackPress};
    // A closing pop-up has begun its outro, which an intro must not replace.
    if (!m_isClosing) // who heard of it may have closed it already
        PlayAnimation("Intro", {this, &PopUpBase::FinishedIntroAnimation});
}

void PopUpBase::PlayAnimation(const std::string& name, Callback<> onFinished)
{
    auto* const animator = Get<AnimatorHelper>();
    // If nothing can be played the callback runs inside this very call; otherwise a pop-up with no
    // outro would never be destroyed.
    if (!animator || !animator->HasAnimationStateWithName(name) || !animator->Play(name, onFinished))
        onFinished();
}

void PopUpBase::DisableAllButtons()
{
    Owner()->ForEachInChildren<Selectable>(true, [](Selectable& control) { control.SetInteractable(false); });
}

void PopUpBase::Close(bool playAudio)
{
    // Sets the flag and reads its old value in one, so a second call finds it set.
    if (std::exchange(m_isClosing, true))
        return;
    DisableAllButtons();
    if (playAudio && Riredara::Audio)
        Riredara::Audio->PlayOneShotSFX(Sounds().ButtonNegative);
    PlayAnimation("Outro", {this, &PopUpBase::FinishClosing});
    CloseSchema();
}

void PopUpBase::FinishClosing()
{
    Owner()->Destroy();
    // Emptied before it is called, so that the second pass, from OnDestroyed, can't run it again.
    std::exchange(m_closedcallback, {})();
}

void PopUpBase::OnClosedPopUpPressed()
{
    // A close type that was set before stays.
    if (PlayerPopupSchema* const schema = GetSchema(); schema && !schema->HasSetCloseType())
        schema->SetCloseType("Close");
    Close(true);
}

void PopUpBase::TakeBackPress()
{
    // Each open pop-up hears the key; with two open neither reacts, or one press could close both.
    if (s_popupsActive == 1 && AllowHardBackButtonPress())
        CloseByBackKey();
}

void PopUpBase::CreateSchema()
{
    if (IsReported() && Riredara::Analytics)
        m_analyticSchemaKey =
            Riredara::Analytics->AddEventWithKey(std::make_unique<PlayerPopupSchema>(std::string(Type().name)));
}

void PopUpBase::CloseSchema()
{
    // Close and OnDestroyed both come here; the key falls back to -1, so the event is closed once.
    if (const int key = std::exchange(m_analyticSchemaKey, -1); key >= 0 && Riredara::Analytics)
        Riredara::Analytics->CloseEventWithKey<PlayerPopupSchema>(key);
}

PlayerPopupSchema* PopUpBase::GetSchema() const
{
    if (m_analyticSchemaKey < 0)
        return nullptr;
    auto* const schema = Riredara::Analytics->GetOrJoinEventWithKey<PlayerPopupSchema>(m_analyticSchemaKey);
    if (schema)
        schema->SetPopupType(std::string(Type().name));
    return schema;
}

void PopUpBase::OnDestroyed()
{
    CoreEvents::PopupClosed.Raise(this);
    CloseSchema();
    // The count falls here and not in Close, so a pop-up still counts as active during its outro.
    // One that was given up was never counted.
    if (m_initialised)
        --s_popupsActive;
    UIEvents::PopUpClosed.Raise(s_popupsActive);
    CoreEvents::SystemBackPressed -= {this, &PopUpBase::TakeBackPress};
    if (m_isClosing)
        FinishClosing(); // its scene has gone before the outro was over
}
