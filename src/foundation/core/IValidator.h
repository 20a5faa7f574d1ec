// An interface for a condition that other code checks: `IValidator<>` without a value, `IValidator<int>` about one.
//
//     const auto isReady = Validator::Create([this] { return m_isReady; });
#pragma once

#include "host/objects/Ref.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

namespace Fennic::Module::Generic {

template <class... T>
class IValidator {
public:
    virtual ~IValidator() = default;
    virtual bool Validate(T... value) = 0;
};

template <class... T>
class FuncValidator final : public IValidator<T...> {
public:
    explicit FuncValidator(std::function<bool(T...)> func) : m_func(std::move(func)) {}
    bool Validate(T... value) override { return m_func(std::move(value)...); }

private:
    std::function<bool(T...)> m_func;
};

/// Is true if all of its validators are, each of which is called every time. Without any validators, it is false.
template <class... T>
class CompositeValidator final : public IValidator<T...> {
public:
    explicit CompositeValidator(std::vector<Host::Ref<IValidator<T...>>> validators)
        : m_validators(std::move(validators)) {}

    bool Validate(T... value) override {
        bool isValid = !m_validators.empty();
        for (const auto& validator : m_validators) {
            isValid = validator->Validate(value...) && isValid;
        }
        return isValid;
    }

private:
    std::vector<Host::Ref<IValidator<T...>>> m_validators;
};

using CompositeAllValidator = CompositeValidator<>;

namespace Validator {

/// `Create<int>(function)` creates a validator that takes an `int`.
template <class... T>
std::shared_ptr<IValidator<T...>> Create(std::type_identity_t<std::function<bool(T...)>> func) {
    return std::make_shared<FuncValidator<T...>>(std::move(func));
}

}  // namespace Validator
}  // namespace Fennic::Module::Generic
