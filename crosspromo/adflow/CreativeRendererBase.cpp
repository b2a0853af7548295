/*
 * Chooses the component that shows a creative and adds it to the given container, and makes
 * instances of the prefabs such components are built from. The component still has to be given its
 * creative by Initialise before StartRendering, as GetFile reads from it.
 */
#include "crosspromo/adflow/CreativeRendererBase.h"

#include "boot/Debugger.h"
#include "crosspromo/adflow/EndCardCreativeRenderer.h"
#include "crosspromo/adflow/Html5CreativeRenderer.h"
#include "crosspromo/adflow/ImageCreativeRenderer.h"
#include "crosspromo/adflow/VideoCreativeRenderer.h"
#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "crosspromo/XPromoLog.h"
#include "engine/content/Template.h"

std::filesystem::path CreativeRendererBase::GetFile() const
{
    return CrossPromotionConfig::GetResourceAssetsPath(m_creative->GetFileName());
}

CreativeRendererBase& CreateCreativeRenderer(const CampaignCreatives& creative, SceneObject& container)
{
    // Asked first, because an end card has an asset type as well and would otherwise get the
    // renderer for that type.
    if (creative.IsEndCard()) {
        LogXPromo("[CreativeRendererFactory] Creating EndCardCreativeRenderer for " + creative.asset_type);
        return *container.Add<EndCardCreativeRenderer>();
    }
    switch (creative.GetAssetType()) {
    case AssetType::MP4: return *container.Add<VideoCreativeRenderer>();
    case AssetType::JPG:
    case AssetType::PNG: return *container.Add<ImageCreativeRenderer>();
    // A page, like a value outside the cases, gets the renderer below the switch.
    case AssetType::HTML5: break;
    }
    return *container.Add<Html5CreativeRenderer>();
}

SceneObject* LoadCrossPromoPrefab(const std::string& name, SceneObject& parent)
{
    const Template* const prefab = Template::Load("Prefabs/" + name);
    if (!prefab)
        Debugger::Error("[QXXPromoPrefabUtils] " + name + " prefab not found!");
    return prefab ? prefab->Instantiate(&parent) : nullptr;
}
