#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/AnimatorHelper.h"

void ListToolkitComponents()
{
    ListComponents<AnimatorHelper>();
}
