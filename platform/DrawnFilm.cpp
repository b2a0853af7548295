/*
 * Puts the drawing that belongs to a film behind everything else on a screen, and freezes it by
 * setting its animators' speed to 0.
 */
#include "platform/DrawnFilm.h"

#include "engine/animation/Animator.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"

void DrawnFilm::Show(const std::filesystem::path& file, SceneObject& screen)
{
    // Folder and extension fall away, so films of one name share a drawing.
    const std::string drawing = "Films/" + file.stem().string();
    if (const Template* const look = Template::Load(Resources::Has(drawing) ? drawing : "Films/Unknown"))
        look->Instantiate(&screen)->SetSiblingIndex(0);
}

void DrawnFilm::Stop(const SceneObject& screen)
{
    screen.ForEachInChildren<Animator>(true, [](Animator& animator) { animator.SetSpeed(0); });
}
