// One of the four parts of the player's avatar: chest, arms, right hand, left hand. `EntityAvatarParent` places and
// shows them. A part that has an animation graph needs `"EntityType": "Avatar"` in its `CharaAnimController`.
#pragma once

#include "engine/entities/BaseEntityAnimatable.h"
#include "engine/player/avatar/AvatarDefine.h"

#include <string>
#include <vector>

namespace Host {
class SkinVisual;
}

namespace Fennic::Velin {

class HandPoseController;

class EntityAvatarPart final : public BaseEntityAnimatable {
    HOST_TYPE(EntityAvatarPart, BaseEntityAnimatable, HOST_FIELD(HandPoseController), HOST_FIELD(m_originalMeshObject),
              HOST_FIELD(m_additionalMeshObject), HOST_FIELD(m_armRightHandDummyBoneTransform),
              HOST_FIELD(m_armLeftHandDummyBoneTransform), HOST_FIELD(m_armAdditionalDummyBoneTransform),
              HOST_FIELD(m_blendShapeWeightList), HOST_FIELD(m_hasAdditionalMotionLayer),
              HOST_OPERATION(ResetAvatarParameters), HOST_OPERATION(SwitchAdditionalMesh),
              HOST_OPERATION(ChangeAdditionalBlendShape), HOST_OPERATION(SwitchAdditionalMotion))

    using TransformRef = Host::Ref<Host::Transform>;

public:
    /// One blend shape of a mesh.
    struct BlendShapeObjectData {
        HOST_TYPE(BlendShapeObjectData, void, HOST_FIELD(TargetSkinnedMesh), HOST_FIELD(TargetMorphIndex))

    public:
        Host::Ref<Host::SkinVisual> TargetSkinnedMesh;
        int TargetMorphIndex = -1;  // -1 for none
    };

    /// Shows the part again, whatever has hidden it.
    void Appear();

    /// Lets the normal gestures control the fingers again.
    void ResetAvatarParameters();

    HandMeshMode MeshMode() const;

    /// Does nothing for a part that has no additional mesh.
    void SwitchAdditionalMesh(HandMeshMode mode);

    /// Sets the blend shape at `index` of `m_blendShapeWeightList` to 100 and all others to 0. With -1 all are set to
    /// 0. An index beyond the list changes nothing.
    void ChangeAdditionalBlendShape(int index);

    /// Switches the additional motion layer on or off at once, if the part has one.
    void SwitchAdditionalMotion(bool isOn);

    /// Plays a motion: see `CharaAnimController::BlendNextMotion`. Does nothing for a part without a graph.
    void SetAvatarMotion(const std::string& motionName, bool isInstant, bool isSkip);

    /// The bones of the arms to which things can be attached.
    const TransformRef& ArmRightHandDummyBoneTransform() const { return m_armRightHandDummyBoneTransform; }
    const TransformRef& ArmLeftHandDummyBoneTransform() const { return m_armLeftHandDummyBoneTransform; }
    const TransformRef& ArmAdditionalDummyBoneTransform() const { return m_armAdditionalDummyBoneTransform; }

    /// Controls the fingers. Empty for the chest and the arms.
    Host::Ref<Velin::HandPoseController> HandPoseController;

protected:
    void OnEntityAwake() override;

private:
    Host::Ref<Host::SceneObject> m_originalMeshObject;
    Host::Ref<Host::SceneObject> m_additionalMeshObject;
    TransformRef m_armRightHandDummyBoneTransform;
    TransformRef m_armLeftHandDummyBoneTransform;
    TransformRef m_armAdditionalDummyBoneTransform;
    std::vector<BlendShapeObjectData> m_blendShapeWeightList;
    bool m_hasAdditionalMotionLayer = false;
};

}  // namespace Fennic::Velin
