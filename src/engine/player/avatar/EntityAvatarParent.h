// The player's visible body. The chest follows his neck, the hands follow his controllers, and the arms are a separate
// model that plays animations. `AvatarController` loads and spawns it:
//
//     if (const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()) {
//         avatar->ChangeHandActiveMode(HandMode::NoLeftHand, true);
//         avatar->SetHandMaxAlpha(AlphaType::Type_Grab, HandType::Right, 0.5f, false);
//         avatar->HandRight()->HandPoseController->UpdateWeight(HandPose::Place, 1);
//     }
//
// Without a headset the right tracker sits in the eye, so the right hand follows that tracker's collider instead. The
// template "Velin/Characters/Player" is a complete example of an avatar: the four parts, `_partArmsAlias` and
// `_pivotArmTransform`.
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

/// The hand mode that a lock sets, and whether the hands fade when it does.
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

    /// The indices that `GetPartOrSelf` takes.
    HOST_INNER_ENUM(PartType, Parent, Chest, Arms, HandRight, HandLeft)

    /// The indices that `GetPivotTransform` takes: the arms, and their three bones for attached things. For any other
    /// index it returns the root.
    HOST_INNER_ENUM(PivotType, ArmObjectOrigin, ArmObjectRight, ArmObjectLeft, ArmObjectAdditional)

    /// The chest stops turning after the head when the head looks down by this angle or more, in degrees.
    static constexpr float threshouldStopLookingDegree = 85;

    /// How fast the chest turns after the head: the factor of the remaining angle per second.
    static constexpr float speedFetchHead = 5;

    // ---- Parts ----

    const Part& Chest() const { return _partChest; }
    const Part& Arms() const { return _partArms; }
    const Part& HandRight() const { return _partHandRight; }
    const Part& HandLeft() const { return _partHandLeft; }

    /// Throws `ArgumentOutOfRangeException` for `Both` and `None`.
    const Part& GetHand(HandType handType) const;

    /// Returns the part with this `PartType`, or the avatar itself for any other index.
    Host::Ref<BaseEntity> GetPartOrSelf(int index);

    /// The transform inside the arms whose pose and local scale are copied to `_pivotArmTransform` in every frame.
    const Host::Ref<Host::Transform>& ArmsAlias() const { return _partArmsAlias; }
    void SetArmsAlias(const Host::Ref<Host::Transform>& alias) { _partArmsAlias = alias; }

    /// Spawns or despawns the whole avatar.
    void ChangeAvatarActiveMode(bool isActive) { isActive ? Spawn() : Despawn(); }

    /// Lets the gestures control the fingers again, removes all alpha limits, and requests `HandMode::trackingHand`
    /// with the original meshes.
    void ResetAvatarParameters(bool isDither);

    // ---- Hand modes ----

    HandMode CurrentHandMode() const { return _handMode; }

    /// Shows the limbs of `mode`. The hands fade if `isHandDither` is set; the arms always fade. While a lock is held,
    /// the mode is only stored until the last lock is removed, and the mesh modes are ignored.
    void ChangeHandActiveMode(HandMode mode, bool isHandDither, HandMeshMode rightHandMeshMode = HandMeshMode::Original,
                              HandMeshMode leftHandMeshMode = HandMeshMode::Original);

    /// Locks the hand mode. The first lock applies its mode; further locks only keep it. An owner's new lock replaces
    /// its earlier one. The lock of a host object ends with it.
    void AddChangeHandActiveModeLock(const Host::Identity& key, const ChangeHandActiveModeLock& lock);

    /// Removes the owner's lock. After the last one, the hands fade to the mode that was requested last, with the
    /// original meshes.
    void RemoveChangeHandActiveModeLock(const Host::Identity& key);

    // ---- Alpha limits. With `shouldForce` the part takes the new alpha at once, without a fade ----

    /// Sets the alpha limit of one channel, for one hand or both. A negative value removes it. The lowest limit
    /// applies.
    void SetHandMaxAlpha(AlphaType type, HandType handType, float maxAlpha, bool shouldForce);
    void SetChestMaxAlpha(float maxAlpha, bool shouldForce);

    // ---- Chest and arms. A reset restores the defaults of the first three ----

    /// Whether chest and arms turn after the head.
    bool IsUpdateBodyRots() const { return _isUpdateBodyRots; }
    void ChangeBodyRotControll(bool isUpdate) { _isUpdateBodyRots = isUpdate; }

    /// Whether the arms stand at the player's feet and face along his tracking space, instead of hanging at his neck.
    bool IsArmAttachRootPosition() const { return m_isArmAttachRootPosition; }
    void ChangeArmAttachRootTransform(bool isAttach) { m_isArmAttachRootPosition = isAttach; }

    /// The arms' offset from the player's feet or neck, in metres along the world's axes.
    const glm::vec3& ArmBasePosition() const { return m_armBasePosition; }
    void SetArmBasePosition(const glm::vec3& position) { m_armBasePosition = position; }

    /// Turns chest and arms to `yaw` degrees from the heading of the worn avatar's root. They keep that direction only
    /// while `IsUpdateBodyRots()` is false.
    void ChangeBodyYawAngleOnFix(float yaw);

    /// Sets the additional blend shape of the chest and of both hands; -1 for none. A blend shape for the hands also
    /// switches on the arms' additional motion.
    void ChangeAdditionalBlendShape(int chestTargetIndex, int handTargetIndex);

    /// Plays a motion on the arms: see `CharaAnimController::BlendNextMotion`.
    void SetAvaterMotion(const std::string& motionName, bool isInstant, bool isSkip);

    // ---- Tracking ----

    /// Whether the hand is tracked. An untracked hand is hidden and stays where it was. It touches nothing, but keeps
    /// what it holds until it opens.
    bool IsHandTracked(HandType handType) const;

    /// Whether the hands follow their controllers smoothly instead of exactly.
    bool shouldEasing = false;

protected:
    void OnEntityAwake() override;
    void OnStarted() override { ShowLimbs(false); }
    void OnEntityUpdate() override;
    Host::Ref<Host::Transform> InternalGetPivotTransform(int index) const override;

private:
    struct AlphaInfo {
        float MaxAlpha = -1;  // negative for no limit
    };

    static constexpr int AlphaChannelCount = static_cast<int>(AlphaType::Type_GuideHand) + 2;

    struct HandInfo {
        HandType Type;
        bool IsTracked = true;
        glm::vec3 Velocity{0};                                  // of the smoothed position
        std::array<AlphaInfo, AlphaChannelCount> AlphaInfos{};  // one per `AlphaType`
    };

    std::array<HandInfo*, 2> Hands() { return {&_rightHandInfo, &_leftHandInfo}; }

    void ResetBody();
    void ComeToPlayer();
    void ShowLimbs(bool isHandDither);
    void UpdateBodyTransform();
    void TurnBody(const Host::Transform& neck);
    void UpdateHandTransform(HandInfo& hand);
    static void SwitchPalm(const HandInfo& hand);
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
    Host::Ref<BaseEntityAddonRenderer> _handRendererRight;  // without it, an untracked hand stays visible
    Host::Ref<BaseEntityAddonRenderer> _handRendererLeft;
    float _smoothAngle = 180;  // with `shouldEasing`: degrees per second at which a hand turns
    float _smoothTime = 0.1f;  // with `shouldEasing`: seconds until a hand has nearly caught up

    HandMode _handMode = HandMode::trackingHand;
    HandMode _registerHandMode = HandMode::trackingHand;  // applied after the last lock was removed
    HandMeshMode _rightHandMeshMode = HandMeshMode::Original;
    HandMeshMode _leftHandMeshMode = HandMeshMode::Original;
    std::unordered_map<Host::Identity, Host::Subscription> ModeLockDic;  // with what ends the lock of a host object

    glm::quat _headLookQuat = Host::NoRotation;  // the heading to which the chest turns
    bool _isUpdateBodyRots = true;
    bool m_isArmAttachRootPosition = false;
    glm::vec3 m_armBasePosition{0};

    HandInfo _rightHandInfo{HandType::Right};
    HandInfo _leftHandInfo{HandType::Left};
};

}  // namespace Fennic::Velin
