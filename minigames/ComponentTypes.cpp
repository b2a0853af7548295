#include "minigames/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "minigames/lessonchoice/ClassSelectionMiniGame.h"
#include "minigames/pencil/SharpeningPencilMiniGame.h"

void ListMinigameComponents()
{
    ListComponents<Pencil>();
    ListComponents<PencilMiniGameController>();
    ListComponents<SharpeningPencilMiniGame>();
    ListComponents<ClassSelectionMiniGame>();
}
