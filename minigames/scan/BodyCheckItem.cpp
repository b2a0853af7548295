/*
 * Keeps a thing hidden in a pocket until it is found, then shows it to everybody.
 * RegisterController must come first: it sets the controller that FoundItem reports to, and moves
 * the thing to the layer the main view leaves out. FoundItem then reports, detaches the thing,
 * lets it jump out and starts the routine that ends by destroying it. Apart from that, an event
 * makes bad things blink in the x-ray.
 */
#include "minigames/scan/BodyCheckItem.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Camera.h"
#include "engine/fields/Records.h"
#include "engine/scene/Layers.h"
#include "minigames/scan/BodyCheckItemController.h"
#include "minigames/scan/ScanEvents.h"
#include "toolkit/TagsAndLayers.h"

#include <utility>

namespace {

constexpr float SCALE_UP_TIME = 0.35f; // seconds
constexpr float START_MOVING_DELAY = 1;
constexpr float MOVE_OUT_TIME = 0.75f;
constexpr float MOVE_OUT_DISTANCE = 1; // metres
constexpr float WayOutOfPocket = 0.22f;

constexpr int COUNT_FLASH = 10;
constexpr float TIME_BETWEEN_FLASH = 0.1f; // seconds
constexpr float OUTLINE_WIDTH = 10;

} // namespace

const DesignSettings& DesignSettings::Instance()
{
    // Read once, on first use; without the resource the defaults of the struct hold.
    static const DesignSettings s_settings = [] {
        DesignSettings settings;
        if (const auto text = Resources::Read("DesignSettings"))
            ReadRecord(*text, settings);
        return settings;
    }();
    return s_settings;
}

void OutlineFlash::OnCreated()
{
    m_outline->SetOutlineWidth(OUTLINE_WIDTH);
    m_outline->SetEnabled(false);
}

void OutlineFlash::Flash()
{
    // A second flash starts the row anew, so that two routines never switch the same outline.
    StopRoutines();
    StartRoutine(Blink());
}

// It stays on.
Routine OutlineFlash::Blink()
{
    // Steps 0 to 10 are eleven, lit on even numbers, so the last one leaves the line lit. An odd
    // COUNT_FLASH would end dark.
    for (int i = 0; i <= COUNT_FLASH; ++i) {
        m_outline->SetEnabled(i % 2 == 0);
        co_await Seconds(TIME_BETWEEN_FLASH);
    }
}

void BodyCheckItem::OnCreated()
{
    GameplayEvents::FlashBadItemsEvent += {this, &BodyCheckItem::FlashIfBad};
}

void BodyCheckItem::FlashIfBad()
{
    if (m_isInScanner && m_itemData.itemQuality == ItemQuality::BAD && m_xrayFlash)
        m_xrayFlash->Flash();
}

void BodyCheckItem::RegisterController(BodyCheckItemController* itemController)
{
    m_itemController = itemController;
    m_coat->SetMaterial(DesignSettings::Instance().bodyScanItemMaterial);
    m_coat->SetEnabled(true);
    Owner()->SetLayer(Layers::Number(Camera::UnseenLayer), true);
}

void BodyCheckItem::FoundItem()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().foundItem);
    // A thing that is already out gets no further, so the controller counts it once.
    if (std::exchange(m_itemFound, true))
        return;
    m_itemController->ItemFound(*this);
    Owner()->SetParent(nullptr, true); // the child may turn
    constexpr float ToTheMiddle = 0.9f; // of the picture, so that no snake sticks out of it
    const Camera* const camera = Camera::Main();
    const float aside = camera ? camera->Owner()->WorldPosition().x - Owner()->Position().x : 0;
    // With the camera at x 0.5 and the thing at 0.1, it moves 0.36 to the side.
    JumpOut({aside * ToTheMiddle, 0, 0});
    StartRoutine(FloatAway());
}

// Leaves the thing standing outside; only FoundItem goes on to float it away.
void BodyCheckItem::JumpOut(const glm::vec3& aside)
{
    constexpr float LineWidth = 5;
    // Taken before the scale drops to 0 below, or there would be no size to grow back to.
    const glm::vec3 size = Owner()->Scale() * m_growth;
    m_coat->SetEnabled(false);
    m_outline->SetOutlineWidth(LineWidth);
    m_outline->SetEnabled(true);
    Owner()->SetLayer(Layers::Number(TagsAndLayers::LAYER_DEFAULT), true);
    Owner()->SetScale(0);
    Tween::Scale(Owner(), size, SCALE_UP_TIME).Ease(Easing::OutBack);
    Tween::Position(Owner(), Ahead(WayOutOfPocket) + aside, SCALE_UP_TIME).Ease(Easing::OutQuad);
}

glm::vec3 BodyCheckItem::Ahead(float distance) const
{
    return Owner()->Position() + Owner()->Rotation() * glm::vec3(0, 0, distance);
}

Routine BodyCheckItem::FloatAway()
{
    constexpr float TimeToShrink = 0.16f;
    // Counted from the start of the jump, which takes 0.35 s of it. The way ahead is measured only
    // afterwards, from where the jump ended.
    co_await Seconds(START_MOVING_DELAY);
    Tween::Position(Owner(), Ahead(MOVE_OUT_DISTANCE), MOVE_OUT_TIME).Ease(Easing::InOutSine);
    // Waits 0.59 s of the 0.75 s flight, so that shrinking ends together with it.
    co_await Seconds(MOVE_OUT_TIME - TimeToShrink);
    co_await Finished(Tween::Scale(Owner(), glm::vec3(0), TimeToShrink).Ease(Easing::InQuad));
    Owner()->Destroy();
}
