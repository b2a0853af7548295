#include "minigames/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "minigames/lessonchoice/ClassSelectionMiniGame.h"

void ListMinigameComponents()
{
    ListComponents<ClassSelectionMiniGame>();
}
