// The base of every part of the running host. Each part exists only once at a time:
//
//     class PhysicsWorld : public HostPart<PhysicsWorld> { ... };
//
//     PhysicsWorld::Running().Add(*this);             // an error when no host is running
#pragma once

#include <typeinfo>

namespace Host {

[[noreturn]] void ThrowNotRunning(const std::type_info& part);

template <class T>
class HostPart {
public:
    HostPart(const HostPart&) = delete;
    HostPart& operator=(const HostPart&) = delete;

    /// Returns the part. Throws if no host is running.
    static T& Running() {
        if (!s_running) {
            ThrowNotRunning(typeid(T));
        }
        return static_cast<T&>(*s_running);
    }

    /// Whether the part exists. For code that may outlive the host.
    static bool IsRunning() { return s_running != nullptr; }

protected:
    HostPart() { s_running = this; }
    ~HostPart() { s_running = nullptr; }

private:
    static inline HostPart* s_running = nullptr;
};

}  // namespace Host
