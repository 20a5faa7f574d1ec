/*
 * Keeps a stack of camera options and one renderer index, which is applied to the top entry after
 * a push or a pop. Entries further down keep their old index until they reach the top again.
 */
#include "platform/RenderingController.h"

#include "host/base/Errors.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"

namespace Fennic::Platform {

void RenderingController::Push(const Host::Ref<Host::Camera>& camera) {
    const auto options = camera->Self()->Get<Host::CameraOptions>();
    if (!options) {
        return;
    }
    m_AdditionalCameraStack.push_back(options);
    ChangeRenderer(m_CurrentRendererIndex);
}

Host::Ref<Host::CameraOptions> RenderingController::Pop() {
    if (m_AdditionalCameraStack.empty()) {
        throw Host::InvalidOperationException("No camera was pushed.");
    }
    const auto popped = m_AdditionalCameraStack.back();
    m_AdditionalCameraStack.pop_back();
    ChangeRenderer(m_CurrentRendererIndex);
    return popped;
}

void RenderingController::ChangeRenderer(int rendererIndex) {
    // The index is not stored either: a choice made on an empty stack is lost, and the next camera
    // gets the earlier one.
    if (m_AdditionalCameraStack.empty()) {
        return;
    }
    m_CurrentRendererIndex = rendererIndex;
    m_AdditionalCameraStack.back()->SetRendererIndex(rendererIndex);
}

}  // namespace Fennic::Platform
