/*
 * Sends coins one after another along a curve to the purse, whose counting is held back until the
 * first one lands.
 */
#include "screens/results/CoinsFly.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

void CoinsFly::OnEnabled()
{
    m_purse->Pause(true);
    for (int i = 0; i < m_count; ++i)
        Send(i);
}

void CoinsFly::Send(int index)
{
    SceneObject* const coin = m_coin->Instantiate(Owner());
    coin->SetScale(0);
    const glm::vec2 purse = Canvas::ToLocal(*Rect::Of(Owner()), glm::vec2(m_purse->Owner()->WorldPosition()));
    const float side = m_bow * static_cast<float>(index % 3 - 1); // left, straight, right
    // The control point of a quadratic Bézier curve that begins at the origin: with the purse at
    // (100, 0) and a bow of 0.25, coin 0 turns at (50, -25).
    const glm::vec2 turn = purse / 2.0f + side * glm::vec2(-purse.y, purse.x);
    Tween::Custom(coin, m_secondsOnTheWay,
                  [coin, purse, turn](float way) {
                      const glm::vec2 place = 2 * way * (1 - way) * turn + way * way * purse;
                      coin->SetPosition(glm::vec3(place, 0));
                      coin->SetScale(std::min(way / 0.15f, 1.0f));
                  })
        .Ease(Easing::InOutSine)
        .After(m_secondsBetween * static_cast<float>(index))
        .Then([this, coin] { Arrive(coin); });
}

void CoinsFly::Arrive(SceneObject* coin)
{
    coin->Destroy();
    // The purse may be gone by the time a coin lands.
    if (!m_purse)
        return;
    m_purse->Pause(false);
    m_purse->Owner()->SetScale(1.12f);
    Tween::Scale(m_purse->Owner(), glm::vec3(1), 0.12f);
}
