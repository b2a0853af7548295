#pragma once

#include "engine/core/Object.h"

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

    friend bool operator==(const Resource& a, const Resource& b) { return a.m_path == b.m_path; }

private:
    std::string m_path;
    mutable Keep<const T> m_content;
    mutable bool m_isLoaded = false;
};
