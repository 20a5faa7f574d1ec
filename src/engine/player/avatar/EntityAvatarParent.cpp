/*
 * Moves the parts of the player's body after his tracked neck and hands, and decides which limbs
 * are shown and how opaque the hands may be. The frame update places chest and arms first, then
 * both hands, and passes the lowest alpha limit on to each hand. Tracking events arrive
 * separately: they set `IsTracked`, which decides whether a hand is moved, whether it is visible
 * and whether its collider stays active. Hand modes pass through `ChangeHandActiveMode`, which
 * only stores a request while `ModeLockDic` has an entry. Enabling the avatar shows the limbs of
 * the current mode again and moves the parts to the player without waiting for an update.
 */
#include "engine/player/avatar/EntityAvatarParent.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactor.h"
#include "host/picture/visuals/Visual.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {
namespace {

using Platform::VRPlatformManager;
using Platform::VRDefine::HandType;
using Platform::VRDefine::TrackerState;

struct Limbs {
    bool arms = false;
    bool rightHand = false;
    bool leftHand = false;
};

// Names only what a mode shows; the other limbs stay false. `NoHand` and a value outside the
// enumeration both end at the empty result.
Limbs LimbsOf(HandMode mode) {
    switch (mode) {
        case HandMode::arm:
            return {.arms = true};
        case HandMode::trackingHand:
            return {.rightHand = true, .leftHand = true};
        case HandMode::NoRightHand:
            return {.leftHand = true};
        case HandMode::NoLeftHand:
            return {.rightHand = true};
        case HandMode::armWithRightHand:
            return {.arms = true, .rightHand = true};
        case HandMode::NoHand:
            break;
    }
    return {};
}

void SetSpawned(BaseEntity& part, bool isSpawned) {
    isSpawned ? part.Spawn() : part.Despawn();
}

// With `isDither` the hand is only asked to show or hide, otherwise its visibility is forced.
// Spawning or despawning follows in both cases.
void ShowHand(BaseEntity& hand, bool isShown, bool isDither) {
    isDither ? hand.SetIsShowRequested(isShown) : hand.ForceSetVisible(isShown);
    SetSpawned(hand, isShown);
}

const Platform::HandTracker& TrackerOf(HandType hand) {
    const VRPlatformManager& hub = *VRPlatformManager::Instance();
    return hand == HandType::Right ? *hub.RightHandObject() : *hub.LeftHandObject();
}

/// Where the hand belongs, in the world.
Host::Pose TrackedPose(HandType hand) {
    const Platform::HandTracker& tracker = TrackerOf(hand);
    // Only the right hand has this exception; the left one takes its tracker's own pose even then.
    const bool sitsInEye = hand == HandType::Right && VRPlatformManager::Platform()->IsHandInEye();
    return (sitsInEye ? tracker.ManagedCollider()->Place() : tracker.Place())->GetPose();
}

/// Degrees below the horizon; more than 90 for a head that is bent beyond straight down.
float PitchOf(const Host::Transform& neck) {
    // For a level head the signed angle from up to forward is 90, which gives 0. At 100 degrees
    // down it has wrapped to -170, and the difference still comes out as 100. An unsigned angle
    // would be 170 there and give 80, so `TurnBody` would take the head for one that is not yet
    // looking down.
    return Host::AngleDifference(90, Host::SignedAngle(Host::Axis::Up, neck.Forward(), neck.Right()));
}

}  // namespace

// ---- Its life ----

void EntityAvatarParent::OnEntityAwake() {
    ResetBody();
    // Starts from the chest's present heading, so that the chest has a sensible target even if the
    // head looks down in the first updates and `TurnBody` sets none.
    _headLookQuat = PlayerMath::Heading(_partChest->Place()->Rotation());
    OnResetAsObservable()
        .Subscribe([this] {
            _partChest->Appear();  // a sequence may have hidden them
            _partArms->Appear();
            // While a lock is held, this request is only stored, so a reset does not break the
            // lock.
            ChangeHandActiveMode(HandMode::trackingHand, false);
            ResetBody();
        })
        .AddTo(this);
    OnObjectEnableAsObservable()
        .Subscribe([this] {
            ShowLimbs(false);
            ComeToPlayer();
        })
        .AddTo(this);
    // The subscriptions keep references to the two `HandInfo` members, so they must not outlive
    // the avatar; `AddTo(this)` sees to that.
    for (HandInfo* hand : Hands()) {
        FollowTracking(*hand);
    }
}

// Concerns the placement of the body and the avatar's own show request. Hand mode, locks and alpha
// limits stay as they are.
void EntityAvatarParent::ResetBody() {
    m_armBasePosition = glm::vec3(0);
    _isUpdateBodyRots = true;
    m_isArmAttachRootPosition = false;
    SetIsShowRequested(true);
}

void EntityAvatarParent::ResetAvatarParameters(bool isDither) {
    for (HandInfo* hand : Hands()) {
        GetHand(hand->Type)->ResetAvatarParameters();
        // A default `AlphaInfo` holds -1, which means no limit, so the cap computed next is 1.
        hand->AlphaInfos.fill({});
        UpdateHandAlpha(*hand);  // a hand that appears at once must not do so at its old cap
    }
    ChangeHandActiveMode(HandMode::trackingHand, isDither);
}

void EntityAvatarParent::OnEntityUpdate() {
    if (IsSleep() || !VRPlatformManager::HasInstance()) {
        return;
    }
    UpdateBodyTransform();
    for (HandInfo* hand : Hands()) {
        UpdateHandTransform(*hand);
        // Limits set without force reach the hand here, which is why `SetHandMaxAlpha` need only
        // store them.
        UpdateHandAlpha(*hand);
    }
}

/// Puts all parts where they belong at once. An avatar that appears has been left somewhere else, and the next update
/// would be one picture too late.
void EntityAvatarParent::ComeToPlayer() {
    if (!VRPlatformManager::HasInstance()) {
        return;
    }
    UpdateBodyTransform();
    for (const HandInfo* hand : Hands()) {
        // An untracked hand has no current pose to go to, so it stays where it was. A tracked one
        // jumps, even with `shouldEasing`.
        if (hand->IsTracked) {
            GetHand(hand->Type)->Place()->SetPose(TrackedPose(hand->Type));
        }
    }
}

// ---- Parts ----

const EntityAvatarParent::Part& EntityAvatarParent::GetHand(HandType handType) const {
    if (handType != HandType::Right && handType != HandType::Left) {
        throw Host::ArgumentOutOfRangeException("handType", static_cast<int>(handType));
    }
    return handType == HandType::Right ? _partHandRight : _partHandLeft;
}

Host::Ref<BaseEntity> EntityAvatarParent::GetPartOrSelf(int index) {
    switch (static_cast<PartType>(index)) {
        case PartType::Chest:
            return _partChest;
        case PartType::Arms:
            return _partArms;
        case PartType::HandRight:
            return _partHandRight;
        case PartType::HandLeft:
            return _partHandLeft;
        case PartType::Parent:
            break;
    }
    return this;
}

Host::Ref<Host::Transform> EntityAvatarParent::InternalGetPivotTransform(int index) const {
    switch (static_cast<PivotType>(index)) {
        case PivotType::ArmObjectOrigin:
            return _partArms->Place();
        case PivotType::ArmObjectRight:
            return _partArms->ArmRightHandDummyBoneTransform();
        case PivotType::ArmObjectLeft:
            return _partArms->ArmLeftHandDummyBoneTransform();
        case PivotType::ArmObjectAdditional:
            return _partArms->ArmAdditionalDummyBoneTransform();
    }
    return Place();
}

// ---- Hand modes ----

void EntityAvatarParent::ChangeHandActiveMode(HandMode mode, bool isHandDither, HandMeshMode rightHandMeshMode,
                                              HandMeshMode leftHandMeshMode) {
    if (!ModeLockDic.empty()) {
        _registerHandMode = mode;
        return;
    }
    _handMode = mode;
    _rightHandMeshMode = rightHandMeshMode;
    _leftHandMeshMode = leftHandMeshMode;
    ShowLimbs(isHandDither);
}

void EntityAvatarParent::ShowLimbs(bool isHandDither) {
    const Limbs shown = LimbsOf(_handMode);
    SetSpawned(*_partArms, shown.arms);
    ShowHand(*_partHandRight, shown.rightHand, isHandDither);
    ShowHand(*_partHandLeft, shown.leftHand, isHandDither);
    _partHandLeft->SwitchAdditionalMesh(_leftHandMeshMode);
    _partHandRight->SwitchAdditionalMesh(_rightHandMeshMode);
}

void EntityAvatarParent::AddChangeHandActiveModeLock(const Host::Identity& key, const ChangeHandActiveModeLock& lock) {
    // If the owner held the only lock, this first returns to the stored mode, and the new lock
    // then counts as a first one and applies its mode. If others hold locks too, the new mode has
    // no effect.
    RemoveChangeHandActiveModeLock(key);
    // This must happen while the dictionary is still empty. With the key already in it,
    // `ChangeHandActiveMode` would store the lock's mode as the one to return to, instead of
    // showing it. Example: `trackingHand` is shown and a lock asks for `arm`. `trackingHand` is
    // stored and `arm` shown; a request for `NoHand` then replaces the stored mode, and removing
    // the lock shows `NoHand`.
    if (ModeLockDic.empty()) {
        _registerHandMode = _handMode;
        ChangeHandActiveMode(lock.Mode, lock.IsHandDither);
    }
    // The entry exists before the callback is registered. Should the callback run within
    // `Register`, it removes the entry, and the lookup below finds nothing to store the
    // subscription in.
    ModeLockDic.try_emplace(key);
    Host::Subscription ending = key.Lifetime().Register([this, key] { RemoveChangeHandActiveModeLock(key); });
    if (const auto held = ModeLockDic.find(key); held != ModeLockDic.end()) {
        held->second = std::move(ending);
    }
}

void EntityAvatarParent::RemoveChangeHandActiveModeLock(const Host::Identity& key) {
    // The extracted node keeps the subscription alive until this method returns, which matters
    // because that subscription's callback may be the caller. The dictionary no longer counts the
    // entry, so the mode change below is not held back.
    const auto removed = ModeLockDic.extract(key);
    // An unknown key must change nothing: without a lock, `_registerHandMode` may be older than
    // the mode now shown.
    if (removed && ModeLockDic.empty()) {
        ChangeHandActiveMode(_registerHandMode, true);
    }
}

// ---- Alpha ----

void EntityAvatarParent::SetHandMaxAlpha(AlphaType type, HandType handType, float maxAlpha, bool shouldForce) {
    // Shifts the enumeration, which starts at -1, to array indices: `Type_Invalid` gets 0,
    // `Type_Grab` 1 and `Type_GuideHand` 6, the last of seven channels.
    const int channel = static_cast<int>(type) - static_cast<int>(AlphaType::Type_Invalid);
    if (channel < 0 || channel >= AlphaChannelCount) {
        throw Host::ArgumentOutOfRangeException("type", static_cast<int>(type));
    }
    // `None` matches neither hand, so the call then has no effect.
    for (HandInfo* hand : Hands()) {
        if (handType == hand->Type || handType == HandType::Both) {
            hand->AlphaInfos[channel].MaxAlpha = maxAlpha;
            if (shouldForce) {
                GetHand(hand->Type)->SetLocalAlpha(maxAlpha);
            }
        }
    }
}

// The chest has no channels: a limit goes straight to the part, and features that set one are not
// combined here.
void EntityAvatarParent::SetChestMaxAlpha(float maxAlpha, bool shouldForce) {
    _partChest->SetMaxAlpha(maxAlpha);
    if (shouldForce) {
        _partChest->SetLocalAlpha(maxAlpha);
    }
}

// Starts at 1 and takes the minimum of the limits that are not negative. With 0.5, 0.3 and -1 the
// cap is 0.3. A limit of 0 counts and makes the hand fully transparent.
void EntityAvatarParent::UpdateHandAlpha(const HandInfo& hand) {
    float cap = 1;
    for (const AlphaInfo& channel : hand.AlphaInfos) {
        if (channel.MaxAlpha >= 0) {
            cap = std::min(cap, channel.MaxAlpha);
        }
    }
    GetHand(hand.Type)->SetMaxAlpha(cap);
}

// ---- Chest and arms ----

void EntityAvatarParent::UpdateBodyTransform() {
    const Host::Transform& neck = *VRPlatformManager::Instance()->HeadObject()->NeckAnchor();
    _partChest->Place()->SetPosition(neck.Position());
    // Attached arms get their whole pose here. Hanging arms get only a position, and their
    // rotation comes from `TurnBody` or stays as `ChangeBodyYawAngleOnFix` left it.
    if (m_isArmAttachRootPosition) {
        const EntityPlayer& player = *VelinManager::Objects()->Player();
        _partArms->Place()->SetPose(
            {player.Place()->Position() + m_armBasePosition, player.CameraPivotTransform()->Rotation()});
    } else {
        _partArms->Place()->SetPosition(neck.Position() + m_armBasePosition);
    }
    if (_isUpdateBodyRots) {
        TurnBody(neck);
    }
    // The alias lies inside the arms, so it is copied only after they have been moved and turned.
    // Earlier, the pivot would trail them by a frame.
    _pivotArmTransform->SetPose(_partArmsAlias->GetPose());
    _pivotArmTransform->SetLocalScale(_partArmsAlias->LocalScale());
}

void EntityAvatarParent::TurnBody(const Host::Transform& neck) {
    // Near straight down, a small movement of the head can swing its heading right round. The last
    // good heading then stays the target, and the chest goes on turning towards it.
    if (PitchOf(neck) < threshouldStopLookingDegree) {
        const glm::quat level = PlayerMath::WithoutPitch(neck.Rotation());
        _headLookQuat = Host::AxisRotation(Host::EulerAngles(level).y, Host::Axis::Up);
    }
    Host::Transform& chest = *_partChest->Place();
    // Covers a share of the remaining angle per frame. At 0.02 seconds that is 0.02 * 5 = 0.1, so
    // 30 degrees shrink to 27.
    chest.SetRotation(Host::Slerp(chest.Rotation(), _headLookQuat, Host::Clock::FrameTime() * speedFetchHead));
    if (!m_isArmAttachRootPosition) {
        _partArms->Place()->SetRotation(chest.Rotation());
    }
}

void EntityAvatarParent::ChangeBodyYawAngleOnFix(float yaw) {
    // The heading is that of the avatar worn now, which need not be this one; its own root serves
    // only when none is worn. With a root at 90 degrees, a `yaw` of 30 gives 120. Attached arms
    // lose this direction at the next update, which sets their whole pose.
    const auto& worn = VelinManager::Objects()->Avatars()->CurrentAvatar();
    const float rootYaw = (worn ? worn->Place() : Place())->EulerAngles().y;
    const glm::quat heading = Host::AxisRotation(rootYaw + yaw, Host::Axis::Up);
    _partChest->Place()->SetRotation(heading);
    _partArms->Place()->SetRotation(heading);
}

void EntityAvatarParent::ChangeAdditionalBlendShape(int chestTargetIndex, int handTargetIndex) {
    _partChest->ChangeAdditionalBlendShape(chestTargetIndex);
    // Index 0 is a blend shape too, so only -1 switches the motion off.
    _partArms->SwitchAdditionalMotion(handTargetIndex != -1);
    _partHandRight->ChangeAdditionalBlendShape(handTargetIndex);
    _partHandLeft->ChangeAdditionalBlendShape(handTargetIndex);
}

void EntityAvatarParent::SetAvaterMotion(const std::string& motionName, bool isInstant, bool isSkip) {
    _partArms->SetAvatarMotion(motionName, isInstant, isSkip);
}

// ---- Tracking ----

bool EntityAvatarParent::IsHandTracked(HandType handType) const {
    // Asking `GetHand` makes `Both` and `None` throw here too, instead of answering for the left
    // hand.
    return GetHand(handType) == _partHandRight ? _rightHandInfo.IsTracked : _leftHandInfo.IsTracked;
}

void EntityAvatarParent::UpdateHandTransform(HandInfo& hand) {
    // The palm is checked again in each update while tracking is lost, because letting go of a
    // thing brings no tracking event.
    if (!hand.IsTracked) {
        return SwitchPalm(hand);
    }
    Host::Transform& part = *GetHand(hand.Type)->Place();
    Host::Pose pose = TrackedPose(hand.Type);
    // `Velocity` carries the smoothing from one frame to the next, so each hand needs its own. The
    // turn has a fixed top speed: at 180 degrees per second, a frame of 0.02 seconds allows 3.6
    // degrees.
    if (shouldEasing) {
        const float seconds = Host::Clock::FrameTime();
        pose = {Host::SmoothDamp(part.Position(), pose.position, hand.Velocity, _smoothTime, seconds),
                Host::RotateTowards(part.Rotation(), pose.rotation, _smoothAngle * seconds)};
    }
    part.SetPose(pose);
}

void EntityAvatarParent::FollowTracking(HandInfo& hand) {
    VRPlatformManager::Platform()
        ->HandTrackerStateChangedObservable(hand.Type)
        .Subscribe([this, &hand](TrackerState state) { OnHandTrackingChanged(hand, state); })
        .AddTo(this);
    // The addon switches its renderers on at every step of a fade, which would bring a lost hand back into sight.
    if (const auto& look = RendererOf(hand)) {
        look->ThrottledAlphaAsObservable()
            .Where([&hand] { return !hand.IsTracked; })
            .Subscribe([this, &hand] { ShowIfTracked(hand); })
            .AddTo(this);
    }
}

void EntityAvatarParent::OnHandTrackingChanged(HandInfo& hand, TrackerState state) {
    // Any state other than `Tracking` counts as lost. The flag is set first because `SwitchPalm`
    // and `ShowIfTracked` read it.
    hand.IsTracked = state == TrackerState::Tracking;
    if (hand.IsTracked) {
        // Jumps to the new pose before the hand is made visible, so that it does not appear where
        // it was lost and glide over from there.
        GetHand(hand.Type)->Place()->SetPose(TrackedPose(hand.Type));
    }
    SwitchPalm(hand);
    ShowIfTracked(hand);
}

// A hand that is lost for a moment keeps what it holds, until it opens.
void EntityAvatarParent::SwitchPalm(const HandInfo& hand) {
    const VRPlatformManager& hub = *VRPlatformManager::Instance();
    const auto& palm = hand.Type == HandType::Right ? hub.RightHandGrabInteractor() : hub.LeftHandGrabInteractor();
    // A missing interactor counts as an empty hand, so the collider then goes off as soon as
    // tracking is lost.
    const bool isHolding = palm && palm->HasSelection();
    TrackerOf(hand.Type).ManagedCollider()->Self()->SetActive(hand.IsTracked || isHolding);
}

const Host::Ref<BaseEntityAddonRenderer>& EntityAvatarParent::RendererOf(const HandInfo& hand) const {
    return hand.Type == HandType::Right ? _handRendererRight : _handRendererLeft;
}

// Switches only the renderers. Hand mode, spawn state and alpha are untouched, so a short loss of
// tracking does not disturb them.
void EntityAvatarParent::ShowIfTracked(const HandInfo& hand) const {
    if (const auto& look = RendererOf(hand)) {
        for (const auto& visual : look->TargetRenderers()) {
            if (visual) {
                visual->SetEnabled(hand.IsTracked);
            }
        }
    }
}

}  // namespace Fennic::Velin
