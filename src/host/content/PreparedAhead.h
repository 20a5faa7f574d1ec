// The interface for components that need long to work something out. When their scene is loaded, a worker does it
// ahead, so that the scene's first frames need not wait:
//
//     std::move_only_function<void()> PrepareAhead() override {
//         return [this, points = FindPoints()] { m_mesh = MeshOf(points); };
//     }
//
// Objects that come into a scene later are not prepared, so the component must be able to do without.
#pragma once

#include <functional>

namespace Host {

class PreparedAhead {
public:
    /// Called when all objects of the scene have their fields, but before any of their hooks. The result runs on a
    /// worker, and may use only what nobody else does; it may be empty.
    virtual std::move_only_function<void()> PrepareAhead() = 0;

protected:
    ~PreparedAhead() = default;
};

}  // namespace Host
