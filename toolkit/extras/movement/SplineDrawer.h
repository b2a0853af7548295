#pragma once

#include "toolkit/extras/movement/LineRenderer.h"
#include "toolkit/extras/movement/Spline.h"

// Shows a path as a line.
class SplineDrawer : public LineDrawer {
public:
    LineRenderer* LineRender() const { return m_lr.Get(); }

    void OnStarted() override;
    void OnFixedStep() override;

private:
    void Fill() const;

    bool m_updateInRealtime = false; // follows a path that changes
    Ref<Spline> m_spline;
    float m_accuracy = 100; // steps

    Ref<LineRenderer> m_lr;

    BOOST_DESCRIBE_CLASS(SplineDrawer, (LineDrawer), (), (), (m_updateInRealtime, m_spline, m_accuracy))
};
