#include "engine/storage/StoredSettings.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <boost/json.hpp>

#include <cmath>
#include <optional>
#include <utility>

namespace json = boost::json;
namespace fs = std::filesystem;

namespace {

bool IsThere(const fs::path& path)
{
    std::error_code failed;
    return fs::exists(fs::symlink_status(path, failed));
}

} // namespace

StoredSettings::StoredSettings(fs::path file)
    : m_file(std::move(file))
{
    Load();
}

StoredSettings& StoredSettings::Get()
{
    static std::optional<StoredSettings> s_settings;
    const fs::path file = Files::DataFolder() / "settings.json";
    if (!s_settings || s_settings->m_file != file)
        s_settings.emplace(file);
    return *s_settings;
}

void StoredSettings::Load()
{
    m_values.clear();
    m_changed = false;
    const auto content = Files::Read(m_file);
    m_unreadable = content ? !Understand(*content) : IsThere(m_file);
    if (m_unreadable)
        KeepBeside();
    if (!m_values.empty() && !IsThere(m_file)) {
        m_changed = true; // what could be understood goes on
        Flush();
    }
}

// Takes what it can, and tells whether that was everything.
bool StoredSettings::Understand(const std::string& content)
{
    json::parse_options options;
    options.allow_invalid_utf8 = true; // texts are kept as they came
    boost::system::error_code failed;
    const json::value all = json::parse(content, failed, {}, options);
    if (failed || !all.is_object())
        return false;
    bool understood = true;
    for (const auto& [key, value] : all.get_object()) {
        if (value.is_string())
            m_values[key] = std::string(value.get_string());
        else if (value.is_double())
            m_values[key] = static_cast<float>(value.get_double());
        else if (value.is_int64() && std::in_range<std::int32_t>(value.get_int64()))
            m_values[key] = static_cast<std::int32_t>(value.get_int64());
        else
            understood = false;
    }
    return understood;
}

void StoredSettings::KeepBeside()
{
    fs::path beside;
    for (int number = 1; beside.empty() || IsThere(beside); ++number)
        beside = m_file.string() + ".unreadable-" + std::to_string(number);
    std::error_code failed;
    fs::rename(m_file, beside, failed);
    m_unreadable = static_cast<bool>(failed);
    Log::Error(m_file.string() + " can't be understood; "
               + (failed ? "keeping it beside failed: " + failed.message() : "it is kept as " + beside.string()));
}

void StoredSettings::SetValue(std::string_view key, Value value)
{
    m_values.insert_or_assign(std::string(key), std::move(value));
    m_changed = true;
}

void StoredSettings::DeleteKey(std::string_view key)
{
    if (const auto found = m_values.find(key); found != m_values.end()) {
        m_values.erase(found);
        m_changed = true;
    }
}

void StoredSettings::DeleteAll()
{
    m_values.clear();
    m_changed = true;
}

bool StoredSettings::Flush()
{
    if (!m_changed)
        return true;
    if (m_unreadable)
        KeepBeside();
    if (m_unreadable)
        return false;

    json::object all;
    for (const auto& [key, value] : m_values) {
        if (const auto* const whole = std::get_if<std::int32_t>(&value))
            all[key] = *whole;
        else if (const auto* const text = std::get_if<std::string>(&value))
            all[key] = *text;
        else if (const float fraction = std::get<float>(value); std::isfinite(fraction))
            all[key] = fraction; // JSON has no word for the others, and one of them would spoil the file
    }
    m_changed = !Files::Replace(m_file, json::serialize(all));
    return !m_changed;
}
