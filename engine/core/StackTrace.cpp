#include "engine/core/StackTrace.h"

#include <cstdlib>
#include <dlfcn.h>
#include <exception>
#include <execinfo.h>
#include <iterator>
#include <memory>

namespace {

struct Calls {
    void* addresses[32];
    int count = 0;

    void Take() { count = backtrace(addresses, std::size(addresses)); }
};
thread_local Calls s_thrown; // where this thread last threw

} // namespace

// The C++ library's own throw, on a detour: by the time that somebody catches, the calls are gone.
extern "C" [[noreturn]] void __cxa_throw(void* exception, void* type, void (*destroy)(void*))
{
    using Throw = void (*)(void*, void*, void (*)(void*));
    static const auto proceed = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    s_thrown.Take();
    proceed(exception, type, destroy);
    std::abort();
}

std::string StackTrace()
{
    Calls calls;
    if (std::current_exception())
        calls = s_thrown;
    else
        calls.Take();
    const std::unique_ptr<char*, void (*)(void*)> lines(backtrace_symbols(calls.addresses, calls.count), &std::free);
    std::string text;
    for (int i = 1; lines && i < calls.count; ++i) // without ourselves
        text.append(lines.get()[i]).append("\n");
    return text;
}
