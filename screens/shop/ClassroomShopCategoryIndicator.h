#pragma once

#include "engine/ui/Label.h"
#include "game/vocabulary/GameTypes.h"
#include "toolkit/widgets/AnimatorHelper.h"

class ShopScreenClassroom;

// A sign at a place of the classroom, which leads to the things that there are for it.
class ClassroomShopCategoryIndicator : public Component {
public:
    void Config(ShopScreenClassroom& screen);
    ClassroomCosmeticType Category() const { return m_category; }
    const std::string& Text() const { return m_categoryText->Text(); }
    void PlayIntro();
    void PlayOutro() { m_animator->Play("Classroom-Shop-Indicator-Outro"); }
    void OnCategoryButtonPressed();

private:
    static constexpr const char* CATEGORY_LOCALISE_KEY_PREFIX = "CosmeticShop.Classroom.Tab.";

    Ref<AnimatorHelper> m_animator;
    Ref<Label> m_categoryText;
    Ref<SceneObject> m_outline; // of what could be there; may be missing
    ClassroomCosmeticType m_category = ClassroomCosmeticType::NONE;

    Ref<ShopScreenClassroom> m_classroomShopScreen;

    BOOST_DESCRIBE_CLASS(ClassroomShopCategoryIndicator, (Component), (OnCategoryButtonPressed), (),
                         (m_animator, m_categoryText, m_outline, m_category))
};
