// An interface for converting a value into another, or finding one thing by another:
//
//     const auto toItem = Converter::Create<Host::Ref<Host::SceneObject>, int>([](const auto& object) { ... });
#pragma once

#include <functional>
#include <memory>

namespace Fennic::Module::Generic {

template <class TFrom, class TTo>
class IConverter {
public:
    virtual ~IConverter() = default;
    virtual TTo Convert(TFrom from) = 0;
};

template <class TFrom, class TTo>
class FuncConverter final : public IConverter<TFrom, TTo> {
public:
    explicit FuncConverter(std::function<TTo(TFrom)> func) : m_func(std::move(func)) {}
    TTo Convert(TFrom from) override { return m_func(std::move(from)); }

private:
    std::function<TTo(TFrom)> m_func;
};

namespace Converter {

template <class TFrom, class TTo>
std::shared_ptr<IConverter<TFrom, TTo>> Create(std::function<TTo(TFrom)> func) {
    return std::make_shared<FuncConverter<TFrom, TTo>>(std::move(func));
}

}  // namespace Converter
}  // namespace Fennic::Module::Generic
