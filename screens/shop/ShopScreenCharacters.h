/*
 * Declares the two-tab shop for teacher and students, with the colours and icons that tell the
 * tabs apart. The described methods are the way in for buttons and lead to OpenTab or
 * OnSwapGender; the private ones then bring figures, shelf and look into line with the current
 * category.
 */
#pragma once

#include "engine/ui/ScrollView.h"
#include "game/people/Student.h"
#include "game/people/Teacher.h"
#include "screens/shop/CosmeticSelectScreen.h"

#include <array>

// How the shop of the teacher differs from that of the class.
struct LectovaShopData {
    // The active colour of a tab also fills the main background, so the open tab and the page
    // match.
    Colour studentColorActive, studentColorInactive, studentGradientColour;
    Colour teacherColorActive, teacherColorInactive, teacherGradientColour;
    // These and the icons stand for the teacher the button would bring, not for the selected one.
    Colour maleBackgroundColor, femaleBackgroundColor;
    Resource<Artwork> maleIcon, femaleIcon;
    BOOST_DESCRIBE_CLASS(LectovaShopData, (),
                         (studentColorActive, studentColorInactive, studentGradientColour, teacherColorActive,
                          teacherColorInactive, teacherGradientColour, maleBackgroundColor, femaleBackgroundColor,
                          maleIcon, femaleIcon),
                         (), ())
};

// Clothes for the teacher, and for the class. Whoever they are for stands before the mirror and tries them on.
class ShopScreenCharacters : public CosmeticSelectScreen {
public:
    void OpenShop(CosmeticCategory category, bool wasFtueActive, bool isClassWaiting) override;
    void OnClosePressed() override;
    void OpenStudentsTab() { OpenTab(CosmeticCategory::STUDENT); }
    void OpenTeachersTab() { OpenTab(CosmeticCategory::TEACHER); }
    void OnSwapGender();
    void ShowOff() override;

    void OnStarted() override;
    void Unload(Screen* nextScreen, Callback<Screen*> onUnload) override;

private:
    void OpenTab(CosmeticCategory category);
    void ApplyTab();
    void PopulateShopCosmeticsForCategory();
    void UpdateGenderButton();
    void UpdateFades(glm::vec2 position);
    static Teacher& GetTeacher();
    void ShowStudents(bool shown);
    void Veil(const SceneObject& figure, float size = 1); // in a cloud, for a moment

    Ref<SceneObject> m_genderButton;
    Ref<ScrollView> m_scrollRect;
    LectovaShopData m_shopData;
    Ref<Graphic> m_mainBackground, m_studentTabBackground, m_teacherTabBackground, m_topGradient, m_bottomGradient,
        m_genderBackground;
    Ref<Image> m_genderIcon;
    Resource<Template> m_mirrorTemplate; // stands behind whoever tries something on
    Resource<Template> m_cloudTemplate; // in which clothes are changed

    // An empty slot is a student not made yet or already given up by Unload. Slot 0 is the one for
    // whom Come, Go and TryOn are passed true.
    std::array<Ref<Student>, 2> m_shopStudentPreviews;
    // Set by OpenShop, emptied by Unload.
    Ref<SceneObject> m_mirror;

    // Reflection knows the members by the names listed here. The previews and the mirror are made
    // at run time and stay out of the list.
    BOOST_DESCRIBE_CLASS(ShopScreenCharacters, (CosmeticSelectScreen), (OpenStudentsTab, OpenTeachersTab, OnSwapGender),
                         (),
                         (m_genderButton, m_scrollRect, m_shopData, m_mainBackground, m_studentTabBackground,
                          m_teacherTabBackground, m_topGradient, m_bottomGradient, m_genderBackground, m_genderIcon,
                          m_mirrorTemplate, m_cloudTemplate))
};
