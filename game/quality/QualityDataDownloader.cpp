/*
 * Turns the sheet's two columns into a list of device settings and hands it to the
 * QualitySettingsManager, which then chooses its level anew.
 */
#include "game/quality/QualityDataDownloader.h"

#include "boot/Riredara.h"
#include "engine/core/ParseNumber.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/records/TilbaGameSettings.h"
#include "settings/SettingsDocument.h"

#include <stdexcept>

std::optional<std::string> QualityDataDownloader::GetRequiredVersion() const
{
    return Riredara::Firebase ? std::optional(SettingsDocument<TilbaGameSettings>()->qualitySettings.Version)
                              : std::nullopt;
}

void QualityDataDownloader::DataLoaded(const DataSheet& sheet)
{
    const std::vector<std::string>&models = sheet.at("Model"), &qualities = sheet.at("Quality");
    std::vector<QualitySettingsManager::DeviceSetting> devices;
    for (std::size_t i = 0; i < models.size(); ++i) {
        const auto quality = ParseNumber<int>(qualities.at(i));
        // Throws before the manager is touched, so a sheet with one bad row changes nothing. A
        // quality column that is too short ends the same way, through at.
        if (!quality)
            throw std::runtime_error("the quality of " + models[i] + " is no number: " + qualities[i]);
        devices.push_back({models[i], *quality});
    }
    if (QualitySettingsManager* const manager = QualitySettingsManager::Instance())
        manager->SetQualitySettings(std::move(devices));
}
