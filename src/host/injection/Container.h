// Gives classes what they work with, so that they need not know where it comes from. Classes ask for it by type: in the
// fields that they list with `HOST_INJECT`, in a method `Construct(...)`, or in the constructor of a service:
//
//     class ItemLoader : public IItemLoader {
//     public:
//         explicit ItemLoader(Host::Ref<IInventoryBundle> bundle);
//
// A field for which there is nothing stays empty; a missing parameter is logged. Installers say what there is: see
// Installer.h. Every binding stands for one instance. All are made when the container is built, in whatever order they
// need each other. What a container does not know, it asks its parent.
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
    /// Without a scene, what the container makes survives scene changes.
    explicit Container(const Ref<Container>& parent = {}, std::shared_ptr<SceneRecord> scene = {});
    ~Container() override;

    /// The source follows, then any conditions: see Binder.h, which has to be included.
    template <class... Contracts>
    Binder<Contracts...> Bind();

    /// A container whose bindings this one does not see, unless it binds something `From` there. It is built with this
    /// one, and ends with it.
    Container& AddChild();

    /// Runs the listed installers, then those among the objects of the scene, and builds.
    void Install(const std::vector<Ref<Installer>>& listed);

    /// Makes all instances. What fails is logged, and the others go on.
    void Build();

    /// Tells all entry points, in the order of their bindings.
    void Initialize();

    /// Tells all that are to be disposed of, in the opposite order.
    void Dispose();

    /// Injects all components of the object and below it. Where that was done before, only what is still empty is
    /// filled.
    void Inject(const Ref<SceneObject>& object);

    /// What is bound to `T`; empty when there is nothing.
    template <class T>
    Ref<T> Get() {
        const void* const ref = Find({.contract = &typeid(T)});
        return ref ? *static_cast<const Ref<T>*>(ref) : Ref<T>();
    }

    /// For the host: injects what is entering a scene, from the container that is making it, else from that of the
    /// scene.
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

    /// Points to a `Ref` of the contract; null when there is nothing.
    const void* Find(const BindingRequest& request);
    Binding* FindBinding(const BindingRequest& request);

    /// The same for what has to be there.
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

    /// Runs `create`, which brings something into a scene, and has it injected from here. `onArrival` hears of the new
    /// object before.
    void Bring(const std::function<void()>& create, std::function<void(SceneObject&)> onArrival);
    Ref<SceneObject> BringCopy(const RefBase& original, std::function<void(SceneObject&)> onArrival = {});
    static Container* Receive(SceneObject& object);

    Ref<Container> m_parent;
    std::shared_ptr<SceneRecord> m_scene;
    std::vector<std::unique_ptr<Binding>> m_bindings;
    std::vector<std::shared_ptr<Container>> m_children;
};

}  // namespace Host
