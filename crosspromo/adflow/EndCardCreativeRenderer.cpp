/*
 * Shows an end card from its prefab and turns presses of its buttons into the events of the base
 * class. StartRendering connects the buttons, fills in the name and starts loading the icon, which
 * runs beside the rest: the card counts as shown one frame later, whether or not the icon has
 * come.
 */
#include "crosspromo/adflow/EndCardCreativeRenderer.h"

#include "crosspromo/adflow/CreativePicture.h"
#include "crosspromo/XPromoLog.h"
#include "engine/ui/Button.h"
#include "engine/ui/CountdownButton.h"
#include "engine/ui/Label.h"

namespace {

void Log(const std::string& text)
{
    LogXPromo({"EndCardCreativeRenderer"}, text);
}

void LogIcon(const std::string& problem)
{
    if (problem.empty())
        Log("Creative image loaded as app icon successfully");
}

} // namespace

bool EndCardCreativeRenderer::StartRendering()
{
    SceneObject* const card = LoadCrossPromoPrefab("EndCard", *Owner());
    if (!card)
        return false;
    const SceneObject* const close = card->Find("CloseButton");
    // A card may lack this button, and m_closeButton then stays null; GetButton, AppName and the
    // icon have to be in the prefab.
    if (auto* const button = close ? close->Get<Button>() : nullptr) {
        m_closeButton = close->Get<CountdownButton>();
        button->OnClicked += [this] {
            Log("Close button clicked - closing ad");
            OnClosePressed.Raise();
        };
    }
    card->Find("GetButton")->Get<Button>()->OnClicked += [this] {
        Log("GET button clicked - opening store only");
        OnCreativeClicked.Raise();
    };
    card->Find("AppName")->Get<Label>()->SetText(Creative().endcard_text);
    Log("Endcard layout created from prefab");
    Log("Campaign data set: " + Campaign().campaignDetails->name);
    // Without its picture it is still a way to the store.
    Log("Loading creative image as app icon: " + GetFile().string());
    ShowCreativePicture(*card->Find("AppIconBackground/AppIcon")->Get<RawImage>(), GetFile(), &LogIcon);
    // The wait keeps the event out of StartRendering. The routine takes the card as a parameter
    // since it outlives the lambda, whose captures would be gone when it resumes.
    StartRoutine([](EndCardCreativeRenderer& self) -> Routine {
        co_await NextFrame();
        self.OnCreativeShown.Raise();
    }(*this));
    Log("Endcard rendering started");
    return true;
}

void EndCardCreativeRenderer::StopRendering()
{
    Log("Endcard rendering stopped");
}
