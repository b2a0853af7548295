#pragma once

#include "crosspromo/integration/CrossPromoAdInfo.h"
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <filesystem>

class CountdownButton;

// Shows one of an ad's creatives on its own object. What comes of it is told by events, never inside StartRendering.
// None ends by itself: the player, a countdown or a failure moves the ad on.
class CreativeRendererBase : public Component {
public:
    Event<> OnCreativeShown; // it can be seen now
    Event<const std::string&> OnCreativeFailed;
    Event<> OnCreativeClicked;
    Event<> OnSkipPressed, OnClosePressed, OnInfoPressed; // on buttons of its own
    Event<bool> OnCreativeFinished; // by itself, and whether the store is to follow; no kind of creative does that yet

    virtual bool SupportsSmartBanner() const { return true; }
    virtual bool AutoClickAllowed() const { return false; }
    virtual CountdownButton* GetCloseButton() const { return nullptr; } // its own

    void Initialise(const CrossPromoAd& campaign, const CampaignCreatives& creative)
    {
        m_campaign = campaign;
        m_creative = &creative;
    }
    virtual bool StartRendering() = 0; // false if there is nothing to show it with
    virtual void StopRendering() = 0; // the last picture stays until the next has come
    void OnDestroyed() override { StopRendering(); }

protected:
    const CampaignCreatives& Creative() const { return *m_creative; }
    const CrossPromoAd& Campaign() const { return m_campaign; }
    std::filesystem::path GetFile() const;

private:
    CrossPromoAd m_campaign;
    const CampaignCreatives* m_creative = nullptr; // of that
};

// The one for a creative, on this object.
CreativeRendererBase& CreateCreativeRenderer(const CampaignCreatives& creative, SceneObject& container);

// An instance of "Prefabs/" and the name. Null, and an error in the log, if there is no such template.
SceneObject* LoadCrossPromoPrefab(const std::string& name, SceneObject& parent);
