/*
 * Checks that UITextLookup fills its label when it gets a new key, and leaves it alone when the
 * key is the same.
 */
#include "toolkit/widgets/UITextLookup.h"

#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"

#include <gtest/gtest.h>

TEST(UITextLookup, LooksAgainOnlyForAnotherText)
{
    TextManager texts{"en"};
    Riredara::Localisation.Initialise(texts);
    const World world;
    SceneObject* const object = SceneObject::Create("Label");
    auto* const label = object->Add<Label>();
    auto* const lookup = object->Add<UITextLookup>();
    EXPECT_EQ(label->Text(), ""); // nothing was asked for

    int looks = 0;
    const Callback<> count = [&] { ++looks; };
    lookup->OnTextLocalised += count;
    lookup->SetText("HomeScreen.Options");
    EXPECT_EQ(label->Text(), texts.Get("HomeScreen.Options"));
    // A second look at the same key would overwrite this text, which makes it visible.
    label->SetText("by hand");
    lookup->SetText("HomeScreen.Options");
    EXPECT_EQ(label->Text(), "by hand");
    lookup->SetText("HomeScreen.Nothing");
    EXPECT_EQ(label->Text(), TextManager::FALLBACK_TEXT);
    // The missing key counts as a look too, although it gives the fallback text.
    EXPECT_EQ(looks, 2);
    // texts is local to the test, so Riredara has to let go of it first.
    Riredara::Clear();
}
