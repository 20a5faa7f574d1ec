// Base class for components that do work in every frame, through one stream that all parts of the component share:
//
//     UpdateAsObservable().Subscribe([this] { Turn(); }).AddTo(this);
#pragma once

#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <optional>

namespace Fennic {

class UpdateableComponent : public Host::Component {
    HOST_TYPE(UpdateableComponent, Host::Component)

protected:
    UpdateableComponent() = default;

    /// Emits once in each frame in which the component is active and enabled, until it is destroyed. All calls return
    /// the same stream.
    Host::Observable<Host::Unit> UpdateAsObservable();

    /// Creates this stream. Called only once.
    virtual Host::Observable<Host::Unit> InternalUpdateAsObservable();

private:
    std::optional<Host::Observable<Host::Unit>> m_updateAsObservable;
};

}  // namespace Fennic
