#pragma once

#include "engine/animation/Tween.h"
#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"
#include "engine/drawing/Coat.h"
#include "engine/drawing/MeshOutline.h"
#include "game/vocabulary/GameTypes.h"

#include <string>
#include <vector>

class BodyCheckItemController;

// What can be in a pocket.
struct BodyCheckItemData {
    using ItemQuality = ::ItemQuality;

    ItemQuality itemQuality = ItemQuality::GOOD;
    std::string itemName; // the key of its text
    Resource<Artwork> itemSprite;
    BOOST_DESCRIBE_CLASS(BodyCheckItemData, (), (itemQuality, itemName, itemSprite), (), ())
};

// How many kinds of things there are in the pockets of one child.
struct BodyCheckData {
    // Each area of the body has a front and a back.
    enum class ItemPosition {
        FRONT_LEFT_ARM,
        FRONT_LEFT_LEG,
        FRONT_TORSO,
        FRONT_RIGHT_ARM,
        FRONT_RIGHT_LEG,
        BACK_LEFT_ARM,
        BACK_LEFT_LEG,
        BACK_TORSO,
        BACK_RIGHT_ARM,
        BACK_RIGHT_LEG
    };
    static bool IsFront(ItemPosition position) { return position <= ItemPosition::FRONT_RIGHT_LEG; }
    static bool AreSameArea(ItemPosition one, ItemPosition other)
    {
        return static_cast<int>(one) % Areas == static_cast<int>(other) % Areas;
    }

    int minGoodItems = 1;
    int maxGoodItems = 3;

    BOOST_DESCRIBE_NESTED_ENUM(ItemPosition, FRONT_LEFT_ARM, FRONT_LEFT_LEG, FRONT_TORSO, FRONT_RIGHT_ARM,
                               FRONT_RIGHT_LEG, BACK_LEFT_ARM, BACK_LEFT_LEG, BACK_TORSO, BACK_RIGHT_ARM,
                               BACK_RIGHT_LEG)
    BOOST_DESCRIBE_CLASS(BodyCheckData, (), (minGoodItems, maxGoodItems), (), ())

private:
    static constexpr int Areas = 5;
};

// Of the table that comes with the game, resources/DesignSettings.json.
struct DesignSettings {
    float chanceOfNoItemCharacter = 0.8f; // that a child carries nothing
    Material bodyScanItemMaterial; // of things that only the x-ray sees
    BOOST_DESCRIBE_CLASS(DesignSettings, (), (chanceOfNoItemCharacter, bodyScanItemMaterial), (), ())

    static const DesignSettings& Instance();
};

// Lets the line around a thing blink: this one may not stay.
class OutlineFlash : public Component {
public:
    void Flash();

    void OnCreated() override;

private:
    Routine Blink();

    Ref<MeshOutline> m_outline;

    BOOST_DESCRIBE_CLASS(OutlineFlash, (Component), (), (), (m_outline))
};

// A thing in a child's pocket. Only the x-ray sees it, as a shadow; once found it jumps out, far too large for any
// pocket, and floats away towards the player.
class BodyCheckItem : public Component {
public:
    BodyCheckData::ItemPosition ItemPosition() const { return m_itemPosition; }
    const BodyCheckItemData& ItemData() const { return m_itemData; }
    bool IsForbidden() const { return m_itemData.itemQuality != ItemQuality::GOOD; }

    void RegisterController(BodyCheckItemController* itemController);
    void SetInScanner() { m_isInScanner = true; }
    void FoundItem();
    void JumpOut(const glm::vec3& aside = glm::vec3(0)); // for everybody to see

    void OnCreated() override;

private:
    Routine FloatAway();
    glm::vec3 Ahead(float distance) const; // away from the body
    void FlashIfBad();

    BodyCheckData::ItemPosition m_itemPosition = BodyCheckData::ItemPosition::FRONT_TORSO;
    BodyCheckItemData m_itemData;
    Ref<Coat> m_coat; // while it is hidden
    Ref<OutlineFlash> m_xrayFlash;
    Ref<MeshOutline> m_outline; // once it is out
    float m_growth = 1; // how much larger it is than its pocket

    Ref<BodyCheckItemController> m_itemController;
    bool m_itemFound = false;
    bool m_isInScanner = false;

    BOOST_DESCRIBE_CLASS(BodyCheckItem, (Component), (), (),
                         (m_itemPosition, m_itemData, m_coat, m_xrayFlash, m_outline, m_growth))
};
