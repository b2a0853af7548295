#pragma once

#include "engine/core/Object.h"
#include "savedata/JsonSerializer.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

class BaseSchema;

// What the publisher's tables can hold as one value of a schema.
struct ParameterDefinition {
    std::string dataType; // such as "varchar" or "bigint"
    int length = 0;

    bool Admits(const JsonValue& value) const;
};
using ParameterDefinitions = std::map<std::string, ParameterDefinition, std::less<>>; // by wire key

// Keeps values out of schemas that the publisher's tables can't hold, and reports each. The definitions come with the
// game, and at every start from the game server; without any, everything passes.
class EventValidator : public Counted {
public:
    void Initialize();
    void Cleanup();

    bool IsValidEvent(std::string_view key, const BaseSchema& schema, const std::string& joinId) const;

    // The ones that count now, and those that came with the game; nothing if there are none.
    const std::optional<ParameterDefinitions>& GetParameterDefinitions() const { return m_parameterDefinitions; }
    static std::optional<ParameterDefinitions> GetBakedParameterDefinitions();

    // One that can't be read costs only itself. Nothing if the text has no list of them.
    static std::optional<ParameterDefinitions> ReadDefinitions(std::string_view json);

private:
    static constexpr const char* CACHE_PATH = "Configs/EventValidatorCache";

    void OnEventSuccess(const std::string& body);
    void OnEventError(std::int64_t code, const std::string& message);

    std::optional<ParameterDefinitions> m_parameterDefinitions;
};
