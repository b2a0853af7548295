/*
 * Runs a shop with one tab for the teacher's clothes and one for the students', and puts the
 * matching figures before a mirror. Opening the shop and changing tabs both end in ApplyTab, which
 * recolours the screen and moves the figures, and then in a new shelf; both steps read
 * m_cosmeticCategory, so it must be right before them. ShowOff plays the change of clothes on
 * whoever the tab is for. Unload gives up the mirror and the students made here, while the teacher
 * is just borrowed.
 */
#include "screens/shop/ShopScreenCharacters.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/records/GameBuckets.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>

namespace {

constexpr float TabSeconds = 0.2f;
constexpr float ChildSize = 0.72f; // of a teacher

} // namespace

void ShopScreenCharacters::OpenShop(CosmeticCategory category, bool wasFtueActive, bool isClassWaiting)
{
    CosmeticSelectScreen::OpenShop(category, wasFtueActive, isClassWaiting);
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::ShopCharacters);
    // The mirror gets the teacher's parent, so that both share one space, and is held until
    // Unload.
    m_mirror = m_mirrorTemplate->Instantiate(GetTeacher().Owner()->Parent());
    ApplyTab();
    PopulateShopCosmeticsForCategory();
}

void ShopScreenCharacters::OnStarted()
{
    m_scrollRect->OnScrolled += {this, &ShopScreenCharacters::UpdateFades};
    // No scroll has been reported yet, so the fades are set once by hand.
    UpdateFades(m_scrollRect->NormalisedPosition());
}

// More of the grid lies where it fades.
void ShopScreenCharacters::UpdateFades(glm::vec2 position)
{
    // Height 1 is the top of the grid, 0 its bottom. The margin forgives small rounding: at 0.9995
    // the top fade is off and the bottom one on, at 0.5 both are on.
    constexpr float End = 0.001f;
    m_topGradient->SetEnabled(position.y < 1 - End);
    m_bottomGradient->SetEnabled(position.y > End);
}

void ShopScreenCharacters::OpenTab(CosmeticCategory category)
{
    // A tap on the open tab does nothing: no sound, no scroll to the top, no new shelf.
    if (category == m_cosmeticCategory)
        return;
    m_cosmeticCategory = category;
    Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral);
    ApplyTab();
    PopulateShopCosmeticsForCategory();
}

void ShopScreenCharacters::ApplyTab()
{
    const bool isTeachers = m_cosmeticCategory != CosmeticCategory::STUDENT;
    const Colour& main = isTeachers ? m_shopData.teacherColorActive : m_shopData.studentColorActive;
    const Colour& fade = isTeachers ? m_shopData.teacherGradientColour : m_shopData.studentGradientColour;
    m_mainBackground->SetTint(main);
    m_teacherTabBackground->SetTint(isTeachers ? main : m_shopData.teacherColorInactive);
    m_studentTabBackground->SetTint(isTeachers ? m_shopData.studentColorInactive : main);
    m_topGradient->SetTint(fade);
    m_bottomGradient->SetTint(fade);
    // The tween holds its own reference to the grid and needs nothing else from the screen while
    // it runs.
    const Ref<ScrollView> scroll = m_scrollRect;
    Tween::Value(Owner(), scroll->NormalisedPosition().y, 1, TabSeconds, [scroll](float height) {
        scroll->SetNormalisedPosition({0, height});
    });

    ShowStudents(!isTeachers);
    Teacher& teacher = GetTeacher();
    // A teacher whose object is still active just goes on idling; Come is for one who is not.
    if (!isTeachers)
        teacher.WalkOff();
    else if (teacher.Owner()->IsActive())
        teacher.PlayRandomIdleStandAnimation();
    else
        teacher.Come();
    if (isTeachers)
        Presence::Of(*m_genderButton).Show();
    else
        Presence::Of(*m_genderButton).Hide();
    UpdateGenderButton();
}

// Asked for anew at each call, as a gender swap can change who it is. One must exist, since
// callers get a reference.
Teacher& ShopScreenCharacters::GetTeacher()
{
    return *CharacterSelectionManager::Instance()->GetTeacher();
}

// They come and go at a run, each on his side of the mirror.
void ShopScreenCharacters::ShowStudents(bool shown)
{
    const auto& models = StudentManager::Instance()->GetPrefabs();
    for (std::size_t i = 0; i < m_shopStudentPreviews.size(); ++i) {
        Ref<Student>& student = m_shopStudentPreviews[i];
        // Hiding creates nobody, and a slot without a model stays empty.
        if (!student && (!shown || i >= models.size()))
            continue;
        if (!student) {
            // Slot 0 stands at x 0.375 turned by -45 degrees, slot 1 at -0.375 turned by 45, so
            // the two mirror each other.
            constexpr float Aside = 0.375f, Turned = 45;
            const float side = i == 0 ? 1.0f : -1.0f; // the first stands on the left of the picture
            SceneObject* const figure = models[i]->Instantiate(GetTeacher().Owner()->Parent());
            figure->SetPosition({side * Aside, 0, 0});
            figure->SetEulerAngles({0, -side * Turned, 0});
            student = figure->Get<Student>();
        }
        if (shown)
            student->Come(i == 0);
        else if (student->IsActive())
            student->Go(i == 0);
    }
}

void ShopScreenCharacters::PopulateShopCosmeticsForCategory()
{
    RepopulateShopCosmeticsForCurrentCategory(LectovaCosmeticManager::Instance()->ShelfOf(m_cosmeticCategory));
}

void ShopScreenCharacters::ShowOff()
{
    if (m_cosmeticCategory == CosmeticCategory::TEACHER) {
        Veil(*GetTeacher().Owner());
        GetTeacher().TryOn();
        return;
    }
    for (std::size_t i = 0; i < m_shopStudentPreviews.size(); ++i)
        if (Student* const student = m_shopStudentPreviews[i].Get()) {
            Veil(*student->Owner(), ChildSize);
            student->TryOn(i == 0);
        }
}

// The cloud takes the figure's parent and position once. It doesn't follow the figure, and is gone
// after a second.
void ShopScreenCharacters::Veil(const SceneObject& figure, float size)
{
    constexpr float Seconds = 1;
    SceneObject* const cloud = m_cloudTemplate->Instantiate(figure.Parent());
    cloud->SetPosition(figure.Position());
    cloud->SetScale(size);
    cloud->DestroyAfter(Seconds);
}

void ShopScreenCharacters::OnSwapGender()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral);
    CharacterSelectionManager& teachers = *CharacterSelectionManager::Instance();
    // The swap must come first: the key below is built from the character selected now.
    teachers.SwapTeacherGender();
    const std::string wearer = LectovaCosmeticManager::TeacherKey(SelectedCharacter::GetSelectedCharString());
    // A teacher with nothing on record gets DEFAULT_SKIN, which is then recorded as worn.
    const std::string worn = BucketGameplay::GetEquippedShopCosmetic(wearer, LectovaCosmeticManager::DEFAULT_SKIN);
    LectovaCosmeticManager::Instance()->EquipCosmetic(worn);
    BucketGameplay::SetEquippedShopCosmetic(wearer, worn);
    ShowOff();
    UpdateGenderButton();
    PopulateShopCosmeticsForCategory();
}

// It shows who would come.
void ShopScreenCharacters::UpdateGenderButton()
{
    const bool isMale = SelectedCharacter::IsMale();
    m_genderIcon->SetPicture((isMale ? m_shopData.femaleIcon : m_shopData.maleIcon).Path());
    m_genderBackground->SetTint(isMale ? m_shopData.femaleBackgroundColor : m_shopData.maleBackgroundColor);
}

void ShopScreenCharacters::OnClosePressed()
{
    CosmeticSelectScreen::OnClosePressed();
    GoBack();
    CloseShop();
}

// The way back is over before those who were here have gone.
void ShopScreenCharacters::Unload(Screen* nextScreen, Callback<Screen*> onUnload)
{
    constexpr float SecondsToLeave = 0.9f;
    // Students are sent off while the slots still hold them. An emptied slot leaves its figure to
    // the timer, and a later ShowStudents makes a new one instead of reaching for one about to be
    // destroyed.
    ShowStudents(false);
    for (Ref<Student>& student : m_shopStudentPreviews)
        if (student)
            std::exchange(student, nullptr)->Owner()->DestroyAfter(SecondsToLeave);
    if (m_mirror) {
        // The mirror is flattened to a hundredth of its height and destroyed as that ends. The
        // tween has to start before m_mirror is emptied.
        Tween::Scale(m_mirror.Get(), glm::vec3(1, 0.01f, 1), 0.2f).Ease(Easing::InQuad);
        std::exchange(m_mirror, nullptr)->DestroyAfter(0.2f);
    }
    CosmeticSelectScreen::Unload(nextScreen, std::move(onUnload));
}
