#pragma once

#include "engine/content/Template.h"
#include "engine/core/Colour.h"
#include "game/vocabulary/GameTypes.h"
#include "toolkit/InventoryItemData.h"

// Something to wear, or to furnish a classroom with.
struct CosmeticData : InventoryItemData {
    std::string localKey; // the text that is its name
    Resource<Template> cosmeticObject;
    Resource<Artwork> buttonImage; // none: displayImage will do
    BOOST_DESCRIBE_CLASS(CosmeticData, (InventoryItemData), (localKey, cosmeticObject, buttonImage), (), ())
};

struct CosmeticDataPurchasable : CosmeticData {
    int price = 0; // coins
    BOOST_DESCRIBE_CLASS(CosmeticDataPurchasable, (CosmeticData), (price), (), ())
};

// One that a shop shows. Whether it sells it, for how much and in which place is said by the ShopSettings.
struct LectovaCosmeticData : CosmeticData {
    CosmeticCategory category = CosmeticCategory::TEACHER;
    bool isDefault = false;
    bool isLocked = false;
    int price = 0;
    bool isRewardVideo = false;
    int orderIndex = 0;
    Colour shopButtonBackgroundColor;
    Colour shopButtonBackgroundColorGradient;
    BOOST_DESCRIBE_CLASS(LectovaCosmeticData, (CosmeticData),
                         (category, isDefault, isLocked, price, isRewardVideo, orderIndex, shopButtonBackgroundColor,
                          shopButtonBackgroundColorGradient),
                         (), ())
};

struct LectovaTeacherCosmeticData : LectovaCosmeticData {
    Resource<Artwork> femaleDisplayImage; // in place of displayImage
    BOOST_DESCRIBE_CLASS(LectovaTeacherCosmeticData, (LectovaCosmeticData), (femaleDisplayImage), (), ())
};

struct LectovaClassroomCosmeticData : LectovaCosmeticData {
    using ClassroomCosmeticType = ::ClassroomCosmeticType;
    ClassroomCosmeticType classroomCosmeticType = ClassroomCosmeticType::NONE;
    BOOST_DESCRIBE_CLASS(LectovaClassroomCosmeticData, (LectovaCosmeticData), (classroomCosmeticType), (), ())
};
