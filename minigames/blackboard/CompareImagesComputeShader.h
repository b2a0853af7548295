#pragma once

#include "engine/drawing/Picture.h"
#include "engine/ui/RawImage.h"

// Says how close a painted mask has come to what it is to look like. The processor counts, so a board also gets clean
// where nothing is drawn. Whoever wonders why one doesn't sets m_debug: then it shows below the board what was painted,
// and in white where that isn't as it should be.
class CompareImagesComputeShader : public Component {
public:
    // Both must live as long as they are compared.
    void SetUp(const Picture& source, const Picture& compare);
    // The best likeness with the second picture moved by up to so many pixels to each side counts. At 1 only one place
    // is tried, a pixel towards the top left.
    void Compute(int offsetCheck);
    float GetCloseness() const { return m_closeness; } // 0 to 1

    void OnCreated() override;

private:
    void ShowDifference() const;

    bool m_debug = false;
    int m_tolerance = 8; // of 255
    Ref<RawImage> m_userDrawing, m_difference; // only there to be debugged with

    const Picture* m_source = nullptr;
    const Picture* m_compare = nullptr;
    float m_closeness = 0;

    BOOST_DESCRIBE_CLASS(CompareImagesComputeShader, (Component), (), (),
                         (m_debug, m_tolerance, m_userDrawing, m_difference))
};
