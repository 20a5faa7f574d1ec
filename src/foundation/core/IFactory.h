// Interfaces for factories: `IFactory<T>` creates a `T` without parameters, `IFactory<TParam, T>` from one parameter.
#pragma once

#include "host/objects/Ref.h"

#include <concepts>
#include <memory>
#include <type_traits>

namespace Fennic::Module::Factory {

/// The pointer to a created `T`: a `Ref` for host objects, a `shared_ptr` for the rest.
template <class T>
using Made = std::conditional_t<std::derived_from<T, Host::Object>, Host::Ref<T>, std::shared_ptr<T>>;

template <class... T>
class IFactory;

template <class T>
class IFactory<T> {
public:
    virtual ~IFactory() = default;
    virtual Made<T> Create() = 0;
};

template <class TParam, class T>
class IFactory<TParam, T> {
public:
    virtual ~IFactory() = default;
    virtual Made<T> Create(TParam param) = 0;
};

}  // namespace Fennic::Module::Factory
