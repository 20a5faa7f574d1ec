// The rig's camera, and an interface for settings that all cameras of the rig share. So far there are no such settings.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class Camera;
}

namespace Fennic::Platform {

class IXRCameraDescriptor {
public:
    virtual ~IXRCameraDescriptor() = default;
    virtual Host::Ref<Host::Camera> Camera() const = 0;
};

class XRCameraDescriptor final : public Host::Component, public IXRCameraDescriptor {
    HOST_TYPE(XRCameraDescriptor, Host::Component, HOST_FIELD(_camera))

public:
    Host::Ref<Host::Camera> Camera() const override { return _camera; }

private:
    Host::Ref<Host::Camera> _camera;
};

class IXRCameraFormatter {
public:
    virtual ~IXRCameraFormatter() = default;
    virtual void Format(const Host::Ref<Host::Camera>& camera) = 0;
};

/// Does not change the cameras.
class XRCameraFormatter final : public IXRCameraFormatter {
public:
    explicit XRCameraFormatter(Host::Ref<IXRCameraDescriptor> descriptor) : m_descriptor(std::move(descriptor)) {}
    void Format(const Host::Ref<Host::Camera>& /*camera*/) override {}

private:
    Host::Ref<IXRCameraDescriptor> m_descriptor;
};

/// Applies the shared settings to a camera when the container creates this component.
class XRCameraFormatSync final : public Host::Component {
    HOST_TYPE(XRCameraFormatSync, Host::Component, HOST_FIELD(_camera))

public:
    void Construct(const Host::Ref<IXRCameraFormatter>& formatter) { formatter->Format(_camera); }

private:
    Host::Ref<Host::Camera> _camera;
};

}  // namespace Fennic::Platform
