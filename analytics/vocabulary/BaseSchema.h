#pragma once

#include "analytics/vocabulary/AnalyticParameterTypes.h"
#include "savedata/JsonSerializer.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Leave the value out if there is none.
template <class T> struct IfGiven {
    using Value = std::optional<T>;
    ParameterType<T> key;
};
template <class T> IfGiven(ParameterType<T>) -> IfGiven<T>;

// Leave the text out if it is empty.
struct IfFilled {
    using Value = std::string;
    ParameterType<std::string> key;
};

// An event of the schema pipeline: it collects values under typed keys and is sent as one flat table. Each value has to
// pass the validator; one that fails is kept in the raw table only. While analytics is off a schema stays empty.
class BaseSchema {
public:
    // Says whether a value may be sent, and reports one that may not. Without it none is sent.
    inline static std::function<bool(std::string_view key, const BaseSchema&, const std::string& joinId)> IsValidEvent;

    virtual ~BaseSchema() = default;

    const std::string& EventName() const { return m_eventName; }

    // No value may lose anything on its way into the key's type.
    template <class T, class V>
    requires requires(const V& value) { T{value}; }
    void SetDictValue(const ParameterType<T>& key, const V& value) { SetValue(key.name, T{value}); }

    // A missing value is refused, with an error in the log.
    template <class T> void SetDictValue(const ParameterType<T>& key, const std::optional<T>& value)
    {
        SetValue(key.name, value);
    }
    template <class T> void SetDictValue(const IfGiven<T>& optional, const std::optional<T>& value)
    {
        if (value)
            SetValue(optional.key.name, *value);
    }
    void SetDictValue(const IfFilled& optional, const std::string& value)
    {
        if (!value.empty())
            SetValue(optional.key.name, value);
    }

    template <class T> T GetDictValue(const ParameterType<T>& key) const
    {
        const auto found = m_dataDict.find(key.name);
        const T* const value = found == m_dataDict.end() ? nullptr : found->second.template As<T>();
        return value ? *value : T();
    }

    // What only the moment of sending knows. Comes again with every reading of the data.
    virtual void ApplySpecialParams();

    // What is sent. Callers may add to it what no validator has to see.
    JsonTable& GetDataDictionary();
    JsonTable GetDataHastable() { return GetDataDictionary(); }
    std::string GetDataDictionaryAsJson() { return JsonSerializer::JsonEncode(GetDataDictionary()); }

    const JsonTable& GetRawDataDictionary() const { return m_dataDictRaw; }

protected:
    // The common values are validated before the event has a name: the validator reports only events with a name, and
    // so never its own report.
    BaseSchema();
    BaseSchema(const BaseSchema&) = default;
    BaseSchema(BaseSchema&&) = default;
    BaseSchema& operator=(const BaseSchema&) = default;
    BaseSchema& operator=(BaseSchema&&) = default;

    bool IsAnalyticsEnabled() const { return m_analyticsEnabled; }
    std::string TypeName() const;

    std::string m_eventName;
    bool m_validateEvents = true;

private:
    void SetValue(const char* key, JsonValue value);

    bool m_analyticsEnabled;
    std::string m_eventJoinID;
    JsonTable m_dataDict;
    JsonTable m_dataDictRaw;
};

// An event that is sent at once.
class ClosedSchema : public BaseSchema {
public:
    explicit ClosedSchema(const std::string& eventName, bool validate = true)
    {
        m_eventName = eventName;
        m_validateEvents = validate;
    }
};

// An event that stays open while values are added. What is sent carries the join id of the latest event that was opened
// with the same join key.
class OpenSchema : public BaseSchema {
public:
    void SetAsNewInstance();

    virtual bool RequiresJoinKey() const { return true; }
    virtual std::string GetUniqueKeyForJoin() const = 0;

    void ApplySpecialParams() override;

private:
    inline static std::map<std::string, std::string> s_jointKeys;
};
