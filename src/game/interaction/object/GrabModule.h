// Moves an `InteractableObject` with the hand or socket that holds it, and throws it when a hand lets go.
// `Host::CarrySettings` lists how it follows and flies. This adds an attach point for each kind of holder:
//
//     "m_Behaviours": "Grab", "m_GrabModule": {"m_AttachTransform": "#handle", "m_SocketAttachTransform": "#tip"}
//
// A throw sets the body free, also one that was kinematic. With `m_ThrowOnDetach` off it stays as it was.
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
    /// A hand takes the object, and lets it go. Each acts once for a grab.
    void OnSelectEntering();
    void OnSelectExiting();

    void ProcessInteractable(Host::UpdatePhase phase);

    /// Where the point for this interactor is not set, the object's own transform stands in.
    TransformRef GetAttachTransform(const Host::Ref<Host::Interactor>& interactor) override;

    const TransformRef& AttachTransform() const { return m_AttachTransform; }
    const TransformRef& SocketAttachTransform() const { return m_SocketAttachTransform; }
    bool IsAttachTransformSepalated() const { return m_IsAttachTransformSepalated; }

    /// Whether the object's next step takes it all the way to its holder. That step clears the flag.
    bool IsSkipNextAttachEase() const { return m_isSkipNextAttachEase; }
    void SetIsSkipNextAttachEase(bool isSkipped) { m_isSkipNextAttachEase = isSkipped; }

    /// One item for each throw, once the body has its velocity.
    Host::Observable<Host::Unit> OnThrow() const { return m_onThrow; }

    using CarryMotion::GetWorldAttachPosition;
    using CarryMotion::GetWorldAttachRotation;
    void UpdateTarget(const Host::Ref<Host::Interactor>& interactor, float timeDelta) override;

private:
    void Detach() override;
    void RestInSocket() const;

    TransformRef m_SocketAttachTransform;       // for holders that are no hand
    bool m_IsAttachTransformSepalated = false;  // each hand has a point of its own, and `m_AttachTransform` is unused
    TransformRef m_RightAttachTransform;
    TransformRef m_LeftAttachTransform;

    bool m_IsSelectEnterd = false;
    bool m_isSkipNextAttachEase = false;
    Host::Subject<Host::Unit> m_onThrow;
};

}  // namespace Fennic::InteractableObject
