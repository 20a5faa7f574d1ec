// All classes that content and code can ask for by name. Each module lists its own in one function, in a source:
//
//     void RegisterLaserTypes(Host::TypeRegistry& types) { types.Add<LaserSight, LaserDot>(); }
#pragma once

#include "host/objects/Type.h"
#include "host/objects/ValueTypeOf.h"

#include <shared_mutex>
#include <typeindex>
#include <unordered_map>

namespace Host {

// `Add` only makes sure that the descriptions exist; each of them enters its own type when it is
// complete. The maps hold plain pointers, which works because a description is a function static
// that stays until the process ends.
class TypeRegistry {
public:
    TypeRegistry() = default;
    TypeRegistry(const TypeRegistry&) = delete;
    TypeRegistry& operator=(const TypeRegistry&) = delete;

    /// Makes classes with `HOST_TYPE` known, their bases and records included. Again does no harm.
    template <class... T>
    void Add() {
        (static_cast<void>(DescriptionOf<T>()), ...);
    }

    /// By short or full name; null when it is unknown. A short name that several classes share is an error that lists
    /// them.
    const Type* Find(std::string_view name) const;

    /// Null when it is unknown. Any thread may ask.
    const Type* Find(const std::type_info& type) const;

private:
    template <class T>
    friend class TypeDescription;
    void Enter(Type& type);

    mutable std::shared_mutex m_mutex;
    std::unordered_map<std::type_index, const Type*> m_byInfo;
    // Several entries per name, since classes in different namespaces may share a short one. The
    // keys are views: the text behind them has to outlive the map.
    std::unordered_multimap<std::string_view, const Type*> m_byName;
    std::unordered_map<std::string_view, const Type*> m_byFullName;
};

/// The one of this process.
TypeRegistry& Types();

/// Turns what `HOST_TYPE` says into a `Type`. The macros call its public methods.
template <class T>
class TypeDescription {
public:
    // A class that only inherits `HostSelf` would carry its base's description; the comparison
    // with `T` stops that at compile time.
    static_assert(TypeAccess::HasOwnDescription<T>, "The class needs a HOST_TYPE of its own.");
    using Base = TypeAccess::Base<T>;

    // The order matters. The base comes before `Describe`, so that an inherited order number can
    // still be replaced there, and `Enter` comes last, so that nobody finds a half-filled type.
    TypeDescription() {
        m_type.m_info = &typeid(T);
        DescribeBase();
        DescribeMaking();
        DescribeHooks();
        DescribeConstruct();
        TypeAccess::Describe<T>(*this);
        Types().Enter(m_type);
    }

    const Type& Described() const { return m_type; }

    template <auto Member>
    void Field(std::string_view name) {
        // `Member` is a template argument, so each field gets a plain function that leads from the
        // object to the field.
        m_type.m_fields.push_back({name, &ValueTypeOf<Value<Member>>(), &AddressOf<Member>});
    }

    template <class Class, class Result, class... Parameters>
    void Operation(std::string_view name, Result (Class::*method)(Parameters...)) {
        // Const and references are stripped from the parameters, so a `const std::string&` is
        // described and passed as a `std::string`.
        AddOperation<std::remove_cvref_t<Parameters>...>(name, method, std::index_sequence_for<Parameters...>());
    }
    template <class Class, class Result, class... Parameters>
    void Operation(std::string_view name, Result (Class::*method)(Parameters...) const) {
        AddOperation<std::remove_cvref_t<Parameters>...>(name, method, std::index_sequence_for<Parameters...>());
    }

    // Picks one of several methods with the same name: `Overload<int>::Of` accepts only the one
    // that takes an int.
    template <class... Parameters>
    struct Overload {
        template <class Class, class Result>
        static auto Of(Result (Class::*method)(Parameters...)) {
            return method;
        }
        template <class Class, class Result>
        static auto Of(Result (Class::*method)(Parameters...) const) {
            return method;
        }
    };

    template <auto Member>
    void Inject(std::string_view name) {
        using Reference = Value<Member>;
        // The first function tells whether the field is still empty, the second fills it. `ref`
        // must point to a reference of exactly the field's type. The const is cast away only for
        // `AddressOf`; nothing is written there.
        m_type.m_injectedFields.push_back(
            {name, &typeid(typename Reference::Target),
             [](const void* object) { return !*static_cast<Reference*>(AddressOf<Member>(const_cast<void*>(object))); },
             [](void* object, const void* ref) {
                 *static_cast<Reference*>(AddressOf<Member>(object)) = *static_cast<const Reference*>(ref);
             }});
    }

    void Order(int number) { m_type.m_order = number; }

private:
    template <auto Member>
    using Value = std::remove_reference_t<decltype(std::declval<T&>().*Member)>;

    // `object` must be the address of the `T` itself, since a cast from void cannot adjust the
    // address of a base.
    template <auto Member>
    static void* AddressOf(void* object) {
        return &(static_cast<T*>(object)->*Member);
    }

    void DescribeBase() {
        if constexpr (!std::is_void_v<Base>) {
            m_type.m_baseInfo = &typeid(Base);
            // A base may start at another address than the object. The two casts work out that
            // shift, which a void pointer alone cannot.
            m_type.m_toBase = [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); };
            if constexpr (TypeAccess::IsDescribed<Base>) {
                m_type.m_base = &DescriptionOf<Base>();
                m_type.m_order = m_type.m_base->Order();
            }
        }
    }

    void DescribeMaking() {
        // A handler for a pointer to a public, unambiguous base catches a thrown `T*`, with the
        // address adjusted. That gives a cast without naming both classes in one place.
        m_type.m_throwPointer = [](void* object) { throw static_cast<T*>(object); };
        // Classes that cannot be made without arguments, abstract ones among them, get no maker.
        if constexpr (std::is_default_constructible_v<T>) {
            if constexpr (std::is_base_of_v<Object, T>) {
                m_type.m_createObject = []() -> std::shared_ptr<Object> { return std::make_shared<T>(); };
            }
            m_type.m_create = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
        }
    }

    void DescribeHooks() {
        if constexpr (std::is_base_of_v<Component, T>) {
            TypeAccess::Hooks<T>([this](auto... hooks) {
                // The first hook has bit 0. With only `OnEnabled` and `OnFrame` overridden, the
                // mask is 2 + 16 = 18.
                int bit = 0;
                ((m_type.m_hooks |= (IsOverridden(hooks) ? 1 : 0) << bit++), ...);
            });
        }
    }
    template <class Class, class... Parameters>
    static constexpr bool IsOverridden(void (Class::*)(Parameters...)) {
        // The type of a method pointer names the class that declares the method, so an override in
        // a base of `T` counts as well.
        return !std::is_same_v<Class, Component>;
    }

    void DescribeConstruct() {
        if constexpr (TypeAccess::HasConstruct<T>) {
            AddConstruct(TypeAccess::Construct<T>());
        }
    }
    // An inherited one belongs to the base's description.
    template <class Class, class... Refs>
    void AddConstruct(void (Class::*)(Refs...)) {
        if constexpr (std::is_same_v<Class, T>) {
            m_type.m_construct = std::make_unique<InjectedCall>();
            m_type.m_construct->contracts = {&typeid(typename std::remove_cvref_t<Refs>::Target)...};
            // `refs` has one pointer for each parameter, in the order of `contracts`, and each
            // must point to the `Ref` type of that parameter.
            m_type.m_construct->call = [](void* object, [[maybe_unused]] const void* const* refs) {
                [&]<std::size_t... Index>(std::index_sequence<Index...>) {
                    (static_cast<T*>(object)->*TypeAccess::Construct<T>())(
                        *static_cast<const std::remove_cvref_t<Refs>*>(refs[Index])...);
                }(std::index_sequence_for<Refs...>());
            };
        }
    }

    // Pairs the argument pointers with the parameters by position. Neither number nor types are
    // checked in the call, and a result of the method is dropped.
    template <class... Values, class Method, std::size_t... Indices>
    void AddOperation(std::string_view name, Method method, std::index_sequence<Indices...>) {
        m_type.m_operations.push_back(
            {name, {&ValueTypeOf<Values>()...}, [method](void* object, [[maybe_unused]] const void* const* arguments) {
                 (static_cast<T*>(object)->*method)(*static_cast<const Values*>(arguments[Indices])...);
             }});
    }

    Type m_type;
};

template <class T>
const Type& DescriptionOf() {
    // If several threads come here first at once, one makes the description and the others wait.
    static const TypeDescription<T> description;
    return description.Described();
}

}  // namespace Host
