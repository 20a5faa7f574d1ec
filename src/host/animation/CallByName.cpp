#include "host/animation/CallByName.h"

#include "host/base/Log.h"
#include "host/objects/SceneObject.h"
#include "host/objects/ValueType.h"

namespace Host {
namespace {

/// The argument as a value of the parameter's type; null when it is none.
struct ToValue {
    const ValueType& type;

    std::shared_ptr<void> operator()(std::monostate) const { return nullptr; }

    std::shared_ptr<void> operator()(bool flag) const {
        return Make(type.Kind() == ValueKind::Bool, [&](void* value) { *static_cast<bool*>(value) = flag; });
    }
    std::shared_ptr<void> operator()(int number) const {
        return Make(type.Kind() == ValueKind::Integer || type.Kind() == ValueKind::Enumeration,
                    [&](void* value) { type.As<IntegerType>().Set(value, number); });
    }
    std::shared_ptr<void> operator()(float number) const {
        return Make(type.Kind() == ValueKind::Float, [&](void* value) { type.As<FloatType>().Set(value, number); });
    }
    std::shared_ptr<void> operator()(const std::string& text) const {
        return Make(type.Info() == typeid(std::string), [&](void* value) { *static_cast<std::string*>(value) = text; });
    }

    template <class Write>
    std::shared_ptr<void> Make(bool fits, Write&& write) const {
        auto value = fits ? type.Create() : nullptr;
        if (value) {
            write(value.get());
        }
        return value;
    }
};

/// Calls the first overload that takes the argument. False when there is none.
bool Call(Component& component, std::string_view operation, const CallArgument& argument) {
    const bool isEmpty = std::holds_alternative<std::monostate>(argument);
    for (const auto& callable : TypeOf(component).FindOperations(dynamic_cast<void*>(&component), operation)) {
        const auto& parameters = callable.operation->parameters;
        if (parameters.size() != (isEmpty ? 0 : 1)) {
            continue;
        }
        const auto value = isEmpty ? nullptr : std::visit(ToValue{*parameters.front()}, argument);
        if (isEmpty || value) {
            const void* const arguments[] = {value.get()};
            callable.operation->call(callable.object, arguments);
            return true;
        }
    }
    return false;
}

}  // namespace

int CallOnComponents(const SceneObject& object, std::string_view operation, const CallArgument& argument) {
    int called = 0;
    for (const Ref<Component>& component : object.Components()) {
        if (!component) {
            continue;
        }
        const Pin pin = PinOf(*component);
        try {
            called += Call(*component, operation, argument);
        } catch (...) {
            Log::Exception(std::current_exception(), component.Get());
            ++called;
        }
    }
    return called;
}

}  // namespace Host
