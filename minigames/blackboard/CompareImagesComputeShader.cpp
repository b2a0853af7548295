#include "minigames/blackboard/CompareImagesComputeShader.h"

#include "engine/core/Log.h"

#include <algorithm>

void CompareImagesComputeShader::SetUp(const Picture& source, const Picture& compare)
{
    if (source.size != compare.size)
        Log::Error("COMPARE IMAGES ERROR: Textures are not the same size");
    m_source = &source;
    m_compare = &compare;
}

void CompareImagesComputeShader::Compute(int offsetCheck)
{
    m_closeness = 0;
    if (!m_source || offsetCheck <= 0)
        return;
    const int last = offsetCheck == 1 ? -1 : offsetCheck - 1;
    for (int x = -offsetCheck; x <= last; ++x)
        for (int y = -offsetCheck; y <= last; ++y)
            m_closeness = std::max(m_closeness, Likeness(*m_source, *m_compare, m_tolerance, {x, y}));
}
