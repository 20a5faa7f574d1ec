#include "host/objects/Destruction.h"

#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/objects/EndedMemory.h"
#include "host/objects/Lifecycle.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/StructureWatch.h"

#include <algorithm>

namespace Host {

class Destruction {
public:
    static void End(Object& object) {
        // A hook may end what is above its own object, or that object itself. The end that ran the hook then goes on
        // with what is gone already.
        const EndedMemory memory;
        memory.Keep(PinOf(object));
        if (auto* const sceneObject = dynamic_cast<SceneObject*>(&object)) {
            End(*sceneObject, memory);
        } else if (auto* const component = dynamic_cast<Component*>(&object)) {
            End(*component);
        } else {
            EndLifetime(object);
            object.EmptyRefs();
        }
    }

private:
    using Components = std::vector<std::shared_ptr<Component>>;
    using Objects = std::vector<std::shared_ptr<SceneObject>>;

    static void End(SceneObject& root, const EndedMemory& memory) {
        if (root.m_isEnding) {
            return;
        }
        root.m_isEnding = true;
        Lifecycle::Update(root);  // runs the disabled hooks
        if (root.m_isDoomed) {
            return;  // one of them has ended it along with an object above it
        }

        // Hooks and callbacks may still put something new below the root, which ends as well.
        Objects ended;
        while (true) {
            Objects objects;
            Collect(root, objects);
            if (objects.empty()) {
                break;
            }
            EndLives(objects);
            std::ranges::move(objects, std::back_inserter(ended));
        }
        for (const auto& object : ended) {
            EmptyRefs(*object);
        }
        root.m_place->Siblings().Remove(*root.m_place);
        for (const auto& object : ended) {
            Release(*object, memory);
        }
    }

    // Those that nobody is ending yet, `root` first.
    static void Collect(SceneObject& object, Objects& objects) {
        if (!object.m_isDoomed) {
            object.m_isDoomed = object.m_isEnding = true;
            objects.push_back(object.m_own);
        }
        for (const Transform* const child : object.m_place->m_children) {
            Collect(*child->Self(), objects);
        }
    }

    static void EndLives(const Objects& objects) {
        Components components;
        for (const auto& object : objects) {
            for (const auto& component : object->m_components) {
                component->m_isEnding = true;
                components.push_back(component);
            }
        }
        RunDestroyedHooks(components);
        for (const auto& object : objects) {
            for (const auto& component : Components(object->m_components)) {
                EndLifetime(*component);
            }
            EndLifetime(*object);
        }
    }

    static void RunDestroyedHooks(Components components) {
        std::ranges::stable_sort(components, {}, [](const auto& component) { return component->m_type->Order(); });
        for (const auto& component : components) {
            RunDestroyedHook(*component);
        }
    }

    static void RunDestroyedHook(Component& component) {
        if (std::exchange(component.m_isCreated, false)) {
            component.Run(Hook::Destroyed);
        }
    }

    static void EmptyRefs(SceneObject& object) {
        for (const auto& component : object.m_components) {
            component->EmptyRefs();
        }
        object.EmptyRefs();
    }

    // From here on, only the memory of what still runs in them is left.
    static void Release(SceneObject& object, const EndedMemory& memory) {
        for (const auto& component : object.m_components) {
            if (component != object.m_place) {
                component->m_keptSelf = object.m_own;
            }
            memory.Keep(component);
        }
        memory.Keep(object.m_own);
        object.m_place->Freeze();
        object.m_components.clear();
        object.m_own.reset();
    }

    static void End(Component& component) {
        if (component.m_isEnding) {
            return;
        }
        SceneObject& self = *component.m_self;
        if (&component == self.m_place.get()) {
            Log::Error("A transform cannot be destroyed without its object.", &component);
            return;
        }
        component.m_isEnding = true;
        Lifecycle::Update(component);  // runs the disabled hook
        RunDestroyedHook(component);
        EndLifetime(component);
        component.EmptyRefs();
        if (!self.m_own) {
            return;  // a hook has ended the whole object
        }
        component.m_keptSelf = self.m_own;
        std::erase_if(self.m_components, [&](const auto& each) { return each.get() == &component; });
        StructureWatch::Note(*self.m_place);
    }

    static void EndLifetime(Object& object) {
        Guarded([&] { object.EndLifetime(); }, &object);
    }
};

void Destroy(Object* object) {
    if (object) {
        Stage::Running().doomed.emplace_back(object);
    }
}

void Destroy(const RefBase& object) {
    Destroy(object.HostObject());
}

void DestroyNow(Object* object) {
    if (object) {
        Destruction::End(*object);
    }
}

void DestroyNow(const RefBase& object) {
    DestroyNow(object.HostObject());
}

void RunDestruction() {
    std::vector<Ref<Object>>& doomed = Stage::Running().doomed;
    while (!doomed.empty()) {
        for (const Ref<Object>& object : std::exchange(doomed, {})) {
            DestroyNow(object);
        }
    }
}

}  // namespace Host
