// The mode's life, the hold of the pin device, the area triggers, and the warning on the area's border.
#include "game/exploration/dream/ExtendedDreamSystem.h"

#include "engine/characters/AvatarController.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/TransitionManager.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/devices/scene/gauges/IndicatorMediatorBase.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/exploration/dream/ExtendedDreamTable.h"
#include "game/exploration/visor/PinDeviceDisplayer.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/interaction/HandController.h"
#include "host/objects/Clone.h"
#include "host/objects/Layers.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"
#include "host/picture/Camera.h"
#include "platform/VRPlatformManager.h"

#include <algorithm>

namespace Fennic::Solvane::Visor {
namespace {

using Velin::VelinManager;

constexpr float WallTestLength = 100;        // metres ahead of the eye at which the search for the border begins
// This is the sine of 45 degrees, so a face that leans up to 45 degrees from the vertical still
// counts as a wall.
constexpr float SteepestWall = 0.70710677f;  // a normal with a greater vertical part belongs to a floor or a ceiling

bool IsTeleporting() {
    const auto locomotion = Velin::LocomotionController::Find();
    return locomotion && locomotion->IsTeleportInProgress();
}

}  // namespace

Host::Task<> ExtendedDreamSwither::TryExtendedDreamAsync(Host::CancellationToken token) {
    return ExtendedDreamSystem::Instance()->TryExtendedDreamAsync(std::move(token));
}

// ---- Life ----

void ExtendedDreamSystem::OnAwakeSingleton() {
    if (_forcedCancellationAreaMessage) {
        m_messageAnimator = _forcedCancellationAreaMessage->Get<Host::StateAnimator>();
    }
    if (m_TransitionParticlePrefab) {
        m_TransitionParticle = Host::Clone(m_TransitionParticlePrefab);
        m_TransitionParticle->Survive();
    }
    // SetEffect writes only while m_effect is the newest run, so a run must be started before
    // SwitchEffectsOff can set the sphere to 1, its off value.
    StartEffect();
    SwitchEffectsOff();
    _table = Host::SceneObject::FindFirst<ExtendedDreamTable>();
    _extendedDreamAreaLayer = Host::Layers::Index("ExtendedDreamArea");
    SubscribeToVelinAsync().Forget();
    m_swither = std::make_unique<ExtendedDreamSwither>();
}

void ExtendedDreamSystem::OnShutdownSingleton() {
    m_swither.reset();
    // Ending the dream here resets the area's status and publishes false, and, if the engine still
    // exists, gives back the auto-save lock.
    SetDreamedArea(nullptr);
    if (m_TransitionParticle) {
        Host::Destroy(m_TransitionParticle);
    }
}

Host::Task<> ExtendedDreamSystem::SubscribeToVelinAsync() {
    co_await Host::WaitUntil(VelinManager::IsExistAndInitialized, Lifetime());
    TransitionManager::Instance()
        .ReactiveCurrentScene()
        .Subscribe([this](const Host::Scene& scene) { OnSceneChanged(scene); })
        .AddTo(this);
    // Until this is set, OnInside, OnLateFrame and TryDisplayPinDevice return early, which keeps
    // them from using the engine before it is initialized.
    m_isReady = true;
}

void ExtendedDreamSystem::OnSceneChanged(const Host::Scene& scene) {
    m_attachingColliders.clear();
    _isStayingInExtendedDreamArea = false;
    // A toggle changes scenes itself, so the dream is left alone while one runs; its own cleanup
    // looks afterwards whether the dreamed scene is still valid. At other times the dream survives
    // only a change to the area's own event scene. An invalid scene ends it too.
    if (m_dreamedArea && !IsTransitionPlaying() &&
        !(scene.IsValid() && scene.Name() == m_dreamedArea->ExtendedDreamEvtSceneName())) {
        SetDreamedArea(nullptr);
    }
}

std::shared_ptr<ExtendedDreamModel> ExtendedDreamSystem::CurrentArea() const {
    return _table ? _table->GetCurrent() : nullptr;
}

bool ExtendedDreamSystem::IsLocked() const {
    return VelinManager::States()->GetFileSwitch(m_idLockFileFlag);
}

void ExtendedDreamSystem::Lock() {
    VelinManager::States()->SetFileSwitch(m_idLockFileFlag, true);
}

void ExtendedDreamSystem::Unlock() {
    VelinManager::States()->SetFileSwitch(m_idLockFileFlag, false);
}

void ExtendedDreamSystem::SetHapticImpulse() {
    if (_rightHandController) {
        _rightHandController->SendHapticImpulse(_hapticAmplitude, _hapticDuration);
    }
}

// ---- Each frame ----

void ExtendedDreamSystem::OnFrame() {
    const bool isPressed = PollDecide();
    // Only the change from released to pressed starts the device, so a button held on after one
    // attempt does not begin another. The exchange must stand first: behind isPressed it would be
    // skipped on release, the old true would stay, and the next press would be missed.
    if (!std::exchange(_isPreviousDecide, isPressed) && isPressed) {
        TryDisplayPinDevice();
    }
    const bool mayWarn = IsExtendedDream() && !IsBusy();
    // When the dream ends or a switch begins, the warning vanishes at once. When the player merely
    // turns or steps away from the border, it closes with its animation.
    SetMessageActive(mayWarn && _isShowforcedCancellationAreaMessage, !mayWarn);
}

void ExtendedDreamSystem::OnLateFrame() {
    if (!m_isReady || !VelinManager::HasInstance()) {
        return;
    }
    if (_isStayingInExtendedDreamArea) {
        FindNearWall();
    }
    const auto& avatar = VelinManager::Objects()->Avatars()->CurrentAvatar();
    if (avatar && avatar->Chest()) {
        Place()->SetPosition(avatar->Chest()->Place()->Position());
    }
}

// ---- The hold ----

bool ExtendedDreamSystem::PollDecide() {
    using Input = Velin::VelinInput;
    return VelinManager::IsExistAndInitialized() &&
           VelinManager::Inputs()->ButtonStatus(Input::TargetHandType::Right, Input::ButtonType::Decide).IsActive();
}

/// A manager that is absent blocks nothing.
bool ExtendedDreamSystem::IsBlockedByOthers() const {
    const auto& gauges = Indicator::IndicatorMediatorBase::Instance();
    const auto& quests = SubQuest::SubQuestManager::Instance();
    const auto& dive = MemoryDive::MemoryDiveManager::Instance();
    const auto& menu = VelinManager::SystemMenuController();
    return VelinManager::Sequence()->IsNormalPlaying() || (gauges && gauges->IsAnyPlaying()) ||
           (m_memoryRoomTransitioner && m_memoryRoomTransitioner->IsLoading()) ||
           (quests && (quests->IsSubQuestPlaying() || quests->IsNPCTalking())) || (dive && dive->IsMemoryDiveBusy()) ||
           (menu && menu->IsOpen()) ||
           VelinManager::Screen()->TargetSystemSceneLayer() == Velin::SystemSceneLayerType::InMenu;  // it is opening
}

void ExtendedDreamSystem::TryDisplayPinDevice() {
    // The order matters: IsLocked and IsBlockedByOthers use engine parts without a null check, so
    // m_isReady is tested before them. Being outside the area is no obstacle here, as the device
    // is shown there too.
    if (IsBusy() || !m_isReady || IsLocked() || IsBlockedByOthers()) {
        return;
    }
    if (const Area area = CurrentArea()) {
        BootPinDeviceAsync(area).Forget();
    }
}

Host::Task<> ExtendedDreamSystem::BootPinDeviceAsync(Area area) {
    _isProcessingPinDevice = true;
    // Runs on a cancellation or an exception as well, since a flag left on would keep IsBusy()
    // true and block every later hold.
    const Host::Finally released([this] { _isProcessingPinDevice = false; });

    _pinDeviceDisplayer->Display(area->GetAreaStatus(), _isStayingInExtendedDreamArea);
    // A gauge can also be filled outside the area, but then the device just fades out. Inside an
    // area that cannot be dreamed, the player still gets the vibration and the new image, without
    // a switch.
    if (co_await FillGaugeAsync() && _isStayingInExtendedDreamArea) {
        SetHapticImpulse();
        _pinDeviceDisplayer->CrossFadePinImage();
        if (area->CanExtendedDream()) {
            // The switch is not awaited, so the device fades after its own delay, however long the
            // switch takes.
            TryPlayEndEffectExtendedDreamAsync(Lifetime()).Forget();
        }
        co_await Host::Delay(_fadeOutWaitForSeconds, Lifetime(), {.isUnscaled = true});
    }
    _pinDeviceDisplayer->FadeOut();
}

/// Gives false when the player lets go, crosses the area's border, or is taken by another feature.
Host::Task<bool> ExtendedDreamSystem::FillGaugeAsync() {
    const bool wasInside = _isStayingInExtendedDreamArea;
    const float duration = _durationRegardedAsCompleteExtendedDream;
    // Catches a player who has left and come back between two checks, when the comparison with
    // wasInside would see no difference.
    m_isForceCancel = false;
    // With a duration of 2 and frames of 0.5 s the gauge shows 0.25, 0.5, 0.75 and 1, then 1 once
    // more, because 2 still passes the test. A duration of 0 gives one pass with a full gauge and
    // no division by zero.
    for (float elapsed = 0; elapsed <= duration;) {
        if (m_isForceCancel || _isStayingInExtendedDreamArea != wasInside || !PollDecide() || IsBlockedByOthers()) {
            co_return false;
        }
        elapsed += Host::Clock::FrameTime();
        _pinDeviceDisplayer->SetGauge(elapsed < duration ? elapsed / duration : 1);
        co_await Host::NextFrame(Lifetime());
    }
    co_return true;
}

// ---- Area triggers ----

/// A swap and a change of scene forget the triggers. Those that the player still touches count again from the next
/// step.
void ExtendedDreamSystem::OnInside(const Host::Ref<Host::Collider>& other) {
    const Host::Ref<Host::SceneObject> trigger = other->Self();
    if (!m_isReady || trigger->Layer() != _extendedDreamAreaLayer ||
        std::ranges::count(m_attachingColliders, trigger)) {
        return;
    }
    m_attachingColliders.push_back(trigger);
    _isStayingInExtendedDreamArea = true;
    if (const Area area = CurrentArea()) {
        area->ChangeAreaStatusByOutsideZone(false);
        area->MatchAreaStatus(IsExtendedDream());  // a locked dream lets him walk out and in again
    }
}

void ExtendedDreamSystem::OnLeft(const Host::Ref<Host::Collider>& other) {
    // A trigger that a swap or a change of scene has already forgotten does not count as leaving,
    // so the old area's vanishing cannot throw the player out of the dream.
    if (std::erase(m_attachingColliders, Host::Ref<Host::SceneObject>(other->Self())) == 0) {
        return;
    }
    // Nobody tells of a trigger that is destroyed or switched off.
    std::erase_if(m_attachingColliders, [](const auto& each) { return !each || !each->IsActiveInHierarchy(); });
    LeaveUnlessInsideAsync().Forget();
}

/// A teleport or a switch of the dream may end in another trigger, which counts from the first step after that on.
Host::Task<> ExtendedDreamSystem::LeaveUnlessInsideAsync() {
    const auto isOnTheWay = [this] { return IsTeleporting() || IsTransitionPlaying(); };
    // Waiting for the end of a physics step lets the contacts at the new place be listed before
    // the list is judged.
    co_await Host::WaitWhile(isOnTheWay, Lifetime(), Host::FramePoint::FixedLast);
    // The exchange is reached only with an empty list, so the flag stays on while any trigger is
    // touched. If several of these tasks are waiting, the first one clears the flag and the others
    // stop here, so one departure is handled once.
    if (!m_attachingColliders.empty() || !std::exchange(_isStayingInExtendedDreamArea, false)) {
        co_return;
    }
    TryForcedCancelExtendedDreamAsync(Lifetime()).Forget();
    if (const Area area = CurrentArea()) {
        area->ChangeAreaStatusByOutsideZone(true);
    }
}

// ---- The warning on the area's border ----

/// No ray hits what it starts in, so the border is sought from the outside, back towards the eye.
void ExtendedDreamSystem::FindNearWall() {
    // Cleared first, so that every way out below without a hit leaves the warning off.
    _isShowforcedCancellationAreaMessage = false;
    if (!m_dreamedArea || !_forcedCancellationAreaMessage) {
        return;
    }
    const Host::Transform& eye = *Platform::VRPlatformManager::Instance()->EyeCamera()->Place();
    // With the border 2 m ahead, the ray starts 98 m beyond it, meets its outer face and gives a
    // point 2 m from the eye, which warns if ForceCancelDistance() is at least 2. If the area
    // reaches further than 100 m ahead, the ray starts inside it and does not find that border.
    const auto hit =
        Host::Physics::Cast({eye.Position() + eye.Forward() * WallTestLength, -eye.Forward()}, WallTestLength,
                            {1u << _extendedDreamAreaLayer, Host::Physics::Triggers::Include});
    if (hit && glm::distance(hit->point, eye.Position()) <= m_dreamedArea->ForceCancelDistance() &&
        std::abs(hit->normal.y) <= SteepestWall) {
        _forcedCancellationAreaMessage->Place()->SetPosition(hit->point);
        _forcedCancellationAreaMessage->Place()->SetLocalRotation(Host::LookRotation(hit->normal));
        _isShowforcedCancellationAreaMessage = true;
    }
}

/// Without `forceOff` the warning goes only once its closing animation has ended.
void ExtendedDreamSystem::SetMessageActive(bool state, bool forceOff) {
    const auto& message = _forcedCancellationAreaMessage;
    // OnFrame calls this every frame, so a warning that is already hidden is left alone.
    if (!message || (!state && !message->IsActiveSelf())) {
        return;
    }
    if (m_messageAnimator) {
        m_messageAnimator->Set("isOn", state);
    }
    // While closing, the object stays active so that its animator can run on; the first call that
    // finds it in "anm@Off" switches the object off. Without an animator it goes at once.
    const bool isClosing = !forceOff && m_messageAnimator && !m_messageAnimator->Current().Is("anm@Off");
    message->SetActive(state || isClosing);
}

}  // namespace Fennic::Solvane::Visor
