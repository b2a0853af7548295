/*
 * Owns the providers of a pipeline. Tell calls one method of BaseProvider on each, in the order of
 * registration, and each call has a Guard of its own.
 */
#pragma once

#include "analytics/pipelines/BaseProvider.h"
#include "boot/Debugger.h"
#include "engine/scene/Guard.h"

#include <boost/core/demangle.hpp>

#include <memory>
#include <typeinfo>
#include <vector>

// Everybody whom a pipeline tells. An error of one keeps nothing from the others.
class Providers {
public:
    void RegisterProvider(std::unique_ptr<BaseProvider> provider)
    {
        const BaseProvider& registered = *provider;
        Debugger::Log("Register Analytic Provider: " + boost::core::demangle(typeid(registered).name()),
                      SharedSystems::ANALYTICS_V2);
        m_list.push_back(std::move(provider));
        m_list.back()->Initialise();
    }

    template <class... Params, class... Args> void Tell(void (BaseProvider::*what)(Params...), Args&&... args) const
    {
        // The arguments go on as lvalues and aren't forwarded: a value moved into the first
        // provider would be spent for the second.
        for (const auto& provider : m_list)
            Guard("an analytics provider", [&] { ((*provider).*what)(args...); });
    }

private:
    std::vector<std::unique_ptr<BaseProvider>> m_list;
};
