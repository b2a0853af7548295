#include "screens/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "screens/SettingsButton.h"
#include "screens/SettingsPopUp.h"

void ListScreenComponents()
{
    ListComponents<SettingsButton>();
    ListComponents<SettingsPopUp>();
}
