/*
 * Labels a sign with its category, lets it follow that category's place in the classroom and
 * passes a press on to the shop screen. Config has to come before any press, because it stores the
 * screen that is told.
 */
#include "screens/shop/ClassroomShopCategoryIndicator.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/cosmetics/ClassroomCosmeticsHandler.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/vocabulary/EnumNames.h"
#include "screens/shop/ShopScreenClassroom.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/UIFollowWorldSpaceObject.h"

#include <boost/algorithm/string/case_conv.hpp>

void ClassroomShopCategoryIndicator::Config(ShopScreenClassroom& screen)
{
    std::string name = boost::algorithm::to_lower_copy(NameOf(m_category));
    // The text keys want only the first letter large, so a name like DESK becomes Desk behind the
    // prefix.
    name.front() = NameOf(m_category).front();
    m_categoryText->SetText(Tovalo::GetLocalisedText(CATEGORY_LOCALISE_KEY_PREFIX + name));
    m_classroomShopScreen = &screen;
    Get<UIFollowWorldSpaceObject>()->SetTarget(ClassroomCosmeticsHandler::FindPlace(m_category));
}

void ClassroomShopCategoryIndicator::PlayIntro()
{
    const LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    const auto* const thing =
        cosmetics.Find(CosmeticCategory::CLASSROOM, cosmetics.GetEquippedClassroomCosmeticID(m_category));
    // The outline shows while the place holds nothing of its own: either no equipped item is found
    // or it is the default one.
    if (m_outline)
        m_outline->SetActive(!thing || thing->isDefault);
    m_animator->Play("Classroom-Shop-Indicator-Intro");
}

void ClassroomShopCategoryIndicator::OnCategoryButtonPressed()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().menuPop);
    m_classroomShopScreen->IndicatorPressed(m_category);
}
