#include "engine/text/interface/VelinInterface.h"

#include "engine/characters/CharacterController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/examine/UIExamineController.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "engine/text/interface/BaseUIController.h"
#include "engine/text/interface/UISequenceIndigator.h"
#include "engine/text/windows/UITextController.h"
#include "foundation/math/Flat.h"
#include "foundation/math/QuaternionExtension.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {

using Host::AngleDifference;
using Host::Clock;
using Platform::VRPlatformManager;
using TrackingSpace::Head;
namespace Axis = Host::Axis;

namespace {

constexpr float FixedYawSpeedFactor = 4;
constexpr float PitchWhileReserved = -5;  // a little up, so that a question and its answers are in one view

/// Returns how far a direction points below the horizon, as seen by somebody with this right axis.
float PitchOf(const glm::vec3& direction, const glm::vec3& right) {
    return AngleDifference(90, Host::SignedAngle(Axis::Up, direction, right));
}

float PitchOf(const glm::quat& rotation) {
    return PitchOf(rotation * Axis::Forward, rotation * Axis::Right);
}

/// Whether the player looks into the box of his things.
bool IsBoxOpen() {
    const auto& box = VelinManager::InventoryMenuController();
    return box && box->IsOpen();
}

/// The head's rotation in the tracking space.
glm::quat HeadRotation() {
    return VRPlatformManager::Instance()->HeadLocalPose().rotation;
}

}  // namespace

// ---- Start-up ----

Host::Task<> VelinInterface::InitializeAsync() {
    m_positionAdjusterDefault = m_transformAdjuster->LocalPosition();
    m_pitchMessageOffset = Host::SignedAngle(Axis::Forward, m_positionAdjusterDefault, Axis::Right);
    if (!VRPlatformManager::Instance()->IsVRLoaded()) {
        KeepAtLowerEdge();
    }
    if (_sequenceIndigator) {
        _sequenceIndigator->OnParentStart();
    }
    VelinManager::Storyline()
        ->OnResetTemporaryChangesRequestedAsObservable()
        .Subscribe([this] { ResetTemporaryChanges(); })
        .AddTo(this);
    co_await Host::WhenAll(StartMovingAsync(), _textWindows->InitializeAsync(),
                           _selection ? _selection->InitializeAsync() : Host::Task<>(),
                           _examine ? _examine->InitializeAsync() : Host::Task<>());
}

/// A window shows far less above and below than a headset. There the text keeps its place in the picture, below all
/// that the player looks at.
void VelinInterface::KeepAtLowerEdge() {
    m_isAtLowerEdge = true;
    _pitchBetween = 0;
    _pitchBase = 0;
    m_characterAdjustPitchRange = 0;
}

Host::Task<> VelinInterface::StartMovingAsync() {
    co_await ParentizeToPlayerAsync();
    const EntityPlayer& player = *VelinManager::Objects()->Player();
    player.PlayerTransformChangedAsObservable()
        .Merge(player.PlayerTransformInitializedAsObservable())
        .Merge(VRPlatformManager::Instance()->PositionRecenteredObservable().DelayFrames(1))
        .Subscribe([this] { RecenterYaw(); })
        .AddTo(this);
    UpdateAsObservable()
        .Subscribe([this] {
            FollowSteps();
            MoveMainPivot();
            AdjustInterfaceMain();
            MoveInterfaceHand();
        })
        .AddTo(this);
}

void VelinInterface::ResetTemporaryChanges() {
    m_isPitchAngleFixed = false;
    m_isYawAngleFixed = false;
    SetPreset(InterfaceType::Normal);
}

/// After a warp or recentring the view has leapt, so the text does not follow it slowly. The head may be turned any way
/// in the tracking space.
void VelinInterface::RecenterYaw() {
    _targetYaw = IsYawFollowing() ? YawOfView() : m_yawAngleOnFix;
    _quatYaw = Host::AxisRotation(_targetYaw, Axis::Up);
}

/// The rig hangs on the player's body, which stays behind where he may not walk, and is as tall as he was at first. If
/// he steps aside there, or sits down, texts and choices come after him; while he only leans towards them, they stay.
void VelinInterface::FollowSteps() {
    constexpr float Lean = 0.4f;   // metres along the floor
    constexpr float Stoop = 0.3f;  // metres
    constexpr float Near = 0.01f;
    constexpr float SharePerSecond = 4;
    const auto eye = Place()->Parent();
    if (!eye) {
        return Place()->SetLocalPosition({0, 0, 0});
    }
    const float share = Host::Clamp(SharePerSecond * Clock::FrameTime(), 0, 1);
    const glm::vec3 way = Head().Position() - Place()->Position();
    m_isFollowingHeight = std::abs(way.y) > (m_isFollowingHeight ? Near : Stoop);
    glm::vec3 step{0, m_isFollowingHeight ? way.y * share : 0, 0};
    if (glm::length(Flat(Head().Position() - eye->Position())) < Near) {
        step += Flat(eye->Position() - Place()->Position());
    } else {
        m_isFollowingSteps = glm::length(Flat(way)) > (m_isFollowingSteps ? Near : Lean);
        step += m_isFollowingSteps ? Flat(way) * share : glm::vec3(0);
    }
    Place()->Translate(step, Host::Space::World);
}

float VelinInterface::PitchAngleBeside(const glm::vec3& head) const {
    constexpr float Steep = 45;  // degrees below the horizon
    const float below = Host::Angle(Axis::Up, head - Head().Position()) - 90;
    return below < Steep ? below : below - 2 * m_pitchMessageOffset;
}

void VelinInterface::SetPreset(InterfaceType type) {
    if (std::exchange(m_currentPresetType, type) != type) {
        _subjectInterfacePresetChanged.Publish(type);
    }
}

// ---- Following the head ----

void VelinInterface::MoveMainPivot() {
    // The box of his things lies where the text is, and sends it as far above his view.
    if (const bool isOverBox = IsBoxOpen(); std::exchange(m_isOverBox, isOverBox) != isOverBox) {
        _subjectRotatorWarped.Publish();
    }
    const float upwards = m_isOverBox ? 2 * m_pitchMessageOffset : 0;
    const float pitch = MovePitch();
    float turnedShare = Host::Clamp(_yawRotateSpeed * Clock::FrameTime(), 0, 1);
    if (IsYawFollowing()) {
        FollowYaw();
    } else {
        _targetYaw = m_yawAngleOnFix;
        turnedShare *= FixedYawSpeedFactor;
    }
    _quatYaw = Host::Slerp(_quatYaw, Host::AxisRotation(_targetYaw, Axis::Up), turnedShare);
    const glm::quat rotation = _quatYaw * Host::AxisRotation(pitch - upwards, Axis::Right);
    _transformRotator->SetLocalRotation(rotation);
    if (m_isAtLowerEdge) {  // beside the middle of the picture, the text would stand aslant
        const glm::quat level = Host::AxisRotation(YawOfView(), Axis::Up) * Host::AxisRotation(pitch, Axis::Right);
        m_transformAdjuster->SetLocalRotation(glm::inverse(rotation) * level);
    }
}

/// Returns the rotator's new pitch.
float VelinInterface::MovePitch() {
    const bool isReserved = !_reserveIngorePitch.IsEmpty();
    const bool isLevel = !VelinManager::States()->Config()->IsWindowFollow;
    const bool isFixed =
        isReserved || isLevel || !CurrentPreset().MainPivotPitchRotatable || (m_isPitchAngleFixed && !m_isAtLowerEdge);
    if (isFixed) {
        WarpPitch(isReserved ? PitchWhileReserved : isLevel ? 0 : m_pitchAngleOnFix);
        _isOldPitchFixed = true;
        return _targetPitch;
    }
    const float pitch = FollowPitch(PitchOf(HeadRotation()));
    _isOldPitchFixed = false;
    return pitch;
}

/// A step holds until he looks far away from it. Before it leaves his sight below, the text comes after him.
float VelinInterface::FollowPitch(float headPitch) {
    const float textOffset = m_pitchMessageOffset + m_characterAdjustPitchOffset;
    if (const auto adjusted = TryAdjustPitchByCharacters(Head(), headPitch + textOffset)) {
        return _targetPitch = *adjusted - textOffset;
    }
    const float lowest = _pitchBase + 0.5f + _pitchChangeThreshould + _pitchMaxBelow;
    const float wanted = Host::Clamp(headPitch, -_pitchMaxAbove, lowest) - _pitchBase;
    const float reach = _pitchBetween * 0.5f + _pitchChangeThreshould;
    if (_pitchBetween == 0) {
        _targetPitch = wanted;
    } else if (_isOldPitchFixed || std::abs(AngleDifference(_targetPitch, wanted)) >= reach) {
        WarpPitch(static_cast<float>(Host::Round(wanted / _pitchBetween)) * _pitchBetween);
    }
    return std::min(_targetPitch, headPitch + m_maxBelowView - m_pitchMessageOffset);
}

void VelinInterface::WarpPitch(float pitch) {
    if (!Host::NearlyEqual(_targetPitch, pitch)) {
        _targetPitch = pitch;
        _subjectRotatorWarped.Publish();
    }
}

/// Returns the pitch at which the text covers no character's head; nothing when it covers none at `anglePitch`. The
/// first head that is in the way decides whether the text goes above or below all of them.
std::optional<float> VelinInterface::TryAdjustPitchByCharacters(const Host::Transform& camera, float anglePitch) const {
    const glm::vec3 view = Host::ProjectOnPlane(camera.Forward(), Axis::Up);
    std::optional<float> clearance;
    float current = anglePitch;
    for (const auto& character : VelinManager::Objects()->Characters()->GetSpawnedCharacters()) {
        const auto head = character->GetPivotTransform(static_cast<int>(EntityCharacter::PivotType::Head));
        const glm::vec3 toHead = head->Position() - camera.Position();
        const float headPitch = PitchOf(toHead, camera.Right());
        const float below = AngleDifference(current, headPitch);
        if (glm::length(toHead) >= m_characterAdjustFarClip ||
            Host::Angle(Host::ProjectOnPlane(toHead, Axis::Up), view) > m_characterAdjustYawRange ||
            std::abs(below) > m_characterAdjustPitchRange) {
            continue;
        }
        if (!clearance) {
            clearance = below >= 0 ? -m_characterAdjustPitchRange : m_characterAdjustPitchRange;
        }
        current = headPitch + *clearance;
    }
    return clearance ? std::optional(current) : std::nullopt;
}

/// Returns the head's yaw in the rig's own space, which may be turned against the tracking space.
float VelinInterface::YawOfView() const {
    const glm::quat head = HeadRotation();
    const float headYaw = Host::EulerAngles(head * Host::AxisRotation(-PitchOf(head), Axis::Right)).y;
    return headYaw - AngleDifference(TrackingSpace::Root().EulerAngles().y, Place()->EulerAngles().y);
}

/// Returns how far the answers stand to the side of the text, in degrees.
float VelinInterface::YawOfAnswers() const {
    const glm::vec3 place = _transformRotator->PointToLocal(_selection->Place()->Position());
    return glm::degrees(std::atan2(place.x, place.z));
}

bool VelinInterface::IsWaitingForAim(float lag) {
    // In degrees. The answers come only so near that he sees them all: they would flee from somebody who turns to them.
    constexpr float InSight = 3;
    constexpr float AimingRange = 15;
    if (m_reserveAiming.IsEmpty() || !_selection || !VRPlatformManager::Platform()->IsHandInEye()) {
        m_isCatchingUp = true;
        return false;
    }
    // He may look anywhere between the text and the answers, and a little past them.
    const auto [left, right] = std::minmax({0.0f, YawOfAnswers()});
    const float past = std::abs(lag - Host::Clamp(lag, left, right));
    m_isCatchingUp = past >= (m_isCatchingUp ? InSight : AimingRange);
    return !m_isCatchingUp;
}

void VelinInterface::FollowYaw() {
    const float lag = AngleDifference(_targetYaw, YawOfView());
    if (IsWaitingForAim(lag)) {
        _multFetch = 0;
        return;
    }
    const float ramp = Clock::FrameTime() * _yawAccelSpeed;
    _multFetch = Host::Clamp(_multFetch + (std::abs(lag) >= _pitchChangeThreshould ? ramp : -ramp), 0, 1);
    _targetYaw = AngleDifference(0, _targetYaw + lag * _multFetch);
}

// ---- Walls and the hand ----

void VelinInterface::AdjustInterfaceMain() {
    const bool isBehindWall = !m_isPitchAngleFixed && !m_isYawAngleFixed && IsMessageBehindWall();
    if (!isBehindWall) {
        m_transformAdjuster->SetLocalPosition(m_positionAdjusterDefault);
    }
    _textWindows->SetForceBack(isBehindWall);
}

bool VelinInterface::IsMessageBehindWall() const {
    const glm::vec3 eye = Head().Position();
    const glm::vec3 toMessage =
        m_transformAdjuster->Parent()->PointToWorld(m_positionAdjusterDefault + m_adjustmentRayOffset) - eye;
    const float radius = glm::length(m_adjustmentRayExtents) * m_adjustmentRayExtentsRadiusRate;
    const Host::Physics::Filter walls{m_layerCollisionAdjustment, Host::Physics::Triggers::Ignore};
    return Host::Physics::CastSphere({eye, Host::Normalised(toMessage)}, radius, glm::length(toMessage), walls)
        .has_value();
}

void VelinInterface::MoveInterfaceHand() {
    if (!_transformHandAttacher) {
        return;
    }
    const glm::vec3 hand = VRPlatformManager::Instance()->PrimaryHandObject()->MyTransform()->Position();
    const glm::vec3 position = Host::Lerp(_transformHandAttacher->Position(), hand, Clock::FrameTime() * _speedFetch);
    const glm::vec3 eye = Head().Position();
    _transformHandAttacher->SetPose({position, QuaternionExtension::GetLookAt({eye.x, position.y, eye.z}, position)});
}

}  // namespace Fennic::Velin
