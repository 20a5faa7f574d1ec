// Gives the core of the engine access to the parts around it. Each part implements an interface, its contract, with
// just the operations that the core uses.
//
//     if (const auto locomotion = Neighbours::Find<ILocomotionController>()) { locomotion->Initialize(); }
//     const auto scene = Neighbours::Need<IVelinSceneController>().GetCurrentManagedScene();
//
// The hub registers the controllers that it creates. Code above the engine uses `VelinManager` instead.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class Neighbours {
public:
    /// Registers the implementation of `Contract`, in place of the previous one.
    template <class Contract>
    static void Enter(const Host::Ref<Contract>& neighbour) {
        s_neighbour<Contract> = neighbour;
    }

    /// Returns the implementation; empty if there is none. For calls that can be skipped in that case.
    template <class Contract>
    static const Host::Ref<Contract>& Find() {
        return s_neighbour<Contract>;
    }

    /// Returns the implementation. Throws an `EmptyReferenceException` with the contract's name if there is none.
    template <class Contract>
    static Contract& Need() {
        return *s_neighbour<Contract>;
    }

private:
    template <class Contract>
    static inline Host::Ref<Contract> s_neighbour;
};

}  // namespace Fennic::Velin
