// The player's visible body. The chest follows his neck, the hands follow his controllers, and the arms are a model of
// their own that plays motions. `AvatarController` loads and spawns it:
//
//     if (const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()) {
//         avatar->ChangeHandActiveMode(HandMode::NoLeftHand, true);
//         avatar->SetHandMaxAlpha(AlphaType::Type_Grab, HandType::Right, 0.5f, false);
//         avatar->HandRight()->HandPoseController->UpdateWeight(HandPose::Place, 1);
//     }
//
// Without a headset the right tracker sits in the eye, so the right hand follows that tracker's collider instead.
// "Velin/Characters/Player" shows all that an avatar needs: the four parts, `_partArmsAlias` and `_pivotArmTransform`.
#pragma once

#include "engine/player/avatar/EntityAvatarPart.h"
#include "host/base/Math.h"
#include "host/objects/Identity.h"
#include "platform/VRDefine.h"

#include <array>
#include <string>
#include <unordered_map>

namespace Fennic::Velin {

class BaseEntityAddonRenderer;

/// The hand mode that the owner of a lock asks for, and whether the hands fade into it.
struct ChangeHandActiveModeLock {
    HandMode Mode = HandMode::trackingHand;
    bool IsHandDither = false;
};

class EntityAvatarParent final : public BaseEntity {
    HOST_TYPE(EntityAvatarParent, BaseEntity, HOST_FIELD(_partChest), HOST_FIELD(_partArms), HOST_FIELD(_partHandRight),
              HOST_FIELD(_partHandLeft), HOST_FIELD(_partArmsAlias), HOST_FIELD(_pivotArmTransform),
              HOST_FIELD(_handRendererRight), HOST_FIELD(_handRendererLeft), HOST_FIELD(shouldEasing),
              HOST_FIELD(_smoothAngle), HOST_FIELD(_smoothTime), HOST_OPERATION(ResetAvatarParameters),
              HOST_OPERATION(ChangeAvatarActiveMode), HOST_OPERATION(ChangeBodyRotControll),
              HOST_OPERATION(ChangeArmAttachRootTransform), HOST_OPERATION(SetArmBasePosition),
              HOST_OPERATION(ChangeBodyYawAngleOnFix), HOST_ORDER(-8))

    using Part = Host::Ref<EntityAvatarPart>;
    using HandType = Platform::VRDefine::HandType;

public:
    using HandMode = Velin::HandMode;
    using HandMeshMode = Velin::HandMeshMode;
    using AlphaType = Velin::AlphaType;

    /// The indices of `GetPartOrSelf`.
    HOST_INNER_ENUM(PartType, Parent, Chest, Arms, HandRight, HandLeft)

    /// The indices of `GetPivotTransform`: the arms, and their three bones for things. Any other gives the root.
    HOST_INNER_ENUM(PivotType, ArmObjectOrigin, ArmObjectRight, ArmObjectLeft, ArmObjectAdditional)

    /// A head that looks down by this many degrees or more no longer turns the chest.
    static constexpr float threshouldStopLookingDegree = 85;

    /// How fast the chest turns after the head, per second.
    static constexpr float speedFetchHead = 5;

    // ---- Parts ----

    const Part& Chest() const { return _partChest; }
    const Part& Arms() const { return _partArms; }
    const Part& HandRight() const { return _partHandRight; }
    const Part& HandLeft() const { return _partHandLeft; }

    /// Throws `ArgumentOutOfRangeException` for `Both` and `None`.
    const Part& GetHand(HandType handType) const;

    /// The avatar itself for an index that names no part.
    Host::Ref<BaseEntity> GetPartOrSelf(int index);

    /// The transform inside the arms whose pose and local scale `_pivotArmTransform` takes in every frame.
    const Host::Ref<Host::Transform>& ArmsAlias() const { return _partArmsAlias; }
    void SetArmsAlias(const Host::Ref<Host::Transform>& alias) { _partArmsAlias = alias; }

    /// Spawns or despawns the whole avatar.
    void ChangeAvatarActiveMode(bool isActive) { isActive ? Spawn() : Despawn(); }

    /// Gives the fingers back to the gestures, lifts all alpha caps, and asks for both hands with their own meshes.
    void ResetAvatarParameters(bool isDither);

    // ---- Hand modes ----

    HandMode CurrentHandMode() const { return _handMode; }

    /// Shows the limbs of `mode`. The hands fade with `isHandDither`, and else come and go at once; the arms always
    /// fade. While a lock is held, the mode is only noted for later, and the meshes are dropped.
    void ChangeHandActiveMode(HandMode mode, bool isHandDither, HandMeshMode rightHandMeshMode = HandMeshMode::Original,
                              HandMeshMode leftHandMeshMode = HandMeshMode::Original);

    /// The first lock applies its mode, and later ones only hold it. An owner's second lock replaces its first.
    void AddChangeHandActiveModeLock(const Host::Identity& key, const ChangeHandActiveModeLock& lock);

    /// With the last lock gone, the hands fade into the mode that was asked for last, with their own meshes.
    void RemoveChangeHandActiveModeLock(const Host::Identity& key);

    // ---- Alpha. With `shouldForce` the part jumps to the cap instead of fading there ----

    /// Sets the cap of one channel, for one hand or both; a negative one lifts it. A hand obeys its lowest cap.
    void SetHandMaxAlpha(AlphaType type, HandType handType, float maxAlpha, bool shouldForce);
    void SetChestMaxAlpha(float maxAlpha, bool shouldForce);

    // ---- Chest and arms. A reset undoes the first three ----

    /// Whether chest and arms turn after the head.
    bool IsUpdateBodyRots() const { return _isUpdateBodyRots; }
    void ChangeBodyRotControll(bool isUpdate) { _isUpdateBodyRots = isUpdate; }

    /// Whether the arms stand at the player's feet and face along his tracking space, instead of hanging at his neck.
    bool IsArmAttachRootPosition() const { return m_isArmAttachRootPosition; }
    void ChangeArmAttachRootTransform(bool isAttach) { m_isArmAttachRootPosition = isAttach; }

    /// The arms' offset from that place, in metres along the world's axes.
    const glm::vec3& ArmBasePosition() const { return m_armBasePosition; }
    void SetArmBasePosition(const glm::vec3& position) { m_armBasePosition = position; }

    /// Turns chest and arms to `yaw` degrees from the heading of the worn avatar's root. They stay there only while
    /// they do not turn after the head.
    void ChangeBodyYawAngleOnFix(float yaw);

    /// Picks the additional blend shape of the chest and of both hands; -1 is none. A shape of the hands also switches
    /// on the arms' additional motion.
    void ChangeAdditionalBlendShape(int chestTargetIndex, int handTargetIndex);

    /// Plays a motion on the arms: see `CharaAnimController::BlendNextMotion`.
    void SetAvaterMotion(const std::string& motionName, bool isInstant, bool isSkip);

    // ---- Tracking ----

    /// A hand that is not tracked is hidden, stays where it was, and touches nothing.
    bool IsHandTracked(HandType handType) const;

    /// Lets the hands trail their controllers instead of sticking to them.
    bool shouldEasing = false;

protected:
    void OnEntityAwake() override;
    void OnStarted() override { ShowLimbs(false); }
    void OnEntityUpdate() override;
    Host::Ref<Host::Transform> InternalGetPivotTransform(int index) const override;

private:
    struct AlphaInfo {
        float MaxAlpha = -1;  // negative for no cap
    };

    static constexpr int AlphaChannelCount = static_cast<int>(AlphaType::Type_GuideHand) + 2;

    struct HandInfo {
        HandType Type;
        bool IsTracked = true;
        glm::vec3 Velocity{0};                                  // of the smoothing
        std::array<AlphaInfo, AlphaChannelCount> AlphaInfos{};  // from `Type_Invalid` on
    };

    std::array<HandInfo*, 2> Hands() { return {&_rightHandInfo, &_leftHandInfo}; }

    void ResetBody();
    void ShowLimbs(bool isHandDither);
    void UpdateBodyTransform();
    void TurnBody(const Host::Transform& neck);
    void UpdateHandTransform(HandInfo& hand);
    void UpdateHandAlpha(const HandInfo& hand);
    const Host::Ref<BaseEntityAddonRenderer>& RendererOf(const HandInfo& hand) const;
    void FollowTracking(HandInfo& hand);
    void ShowIfTracked(const HandInfo& hand) const;
    void OnHandTrackingChanged(HandInfo& hand, Platform::VRDefine::TrackerState state);

    Part _partChest;
    Part _partArms;
    Part _partHandRight;
    Part _partHandLeft;
    Host::Ref<Host::Transform> _partArmsAlias;
    Host::Ref<Host::Transform> _pivotArmTransform;
    Host::Ref<BaseEntityAddonRenderer> _handRendererRight;  // a hand without one stays in sight when it is lost
    Host::Ref<BaseEntityAddonRenderer> _handRendererLeft;
    float _smoothAngle = 180;  // degrees per second at which a trailing hand turns
    float _smoothTime = 0.1f;  // seconds in which it nearly catches up

    HandMode _handMode = HandMode::trackingHand;
    HandMode _registerHandMode = HandMode::trackingHand;  // comes back with the last lock's end
    HandMeshMode _rightHandMeshMode = HandMeshMode::Original;
    HandMeshMode _leftHandMeshMode = HandMeshMode::Original;
    std::unordered_map<Host::Identity, ChangeHandActiveModeLock> ModeLockDic;

    glm::quat _headLookQuat = Host::NoRotation;  // the heading that the chest turns to
    bool _isUpdateBodyRots = true;
    bool m_isArmAttachRootPosition = false;
    glm::vec3 m_armBasePosition{0};

    HandInfo _rightHandInfo{HandType::Right};
    HandInfo _leftHandInfo{HandType::Left};
};

}  // namespace Fennic::Velin
