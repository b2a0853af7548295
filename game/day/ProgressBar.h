#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "toolkit/widgets/UIAnimator.h"

namespace Gameplay {

// How much of the class is done. At its end the school bell rings.
class ProgressBar : public Component {
public:
    float NormalisedPercent() const;

    void OnCreated() override;
    void OnStarted() override;

private:
    void MakeProgress();
    void Reset();
    void SetFill(float share);

    Ref<Image> m_barImage;
    Ref<Label> m_day;
    Ref<UIAnimator> m_bellAnim;

    int m_max = 0;
    int m_currentCount = 0;
    Tween m_lerp;
    bool m_bellAnimPlaying = false;

    BOOST_DESCRIBE_CLASS(ProgressBar, (Component), (), (), (m_barImage, m_day, m_bellAnim))
};

} // namespace Gameplay
