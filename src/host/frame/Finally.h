// Releases what a flow took, on every way out of its scope:
//
//     Host::Finally release([&] { m_isBusy = false; });
//
// In a task this may run after the objects it names have died: ask their `Ref`s first.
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

    /// An exception is logged: there may be another one on its way.
    ~Finally() { Guarded(m_function); }

private:
    Function m_function;
};

}  // namespace Host
