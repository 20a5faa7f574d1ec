// A binding decides which instance a container gives to classes that ask for certain types, its contracts. It is
// written as the contracts, one source, then any conditions:
//
//     Bind<IPauseActivatable, IPauseValidator>().OnNewObject<PauseSystem>();
//     Bind<IAchievementUnlocker>().To<DummyAchievementUnlocker>().IfUnbound();
//
// Installers have their own `Bind`; see Installer.h.
#pragma once

#include "host/base/Errors.h"
#include "host/base/TypeText.h"
#include "host/injection/Container.h"
#include "host/injection/Factory.h"
#include "host/objects/SceneObject.h"

#include <concepts>
#include <string>
#include <tuple>
#include <type_traits>
#include <utility>

namespace Host {

/// Converts to any `Ref` among the parameters of a constructor, by finding what is bound to its type.
class ConstructorArgument {
public:
    ConstructorArgument(Container& container, const std::type_info& consumer)
        : m_container(&container), m_consumer(&consumer) {}

    template <class T>
    operator Ref<T>() const {
        return *static_cast<const Ref<T>*>(m_container->Require({.contract = &typeid(T), .consumer = m_consumer}));
    }

private:
    Container* m_container;
    const std::type_info* m_consumer;
};

template <class... Contracts>
class Binder {
public:
    Binder(Container& container, Binding& binding) : m_container(&container), m_binding(&binding) {}

    // ---- Sources ----

    /// Binds a new `T`. Its constructor takes the given values first, then only references, which are injected by their
    /// type.
    template <class T, class... Given>
    Binder& To(Given... given);

    /// Binds an instance that exists already.
    template <class T>
    Binder& ToInstance(Ref<T> instance);
    template <class T>
    Binder& ToInstance(std::shared_ptr<T> instance) {
        return ToInstance(Ref<T>(instance));
    }

    /// Binds the first `T` in the container's scene, active or not.
    template <class T>
    Binder& FromScene();

    /// Binds a new component `T` on a new scene object.
    template <class T>
    Binder& OnNewObject();

    /// Binds the components of one new copy of a template, which needs a component for each contract. If the contract
    /// is a `Factory`, each `Create()` makes a new copy instead.
    template <class T>
    Binder& FromTemplate(Ref<T> original);

    /// Binds the instance that is bound to `T`.
    template <class T>
    Binder& ToBound();

    /// Binds the instance that is bound to the same contracts under a name.
    template <class Enum>
    Binder& ToBound(Enum name);

    /// Binds the instance that is bound to the same contracts in another container.
    Binder& From(Container& other);

    // ---- Conditions ----

    /// Gives the binding a name. Only `ToBound(name)` finds it then.
    template <class Enum>
    Binder& Named(Enum name) {
        m_binding->name = NameOf(name);
        return *this;
    }

    /// Gives the instance only to `Consumer` and classes derived from it. They prefer it to a general binding.
    template <class Consumer>
    Binder& OnlyInto() {
        m_binding->onlyInto = &typeid(Consumer);
        return *this;
    }

    /// Drops this binding if one of its contracts is already bound, in this container or in one above it.
    Binder& IfUnbound();

private:
    template <class Enum>
        requires std::is_enum_v<Enum>
    static BindingName NameOf(Enum name) {
        return {.type = typeid(Enum), .value = static_cast<std::int64_t>(name)};
    }

    template <class T>
    static void Offer(Binding& binding, const Ref<T>& instance) {
        std::size_t index = 0;
        ((binding.offers[index++].ref = std::make_shared<const Ref<Contracts>>(instance)), ...);
    }

    /// Offers those components of the object that the contracts ask for.
    static void OfferComponents(const SceneObject& object, Binding& binding) {
        const auto offer = [&]<class Contract>(Binding::Offer& place, const Ref<Contract>& component) {
            place.ref = component ? std::make_shared<const Ref<Contract>>(component) : nullptr;
        };
        std::size_t index = 0;
        (offer(binding.offers[index++], object.GetBelow<Contracts>(Inactive::Include)), ...);
    }

    template <class FactoryClass, class T>
    Binder& MakeFactory(Ref<T> original);

    /// Offers what `container` has for each of the contracts.
    static void OfferFrom(Container& container, Binding& binding, const BindingName& name) {
        std::size_t index = 0;
        ((binding.offers[index++].ref = std::make_shared<const Ref<Contracts>>(
              *static_cast<const Ref<Contracts>*>(container.Require({.contract = &typeid(Contracts), .name = name})))),
         ...);
    }

    Binder& MakeBy(std::function<void(Binding&)> make) {
        m_binding->make = std::move(make);
        return *this;
    }

    Container* m_container;
    Binding* m_binding;
};

/// The number of parameters that a constructor of `T` has after the given ones; -1 if no constructor fits.
template <class T, class... Given>
constexpr int OpenParameters = [] {
    int count = -1;
    const auto test = [&]<std::size_t... Index>(std::index_sequence<Index...>) {
        if (std::is_constructible_v<T, Given..., std::enable_if_t<(Index >= 0), ConstructorArgument>...>) {
            count = sizeof...(Index);
        }
    };
    [&]<std::size_t... Count>(std::index_sequence<Count...>) {
        (test(std::make_index_sequence<Count>()), ...);
    }(std::make_index_sequence<12>());
    return count;
}();

template <class... Contracts>
Binder<Contracts...> Container::Bind() {
    auto& binding = *m_bindings.emplace_back(std::make_unique<Binding>());
    binding.offers = {{&typeid(Contracts), nullptr}...};
    return {*this, binding};
}

template <class... Contracts>
template <class T, class... Given>
Binder<Contracts...>& Binder<Contracts...>::To(Given... given) {
    constexpr int Open = OpenParameters<T, Given&...>;
    static_assert(Open >= 0, "No constructor takes the given values first, and then only references.");
    return MakeBy([container = m_container, given = std::make_tuple(std::move(given)...)](Binding& binding) mutable {
        const auto construct = [&]<std::size_t... Index>(std::index_sequence<Index...>) {
            return std::apply(
                [&](auto&... each) {
                    return std::make_shared<T>(each..., ((void)Index, ConstructorArgument(*container, typeid(T)))...);
                },
                given);
        };
        const std::shared_ptr<T> instance = construct(std::make_index_sequence<Open>());
        binding.owned = instance;
        Offer(binding, Ref<T>(instance));
    });
}

template <class... Contracts>
template <class T>
Binder<Contracts...>& Binder<Contracts...>::ToInstance(Ref<T> instance) {
    return MakeBy([container = m_container, instance = std::move(instance)](Binding& binding) {
        if (!instance) {
            throw EmptyReferenceException("The instance is missing.");
        }
        Offer(binding, instance);
        container->InjectInstance(instance);
    });
}

template <class T>
Ref<T> Container::FindInScene() const {
    if (!m_scene) {
        return SceneObject::FindFirst<T>(Inactive::Include);
    }
    for (const Ref<SceneObject>& root : Scene(m_scene).Roots()) {
        if (const Ref<T> found = root->GetBelow<T>(Inactive::Include)) {
            return found;
        }
    }
    return {};
}

template <class... Contracts>
template <class T>
Binder<Contracts...>& Binder<Contracts...>::FromScene() {
    return MakeBy([container = m_container](Binding& binding) {
        const Ref<T> instance = container->FindInScene<T>();
        if (!instance) {
            throw MissingComponentException("The scene has no " + ShortTypeText(typeid(T)) + ".");
        }
        Offer(binding, instance);
        container->InjectInstance(instance);
    });
}

template <class... Contracts>
template <class T>
Binder<Contracts...>& Binder<Contracts...>::OnNewObject() {
    return MakeBy([container = m_container](Binding& binding) {
        const Ref<SceneObject> object = SceneObject::Create(ShortTypeText(typeid(T)));
        container->Bring([&] { object->Add<T>(); }, [&](SceneObject&) { Offer(binding, object->Get<T>()); });
    });
}

template <class... Contracts>
template <class T>
Binder<Contracts...>& Binder<Contracts...>::FromTemplate(Ref<T> original) {
    if constexpr ((AnyFactory<Contracts> && ...)) {
        return MakeFactory<Contracts...>(std::move(original));
    } else {
        return MakeBy([container = m_container, original = std::move(original)](Binding& binding) {
            container->BringCopy(original, [&](const SceneObject& copy) { OfferComponents(copy, binding); });
            for (const Binding::Offer& offer : binding.offers) {
                if (!offer.ref) {
                    throw MissingComponentException("The template has no " + ShortTypeText(*offer.contract) + ".");
                }
            }
        });
    }
}

template <class... Contracts>
template <class FactoryClass, class T>
Binder<Contracts...>& Binder<Contracts...>::MakeFactory(Ref<T> original) {
    using Product = FactoryClass::Product;
    return MakeBy([container = Ref<Container>(m_container), original = std::move(original)](Binding& binding) {
        const auto factory = std::make_shared<FactoryClass>();
        factory->m_create = [container, original] {
            return container->BringCopy(original)->template GetBelow<Product>(Inactive::Include);
        };
        Offer(binding, Ref<FactoryClass>(factory));
    });
}

template <class... Contracts>
template <class T>
Binder<Contracts...>& Binder<Contracts...>::ToBound() {
    return MakeBy([container = m_container](Binding& binding) {
        Offer(binding, *static_cast<const Ref<T>*>(container->Require({.contract = &typeid(T)})));
    });
}

template <class... Contracts>
template <class Enum>
Binder<Contracts...>& Binder<Contracts...>::ToBound(Enum name) {
    return MakeBy(
        [container = m_container, name = NameOf(name)](Binding& binding) { OfferFrom(*container, binding, name); });
}

template <class... Contracts>
Binder<Contracts...>& Binder<Contracts...>::From(Container& other) {
    return MakeBy([other = Ref<Container>(&other)](Binding& binding) { OfferFrom(*other, binding, {}); });
}

template <class... Contracts>
Binder<Contracts...>& Binder<Contracts...>::IfUnbound() {
    if ((m_container->IsBoundBefore(typeid(Contracts), *m_binding) || ...)) {
        *m_binding = {};  // nobody will ask for it
    }
    return *this;
}

}  // namespace Host
