// Finds the value that a component of a scene object holds as an `IHolder<T>`, such as a tag or an item:
//
//     HolderValueFinder<Host::Interactable, Host::Ref<IItem>> finder;
//     if (const auto item = finder.Convert(args.interactable)) { Store(item); }
//
// Only the object itself is searched, and its first such component answers. Without one, or without an object, the
// answer is `T{}`.
#pragma once

#include "foundation/core/IConverter.h"
#include "foundation/core/IHolder.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Module {

// This namespace hides `Fennic::Module` from the game's code, which goes on finding these.
namespace Generic = Fennic::Module::Generic;

namespace Component {

struct HolderValueFinderInternal {
    template <class T>
    static T Find(const Host::Ref<Host::SceneObject>& object) {
        const auto holder = object ? object->Get<Generic::IHolder<T>>() : nullptr;
        return holder ? holder->Value() : T{};
    }
};

template <class... Types>
class HolderValueFinder;

/// Asks a scene object.
template <class T>
class HolderValueFinder<T> final : public Generic::IConverter<Host::Ref<Host::SceneObject>, T> {
public:
    T Convert(Host::Ref<Host::SceneObject> from) override { return HolderValueFinderInternal::Find<T>(from); }
};

/// Asks the scene object of a component.
template <class TBehaviour, class T>
class HolderValueFinder<TBehaviour, T> final : public Generic::IConverter<Host::Ref<TBehaviour>, T> {
public:
    T Convert(Host::Ref<TBehaviour> from) override {
        return HolderValueFinderInternal::Find<T>(from ? from->Self() : nullptr);
    }
};

template <class TBehaviour, class T>
using HolderValuePicker = HolderValueFinder<TBehaviour, T>;

}  // namespace Component
}  // namespace Fennic::Solvane::Module
