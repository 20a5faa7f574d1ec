// Switches the player's view to another renderer, which adds its own list of features to the picture:
//
//     VRPlatformManager::RenderingController()->ChangeRenderer(1);
//
// The renderer applies to the camera that was pushed last. A camera pushed later gets the same renderer.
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
    /// Does nothing for a camera whose object has no `Host::CameraOptions`.
    void Push(const Host::Ref<Host::Camera>& camera);

    /// Removes the last camera and returns its options. Throws `InvalidOperationException` if there is none.
    Host::Ref<Host::CameraOptions> Pop();

    /// Has no effect before the first `Push`.
    void ChangeRenderer(int rendererIndex);

private:
    int m_CurrentRendererIndex = 0;
    std::vector<Host::Ref<Host::CameraOptions>> m_AdditionalCameraStack;
};

}  // namespace Fennic::Platform
