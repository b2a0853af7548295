#pragma once

#include "analytics/vocabulary/BaseSchema.h"

#include <memory>

// An event of the game's own making: any name, and up to five numbered values of each type. It tells at which level and
// stage the player is.
class GenericEvent : public OpenSchema {
public:
    GenericEvent();
    GenericEvent(int level, int stage);

    // Opens the event and closes it at once. What it tells at length, as JSON, no validator has to see.
    static void Send(std::unique_ptr<GenericEvent> event, const std::string& atLength = {});

    void SetEventName(const std::string& name);

    // Without one of its own, an event shares its join key with all of its name.
    void SetUniqueKeyForJoin(const std::string& key) { m_uniqueKeyForJoin = key; }
    std::string GetUniqueKeyForJoin() const override { return m_uniqueKeyForJoin; }

    void SetStringParam(int index, const std::string& value);
    void SetIntParam(int index, std::int32_t value);
    void SetFloatParam(int index, float value); // what is no finite number is left out
    void SetBoolParam(int index, bool value);

private:
    std::string m_uniqueKeyForJoin;
};
