#pragma once

#include "boot/MonoSingleton.h"
#include "engine/drawing/Palette.h"

#include <vector>

// A look for each level: the palettes of these objects, by turns. Those below this one outlive their scene with it.
class SimplePaletteManager : public MonoSingleton<SimplePaletteManager> {
public:
    Palette* GetPaletteForLevel(int levelIndex) const // null without any
    {
        if (!m_palettes.empty() && levelIndex >= 0)
            return m_palettes[static_cast<std::size_t>(levelIndex) % m_palettes.size()].Get();
        Debugger::Error("there is no palette for level " + std::to_string(levelIndex));
        return nullptr;
    }

private:
    std::vector<Ref<Palette>> m_palettes;

    BOOST_DESCRIBE_CLASS(SimplePaletteManager, (MonoSingleton), (), (), (m_palettes))
};
