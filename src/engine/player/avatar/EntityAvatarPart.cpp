/*
 * Shows one avatar part at its start and after each reset, and passes requests about meshes, blend
 * shapes, motions and gestures on to the objects that the part holds. The mesh mode is not stored
 * but read back from which of the two mesh objects is active.
 */
#include "engine/player/avatar/EntityAvatarPart.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/player/avatar/HandPoseController.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Velin {

void EntityAvatarPart::OnEntityAwake() {
    BaseEntityAnimatable::OnEntityAwake();
    Appear();
    // Something may have hidden the part by the time of a reset, so each reset shows it again.
    OnResetAsObservable().Subscribe([this] { Appear(); }).AddTo(this);
}

void EntityAvatarPart::Appear() {
    SetIsShowRequested(true);
    Spawn();
}

void EntityAvatarPart::ResetAvatarParameters() {
    if (HandPoseController) {
        HandPoseController->Mode = Velin::HandPoseController::GestureMode::Normal;
        HandPoseController->gestureWeight = 1;
    }
}

// ---- Meshes ----

HandMeshMode EntityAvatarPart::MeshMode() const {
    // With both objects on, or both off, the answer is `Original`.
    const auto isOn = [](const Host::Ref<Host::SceneObject>& mesh) { return mesh && mesh->IsActiveSelf(); };
    return isOn(m_additionalMeshObject) && !isOn(m_originalMeshObject) ? HandMeshMode::Additional
                                                                       : HandMeshMode::Original;
}

void EntityAvatarPart::SwitchAdditionalMesh(HandMeshMode mode) {
    // Any other mode would match neither line below and switch both meshes off, so it is ignored.
    if (m_additionalMeshObject && (mode == HandMeshMode::Original || mode == HandMeshMode::Additional)) {
        m_additionalMeshObject->SetActive(mode == HandMeshMode::Additional);
        m_originalMeshObject->SetActive(mode == HandMeshMode::Original);
    }
}

void EntityAvatarPart::ChangeAdditionalBlendShape(int index) {
    const int count = static_cast<int>(m_blendShapeWeightList.size());
    // With 3 entries, index 3 stops here and keeps the weights. Index -1 passes, matches no entry
    // below, and so clears every shape.
    if (index >= count) {
        return;
    }
    for (int i = 0; i < count; ++i) {
        if (const BlendShapeObjectData& shape = m_blendShapeWeightList[i]; shape.TargetMorphIndex != -1) {
            shape.TargetSkinnedMesh->SetShapeWeight(shape.TargetMorphIndex, i == index ? 100 : 0);
        }
    }
}

// ---- Motions ----

void EntityAvatarPart::SwitchAdditionalMotion(bool isOn) {
    if (m_hasAdditionalMotionLayer) {
        CharaAnimController()->SetAdditinalMotionWeight(isOn ? 1 : 0, true);
    }
}

void EntityAvatarPart::SetAvatarMotion(const std::string& motionName, bool isInstant, bool isSkip) {
    if (const auto& anim = CharaAnimController()) {
        anim->BlendNextMotion(MotionConst::MotionType::Motion, motionName, isInstant, isSkip);
    }
}

}  // namespace Fennic::Velin
