#pragma once

#include "engine/content/Template.h"
#include "toolkit/widgets/CoinWidget.h"

// Whenever this is switched on, coins fly from here into the purse. It counts what it got once they arrive.
class CoinsFly : public Component {
public:
    void OnEnabled() override;

private:
    void Send(int coin);
    void Arrive(SceneObject* coin);

    Ref<CoinWidget> m_purse;
    Resource<Template> m_coin;
    int m_count = 9;
    float m_secondsBetween = 0.07f;
    float m_secondsOnTheWay = 0.55f;
    float m_bow = 0.25f; // how far they leave the straight way, as a share of it

    BOOST_DESCRIBE_CLASS(CoinsFly, (Component), (), (),
                         (m_purse, m_coin, m_count, m_secondsBetween, m_secondsOnTheWay, m_bow))
};
