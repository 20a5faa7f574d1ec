/*
 * Copies the world pose of a target onto the component's own object, frame after frame while the
 * component is enabled. Enabling starts one endless wait whose condition does the copying, and
 * disabling cancels it through the shared cancellation source. The derived classes only say which
 * transform to follow. They are asked again at each copy, so a target may appear, vanish or change
 * in between.
 */
#include "engine/scenes/wiring/BaseFetcher.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/text/interface/VelinInterface.h"
#include "host/base/Errors.h"
#include "host/frame/Waits.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Velin {

using Platform::VRPlatformManager;

void BaseFetcher::OnEnabled() {
    // The number is cast to the enum below, so a value outside the enum has to stop here, before
    // the wait starts.
    if (m_timing < 0 || m_timing > static_cast<int>(Host::FramePoint::EndLast)) {
        throw Host::ArgumentOutOfRangeException("m_timing", m_timing);
    }
    // The condition is checked in every frame and never comes true. So one wait does the work of all frames, and
    // allocates nothing in them.
    const auto follow = [self = Host::Ref<BaseFetcher>(this)] {
        if (VelinManager::IsExistAndInitialized()) {
            self->ForceFetch();
        }
        return false;
    };
    // A source that OnDisabled has cancelled stays cancelled. Without a new one, the wait of the
    // next enabling would end at once.
    m_ctsMain = {};
    Host::WaitUntil(follow, m_ctsMain.Token(), static_cast<Host::FramePoint>(m_timing)).Forget();
}

void BaseFetcher::ForceFetch() {
    if (const auto target = InternalGetFetchTarget()) {
        Place()->SetPose(target->GetPose());
        if (m_applyTargetScale) {
            Place()->SetLocalScale(target->WorldScale());
        }
    }
}

Host::Ref<Host::Transform> FetcherPlatformEyeCamera::InternalGetFetchTarget() const {
    const auto& hub = VRPlatformManager::Instance();
    return hub && hub->HeadObject() ? hub->HeadObject()->MyTransform() : nullptr;
}

Host::Ref<Host::Transform> FetcherPlatformSpaceOrigin::InternalGetFetchTarget() const {
    const auto& hub = VRPlatformManager::Instance();
    return hub ? hub->MyTransform() : nullptr;
}

Host::Ref<Host::Transform> FetcherPlayerOrigin::InternalGetFetchTarget() const {
    // ForceFetch can also be called from outside the wait, so the readiness check made there does
    // not cover this access.
    const auto player = VelinManager::HasInstance() ? VelinManager::Objects()->Player() : nullptr;
    return player ? player->Place() : nullptr;
}

Host::Ref<Host::Transform> FetcherUIRotate::InternalGetFetchTarget() const {
    const auto rig = VelinManager::HasInstance() ? VelinManager::Interface() : nullptr;
    return rig ? rig->TransformRotator() : nullptr;
}

}  // namespace Fennic::Velin
