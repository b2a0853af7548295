#pragma once

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/BaseSchema.h"

#include <memory>
#include <utility>
#include <vector>

// Analytics that keeps what it is told along the open events, one at a time.
class SentSchemas : public AnalyticsAccess {
public:
    int AddEventWithKey(std::unique_ptr<OpenSchema> event) override
    {
        m_open = std::move(event);
        m_open->SetAsNewInstance();
        return 1;
    }
    std::vector<JsonTable> sent;

protected:
    OpenSchema* GetOrJoin(std::type_index, Key, Maker) override { return m_open.get(); }
    void CloseEvent(std::type_index, Key) override { sent.push_back(m_open->GetDataDictionary()); }
    using AnalyticsAccess::CloseEvent;

private:
    std::unique_ptr<OpenSchema> m_open;
};
