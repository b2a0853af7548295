#pragma once

#include "boot/MonoSingleton.h"
#include "engine/drawing/RenderQuality.h"
#include "game/quality/PhoneRatingAnalytics.h"

#include <vector>

// Chooses how much work goes into the picture: by the device's model if somebody has tried it, else by what the device
// says of itself.
class QualitySettingsManager : public MonoSingleton<QualitySettingsManager> {
public:
    struct DeviceSetting {
        std::string model; // as the device calls itself
        int quality = 0;
        BOOST_DESCRIBE_CLASS(DeviceSetting, (), (model, quality), (), ())
    };
    struct ScoreStruct {
        int gpu = 0; // up to this score
        int qualityLevel = 0;
        BOOST_DESCRIBE_CLASS(ScoreStruct, (), (gpu, qualityLevel), (), ())
    };

    void OnStarted() override { SetQualitySettings(); }
    void OnDestroyed() override { m_analytics.Stop(); }

    void SetQualitySettings();
    void SetQualitySettings(std::vector<DeviceSetting> devices);
    // Tells nobody.
    void OverrideQualitySettings(int qualityLevel);
    int QualityLevel() const { return m_qualityLevel; } // as it was chosen

    // Of a class; its end sends the rating.
    void StartTrackingFrameRate();
    void SendPhoneRating() { m_analytics.SendPhoneRating(); }

protected:
    void Init() override { m_analytics.Start(); }

private:
    int ChooseLevel() const;

    std::vector<DeviceSetting> m_qualitySettings;
    std::vector<ScoreStruct> m_androidScores; // ascending
    int m_levelWithoutGraphicsCard = 0;
    std::vector<RenderQuality> m_pipelineSettingsList; // by level, the lowest first
    PhoneRatingAnalytics m_analytics;
    int m_qualityLevel = 0;

    BOOST_DESCRIBE_CLASS(QualitySettingsManager, (MonoSingleton<QualitySettingsManager>), (), (),
                         (m_qualitySettings, m_androidScores, m_levelWithoutGraphicsCard, m_pipelineSettingsList))
};
