/*
 * Chooses a quality level, applies it and reports it, once at the start and again when a list of
 * devices arrives. A model in the list decides at once; otherwise a score from clock rate and
 * memory is looked up in a table.
 */
#include "game/quality/QualitySettingsManager.h"

#include "engine/window/Device.h"
#include "game/quality/FrameRateTracker.h"

#include <algorithm>

namespace {

constexpr float FREQUENCY_WEIGHT = 0.5f, SYSTEM_WEIGHT = 0.3f, GRAPHICS_WEIGHT = 0.2f;

} // namespace

void QualitySettingsManager::SetQualitySettings()
{
    m_qualityLevel = ChooseLevel();
    OverrideQualitySettings(m_qualityLevel);
    SendPhoneRating();
}

void QualitySettingsManager::SetQualitySettings(std::vector<DeviceSetting> devices)
{
    m_qualitySettings = std::move(devices);
    SetQualitySettings();
}

int QualitySettingsManager::ChooseLevel() const
{
    const Device& device = Device::Get();
    const auto known = std::ranges::find(m_qualitySettings, device.model, &DeviceSetting::model);
    if (known != m_qualitySettings.end())
        return known->quality;
    if (RenderQuality::IsProgram(device.graphics))
        return m_levelWithoutGraphicsCard;

    // 2000 MHz, 4000 MB of memory and 1000 MB for graphics give 1000 + 1200 + 200 = 2400.
    const float score = FREQUENCY_WEIGHT * static_cast<float>(device.processorMegahertz)
        + SYSTEM_WEIGHT * static_cast<float>(device.memoryMegabytes)
        + GRAPHICS_WEIGHT * static_cast<float>(device.graphicsMegabytes);
    if (score <= 0 || m_androidScores.empty())
        return 0;
    // Takes the first entry that isn't below the score, which needs the ascending order: with
    // entries for 1000 and 3000, 2400 gets the second. A score above them all gets the last.
    const auto reached = std::ranges::find_if(
        m_androidScores, [score](const ScoreStruct& entry) { return static_cast<float>(entry.gpu) >= score; });
    return reached == m_androidScores.end() ? m_androidScores.back().qualityLevel : reached->qualityLevel;
}

void QualitySettingsManager::OverrideQualitySettings(int qualityLevel)
{
    if (m_pipelineSettingsList.empty())
        return;
    const int level = std::clamp(qualityLevel, 0, static_cast<int>(m_pipelineSettingsList.size()) - 1);
    RenderQuality::Chosen() = m_pipelineSettingsList[static_cast<std::size_t>(level)];
    // Analytics hears the level after clamping, while QualityLevel keeps the one that was chosen.
    m_analytics.qualityLevel = level;
}

void QualitySettingsManager::StartTrackingFrameRate()
{
    FrameRateTracker::StartTracking();
}
