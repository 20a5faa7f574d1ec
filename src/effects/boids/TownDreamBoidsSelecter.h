// Shows one of three alternative flock sets of a scene. Sequences switch it with `CommandTownDreamBoidSelect`:
//
//     { "$type": "TownDreamBoidsSelecter", "m_defaultType": "Boid1",
//       "m_references": { "Boid1": "#calm", "Boid2": "#restless", "Boid3": "#fleeing" } }
#pragma once

#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Boids {

class TownDreamBoidsSelecter final : public Host::Component {
    HOST_TYPE(TownDreamBoidsSelecter, Host::Component, HOST_FIELD(m_defaultType), HOST_FIELD(m_references),
              HOST_OPERATION(ChangeState))

public:
    HOST_INNER_ENUM(SelectType, Disable, Boid1, Boid2, Boid3)

    /// Each object holds the schools of one set. A set may be left out.
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(Boid1), HOST_FIELD(Boid2), HOST_FIELD(Boid3))

        Host::Ref<Host::SceneObject> Boid1;
        Host::Ref<Host::SceneObject> Boid2;
        Host::Ref<Host::SceneObject> Boid3;
    };

    /// Activates the chosen set and deactivates the others. A number without a name changes nothing.
    void ChangeState(SelectType type);

private:
    void OnEnabled() override;
    void OnStarted() override { ChangeState(m_defaultType); }
    void OnDisabled() override;

    SelectType m_defaultType = SelectType::Disable;
    References m_references;
};

}  // namespace Fennic::Solvane::Boids
