// Interfaces for a value that other code supplies (`IHolder`), and for one that can also be set (`IVariable`):
//
//     const auto capacity = Holder::Create([this] { return m_capacity; });
//     const auto degree = Variable::Create(0);
#pragma once

#include <functional>
#include <memory>
#include <type_traits>

namespace Fennic::Module::Generic {

template <class T>
class IHolder {
public:
    virtual ~IHolder() = default;
    virtual T Value() const = 0;
};

template <class T>
class IVariable {
public:
    virtual ~IVariable() = default;
    virtual T Value() const = 0;
    virtual void SetValue(T value) = 0;
};

template <class T>
class FuncHolder final : public IHolder<T> {
public:
    explicit FuncHolder(std::function<T()> func) : m_func(std::move(func)) {}
    T Value() const override { return m_func(); }

private:
    std::function<T()> m_func;
};

template <class T>
class FuncVariable final : public IVariable<T> {
public:
    FuncVariable(std::function<T()> get, std::function<void(T)> set) : m_get(std::move(get)), m_set(std::move(set)) {}
    T Value() const override { return m_get(); }
    void SetValue(T value) override { m_set(std::move(value)); }

private:
    std::function<T()> m_get;
    std::function<void(T)> m_set;
};

template <class T>
class SimpleVariable final : public IVariable<T> {
public:
    explicit SimpleVariable(T initValue) : m_value(std::move(initValue)) {}
    T Value() const override { return m_value; }
    void SetValue(T value) override { m_value = std::move(value); }

private:
    T m_value;
};

namespace Holder {

/// Creates a holder that calls `func` each time it is read.
template <class F>
auto Create(F func) -> std::shared_ptr<IHolder<std::decay_t<std::invoke_result_t<F&>>>> {
    return std::make_shared<FuncHolder<std::decay_t<std::invoke_result_t<F&>>>>(std::move(func));
}

}  // namespace Holder

namespace Variable {

/// Creates a variable that stores its value itself.
template <class T>
std::shared_ptr<IVariable<T>> Create(T initValue) {
    return std::make_shared<SimpleVariable<T>>(std::move(initValue));
}

/// Creates a variable whose value is stored elsewhere.
template <class Get, class Set>
auto Create(Get get, Set set) -> std::shared_ptr<IVariable<std::decay_t<std::invoke_result_t<Get&>>>> {
    return std::make_shared<FuncVariable<std::decay_t<std::invoke_result_t<Get&>>>>(std::move(get), std::move(set));
}

}  // namespace Variable
}  // namespace Fennic::Module::Generic
