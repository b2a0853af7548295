#pragma once

#include "engine/physics/Drops.h"
#include "minigames/punishment/PunishmentController.h"

#include <map>

// A bucket hangs over the row. As long as a finger is down it tips and pours; dragging moves it along.
class SlimeBucketController : public PunishmentController {
public:
    void Config() override;
    void BeginPunishment() override;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    void Stop() override;
    void FollowFinger();
    void Tip();
    void Pour();
    void SetPouring(bool pouring);
    void Count(Collider& limb, int drops);

    Ref<SceneObject> m_slimeBucket; // what moves
    Ref<SceneObject> m_bucket; // what tips
    Ref<Drops> m_slime;
    float m_moveSpeed = 5; // metres for a width of the screen
    float m_xDragLimit = 0.85f;
    float m_tipRotationAmount = -75;
    float m_rotationSpeed = 150; // degrees a second
    int m_dropsToSlime = 2500; // touches, until a child has had enough

    float m_secondsOfSlime = 8;
    float m_totalPouredTime = 0;
    float m_tilt = 0;
    float m_lastFinger = 0; // as a share of the width
    bool m_isDragging = false;
    bool m_isPouring = false;
    std::map<Student*, int> m_studentsHitBySlime;

    BOOST_DESCRIBE_CLASS(SlimeBucketController, (PunishmentController), (), (),
                         (m_slimeBucket, m_bucket, m_slime, m_moveSpeed, m_xDragLimit, m_tipRotationAmount,
                          m_rotationSpeed, m_dropsToSlime))
};
