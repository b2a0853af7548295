#pragma once

#include "tests/TestResources.h"

// The least that the game loads behind: the core canvas, and a screen that goes when all is loaded.
inline void AddLoadingScreen(const TestResources& resources)
{
    resources.Add("Prefabs/Core/TovaloCanvas",
                  R"({ "children": [ { "name": "CoreCanvas", "components": [ { "type": "Canvas" } ] } ] })");
    resources.Add("Animations/PlainScreens", R"({ "Splash": { "length": 1 }, "Outro": { "length": 0.1 } })");
    resources.Add("Prefabs/Loading/QXLoadingScreen", R"({ "name": "LoadingScreen",
        "components": [ { "type": "CanvasGroup" }, { "type": "Animator", "m_clips": "Animations/PlainScreens" },
                        { "type": "AnimatorHelper" }, { "type": "LoadingScreen", "m_bar": "Bar", "m_secondsToFillUp": 0.02 } ],
        "children": [ { "name": "Bar", "components": [ { "type": "Image" } ] } ] })");
}
