#pragma once

#include "game/sheets/LoadDataFromServer.h"

// The sheet that says which device runs the game with which quality, in the columns "Model" and "Quality".
class QualityDataDownloader : public LoadDataFromServer {
private:
    std::optional<std::string> GetRequiredVersion() const override;
    void DataLoaded(const DataSheet& sheet) override;

    BOOST_DESCRIBE_CLASS(QualityDataDownloader, (LoadDataFromServer), (), (), ())
};
