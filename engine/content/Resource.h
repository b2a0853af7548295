#pragma once

#include "engine/core/Ref.h"

#include <string>

// A described field that names a piece of content by its path: "Icons/Coin". Naming one that isn't there is a mistake
// in the template or document, told when that is read; the content itself is read when it is first used.
template <class T> class Resource {
public:
    Resource() = default;
    Resource(std::string path)
        : m_path(std::move(path))
    {
    }

    const std::string& Path() const { return m_path; }

    // Null if none is named, or if there is something wrong with it.
    const T* Get() const
    {
        if (!m_isLoaded && !m_path.empty())
            m_content = T::Load(m_path);
        m_isLoaded = true;
        return m_content.get();
    }
    // For content that has to be there: what the caller is about ends with an error if it isn't, and the game goes on.
    const T* operator->() const
    {
        if (const T* const content = Get())
            return content;
        throw MissingError(this, m_path.empty() ? "no content is named" : "\"" + m_path + "\" can't be used");
    }

    friend bool operator==(const Resource& a, const Resource& b) { return a.m_path == b.m_path; }

private:
    std::string m_path;
    mutable Keep<const T> m_content;
    mutable bool m_isLoaded = false;
};
