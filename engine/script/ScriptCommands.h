#pragma once

#include "engine/scene/World.h"

#include <string>

// The lines that every script knows: what a finger and the player's device can do, and what can be seen.
void AddScriptCommands();

// All active components of a type.
template <class T> void ForEachActive(auto&& use)
{
    for (const SceneObject* root : World::Get().Roots())
        root->ForEachInChildren<T>(false, use);
}

// Names and texts of what a player sees now, one a line.
std::string DescribeScreen();

// Where a finger meets a control, at that share of its width and height, or a figure, as the camera sees it.
glm::vec2 PointOnScreen(const SceneObject& object, glm::vec2 share = glm::vec2(0.5f));

// Whether a finger would reach it: what appears, or lies under something, can't be touched yet.
bool CanBeTouched(const SceneObject& object);
