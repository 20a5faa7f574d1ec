// The base of components of which there is one pool for each class, shared by all:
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

    /// The member that came back last, or a new one.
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

    /// Takes a member back. Nobody may return one twice.
    static void Pool(const Host::Ref<T>& obj) {
        static_cast<PoolObject&>(*obj).OnSleep();
        s_objPool.push_back(obj);
    }

    /// Forgets the sleeping members and the original, but not where copies are placed.
    static void Clear() {
        s_objPool.clear();
        s_originalObject = nullptr;
    }

protected:
    PoolObject() = default;

    /// Each time it is handed out, and each time it comes back.
    virtual void OnCreate() = 0;
    virtual void OnSleep() = 0;

private:
    static inline Host::Ref<Host::SceneObject> s_originalObject;
    static inline Host::Ref<Host::Transform> s_defaultParent;
    static inline std::vector<Host::Ref<T>> s_objPool;
};

}  // namespace Fennic
