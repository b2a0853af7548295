/*
 * Measures how alike two pictures are, over a range of offsets, and keeps the best result. SetUp
 * stores only the addresses of both, and Compute reads them, so SetUp comes first; without it the
 * closeness is 0.
 */
#include "minigames/blackboard/CompareImagesComputeShader.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <cstdlib>

void CompareImagesComputeShader::OnCreated()
{
    for (const auto& view : {m_userDrawing, m_difference})
        if (view && !m_debug)
            view->Owner()->Destroy();
}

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
    // At 1 only the offset (-1, -1) is tried; at 2 both axes run from -2 to 1, which makes 16
    // tries.
    const int last = offsetCheck == 1 ? -1 : offsetCheck - 1;
    for (int x = -offsetCheck; x <= last; ++x)
        for (int y = -offsetCheck; y <= last; ++y)
            m_closeness = std::max(m_closeness, Likeness(*m_source, *m_compare, m_tolerance, {x, y}));
    if (m_debug && m_source->size == m_compare->size)
        ShowDifference();
}

void CompareImagesComputeShader::ShowDifference() const
{
    const auto difference = std::make_shared<Picture>(m_source->size);
    for (std::size_t i = 0; i < difference->pixels.size(); ++i) {
        const std::size_t opacity = i | 3;
        const int apart = std::abs(m_source->pixels[opacity] - m_compare->pixels[opacity]);
        // Four bytes make a pixel, and i | 3 is its opacity. With a tolerance of 8, opacity 200
        // against 255 shows white, 250 black.
        difference->pixels[i] = i == opacity || (m_compare->pixels[opacity] == 255 && apart > m_tolerance) ? 255 : 0;
    }
    m_difference->SetPicture(difference);
    m_userDrawing->SetPicture(std::make_shared<Picture>(*m_source));
}
