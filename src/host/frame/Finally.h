// Calls a function at the end of a scope, however the scope is left:
//
//     Host::Finally release([&] { m_isBusy = false; });
//
// In a task, the function may run after the objects that it uses were destroyed: check their `Ref`s first.
#pragma once

#include "host/base/Guarded.h"

#include <utility>

namespace Host {

template <class Function>
class [[nodiscard]] Finally {
public:
    explicit Finally(Function function) : m_function(std::move(function)) {}
    Finally(const Finally&) = delete;
    Finally& operator=(const Finally&) = delete;

    /// An exception of the function is logged, because another one may already be on its way.
    ~Finally() { Guarded(m_function); }

private:
    Function m_function;
};

}  // namespace Host
