#pragma once

#include "engine/drawing/Picture.h"

// Says how close a painted mask has come to what it is to look like. The processor counts, so a board also gets clean
// where nothing is drawn.
class CompareImagesComputeShader {
public:
    // Both must live as long as they are compared.
    void SetUp(const Picture& source, const Picture& compare);
    // The best likeness with the second picture moved by up to so many pixels to each side counts. At 1 only one place
    // is tried, a pixel towards the top left.
    void Compute(int offsetCheck);
    float GetCloseness() const { return m_closeness; } // 0 to 1

private:
    const Picture* m_source = nullptr;
    const Picture* m_compare = nullptr;
    int m_tolerance = 8; // of 255
    float m_closeness = 0;
};
