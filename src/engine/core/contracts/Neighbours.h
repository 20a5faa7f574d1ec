// How the core of the engine reaches the parts around it: each stands behind a contract with just the operations that
// the core uses.
//
//     if (const auto locomotion = Neighbours::Find<ILocomotionController>()) { locomotion->Initialize(); }
//     const auto scene = Neighbours::Need<IVelinSceneController>().GetCurrentManagedScene();
//
// The hub enters the controllers that it makes. Everybody above the engine asks `VelinManager` instead.
#pragma once

#include "host/objects/Ref.h"

namespace Fennic::Velin {

class Neighbours {
public:
    /// In place of whoever was entered before.
    template <class Contract>
    static void Enter(const Host::Ref<Contract>& neighbour) {
        s_neighbour<Contract> = neighbour;
    }

    /// Empty when there is none: for what can be left out then.
    template <class Contract>
    static const Host::Ref<Contract>& Find() {
        return s_neighbour<Contract>;
    }

    /// For what needs an answer or an effect. Throws `EmptyReferenceException` with the contract's name.
    template <class Contract>
    static Contract& Need() {
        return *s_neighbour<Contract>;
    }

private:
    template <class Contract>
    static inline Host::Ref<Contract> s_neighbour;
};

}  // namespace Fennic::Velin
