#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/records/GameAssets.h"

// One field of the prize wheel, with the picture of the class that it stands for.
class SpinWheelSegment : public Component {
public:
    void SetData(const MiniGameData::MiniGame& data);
    void SetSegmentFill(float fill) { m_segment->SetFill(fill); } // its share of the wheel
    void SetSegmentLocalRotation(float degrees) { m_segment->Owner()->SetEulerAngles({0, 0, degrees}); }

    MiniGameTypes Type() const { return m_type; }
    Image* Icon() const { return m_icon.Get(); }

private:
    Ref<Image> m_segment;
    Ref<Image> m_icon;
    Ref<Label> m_title;
    MiniGameTypes m_type = MiniGameTypes::COUNT;

    BOOST_DESCRIBE_CLASS(SpinWheelSegment, (Component), (), (), (m_segment, m_icon, m_title))
};
