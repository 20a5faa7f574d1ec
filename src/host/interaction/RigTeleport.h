// Says when the player's rig jumps, so that what he throws right afterwards flies as fast as his hand moved, and not as
// the rig did. Whatever moves the rig calls it:
//
//     m_teleport->Begin();
//     m_rig->SetPosition(target);
//     m_teleport->End();
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Transform.h"
#include "host/streams/Stream.h"

namespace Host {

class RigTeleport : public Component {
    HOST_TYPE(RigTeleport, Component, HOST_FIELD(m_origin), HOST_OPERATION(Begin), HOST_OPERATION(End))

public:
    void Begin() { m_onBegun.Publish(); }
    void End() { m_onEnded.Publish(); }

    Observable<Unit> BegunAsObservable() const { return m_onBegun; }
    Observable<Unit> EndedAsObservable() const { return m_onEnded; }

    /// What the hands move along with: an authored transform, or its own place.
    Ref<Transform> Origin() const { return m_origin ? m_origin : Ref<Transform>(Place()); }

private:
    Ref<Transform> m_origin;
    Subject<Unit> m_onBegun;
    Subject<Unit> m_onEnded;
};

}  // namespace Host
