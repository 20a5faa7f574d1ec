// Components that make their object follow the player's head, tracking space or feet, or the engine's interface. They
// work while they are enabled and the engine is ready:
//
//     { "$name": "Rain", "$components": [ { "$type": "FetcherPlayerOrigin", "m_applyTargetScale": false } ] }
//
// To follow at a distance, see BaseFetcherWithOffset.h.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseFetcher : public Host::Component {
    HOST_TYPE(BaseFetcher, Host::Component, HOST_FIELD(m_timing), HOST_FIELD(m_applyTargetScale),
              HOST_OPERATION(ForceFetch))

public:
    /// Copies the target's world pose now. Does nothing while there is no target.
    void ForceFetch();

protected:
    void OnEnabled() override;
    void OnDisabled() override { m_ctsMain.Cancel(); }

    /// Returns the transform to follow. May be empty.
    virtual Host::Ref<Host::Transform> InternalGetFetchTarget() const = 0;

private:
    int m_timing = static_cast<int>(Host::FramePoint::PreLate);  // the `FramePoint` at which the pose is copied
    bool m_applyTargetScale = true;                              // the target's world scale becomes the local one

    Host::CancellationSource m_ctsMain;
};

/// Follows the player's head.
class FetcherPlatformEyeCamera final : public BaseFetcher {
    HOST_TYPE(FetcherPlatformEyeCamera, BaseFetcher)

protected:
    Host::Ref<Host::Transform> InternalGetFetchTarget() const override;
};

/// Follows the origin of the tracking space.
class FetcherPlatformSpaceOrigin final : public BaseFetcher {
    HOST_TYPE(FetcherPlatformSpaceOrigin, BaseFetcher)

protected:
    Host::Ref<Host::Transform> InternalGetFetchTarget() const override;
};

/// Follows the player's feet.
class FetcherPlayerOrigin final : public BaseFetcher {
    HOST_TYPE(FetcherPlayerOrigin, BaseFetcher)

protected:
    Host::Ref<Host::Transform> InternalGetFetchTarget() const override;
};

/// Follows the part of the engine's interface that turns with the player's head.
class FetcherUIRotate final : public BaseFetcher {
    HOST_TYPE(FetcherUIRotate, BaseFetcher)

protected:
    Host::Ref<Host::Transform> InternalGetFetchTarget() const override;
};

}  // namespace Fennic::Velin
