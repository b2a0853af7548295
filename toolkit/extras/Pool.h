#pragma once

#include "engine/content/Template.h"

#include <algorithm>
#include <deque>
#include <string_view>

// Things of one template that come and go all the time: they are put aside and used again instead of being made anew.
//
//     Pool<Bubble> bubbles(true, Template::Load("Prefabs/Widgets/Bubble"), 4, Owner());
//     Bubble* const bubble = bubbles.GetElement();
//     ...
//     bubbles.ReturnElement(bubble);
template <class T> class Pool {
public:
    // One of dynamic size makes another one when all are in use. The spare ones wait below the parent, or at the top.
    Pool(bool dynamicSize, const Template* model, int initialSize, SceneObject* defaultParent = nullptr)
        : m_model(model)
        , m_defaultParent(defaultParent)
        , m_dynamicSize(dynamicSize)
    {
        for (int i = 0; i < initialSize; ++i)
            if (T* const made = Make())
                ReturnElement(made);
    }

    // The one that has waited longest, switched on; null if there is none.
    T* GetElement(SceneObject* newParent = nullptr, bool worldPositionStays = true)
    {
        T* element = nullptr;
        while (!element && !m_elements.empty()) { // some may have gone with their scene
            element = m_elements.front().Get();
            m_elements.pop_front();
        }
        if (!element && m_dynamicSize)
            element = Make();
        if (element) {
            element->Owner()->SetParent(newParent ? newParent : m_defaultParent.Get(), worldPositionStays);
            element->Owner()->SetActive(true);
        }
        return element;
    }

    // Any of this kind; one that is back already stays as it is.
    void ReturnElement(T* element)
    {
        if (!element || std::ranges::find(m_elements, element) != m_elements.end())
            return;
        element->Owner()->SetParent(m_defaultParent.Get(), true);
        m_elements.emplace_back(element);
        element->Owner()->SetActive(false);
    }

    // Those in use stay, and can still come back.
    void Clear()
    {
        for (const Ref<T>& element : m_elements)
            if (element)
                element->Owner()->Destroy();
        m_elements.clear();
    }

private:
    T* Make()
    {
        SceneObject* const made = m_model ? m_model->Instantiate(m_defaultParent.Get()) : nullptr;
        if (!made)
            return nullptr;
        made->SetName(m_model->Name());
        return made->Get<T>();
    }

    Keep<const Template> m_model;
    Ref<SceneObject> m_defaultParent;
    std::deque<Ref<T>> m_elements;
    bool m_dynamicSize;
};
