// Moves an `InteractableObject` with the hand or socket that holds it, and throws it when a hand lets go.
// `Host::CarrySettings` lists how it follows and flies. This adds an attach point for each kind of holder:
//
//     "m_Behaviours": "Grab", "m_GrabModule": {"m_AttachTransform": "#handle", "m_SocketAttachTransform": "#tip"}
//
// A throw makes the body dynamic, even if it was kinematic before. With `m_ThrowOnDetach` off a kinematic body stays
// kinematic.
#pragma once

#include "host/interaction/CarryMotion.h"
#include "host/streams/Stream.h"

namespace Fennic::InteractableObject {

class GrabModule final : public Host::CarryMotion {
    HOST_TYPE(GrabModule, Host::CarryMotion, HOST_FIELD(m_SocketAttachTransform),
              HOST_FIELD(m_IsAttachTransformSepalated), HOST_FIELD(m_RightAttachTransform),
              HOST_FIELD(m_LeftAttachTransform))

    using TransformRef = Host::Ref<Host::Transform>;

public:
    /// Called when a hand takes the object and when it lets go. Repeated calls within one grab do nothing.
    void OnSelectEntering();
    void OnSelectExiting();

    void ProcessInteractable(Host::UpdatePhase phase);

    /// Returns the attach point for this interactor, or the object's own transform if that point is not set.
    TransformRef GetAttachTransform(const Host::Ref<Host::Interactor>& interactor) override;

    const TransformRef& AttachTransform() const { return m_AttachTransform; }
    const TransformRef& SocketAttachTransform() const { return m_SocketAttachTransform; }
    bool IsAttachTransformSepalated() const { return m_IsAttachTransformSepalated; }

    /// Whether the object jumps to its holder in its next step instead of gliding there. That step clears the flag.
    bool IsSkipNextAttachEase() const { return m_isSkipNextAttachEase; }
    void SetIsSkipNextAttachEase(bool isSkipped) { m_isSkipNextAttachEase = isSkipped; }

    /// Emits at each throw, once the body has its velocity.
    Host::Observable<Host::Unit> OnThrow() const { return m_onThrow; }

    using CarryMotion::GetWorldAttachPosition;
    using CarryMotion::GetWorldAttachRotation;
    void UpdateTarget(const Host::Ref<Host::Interactor>& interactor, float timeDelta) override;

private:
    void Detach() override;
    void RestInSocket() const;

    TransformRef m_SocketAttachTransform;       // for sockets and other holders that are not hands
    bool m_IsAttachTransformSepalated = false;  // the hands use the next two instead of `m_AttachTransform`
    TransformRef m_RightAttachTransform;
    TransformRef m_LeftAttachTransform;

    bool m_IsSelectEnterd = false;
    bool m_isSkipNextAttachEase = false;
    Host::Subject<Host::Unit> m_onThrow;
};

}  // namespace Fennic::InteractableObject
