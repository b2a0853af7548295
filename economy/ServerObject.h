#pragma once

#include "economy/ServerObjectMappings.h"

#include <utility>

// A record as a server has sent it, whose fields are read when somebody first looks at them: of a long list of
// documents most are never looked at.
template <class T> class ServerObject {
public:
    // Of a document that is not populated now, the head is known all the same.
    void ParseResponse(JsonTable response, bool populateNow)
    {
        m_responseData = std::move(response);
        m_populated = false;
        if (populateNow)
            Populate();
        else if constexpr (std::is_base_of_v<ServerObjectDocument, T>)
            ServerObjectMappings::ParseResponse<ServerObjectDocument>(m_responseData, m_record);
    }
    const T& Get()
    {
        Populate();
        return m_record;
    }
    const T& Head() const { return m_record; }

    // In the log of a debug build.
    void Print(const std::string& message, int system) const
    {
        ServerObjectMappings::Print(m_responseData, message, system);
    }

private:
    void Populate()
    {
        if (!std::exchange(m_populated, true))
            ServerObjectMappings::ParseResponse(m_responseData, m_record);
    }

    T m_record;
    JsonTable m_responseData;
    bool m_populated = false;
};
