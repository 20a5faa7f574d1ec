// Switches the whole view to another renderer, which adds its own list of features to the picture:
//
//     VRPlatformManager::RenderingController()->ChangeRenderer(1);
//
// The camera that was pushed last has it; one that comes later takes it over.
#pragma once

#include "host/objects/Ref.h"

#include <vector>

namespace Host {
class Camera;
class CameraOptions;
}  // namespace Host

namespace Fennic::Platform {

class RenderingController {
public:
    /// Does nothing for a camera without `Host::CameraOptions` beside it.
    void Push(const Host::Ref<Host::Camera>& camera);

    /// Gives what it removes. An error when nothing was pushed.
    Host::Ref<Host::CameraOptions> Pop();

    /// Forgotten when there is no camera yet.
    void ChangeRenderer(int rendererIndex);

private:
    int m_CurrentRendererIndex = 0;
    std::vector<Host::Ref<Host::CameraOptions>> m_AdditionalCameraStack;
};

}  // namespace Fennic::Platform
