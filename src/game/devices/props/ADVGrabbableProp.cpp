/*
 * Runs taking and laying down as one task per prop that waits for a press and then acts on it.
 * Trigger events fill handList, the frame update turns that list into vibration and hand fading,
 * and the task polls it together with the grab button. A press on a prop without IsPlacable leads
 * to GrabAsync; on one with it, the group is searched for what the pressing hand holds, and
 * PlaceAsync moves that thing. The props of a group coordinate by reading each other's isGrabbing,
 * isProcessing and currentHand, so these have to be right whenever a task waits.
 */
#include "game/devices/props/ADVGrabbableProp.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/events/EntityAddonGrabbableParam.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "foundation/data/ColorDefine.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/indication/MaterialValues.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/physics/Collider.h"
#include "host/picture/materials/Material.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {

using Platform::VRPlatformManager;
using Platform::VRDefine::HandType;

// The case of the letters matters: "RightHand" gives Right, but "right_hand" gives Left.
HandType PropUtilities::GetHandType(std::string_view name) {
    return name.contains("Right") ? HandType::Right : HandType::Left;
}

namespace Props::ADV {
namespace {

using GestureMode = HandPoseController::GestureMode;
using Solvane::Interaction::PlayerHands::CurrentAvatar;
using Solvane::Pause::PauseCategory;
using Solvane::Pause::PauseData;

constexpr std::string_view OutlineColor = "_OutlineColor";
constexpr float TouchingHandAlpha = 0.5f;
constexpr float GrabPause = 0.2f;  // seconds from a grab to the sequence's answer
constexpr int PlacePause = 10;     // frames from a press on a place to its outcome

// Reads the side from the name of the collider's parent, so the collider has to have passed IsHand
// first. The parent of anything else would count as a left hand unless its name contained "Right".
HandType SideOf(const Host::Ref<Host::Collider>& hand) {
    return PropUtilities::GetHandType(hand->Place()->Parent()->ObjectName());
}

bool IsPaused() {
    const auto& menu = VelinManager::SystemMenuController();
    return menu && menu->IsOpen();
}

// While the system menu is open the button counts as released, so a press meant for the menu
// neither takes nor places a thing.
bool IsGrabButtonPressed(HandType hand) {
    const auto side = hand == HandType::Right ? UInput::TargetHandType::Right : UInput::TargetHandType::Left;
    return !IsPaused() && VelinManager::Inputs()->ButtonStatus(side, UInput::ButtonType::Grab).IsActive();
}

void Vibrate(HandType hand, float seconds, float amplitude) {
    VRPlatformManager::Platform()->Vibrate(hand, seconds, amplitude, 0.5f);
}

/// A held thing hangs at the palm: the avatar's own hand is switched off while it is hidden.
ParamEntityTarget PalmOf(HandType hand) {
    const VRPlatformManager& hub = *VRPlatformManager::Instance();
    const auto& tracker = hand == HandType::Right ? hub.RightHandObject() : hub.LeftHandObject();
    return {.Type = EntityTargetType::Direct, .DirectTarget = tracker->ManagedCollider()->PivotGrab()};
}

ParamEntityTarget PlaceOf(const EntityAddonGrabbableParam& place) {
    if (place.TargetPropIndex < 0) {
        return {.Type = EntityTargetType::Direct, .DirectTarget = place.TargetProp->Place()};
    }
    return {EntityTargetType::PropGlobal, place.TargetPropIndex};
}

// ---- The avatar's hands. Without an avatar these do nothing ----

void CapAlpha(HandType hand, float alpha, bool isForced) {
    if (const auto avatar = CurrentAvatar()) {
        avatar->SetHandMaxAlpha(AlphaType::Type_Grab, hand, alpha, isForced);
    }
}

void FadeHandsTo(HandMode mode) {
    if (const auto avatar = CurrentAvatar()) {
        avatar->ChangeHandActiveMode(mode, true);
    }
}

void SetGestureMode(GestureMode mode) {
    if (const auto avatar = CurrentAvatar()) {
        avatar->HandRight()->HandPoseController->Mode = mode;
        avatar->HandLeft()->HandPoseController->Mode = mode;
    }
}

void SetGestureWeight(HandType hand, float weight) {
    if (const auto avatar = CurrentAvatar()) {
        avatar->GetHand(hand)->HandPoseController->gestureWeight = weight;
    }
}

bool IsHandVisible(HandType hand) {
    const auto avatar = CurrentAvatar();
    return avatar && avatar->GetHand(hand)->IsRendererVisible();
}

// Undoes what touching and grabbing change on the hands: the alpha cap, the active mode and the
// gesture weight. The gesture mode is left alone, which is why OnSpawnEnded sets it separately.
void ShowBothHands() {
    CapAlpha(HandType::Both, 1, false);
    FadeHandsTo(HandMode::trackingHand);
    SetGestureWeight(HandType::Right, 1);
    SetGestureWeight(HandType::Left, 1);
}

}  // namespace

// ---- A spawn ----

void ADVGrabbableProp::OnSpawnBegun() {
    if (!entityAddonGrabbableParam) {
        entityAddonGrabbableParam = GetAddon<EntityAddonGrabbableParam>();
    }
    // On a first spawn there is no renderer yet and this does nothing. On a later one it writes to
    // the renderer found last time, so it has to come before SetupRenderer replaces that and reads
    // the default colour.
    SetOutlineColor(m_defaultOutlineColor);  // or the white of an earlier grab would pass for the thing's own colour
    SetupRenderer();
    FollowHands();
    InitialInteractionAsync(m_interaction.Start(SpawnToken()).Token()).Forget();
}

void ADVGrabbableProp::OnSpawnEnded() {
    // The rest of the group reads these flags through FindInGroup. A flag left set would block
    // their presses, or offer a thing to a place after this prop's spawn has ended.
    handList.clear();
    isGrabbing = false;
    isProcessing = false;
    // Needed even if nothing was held, since a mere touch already caps the alpha of a hand.
    ShowBothHands();
    SetGestureMode(GestureMode::Normal);
}

void ADVGrabbableProp::Release() {
    if (!IsSpawned()) {
        return;
    }
    // The way back and the wait for the next press share this new run and go on side by side.
    const Token token = m_interaction.Start(SpawnToken()).Token();
    ResetPositionAsync(token).Forget();
    SetOutlineColor(m_defaultOutlineColor);
    // Has to be asked before InteractionAsync, which clears isGrabbing.
    if (isGrabbing) {
        ShowBothHands();
    }
    InteractionAsync(token).Forget();
}

// GrabAsync and PlaceAsync call this once a press is accepted. Until then the target can despawn
// without taking this prop along.
void ADVGrabbableProp::DespawnWithTargetProp() {
    WhileSpawned(Param().TargetProp->OnDespawnedAsObservable().Subscribe([this] { Despawn(); }));
}

// ---- The group ----

Host::Ref<ADVGrabbableProp> ADVGrabbableProp::FindInGroup(bool ADVGrabbableProp::* flag) const {
    // Passes over members of another type and the prop itself, so a group may list all its props,
    // this one included.
    for (const auto& member : Param().GrabbleProps) {
        if (const auto other = member.As<ADVGrabbableProp>(); other && other.Get() != this && (*other).*flag) {
            return other;
        }
    }
    return nullptr;
}

Host::Ref<ADVGrabbableProp> ADVGrabbableProp::HeldBy(HandType hand) const {
    const auto held = FindInGroup(&ADVGrabbableProp::isGrabbing);
    return held && held->currentHand == hand ? held : nullptr;
}

// ---- Touching ----

void ADVGrabbableProp::FollowHands() {
    // Once the prop is grabbed, hands that enter or leave change nothing. Only entering also
    // depends on the view: if leaving did too, a hand that moved away at the wrong moment would
    // stay in handList.
    const auto isFreeHand = [this](const ColliderRef& other) { return !isGrabbing && IsHand(other); };
    WhileSpawned(VelinEventHelper::WhereViewInGameCompletely(Collider->EnteredAsObservable())
                     .Where(isFreeHand)
                     .Subscribe([this](const ColliderRef& hand) { BeginHover(SideOf(hand)); }));
    WhileSpawned(Collider->LeftAsObservable().Where(isFreeHand).Subscribe([this](const ColliderRef& hand) {
        EndHover(SideOf(hand));
    }));

    // Neither a scene change nor a pause moves a hand out of the trigger, so no leave event can be
    // relied on here. Without these two subscriptions the hand would stay in handList and could
    // still press.
    WhileSpawned(VelinManager::Screen()
                     ->SystemSceneLayerOutEndAsObservale()
                     .Where([](SystemSceneLayerType layer) { return layer == SystemSceneLayerType::InGame; })
                     .Subscribe([this] { EndAllHover(); }));
    WhileSpawned(VRPlatformManager::Instance()
                     ->OnChangePauseCategoryStateAsObservable()
                     .Where([](const PauseData& pause) {
                         return pause.isPaused && pause.category == PauseCategory::VelinGrabInteraction;
                     })
                     .Subscribe([this] { EndAllHover(); }));
}

void ADVGrabbableProp::BeginHover(HandType hand) {
    // A place ignores a hand that holds nothing of its group. Such a hand never gets into
    // handList, so PressingHand does not see its button either.
    if (Param().IsPlacable && !HeldBy(hand)) {
        return;
    }
    SetGestureMode(GestureMode::Grabbable);
    SetGestureWeight(hand, 1);
    if (const auto avatar = CurrentAvatar(); avatar && !IsHandVisible(hand)) {
        avatar->GetHand(hand)->HandPoseController->ForceUpdateFinger();
    }
    handList.push_back(hand);
}

void ADVGrabbableProp::EndHover(HandType hand) {
    // The hand may be missing, because a press clears the list and EndAllHover names both hands
    // without asking. The alpha is restored in either case.
    if (const auto entry = std::ranges::find(handList, hand); entry != handList.end()) {
        handList.erase(entry);
    }
    CapAlpha(hand, 1, false);
}

void ADVGrabbableProp::EndAllHover() {
    EndHover(HandType::Right);
    EndHover(HandType::Left);
}

void ADVGrabbableProp::OnEntityUpdate() {
    if (handList.empty() || IsPaused()) {
        return;
    }
    for (const HandType hand : handList) {
        // Each call lasts one frame, so the vibration runs out by itself once the list is empty or
        // the menu opens.
        Vibrate(hand, Host::Clock::FrameTime(), 0.1f);
        if (!Param().IsPlacable) {
            CapAlpha(hand, TouchingHandAlpha, true);
        }
    }
}

HandType ADVGrabbableProp::PressingHand() const {
    // If both hands touch the prop and press, Right wins, whichever came first.
    for (const HandType hand : {HandType::Right, HandType::Left}) {
        if (std::ranges::find(handList, hand) != handList.end() && IsGrabButtonPressed(hand)) {
            return hand;
        }
    }
    return HandType::None;
}

// ---- Taking and laying down ----

Host::Task<> ADVGrabbableProp::InitialInteractionAsync(Token token) {
    if (Collider->Shape() != Host::ColliderShape::Sphere) {
        throw Host::InvalidCastException(fmt::format("The collider of \"{}\" is not a sphere.", ObjectName()));
    }
    // A sphere without size keeps hands from touching the prop until the sequence has stopped.
    // InteractionAsync then sets the real radius.
    Collider->SetRadius(0);
    co_await Host::WaitUntil([] { return General().IsStopSequence(); }, token);
    // GrabAsync and PlaceAsync leave the collider switched off, so a prop that is spawned again
    // needs this.
    Collider->SetEnabled(true);
    co_await InteractionAsync(token);
}

Host::Task<> ADVGrabbableProp::InteractionAsync(Token token) {
    isGrabbing = false;
    Collider->SetRadius(Param().Radius);
    // Only a place repeats this loop. A grab or a successful placing ends the task, and the prop
    // then takes no press until Release or another spawn starts a new one.
    for (;;) {
        const HandType hand = co_await WaitForPressAsync(token);
        if (!Param().IsPlacable) {
            co_return co_await GrabAsync(hand, token);
        }
        if (const auto held = HeldBy(hand)) {
            co_return co_await PlaceAsync(held, token);
        }
        // The hand no longer holds anything of the group, for example because Release came after
        // it touched the place. isProcessing stays set for these 10 frames, so the group ignores
        // presses until WaitForPressAsync clears it.
        co_await Host::Frames(PlacePause, token);
    }
}

Host::Task<HandType> ADVGrabbableProp::WaitForPressAsync(Token token) {
    isProcessing = false;
    co_await Host::WaitUntil(
        [this] { return PressingHand() != HandType::None && !FindInGroup(&ADVGrabbableProp::isProcessing); }, token);
    const HandType hand = PressingHand();
    const HandType other = hand == HandType::Right ? HandType::Left : HandType::Right;
    // Set before the next wait, so that any prop of the group that checks its own condition from
    // here on keeps waiting. Clearing handList stops the vibration and fading in OnEntityUpdate.
    isProcessing = true;
    handList.clear();
    Vibrate(hand, 0.1f, 0.3f);
    Vibrate(other, 0, 0);
    // The other hand may have been touching too. After a grab its leaving is filtered out, so its
    // alpha has to be restored here.
    CapAlpha(other, 1, false);
    co_return hand;
}

Host::Task<> ADVGrabbableProp::GrabAsync(HandType hand, Token token) {
    currentHand = hand;
    FadeHandsTo(hand == HandType::Right ? HandMode::NoRightHand : HandMode::NoLeftHand);
    SetGestureWeight(hand, 0);
    // Set before the collider is switched off: a leave event raised by that is then ignored, and
    // does not bring back the alpha of the hand that is being hidden.
    isGrabbing = true;
    Collider->SetEnabled(false);

    DespawnWithTargetProp();
    co_await AttachAsync(Param().TargetProp, PalmOf(hand), token);
    SetOutlineColor(ColorDefine::White);

    // isProcessing stays set through this delay, so no place of the group accepts a press before
    // the thing has arrived and the pause is over.
    co_await Host::Delay(GrabPause, token);
    isProcessing = false;
    General().ForcePausedForSequence(Param().Index);

    // The gesture comes back only when the hand can no longer be seen, so the fingers do not
    // visibly change while it fades. Without an avatar the wait ends at once.
    co_await Host::WaitWhile([hand] { return IsHandVisible(hand); }, token);
    SetGestureMode(GestureMode::Normal);
    SetGestureWeight(hand, 1);
}

Host::Task<> ADVGrabbableProp::PlaceAsync(Host::Ref<ADVGrabbableProp> held, Token token) {
    // `held` is the prop that was grabbed, and `thing` is the object it hung on the hand. This
    // prop's own TargetProp is the place.
    const int index = held->Param().Index;
    const auto thing = held->Param().TargetProp;
    FadeHandsTo(HandMode::trackingHand);
    Collider->SetEnabled(false);

    DespawnWithTargetProp();
    co_await AttachAsync(thing, PlaceOf(Param()), token);
    held->SetOutlineColor(held->m_defaultOutlineColor);
    SeatOnPlace(thing);

    co_await Host::Frames(PlacePause, token);
    co_await Host::WaitUntil([] { return General().IsStopSequence(); }, token);
    ShowBothHands();
    General().ForceEnd(index);
}

Host::Task<> ADVGrabbableProp::AttachAsync(Host::Ref<BaseEntityProp> thing, ParamEntityTarget destination,
                                           Token token) {
    // The snap settings are those of the prop that runs this: the thing's own for a grab, the
    // place's for laying down. Without snapping the thing keeps its pose, and SnapPos and SnapRot
    // have no effect.
    const bool isSnapping = Param().ShouldSnapping;
    ParamCoodinate pose(Param().SnapPos, Host::Normalised(Param().SnapRot));
    pose.IsKeepPosition = pose.IsKeepRotation = !isSnapping;
    return thing->MoveToAsync(destination, pose, {}, ObjectAttachModeType::Parentize, isSnapping, {}, token);
}

void ADVGrabbableProp::SeatOnPlace(const Host::Ref<BaseEntityProp>& thing) const {
    const auto place = Param().TargetProp;
    // Whichever destination PlaceOf chose, the thing becomes a child of the place's TargetProp,
    // even after a move to a global prop.
    if (!Param().ShouldSnapping) {
        return thing->Place()->SetParent(place->Place());
    }
    // The action captures the references and the pose, not this prop, so it does not depend on the
    // prop when it runs. The place or the thing may be gone by then, hence the checks.
    thing->AddDitherAction([thing, place, seat = Host::Pose{Param().SnapPos, Host::Normalised(Param().SnapRot)}] {
        if (place && !thing->IsDisposed()) {
            thing->Place()->SetParent(place->Place());
            thing->Place()->SetLocalPose(seat);
        }
    });
}

Host::Task<> ADVGrabbableProp::ResetPositionAsync(Token token) {
    const ParamCoodinate origin(Param().TargetPrevPos, Host::Normalised(Param().TargetPrevRot));
    co_await Param().TargetProp->MoveToAsync({EntityTargetType::World}, origin, {}, ObjectAttachModeType::Detach, true,
                                             {}, token);
    // A grab switched this off. It comes back only after the move, so the thing cannot be touched
    // on its way back.
    Collider->SetEnabled(true);
}

// ---- The outline ----

void ADVGrabbableProp::SetupRenderer() {
    m_addonRenderer = nullptr;
    const auto look = Param().TargetProp ? Param().TargetProp->GetAddon<BaseEntityAddonRenderer>() : nullptr;
    if (!look) {
        return;
    }
    // The first material with an outline colour supplies the default for the whole look. If none
    // has one, m_addonRenderer stays empty and SetOutlineColor does nothing.
    for (const auto& material : look->ManagedMaterials()) {
        if (material->Has(OutlineColor)) {
            m_defaultOutlineColor = material->GetColor(OutlineColor);
            m_addonRenderer = look;
            return;
        }
    }
}

void ADVGrabbableProp::SetOutlineColor(const Host::Color& color) const {
    if (m_addonRenderer) {
        InteractableObject::SetWhereDeclared(m_addonRenderer->ManagedMaterials(), OutlineColor, glm::vec4(color));
    }
}

}  // namespace Props::ADV
}  // namespace Fennic::Velin
