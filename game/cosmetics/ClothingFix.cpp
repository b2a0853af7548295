/*
 * Binds a garment to the wearer's skeleton: it indexes the target's bones by name, then looks up
 * each of the garment's own bones there. Without a target or a shape it does nothing.
 */
#include "game/cosmetics/ClothingFix.h"

#include "boot/Debugger.h"
#include "engine/scene/SceneObject.h"

#include <map>

void ClothingFix::Fix()
{
    auto* const clothes = Owner()->Get<Shape>();
    if (!m_targetSkin || !clothes)
        return;
    std::map<std::string, Ref<SceneObject>> limbs;
    std::string got = "Get Bones\n";
    for (const Ref<SceneObject>& limb : m_targetSkin->Bones())
        if (limb) {
            // If two limbs share a name, the first one is kept.
            limbs.emplace(limb->Name(), limb);
            got += limb->Name() + "\n";
        }
    Debugger::Log(got);

    std::vector<Ref<SceneObject>> bones;
    std::string added = "Add Bones\n";
    for (const Ref<SceneObject>& own : clothes->Bones()) {
        const std::string name = own ? own->Name() : "";
        const auto limb = limbs.find(name);
        // A bone without a match still gets an empty entry, so the new list keeps the length and
        // order of the old one.
        bones.push_back(limb == limbs.end() ? Ref<SceneObject>() : limb->second);
        added += name + "\n";
        if (limb == limbs.end())
            Debugger::Log("Unable to map bone \"" + name + "\" to target skeleton.");
    }
    clothes->SetBones(bones);
    Debugger::Log(added);
}
