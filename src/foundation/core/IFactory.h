// Makes new ones of a class: `IFactory<T>` by itself, `IFactory<TParam, T>` from something that it is given.
#pragma once

#include "host/objects/Ref.h"

#include <concepts>
#include <memory>
#include <type_traits>

namespace Fennic::Module::Factory {

/// What one holds a `T` by: a `Ref` for host objects, a `shared_ptr` for the rest.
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
