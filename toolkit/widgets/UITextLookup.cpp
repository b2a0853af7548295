/*
 * Looks the key up, gives the text to the label and only then tells the listeners.
 */
#include "toolkit/widgets/UITextLookup.h"

#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

void UITextLookup::SetText(const std::string& key)
{
    m_stringKey = key;
    // Without localisation m_prevStringKey stays as it was, so the same key can still get its text
    // later.
    if (!Riredara::Localisation || m_stringKey == m_prevStringKey)
        return;
    m_prevStringKey = m_stringKey;
    Get<Label>()->SetText(Riredara::Localisation->Get(m_stringKey));
    OnTextLocalised.Raise();
}
