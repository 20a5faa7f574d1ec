// Announces jumps of the player's rig, so that they do not count for the velocity of a thing that is thrown shortly
// afterwards. Code that teleports the rig calls it:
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

    /// Returns the transform that moves the hands with it: the authored one, or else the component's own.
    Ref<Transform> Origin() const { return m_origin ? m_origin : Ref<Transform>(Place()); }

private:
    Ref<Transform> m_origin;
    Subject<Unit> m_onBegun;
    Subject<Unit> m_onEnded;
};

}  // namespace Host
