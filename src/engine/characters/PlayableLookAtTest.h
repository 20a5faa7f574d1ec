// Two components for authors who test a rig. The story does not use them.
#pragma once

#include "engine/characters/data/DataAnimations.h"
#include "engine/characters/graph/ClipCrossFade.h"
#include "host/objects/Component.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

/// Lists the look-at bones and the attachment points of a rig. It has no effect.
class DummyLookAt final : public Host::Component {
    HOST_TYPE(DummyLookAt, Host::Component, HOST_FIELD(_head), HOST_FIELD(_neck), HOST_FIELD(_body),
              HOST_FIELD(_dummyRight), HOST_FIELD(_dummyLeft), HOST_FIELD(memo))

public:
    std::string memo;

private:
    Host::Ref<Host::SceneObject> _head;
    Host::Ref<Host::SceneObject> _neck;
    Host::Ref<Host::SceneObject> _body;
    Host::Ref<Host::SceneObject> _dummyRight;
    Host::Ref<Host::SceneObject> _dummyLeft;
};

/// Plays a character's default motion under a face on the object's `StateAnimator`, without the engine. The keys A and
/// S each cross-fade to another motion. Disabling the component destroys `m_Target`.
class PlayableLookAtTest final : public Host::Component {
    HOST_TYPE(PlayableLookAtTest, Host::Component, HOST_FIELD(clips), HOST_FIELD(transitionTime), HOST_FIELD(mask),
              HOST_FIELD(MotionDataManager), HOST_FIELD(CharaId), HOST_FIELD(jointHead), HOST_FIELD(jointNeck),
              HOST_FIELD(jointBody), HOST_FIELD(axis), HOST_FIELD(minAngle), HOST_FIELD(maxAngle), HOST_FIELD(m_Target))

public:
    HOST_INNER_ENUM(Axis, Forward, Back, Up, Down, Left, Right)

    /// Returns the unit vector of an axis. Forward for an invalid value.
    static glm::vec3 GetAxisVector(Axis direction);

    std::vector<Host::Ref<Host::MotionClip>> clips;  // the first clip animates the face
    float transitionTime = 0.3f;                     // seconds before each cross-fade, and its duration
    Host::Ref<Host::BoneMask> mask;                  // limits the bones that the motion moves
    Host::Ref<DataAnimations> MotionDataManager;
    DataCharacterMotions::Dictionary MotionDictionary;  // the motions of `CharaId`, set when the component is enabled
    int CharaId = 100;
    Host::Ref<Host::Transform> jointHead;  // required; without it nothing plays

    // Notes about the rig. Not used.
    Host::Ref<Host::Transform> jointNeck;
    Host::Ref<Host::Transform> jointBody;
    Axis axis = Axis::Forward;
    float minAngle = -60;
    float maxAngle = 60;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Host::Task<> PlayMotionAsync(std::string name);

    Host::Ref<Host::SceneObject> m_Target;
    Host::AnimationGraph m_Graph;
    ClipCrossFade mixer;
};

}  // namespace Fennic::Velin
