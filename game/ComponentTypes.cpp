#include "game/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "game/TovaloInitialiser.h"

void ListGameComponents()
{
    ListComponents<TovaloInitialiser>();
}
