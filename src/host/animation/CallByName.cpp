/*
 * Turns an operation name and an optional JSON argument into calls on a scene object's components.
 * CallOnComponents chooses a fitting operation for each component; Call then builds the parameter
 * value through ArgumentReader and passes it on. The value is read inside the guard, so a
 * FormatException from a bad argument is handled like an error thrown by the operation itself.
 */
#include "host/animation/CallByName.h"

#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/content/OperationChoice.h"
#include "host/content/ValueReader.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/ValueType.h"

#include <nlohmann/json.hpp>

namespace Host {
namespace {

/// Clips and timelines serve any number of objects, so what they pass on names none of them.
class ArgumentReader final : public ValueReader {
public:
    void Report(const JsonPath&, std::string_view problem) override { throw FormatException(std::string(problem)); }

protected:
    void ReadReference(const std::string& name, const ReferenceType&, void*, const JsonPath& path) override {
        Report(path, fmt::format("\"{}\" cannot be passed on from here.", name));
    }
    void ReadEvent(const nlohmann::json&, const EventType&, void*, const JsonPath& path) override {
        Report(path, "An event cannot be passed on.");
    }
};

void Call(const Type::Callable& callable, const CallArgument& argument) {
    if (!argument) {
        callable.operation->call(callable.object, nullptr);
        return;
    }
    const ValueType& parameter = *callable.operation->parameters.front();
    const auto value = parameter.Create();
    ArgumentReader().Read(*argument, parameter, value.get(), {});
    // The operation receives an array of pointers to its arguments. `value` owns the storage
    // behind the only entry, so it has to live until the call returns.
    const void* const arguments[] = {value.get()};
    callable.operation->call(callable.object, arguments);
}

}  // namespace

int CallOnComponents(const SceneObject& object, std::string_view operation, const CallArgument& argument) {
    int called = 0;
    for (const Ref<Component>& component : object.GetAll<Component>()) {
        const auto callable =
            component ? ChooseOperation(*component, operation, {.fixed = argument.get()}) : std::nullopt;
        if (!callable) {
            continue;
        }
        // Counted before the call, so a component whose operation throws is still part of the
        // result.
        ++called;
        const Pin pin = PinOf(*component);
        Guarded([&] { Call(*callable, argument); }, component.Get());
    }
    return called;
}

}  // namespace Host
