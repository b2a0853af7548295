/*
 * Counts loads and unloads of a template: the first successful load fetches it, each one adds a
 * reference, and the last unload forgets it, so that a later load fetches it again.
 */
#include "boot/PrefabTypes.h"

#include "boot/Debugger.h"
#include "engine/content/Template.h"

#include <filesystem>
#include <string>

const Template* AddressablePrefab::LoadPrefab()
{
    if (!m_loaded) {
        constexpr std::string_view Root = "Assets/Tovalo/";
        // "Assets/Tovalo/Prefabs/Ads/NativeView.prefab" becomes "Prefabs/Ads/NativeView"; a path
        // shorter than Root would throw.
        const std::filesystem::path path(m_assetPath.substr(Root.size()));
        m_loaded = Template::Load((path.parent_path() / path.stem()).string());
    }
    if (!m_loaded) {
        Debugger::Error("Failed to load asset at path " + std::string(m_assetPath));
        return nullptr;
    }
    intrusive_ptr_add_ref(m_loaded); // so that what is unused can be told
    ++m_instanceCount;
    m_hasBeenLoaded = true;
    return m_loaded;
}

void AddressablePrefab::Unload()
{
    if (!m_loaded) {
        // Unloading before any successful load is passed over silently.
        if (m_hasBeenLoaded)
            Debugger::Error("Asset at " + std::string(m_assetPath)
                            + " is being unloaded when it already has no instances");
        return;
    }
    intrusive_ptr_release(m_loaded);
    if (--m_instanceCount == 0)
        m_loaded = nullptr;
}
