// Fetchers make their object follow the player's head, his room, his body or the interface, from when the engine is
// ready and for as long as they are enabled:
//
//     { "$name": "Rain", "$components": [ { "$type": "FetcherPlayerOrigin", "m_applyTargetScale": false } ] }
//
// For an object that stands at a distance from what it follows, see BaseFetcherWithOffset.h.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin {

class BaseFetcher : public Host::Component {
    HOST_TYPE(BaseFetcher, Host::Component, HOST_FIELD(m_timing), HOST_FIELD(m_applyTargetScale),
              HOST_OPERATION(ForceFetch))

public:
    /// Copies the target's world pose at once. Does nothing while there is no target.
    void ForceFetch();

protected:
    void OnEnabled() override;
    void OnDisabled() override { m_ctsMain.Cancel(); }

    /// May be empty.
    virtual Host::Ref<Host::Transform> InternalGetFetchTarget() const = 0;

private:
    int m_timing = static_cast<int>(Host::FramePoint::PreLate);  // the number of the `FramePoint` at which it follows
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
