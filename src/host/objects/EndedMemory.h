// Keeps the memory of all objects that are destroyed while it exists. So code can go on with its pointers after a hook
// or a listener has run, although these may end any object:
//
//     const Host::EndedMemory ended;
//     for (Arranged* const each : arranged) {
//         each->Arrange();                            // may end itself, and goes on nevertheless
//     }
//
// There can be several within each other. The outermost one lets go of everything.
#pragma once

#include "host/objects/Object.h"

#include <vector>

namespace Host {

class EndedMemory {
public:
    EndedMemory() { ++s_depth; }
    EndedMemory(const EndedMemory&) = delete;
    EndedMemory& operator=(const EndedMemory&) = delete;
    ~EndedMemory();

    /// Called for each object that is destroyed.
    void Keep(Pin object) const { s_kept.push_back(std::move(object)); }

private:
    static inline int s_depth = 0;
    static inline std::vector<Pin> s_kept;
};

}  // namespace Host
