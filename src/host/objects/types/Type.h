// Describes a class to the host. One macro names its base and the members that content may set and call:
//
//     class LaserSight : public Host::Component {
//         HOST_TYPE(LaserSight, Host::Component,
//                   HOST_FIELD(m_length), HOST_FIELD(m_target),
//                   HOST_OPERATION(Show), HOST_OPERATION_AS(Play, int))
//
// Loading, cloning, authored events, animation, save files and error texts all use this description. A plain record
// without a base names `void`. Each module has one function that registers its classes:
//
//     void RegisterLaserTypes(Host::TypeRegistry& types) { types.Add<LaserSight, LaserDot>(); }
#pragma once

#include "host/objects/types/Enum.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

/// Place the macro at the top of the class. A base with a comma in its name needs an alias.
#define HOST_TYPE(Class, BaseClass, ...)                                   \
    friend struct Host::TypeAccess;                                        \
    using HostSelf = Class;                                                \
    using HostBase = BaseClass;                                            \
    template <class HostDescription>                                       \
    static void HostDescribe([[maybe_unused]] HostDescription& hostType) { \
        __VA_ARGS__;                                                       \
    }

/// A field that content sets, copies keep and animations may write.
#define HOST_FIELD(field) hostType.template Field<&HostSelf::field>(#field)

/// A method that content may call by name. `HOST_OPERATION_AS` chooses one of several overloads by its parameters.
#define HOST_OPERATION(method) hostType.template Operation<&HostSelf::method>(#method)
#define HOST_OPERATION_AS(method, ...) \
    hostType.template Operation<HostDescription::template Overload<__VA_ARGS__>::Of(&HostSelf::method)>(#method)

/// A `Ref` field that the container fills before the created hook.
#define HOST_INJECT(field) hostType.template Inject<&HostSelf::field>(#field)

/// Where the hooks of this component run among those of others: lower numbers first. The default is 0.
#define HOST_ORDER(number) hostType.Order(number)

namespace Host {

class Component;
class Object;
class Type;
class ValueType;
struct TypeAccess;

/// Where the references of a copy lead: those into the copied subtree point into the copy.
class CopyLinks {
public:
    virtual ~CopyLinks() = default;
    virtual Object* Follow(Object* original) const = 0;
};

struct Field {
    std::string_view name;
    const ValueType* type;
    void* (*address)(void* object);  // of an object of exactly the class that lists the field

    void* In(void* object) const { return address(object); }
    const void* In(const void* object) const { return address(const_cast<void*>(object)); }
};

struct Operation {
    std::string_view name;
    std::vector<const ValueType*> parameters;
    void (*call)(void* object, const void* const* arguments);
};

/// A `Ref<T>` that a container fills. `contract` is `T`.
struct InjectedField {
    std::string_view name;
    const std::type_info* contract;
    bool (*isEmpty)(const void* object);
    void (*fill)(void* object, const void* ref);  // `ref` points to a `Ref<T>`
};

/// The method `Construct(...)` of a class, all of whose parameters are `Ref<T>`.
struct InjectedCall {
    std::vector<const std::type_info*> contracts;
    void (*call)(void* object, const void* const* refs);
};

/// The hooks of a component.
enum class Hook : std::uint8_t {
    Created,
    Enabled,
    Started,
    FixedStep,
    Frame,
    LateFrame,
    Disabled,
    Destroyed,
    ParentChanged,
};

/// The description of a class. Pointers to objects always point to exactly this class, as `dynamic_cast<void*>` does.
class Type {
public:
    Type(const Type&) = delete;
    Type& operator=(const Type&) = delete;

    /// "LaserSight"
    const std::string& Name() const { return m_name; }

    /// "Fennic.Solvane.LaserSight"
    const std::string& FullName() const { return m_fullName; }

    const std::type_info& Info() const { return *m_info; }

    /// The described base class; null if there is none.
    const Type* Base() const { return m_base; }

    /// Whether this is exactly the class `T`.
    template <class T>
    bool Is() const {
        return *m_info == typeid(T);
    }

    /// Whether this is `T` or a class derived from it. Only bases that the descriptions name are known.
    template <class T>
    bool DerivesFrom() const {
        return DerivesFrom(typeid(T));
    }
    bool DerivesFrom(const std::type_info& base) const;

    // ---- Making and copying ----

    /// Creates an object with the defaults of its class. Throws if the class is abstract or has no default constructor.
    std::shared_ptr<void> Create() const;

    /// The same for a class derived from `Object`.
    std::shared_ptr<Object> CreateObject() const;

    /// Copies the listed fields. Without `links`, references stay as they are, and any thread may call this.
    void CopyFields(const void* from, void* to, const CopyLinks* links = nullptr) const;

    /// Returns a copy of a record. Only the listed fields are copied; everything else has its default.
    std::shared_ptr<void> Copy(const void* record, const CopyLinks* links = nullptr) const;

    /// Returns the object as one of its bases or interfaces, described or not. Null if it is not of that class.
    template <class Target>
    Target* Cast(void* object) const {
        if (void* const base = ToNamedBase(object, typeid(Target))) {
            return static_cast<Target*>(base);
        }
        try {
            m_throwPointer(object);  // the one standard way from "exactly this class" to an interface of it
        } catch (Target* target) {
            return target;
        } catch (...) {  // a pointer of another class: the answer is no
        }
        return nullptr;
    }

    // ---- Fields and operations, those of the bases first ----

    /// Calls `use(field, object)` for each field. There, `object` points to the class that lists the field.
    template <class Use>
    void ForEachField(void* object, Use&& use) const {
        if (m_base) {
            m_base->ForEachField(m_toBase(object), use);
        }
        for (const Field& field : m_fields) {
            use(field, object);
        }
    }

    /// A value inside an object. `type` is null if the value was not found.
    struct Place {
        const ValueType* type = nullptr;
        void* value = nullptr;
    };

    /// Finds a field by name. A path can go on into a record, or to one number of a vector: "m_color.a".
    Place FindField(void* object, std::string_view path) const;

    /// An operation with the object to call it on, which points to the class that lists the operation.
    struct Callable {
        const Operation* operation;
        void* object;
    };
    /// Returns all overloads of this name.
    std::vector<Callable> FindOperations(void* object, std::string_view name) const;

    /// The operations that the class itself lists, without those of its bases.
    std::span<const Operation> OwnOperations() const { return m_operations; }

    // ---- For the container ----

    std::span<const InjectedField> OwnInjectedFields() const { return m_injectedFields; }

    /// The method `Construct` of the class itself; null if it has none.
    const InjectedCall* OwnConstruct() const { return m_construct.get(); }

    /// Returns the object as its described base.
    void* ToBase(void* object) const { return m_toBase(object); }

    // ---- For the hooks ----

    bool Overrides(Hook hook) const { return m_hooks >> static_cast<int>(hook) & 1; }
    bool OverridesAny() const { return m_hooks != 0; }
    int Order() const { return m_order; }

    /// The number of the type, counted from 0 in the order of registration.
    int Index() const { return m_index; }

private:
    friend class AnyTypeDescription;
    template <class T>
    friend class TypeDescription;
    friend class TypeRegistry;

    Type() = default;

    /// Returns the object as itself or as one of the bases that the descriptions name. Null if it is none of them.
    void* ToNamedBase(void* object, const std::type_info& base) const;

    std::string m_name;
    std::string m_fullName;
    const std::type_info* m_info = nullptr;
    const std::type_info* m_baseInfo = nullptr;  // also of a base without a description
    const Type* m_base = nullptr;
    void* (*m_toBase)(void*) = nullptr;
    void (*m_throwPointer)(void*) = nullptr;
    std::shared_ptr<void> (*m_create)() = nullptr;
    std::unique_ptr<Object> (*m_createObject)() = nullptr;
    std::vector<Field> m_fields;
    std::vector<Operation> m_operations;
    std::vector<InjectedField> m_injectedFields;
    std::unique_ptr<InjectedCall> m_construct;
    std::uint16_t m_hooks = 0;
    int m_order = 0;
    int m_index = 0;
};

/// Returns the description of a class, or null if no module has registered it.
const Type* FindType(const std::type_info& type);

/// The same, but throws if the class is not registered.
const Type& TypeOf(const std::type_info& type);

template <class T>
const Type& TypeOf() {
    return TypeOf(typeid(T));
}

/// Returns the description of the class that the object really has, which may be derived from `T`.
template <class T>
const Type& TypeOf(const T& object) {
    return TypeOf(typeid(object));
}

}  // namespace Host
