#pragma once

#include "analytics/vocabulary/BaseSchema.h"

// One showing of a pop-up: which, and how the player closed it.
class PlayerPopupSchema : public OpenSchema {
public:
    // Some pop-ups tell of their opening and of each answer apart.
    static void Send(const std::string& popupType, const std::string& closeType);

    PlayerPopupSchema() { m_eventName = "player_popup"; }
    explicit PlayerPopupSchema(const std::string& popupType)
        : PlayerPopupSchema()
    {
        SetPopupType(popupType);
    }

    void SetPopupType(const std::string& popupType) { SetDictValue(Wire.AppActionType, popupType); }
    void SetCloseType(const std::string& closeType) { SetDictValue(Wire.AppActionContext, closeType); }
    bool HasSetCloseType() const { return !GetDictValue(Wire.AppActionContext).empty(); }
    void SetValue(std::int32_t value) { SetDictValue(Wire.AppActionValue, value); }
    void SetAppActionID(const std::string& id) { SetDictValue(Wire.AppActionID, id); }

    std::string GetUniqueKeyForJoin() const override { return GetDictValue(Wire.AppActionType); }
};
