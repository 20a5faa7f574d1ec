// The base of components that work in every frame through one stream, which all parts of the component share:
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

    /// One item in each frame in which the component is active and enabled, until it is destroyed. Always the same
    /// stream.
    Host::Observable<Host::Unit> UpdateAsObservable();

    /// Makes that stream, once.
    virtual Host::Observable<Host::Unit> InternalUpdateAsObservable();

private:
    std::optional<Host::Observable<Host::Unit>> m_updateAsObservable;
};

}  // namespace Fennic
