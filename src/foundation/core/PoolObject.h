// Base class for pooled components. There is one pool for each derived class:
//
//     class LogLine : public PoolObject<LogLine> { ... };
//     LogLine::SetOriginal(m_template);
//     const Host::Ref<LogLine> line = LogLine::Create();
//     LogLine::Pool(line);
#pragma once

#include "foundation/core/UpdateableComponent.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"

#include <vector>

namespace Fennic {

template <class T>
class PoolObject : public UpdateableComponent {
    HOST_TYPE(PoolObject, UpdateableComponent)

public:
    /// The object to copy, and where its copies are placed.
    static void SetOriginal(Host::Ref<Host::SceneObject> origin) { s_originalObject = std::move(origin); }
    static void SetDefaultParent(Host::Ref<Host::Transform> parent) { s_defaultParent = std::move(parent); }

    /// Returns the component that was put back last, or a new one.
    static Host::Ref<T> Create() {
        Host::Ref<T> member;
        while (!member && !s_objPool.empty()) {
            member = s_objPool.back();
            s_objPool.pop_back();
        }
        if (!member) {
            member = Host::Clone(s_originalObject, s_defaultParent)->template Get<T>();
        }
        static_cast<PoolObject&>(*member).OnCreate();
        return member;
    }

    /// Puts a component back into the pool. It must not be put back twice.
    static void Pool(const Host::Ref<T>& obj) {
        static_cast<PoolObject&>(*obj).OnSleep();
        s_objPool.push_back(obj);
    }

    /// Empties the pool, and clears the original. The default parent stays.
    static void Clear() {
        s_objPool.clear();
        s_originalObject = nullptr;
    }

protected:
    PoolObject() = default;

    /// Called each time the component is handed out, and each time it is put back.
    virtual void OnCreate() = 0;
    virtual void OnSleep() = 0;

private:
    static inline Host::Ref<Host::SceneObject> s_originalObject;
    static inline Host::Ref<Host::Transform> s_defaultParent;
    static inline std::vector<Host::Ref<T>> s_objPool;
};

}  // namespace Fennic
