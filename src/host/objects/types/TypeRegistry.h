// All classes that content and code can find by name. Each module registers its own in one function, in a source file:
//
//     void RegisterLaserTypes(Host::TypeRegistry& types) { types.Add<LaserSight, LaserDot>(); }
#pragma once

#include "host/objects/types/Type.h"
#include "host/objects/types/ValueTypeOf.h"

#include <shared_mutex>
#include <typeindex>
#include <unordered_map>

namespace Host {

class TypeRegistry {
public:
    TypeRegistry() = default;
    TypeRegistry(const TypeRegistry&) = delete;
    TypeRegistry& operator=(const TypeRegistry&) = delete;

    /// Registers classes with `HOST_TYPE`, including their bases and records. Registering a class again does no harm.
    template <class... T>
    void Add() {
        (static_cast<void>(DescriptionOf<T>()), ...);
    }

    /// Finds a class by its short or full name; null if it is unknown. Throws if several classes share the short name.
    const Type* Find(std::string_view name) const;

    /// Returns null if the type is unknown. Can be called on any thread.
    const Type* Find(const std::type_info& type) const;

private:
    friend class AnyTypeDescription;
    void Enter(Type& type);

    mutable std::shared_mutex m_mutex;
    std::unordered_map<std::type_index, const Type*> m_byInfo;
    std::unordered_multimap<std::string_view, const Type*> m_byName;
    std::unordered_map<std::string_view, const Type*> m_byFullName;
};

/// Returns the registry of this process.
TypeRegistry& Types();

/// The part of a description that is the same for all classes.
class AnyTypeDescription {
public:
    const Type& Described() const { return m_type; }

    void Order(int number) { m_type.m_order = number; }

protected:
    using Address = void* (*)(void*);
    using Call = void (*)(void* object, const void* const* arguments);

    explicit AnyTypeDescription(const std::type_info& info) { m_type.m_info = &info; }

    void SetBase(const std::type_info& info, const Type* base, Address toBase);
    void AddField(std::string_view name, const ValueType& type, Address address);
    void AddOperation(std::string_view name, std::initializer_list<const ValueType*> parameters, Call call);
    void AddInjected(const InjectedField& field);
    void SetConstruct(std::initializer_list<const std::type_info*> contracts, Call call);
    void Finish();

    Type m_type;
};

/// Makes a `Type` out of what `HOST_TYPE` lists. The macros call its public methods.
template <class T>
class TypeDescription : public AnyTypeDescription {
public:
    static_assert(TypeAccess::HasOwnDescription<T>, "The class needs a HOST_TYPE of its own.");
    using Base = TypeAccess::Base<T>;

    TypeDescription() : AnyTypeDescription(typeid(T)) {
        DescribeBase();
        DescribeMaking();
        if constexpr (std::is_base_of_v<Component, T>) {
            m_type.m_hooks = TypeAccess::Hooks<T>();
        }
        if constexpr (TypeAccess::HasConstruct<T>) {
            DescribeConstruct(TypeAccess::Construct<T>());
        }
        TypeAccess::Describe<T>(*this);
        Finish();
    }

    template <auto Member>
    void Field(std::string_view name) {
        AddField(name, ValueTypeOf<Value<Member>>(), &AddressOf<Member>);
    }

    template <auto Method>
    void Operation(std::string_view name) {
        DescribeOperation<Method>(name, Method);
    }

    /// Chooses one of several methods with the same name.
    template <class... Parameters>
    struct Overload {
        template <class Class, class Result>
        static constexpr auto Of(Result (Class::*method)(Parameters...)) {
            return method;
        }
        template <class Class, class Result>
        static constexpr auto Of(Result (Class::*method)(Parameters...) const) {
            return method;
        }
    };

    template <auto Member>
    void Inject(std::string_view name) {
        using Reference = Value<Member>;
        AddInjected(
            {name, &typeid(typename Reference::Target),
             [](const void* object) { return !*static_cast<Reference*>(AddressOf<Member>(const_cast<void*>(object))); },
             [](void* object, const void* ref) {
                 *static_cast<Reference*>(AddressOf<Member>(object)) = *static_cast<const Reference*>(ref);
             }});
    }

private:
    template <auto Member>
    using Value = std::remove_reference_t<decltype(std::declval<T&>().*Member)>;

    template <auto Member>
    static void* AddressOf(void* object) {
        return &(static_cast<T*>(object)->*Member);
    }

    void DescribeBase() {
        if constexpr (!std::is_void_v<Base>) {
            const Type* base = nullptr;
            if constexpr (TypeAccess::IsDescribed<Base>) {
                base = &DescriptionOf<Base>();
            }
            SetBase(typeid(Base), base,
                    [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); });
        }
    }

    void DescribeMaking() {
        m_type.m_throwPointer = [](void* object) { throw static_cast<T*>(object); };
        if constexpr (!std::is_default_constructible_v<T>) {
            return;
        } else if constexpr (std::is_base_of_v<Object, T>) {
            m_type.m_createObject = []() -> std::unique_ptr<Object> { return std::make_unique<T>(); };
        } else {
            m_type.m_create = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
        }
    }

    template <auto Method, class Class, class Result, class... Parameters>
    void DescribeOperation(std::string_view name, Result (Class::*)(Parameters...)) {
        AddOperation(name, {&ValueTypeOf<std::remove_cvref_t<Parameters>>()...}, &CallWith<Method, Parameters...>);
    }
    template <auto Method, class Class, class Result, class... Parameters>
    void DescribeOperation(std::string_view name, Result (Class::*)(Parameters...) const) {
        AddOperation(name, {&ValueTypeOf<std::remove_cvref_t<Parameters>>()...}, &CallWith<Method, Parameters...>);
    }

    // An inherited one belongs to the base's description.
    template <class Class, class... Refs>
    void DescribeConstruct(void (Class::*)(Refs...)) {
        if constexpr (std::is_same_v<Class, T>) {
            SetConstruct({&typeid(typename std::remove_cvref_t<Refs>::Target)...},
                         &CallWith<TypeAccess::Construct<T>(), Refs...>);
        }
    }

    template <auto Method, class... Parameters>
    static void CallWith(void* object, [[maybe_unused]] const void* const* arguments) {
        [&]<std::size_t... Index>(std::index_sequence<Index...>) {
            (static_cast<T*>(object)->*Method)(
                *static_cast<const std::remove_cvref_t<Parameters>*>(arguments[Index])...);
        }(std::index_sequence_for<Parameters...>());
    }
};

template <class T>
const Type& DescriptionOf() {
    static const TypeDescription<T> description;
    return description.Described();
}

}  // namespace Host
