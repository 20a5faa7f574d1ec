/*
 * Casts a ray along each registered laser once a frame and turns the result into pointer events.
 * For each laser, `Process` finds the hit, reports entering and leaving, adjusts the beam, and
 * then handles the trigger and dragging. All lasers share one camera and one hit list, so they are
 * processed one after another, while presses and drags live in each laser's own event data. The
 * reserved layer mode decides which layers the camera and the collider caster accept.
 */
#include "platform/laser/LaserInputModule.h"

#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/base/Scratch.h"
#include "host/frame/Clock.h"
#include "host/objects/Destruction.h"
#include "host/picture/Camera.h"
#include "host/picture/Picture.h"
#include "host/pointer/ColliderCaster.h"
#include "host/pointer/InterfaceEvents.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/laser/LaserController.h"
#include "platform/laser/LaserPointerEventData.h"

#include <ranges>

namespace Fennic::Platform {

using Host::InterfaceEvents;
using VRDefine::LaserLayerMode;

namespace {

/// Where a position is on what was hit, which may sway with the player's head.
glm::vec3 PlaceOn(const Host::PointerHit& hit, const glm::vec3& position) {
    // Only position and rotation are undone, not scale, so the result stays in metres. A surface
    // at (1, 0, 0) without rotation turns (1.2, 0.5, 0) into (0.2, 0.5, 0).
    const Host::Transform& surface = hit.panel ? *hit.panel->Place() : *hit.object->Place();
    return glm::inverse(surface.Rotation()) * (position - surface.Position());
}

/// How far the player's hand reaches behind the beginning of its laser, in metres. With a mouse it has none there.
float LeadOf(const LaserController& laser) {
    constexpr float HandLength = 0.15f;
    const auto platform = VRPlatformManager::Platform();
    return laser.HasTracker() && platform && !platform->IsHandInEye() ? HandLength : 0;
}

/// What the laser was on when the trigger changed, of which it hears a frame later. In long frames the player points
/// elsewhere by then.
const Host::PointerHit& HitAtChange(const LaserPointerEventData& data) {
    // The earlier hit counts only if its object is still active and differs from the current one;
    // for the same object the current hit has the newer position. The result refers into `data`,
    // so copy it before the hits change.
    const auto& before = data.previousHit.object;
    return before && before->IsActiveInHierarchy() && before != data.currentHit.object ? data.previousHit
                                                                                       : data.currentHit;
}

}  // namespace

// ---- Beginning and end ----

void LaserInputModule::OnCreated() {
    s_module = this;
    // The camera has to exist before the subscription below, whose handler sets its mask.
    // `MakeCamera` has already applied the starting mode, so the current priority can be skipped.
    MakeCamera();
    m_reserveLayerMode.ReactiveCurrentPriority()
        .SkipCurrent()
        .Subscribe([this](int priority) { ApplyLayerMode(static_cast<LaserLayerMode>(priority)); })
        .AddTo(this);
}

void LaserInputModule::MakeCamera() {
    const auto object = Host::SceneObject::Create("LIM UI Camera");
    object->Survive();
    m_uiCamera = object->Add<Host::Camera>();
    // The camera only lends its pose and mask to the cast.
    m_uiCamera->SetEnabled(false);
    m_uiCamera->SetClearKind(Host::ClearKind::Nothing);
    m_raycasterPhysic = object->Add<Host::ColliderCaster>();
    ApplyLayerMode(LaserLayerMode::Normal);
}

void LaserInputModule::OnDestroyed() {
    if (m_uiCamera) {
        // The camera sits on an object of its own, so it has to be destroyed explicitly.
        Host::Destroy(m_uiCamera->Self());
    }
}

Host::Ref<Host::Camera> LaserInputModule::ModuleCamera() {
    return s_module ? s_module->m_uiCamera : nullptr;
}

void LaserInputModule::AddLaser(const Host::Ref<LaserController>& l) {
    if (m_pointers.size() >= LAZER_MAX) {
        Host::Log::Error("There are too many lasers. This one works only when another one goes.", l.Get());
    }
    // A laser over the limit is still added. `Process` takes only the first `LAZER_MAX` entries,
    // so it moves up once an earlier one is removed.
    m_pointers.push_back({l, std::make_shared<LaserPointerEventData>()});
    m_pointers.back().data->LaserController = l;
}

void LaserInputModule::RemoveLaser(const Host::Ref<LaserController>& l) {
    const auto found = std::ranges::find(m_pointers, l, &Pointer::laser);
    if (found == m_pointers.end()) {
        return;
    }
    // This copy keeps the event data alive after the erase. The entry goes first, so receivers of
    // the events below no longer find the laser in the list.
    const auto data = found->data;
    m_pointers.erase(found);
    // Ends a press or drag with its up and drag end events, but without click or drop.
    Release(*data, false);
    InterfaceEvents::MovePointer(*data, nullptr);
}

std::vector<Host::Ref<LaserController>> LaserInputModule::LasersOn(const Host::Ref<Host::SceneObject>& object) const {
    std::vector<Host::Ref<LaserController>> lasers;
    for (const Pointer& pointer : m_pointers) {
        if (std::ranges::count(pointer.data->hovered, object) > 0) {
            lasers.push_back(pointer.laser);
        }
    }
    return lasers;
}

// ---- What lasers may hit ----

void LaserInputModule::ReserveLayerMode(LaserLayerMode mode, const Host::Identity& source) {
    m_reserveLayerMode.AddReserve(static_cast<int>(mode), source);
}

void LaserInputModule::DisposeLayerMode(const Host::Identity& source) {
    m_reserveLayerMode.RemoveReserve(source);
}

void LaserInputModule::ChangeDataLayerMask(const Host::Ref<DataLayerMaskLaser>& data) {
    m_dataLayerMasks = data;
    // Applies the new layers at once. This also replaces a mask set by `SetUICameraMask`.
    ApplyLayerMode(static_cast<LaserLayerMode>(m_reserveLayerMode.CurrentPriority()));
}

void LaserInputModule::SetUICameraMask(std::uint32_t mask) {
    m_uiCamera->SetMask(mask);
}

void LaserInputModule::ApplyLayerMode(LaserLayerMode mode) {
    const auto apply = [this](std::uint32_t all, std::uint32_t physics) {
        // `FindHit` checks every hit against the camera's mask, so a collider's layer has to be in
        // both masks to count.
        m_uiCamera->SetMask(all);
        m_raycasterPhysic->SetEventMask(physics);
    };
    switch (mode) {
        case LaserLayerMode::Default:
        case LaserLayerMode::Normal:
            return apply(m_dataLayerMasks->UiLayers(), m_dataLayerMasks->PhysicsLayers());
        case LaserLayerMode::IgnoreObject:
            return apply(m_dataLayerMasks->UiLayers(), m_dataLayerMasks->PhysicsInMenuLayers());
        case LaserLayerMode::OnlyDebug:
            // No collider layers here: only what is on the debug layers remains.
            return apply(m_dataLayerMasks->DebugLayers(), 0);
        case LaserLayerMode::Nothing:
            return apply(0, 0);
        default:
            throw Host::ArgumentOutOfRangeException("mode", static_cast<int>(mode));
    }
}

// ---- Once a frame ----

// Receivers may destroy any laser at once, which takes its pointer out of the list.
void LaserInputModule::Process() {
    Host::ScratchList<Pointer> pointers;
    // The copy also shares ownership of the event data, which stays valid if a receiver removes
    // the laser meanwhile.
    std::ranges::copy(m_pointers | std::views::take(LAZER_MAX), std::back_inserter(pointers));
    for (int id = 0; const Pointer& pointer : pointers) {
        // Numbers are given before the partition below, so they follow the order of adding and not
        // which laser is active.
        pointer.data->id = id++;
    }

    // When he changes hands, a button that both point at has to hear first that the one leaves.
    std::ranges::partition(
        pointers, [](const Pointer& pointer) { return pointer.laser && !pointer.laser->IsActiveAndEnabled(); });
    for (const auto& [laser, data] : pointers) {
        if (laser) {
            // Holds the laser while it is processed, since a receiver may destroy it in the
            // middle.
            const Host::Pin pin = Host::PinOf(*laser);
            Process(*laser, *data);
        }
    }
}

void LaserInputModule::Process(LaserController& laser, LaserPointerEventData& data) {
    // Clears the selection every frame; `Press` selects again if its target takes it.
    InterfaceEvents::Select(nullptr, data);
    Cast(laser, data);
    const Host::PointerHit& hit = data.currentHit;
    InterfaceEvents::MovePointer(data, hit.object);
    // A receiver of the enter and leave events may have destroyed the laser.
    if (!data.LaserController) {
        return;
    }
    // A point within the hand's reach takes precedence over the hit for drawing, but the events
    // still go to the hit object.
    if (laser.ReachedPoint()) {
        laser.AimBeamAt(*laser.ReachedPoint());
    } else if (!hit.object) {
        laser.AdjustLaserDistance(0);
    } else if (hit.distance > 0) {
        laser.AdjustLaserDistance(hit.distance);
        laser.AdjustLaserPosition(hit.position);
    }
    if (laser.GetTriggerDown()) {
        Press(data);
    } else if (laser.GetTriggerUp()) {
        Release(data, true);
    }
    // Does nothing in the frame of a press, because `Press` sets `delta` to zero.
    Drag(data);
}

void LaserInputModule::Cast(const LaserController& laser, LaserPointerEventData& data) {
    data.isUsed = false;
    data.delta = {0, 0};
    data.previousHit = std::exchange(data.currentHit, {});
    if (!laser.IsActiveAndEnabled()) {
        // Without any hits, `MovePointer` makes an inactive laser leave its object, and
        // `HitAtChange` cannot fall back on an old one.
        data.previousHit = {};
        return;
    }
    const float lead = LeadOf(laser);
    // The ray starts behind the laser by `lead`, so that it also meets a panel into which the hand
    // reaches. `FindHit` takes that stretch off the distance again.
    m_uiCamera->Place()->SetPose(
        {laser.Place()->Position() - laser.Place()->Forward() * lead, laser.Place()->Rotation()});
    // The middle of the picture, so that the ray follows the camera's forward axis.
    data.position = Host::Picture::Size() / 2;
    FindHit(data, lead);
    if (data.currentHit.object) {
        const glm::vec3 before = data.Dim3Position;
        const bool isDragged = data.dragObject && data.pressHit.object;
        // During a drag the position is measured on the surface that was pressed, even if the
        // laser is now on another one. Otherwise it would jump between two origins.
        data.Dim3Position = PlaceOn(isDragged ? data.pressHit : data.currentHit, data.currentHit.position);
        data.delta = data.Dim3Position - before;
    }
}

// What lies ahead of the laser comes first, then a panel in which the hand is.
void LaserInputModule::FindHit(LaserPointerEventData& data, float lead) {
    constexpr float ShortestBeam = 0.02f;  // metres
    InterfaceEvents::Cast(data, m_hits);
    // A modal panel adds a hit without an object, which hides all that is behind it.
    const auto end = std::ranges::find_if(m_hits, [](const Host::PointerHit& hit) { return !hit.object; });
    const auto find = [&](auto isThere) {
        return std::find_if(m_hits.begin(), end, [&](const Host::PointerHit& hit) {
            // The shift binds before the `&`: a mask of 32 and layer 5 give 1.
            return (m_uiCamera->Mask() >> hit.object->Layer() & 1) && isThere(hit);
        });
    };
    // Hits nearer than `lead` lie beside the hand, behind the laser's beginning. Of those, the
    // second search accepts only panels, not colliders.
    auto found = find([&](const Host::PointerHit& hit) { return hit.distance >= lead; });
    if (found == end) {
        found = find([](const Host::PointerHit& hit) { return hit.panel != nullptr; });
    }
    if (found != end) {
        data.currentHit = *found;
        // With a lead of 0.15, a hit at 1.15 becomes 1.0, and a panel at 0.10 becomes 0.02 instead
        // of negative. A found hit therefore always has a distance above 0, which `Process` needs
        // to show it.
        data.currentHit.distance = std::max(found->distance - lead, ShortestBeam);
    }
}

// ---- The trigger ----

void LaserInputModule::Press(LaserPointerEventData& data) {
    constexpr double DoubleClickSeconds = 0.3;
    data.pressFrame = Host::Clock::FrameCount();
    data.pressPosition = data.position;
    data.pressHit = HitAtChange(data);
    const Host::Ref<Host::SceneObject> object = data.pressHit.object;
    if (object) {
        // `pressHit` may be the hit of the frame before, so the position is taken again from it.
        // The drag distance then counts from where the player pressed.
        data.Dim3Position = PlaceOn(data.pressHit, data.pressHit.position);
    }
    data.Dim3PressPosition = data.Dim3Position;
    data.SetPressObject(nullptr);
    // Set before `PotentialDragReceiver` is told, so that a receiver can turn the threshold off
    // for this press.
    data.usesDragThreshold = true;
    data.delta = {0, 0};
    data.isDragging = false;
    if (!object) {
        return;
    }
    data.isEligibleForClick = true;
    auto target = InterfaceEvents::SendUp<Host::PointerDownReceiver>(object, data);
    if (!target) {
        // Nothing took the press itself, so the object that would take the click becomes the press
        // object; `Release` compares against it.
        target = InterfaceEvents::Nearest<Host::PointerClickReceiver>(object);
    }
    if (target) {
        const double now = Host::Clock::UnscaledTime();
        // Time counts from press to press. Presses on the same target at 10.0, 10.2 and 10.6
        // seconds give click counts of 1, 2 and 1.
        const bool isAgain = target == data.LastPress() && now - data.clickTime < DoubleClickSeconds;
        data.clickCount = isAgain ? data.clickCount + 1 : 1;
        data.clickTime = now;
        data.SetPressObject(target);
        data.rawPressObject = object;
        InterfaceEvents::Select(InterfaceEvents::Nearest<Host::SelectedReceiver>(target) ? target : nullptr, data);
    }
    data.dragObject = InterfaceEvents::Nearest<Host::DragReceiver>(object);
    InterfaceEvents::Send<Host::PotentialDragReceiver>(data.dragObject, data);
}

void LaserInputModule::Release(LaserPointerEventData& data, bool mayClick) {
    // A click within one frame is heard in two.
    const bool isWithinFrame = Host::Clock::FrameCount() == data.pressFrame + 1;
    const Host::Ref<Host::SceneObject> object = (isWithinFrame ? data.pressHit : HitAtChange(data)).object;
    InterfaceEvents::Send<Host::PointerUpReceiver>(data.PressObject(), data);
    if (mayClick) {
        const auto clicked = InterfaceEvents::Nearest<Host::PointerClickReceiver>(object);
        // A click needs the press and the release to lead to the same receiver. Otherwise a
        // dragged object is dropped on what the laser is on now.
        if (data.PressObject() == clicked && data.isEligibleForClick) {
            InterfaceEvents::Send<Host::PointerClickReceiver>(clicked, data);
        } else if (data.dragObject) {
            InterfaceEvents::SendUp<Host::DropReceiver>(object, data);
        }
    }
    data.isEligibleForClick = false;
    data.SetPressObject(nullptr);
    data.rawPressObject = nullptr;
    if (data.isDragging) {
        // Sent after the drop, and before `dragObject` is cleared, so receivers of both can still
        // read it.
        InterfaceEvents::Send<Host::DragEndReceiver>(data.dragObject, data);
    }
    data.isDragging = false;
    data.dragObject = nullptr;
}

void LaserInputModule::Drag(LaserPointerEventData& data) const {
    if (data.delta == glm::vec2(0) || !data.dragObject) {
        return;
    }
    if (!data.isDragging) {
        // With a threshold of 0.2, moving from (0.1, 0.1) to (0.2, 0.2) is about 0.14 and starts
        // nothing yet. Once the drag has begun, the distance no longer matters.
        if (data.usesDragThreshold && glm::distance(data.Dim3PressPosition, data.Dim3Position) < _dragThreshould) {
            return;
        }
        InterfaceEvents::Send<Host::DragBeginReceiver>(data.dragObject, data);
        data.isDragging = true;
    }
    // Dragging a list by a button on it takes the press from the button, which gets its up event
    // and no click. An object that receives both keeps its press, and may still be clicked on
    // release.
    if (data.PressObject() != data.dragObject) {
        InterfaceEvents::Send<Host::PointerUpReceiver>(data.PressObject(), data);
        data.isEligibleForClick = false;
        data.SetPressObject(nullptr);
        data.rawPressObject = nullptr;
    }
    InterfaceEvents::Send<Host::DragReceiver>(data.dragObject, data);
}

}  // namespace Fennic::Platform
