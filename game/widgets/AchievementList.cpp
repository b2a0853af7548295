/*
 * Builds one row from the m_row template for each of the platform's SocialIds when the component
 * is created, and fills in its badge, icon and texts. Without a social platform the list stays
 * empty.
 */
#include "game/widgets/AchievementList.h"

#include "boot/Riredara.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/SocialPlatformManager.h"
#include "toolkit/Tovalo.h"

void AchievementList::OnCreated()
{
    if (!Riredara::SocialPlatforms)
        return;
    for (const SocialIdEntry& achievement : Riredara::SocialPlatforms->SocialIds()) {
        SceneObject& row = *m_row->Instantiate(Owner());
        row.SetName(achievement.AndroidId); // the games service adds what the player has reached
        // The template needs children of exactly these names, with an Image or a Label on them.
        row.Find("Badge")->Get<Image>()->SetTint(achievement.Colour);
        row.Find("Badge/Icon")->Get<Image>()->SetPicture(achievement.Icon.Path());
        // An entry whose Text is "Tidy" reads "Achievements.Tidy" here and "Achievements.TidyTask"
        // below.
        row.Find("Name")->Get<Label>()->SetText(Tovalo::GetLocalisedText("Achievements." + achievement.Text));
        row.Find("Task")->Get<Label>()->SetText(Tovalo::GetLocalisedText("Achievements." + achievement.Text + "Task"));
    }
}
