// An interface for an action that other code runs: `IRunner<>` without a value, `IRunner<int>` with one.
//
//     m_press = Runner::Create([this] { Press(); });
#pragma once

#include <functional>
#include <memory>
#include <type_traits>

namespace Fennic::Module::Generic {

template <class... T>
class IRunner {
public:
    virtual ~IRunner() = default;
    virtual void Run(T... value) = 0;
};

template <class... T>
class ActionRunner final : public IRunner<T...> {
public:
    explicit ActionRunner(std::function<void(T...)> action) : m_action(std::move(action)) {}
    void Run(T... value) override { m_action(std::move(value)...); }

private:
    std::function<void(T...)> m_action;
};

namespace Runner {

/// `Create<int>(function)` creates a runner that takes an `int`.
template <class... T>
std::shared_ptr<IRunner<T...>> Create(std::type_identity_t<std::function<void(T...)>> action) {
    return std::make_shared<ActionRunner<T...>>(std::move(action));
}

/// Returns a shared runner that does nothing.
inline const std::shared_ptr<IRunner<>>& Dummy() {
    static const std::shared_ptr<IRunner<>> dummy = Create([] {});
    return dummy;
}

}  // namespace Runner
}  // namespace Fennic::Module::Generic
