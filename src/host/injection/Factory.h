// Makes a new copy of a template at each call, with everything injected:
//
//     Bind<Factory<SoundManager>>().FromTemplate(m_soundManagerTemplate);
//     const Host::Ref<SoundManager> manager = m_factory->Create();
//
// `T` is a component somewhere in the template. A factory can have a class of its own, derived from this one.
#pragma once

#include "host/objects/Ref.h"

#include <functional>

namespace Host {

template <class T>
class Factory {
public:
    using Product = T;

    virtual ~Factory() = default;

    /// Returns the `T` of a new copy, which is a root of the active scene.
    Ref<T> Create() const { return m_create(); }

private:
    template <class... Contracts>
    friend class Binder;

    std::function<Ref<T>()> m_create;
};

template <class T>
concept AnyFactory = requires { typename T::Product; } && std::derived_from<T, Factory<typename T::Product>>;

}  // namespace Host
