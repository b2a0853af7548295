#pragma once

#include "engine/scene/Component.h"

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct HttpResponse;

// The cells of a data sheet by the names of its columns, in the order of the rows.
using DataSheet = std::map<std::string, std::vector<std::string>>;

// Keeps one data sheet up to date: a table that the publisher changes without a new build of the game. It begins with
// the sheet of the last run, and fetches another whenever the settings name another version. A sheet that can't be
// fetched, read or applied leaves all as it was, and is tried again with the next settings.
class LoadDataFromServer : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;

    void LoadFromGameSetting();

protected:
    // Nothing if there are no settings for this sheet.
    virtual std::optional<std::string> GetRequiredVersion() const = 0;
    // Changes nothing and throws if it can't be used.
    virtual void DataLoaded(const DataSheet& sheet) = 0;

private:
    void Download(const std::string& version);
    void TakeFile(const HttpResponse& file);
    void Apply(const std::string& json);
    std::filesystem::path LocalCopy() const;
    std::string GetFileName(std::string_view version) const;

    std::string m_system; // the sheet's name, in files and in analytics
    std::string m_requestedVersion;
    bool m_downloading = false;
    int m_time = 0; // seconds since the start, when it started

    BOOST_DESCRIBE_CLASS(LoadDataFromServer, (Component), (), (), (m_system))
};
