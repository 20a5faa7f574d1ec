// Gives classes the objects that they work with, so that they need not know where those come from. Classes ask for them
// by type: in the fields that they list with `HOST_INJECT`, in a method `Construct(...)`, or in the constructor of a
// service:
//
//     class ItemLoader : public IItemLoader {
//     public:
//         explicit ItemLoader(Host::Ref<IInventoryBundle> bundle);
//
// A field stays empty if nothing is bound to its type; a missing parameter is logged. Installers write the bindings;
// see Installer.h. Each binding has one instance. All instances are made when the container is built, in whatever order
// they need each other. If nothing is bound to a type here, the parent container is asked.
#pragma once

#include "host/injection/Binding.h"

#include <functional>
#include <memory>
#include <vector>

namespace Host {

class Component;
class Installer;
class SceneObject;
class Type;
struct InjectedCall;
struct SceneRecord;
template <class... Contracts>
class Binder;

class Container final : public Object {
public:
    /// Without a scene, the objects that the container makes survive scene changes.
    explicit Container(const Ref<Container>& parent = {}, std::shared_ptr<SceneRecord> scene = {});
    ~Container() override;

    /// Begins a binding. Its source follows, then any conditions: see Binder.h, which has to be included.
    template <class... Contracts>
    Binder<Contracts...> Bind();

    /// Adds a container whose bindings stay hidden from this one, unless it binds something `From` there. The child is
    /// built and disposed of together with this container.
    Container& AddChild();

    /// Runs the listed installers, then those among the objects of the scene, and builds the container.
    void Install(const std::vector<Ref<Installer>>& listed);

    /// Makes the instances of all bindings. A failure is logged, and the others are still made.
    void Build();

    /// Calls `Initialize` on all entry points, in the order of their bindings.
    void Initialize();

    /// Calls `Dispose` on all disposables, in the opposite order.
    void Dispose();

    /// Injects all components of the object and of the objects below it. If a component was injected before, only its
    /// empty fields are filled.
    void Inject(const Ref<SceneObject>& object);

    /// Returns what is bound to `T`, or an empty reference.
    template <class T>
    Ref<T> Get() {
        const void* const ref = Find({.contract = &typeid(T)});
        return ref ? *static_cast<const Ref<T>*>(ref) : Ref<T>();
    }

    /// For the host: injects what enters a scene. The container that is making it does so, or else that of the scene.
    static void Arrive(Component& component);
    static void Arrive(SceneObject& object);

private:
    template <class... Contracts>
    friend class Binder;
    friend class ConstructorArgument;

    struct ConstructCall {
        const InjectedCall* method;
        void* object;
        std::vector<const void*> refs = {};
    };

    /// Returns a pointer to a `Ref` of the contract, or null if nothing is bound.
    const void* Find(const BindingRequest& request);
    Binding* FindBinding(const BindingRequest& request);

    /// The same, but throws if nothing is bound.
    const void* Require(const BindingRequest& request);

    template <class T>
    Ref<T> FindInScene() const;

    bool IsBoundBefore(const std::type_info& contract, const Binding& newest) const;
    void Make(Binding& binding);
    void ReportDoubleBindings() const;

    template <class Role>
    void Tell(const Binding& binding, void (Role::*method)());

    void InjectInto(Component& component);
    void InjectInstance(const RefBase& instance);
    void FillFields(const Type& type, void* object);
    void FindParameters(const Type& type, void* object, std::vector<ConstructCall>& calls);

    /// Runs `create`, which brings an object into a scene. This container injects it, after calling `onArrival` with
    /// it.
    void Bring(const std::function<void()>& create, std::function<void(SceneObject&)> onArrival);
    Ref<SceneObject> BringCopy(const RefBase& original, std::function<void(SceneObject&)> onArrival = {});
    static Container* Receive(SceneObject& object);

    Ref<Container> m_parent;
    std::shared_ptr<SceneRecord> m_scene;
    std::vector<std::unique_ptr<Binding>> m_bindings;
    std::vector<std::shared_ptr<Container>> m_children;
};

}  // namespace Host
