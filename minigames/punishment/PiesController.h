#pragma once

#include "engine/content/Template.h"
#include "engine/physics/Drops.h"
#include "engine/physics/Physics.h"
#include "minigames/punishment/PunishmentController.h"
#include "toolkit/widgets/AnimatorHelper.h"

// It flies in a high arc, turns over itself, and bursts where it lands.
class Pie : public Component {
public:
    void OnCreated() override;
    void ThrowPie(const RayHit& hit, Callback<> onPieConsumed);

private:
    Routine Fly(Ref<Collider> target, glm::vec3 end, Callback<> onPieConsumed);

    Ref<SceneObject> m_pieMesh;
    Ref<AnimatorHelper> m_animator;
    float m_curveHeight = 2; // metres
    float m_throwSpeed = 10; // metres a second, as the crow flies
    int m_numberOfRotations = 2;
    float m_finalXRotation = -90;

    BOOST_DESCRIBE_CLASS(Pie, (Component), (), (),
                         (m_pieMesh, m_animator, m_curveHeight, m_throwSpeed, m_numberOfRotations, m_finalXRotation))
};

// A pie waits before the player, who throws it where he taps. The row laughs at whoever is hit, and if nobody is, at
// him.
class PiesController : public PunishmentController {
public:
    void Config() override;
    void BeginPunishment() override;
    int MaxPieCount() const { return m_maxPies; }

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    void SpawnNextPie();
    void Land();

    Resource<Template> m_pieTemplate;
    Ref<Drops> m_cream; // that stays where pies have landed
    int m_maxPies = 3;
    Ref<Pie> m_currentPie; // none while one is in the air
    int m_piesThrown = 0;
    Ref<Student> m_target;
    glm::vec3 m_targetPoint{0};

    BOOST_DESCRIBE_CLASS(PiesController, (PunishmentController), (), (), (m_pieTemplate, m_cream))
};
