/*
 * Turns hand events and button input into the showing and hiding of the panel. The interactor's
 * events keep `m_selected` in step with the hand. `OnFrame` keeps the player's wish in
 * `m_isAsking` and the running delay in `m_waitTime`, and calls `Visualize` when the delay is over
 * and something is held. The wish outlasts the opening, so the next thing taken can start a new
 * delay while it stands.
 */
#include "game/inventory/item_info/ItemInfoVisualizationProcessor.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "game/exploration/psychometry/IPsychometryObject.h"
#include "game/inventory/item_info/ItemInfoVisualizers.h"
#include "game/inventory/items/ItemQueries.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"
#include "game/menus/MenuFeedback.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/objects/SceneObject.h"
#include "platform/devices/ButtonInputs.h"

namespace Fennic::Solvane::ItemInfo::Impl {
namespace {

using Velin::VelinManager;

constexpr int PlayerAvatarIndex = 100;

/// Whether his hands stand still. The system menu needs their lasers, so it does not pause all that they do.
bool IsPaused() {
    using Pause::PauseCategory;
    return Pause::PauseSystem::IsPaused(PauseCategory::Interaction) ||
           Pause::PauseSystem::IsPaused(PauseCategory::XRTKInteraction);
}

}  // namespace

void ItemInfoVisualizationProcessor::OnCreated() {
    m_interactor->SelectEntered().Add([this] { FollowHand(); }).AddTo(this);
    m_interactor->SelectExited()
        .Add([this](const Host::SelectExitArgs& args) { OnLeft(args.interactable); })
        .AddTo(this);
    m_interactor->HoverExited().Add([this](const Host::HoverExitArgs& args) { OnLeft(args.interactable); }).AddTo(this);
}

// He may have asked already when he takes the thing.
void ItemInfoVisualizationProcessor::FollowHand() {
    // Read from the interactor and not from the event, because after a hover exit the same thing
    // may still be held.
    m_selected = m_interactor->FirstSelected();
    m_waitTime = m_isAsking ? std::optional(0.0f) : std::nullopt;
}

// A thing that still glides to the hand is not touched for a moment. It is held all the same, and can be asked about.
void ItemInfoVisualizationProcessor::OnLeft(const Host::Ref<Host::Interactable>& interactable) {
    // Events about other things are ignored, or a hand that brushes past a neighbour would close
    // the panel of what it holds. If the thing is still held and the wish stands, the panel closes
    // here and the delay starts again from 0.
    if (interactable == m_selected) {
        FollowHand();
        m_visualizer->Hide();
    }
}

void ItemInfoVisualizationProcessor::OnFrame() {
    // The hide input is tested first, so it wins when both inputs validate in one frame.
    if (m_hideInput->Validate()) {
        m_isAsking = false;
        m_waitTime.reset();
        if (m_selected) {
            m_visualizer->Hide();
        }
    } else if (m_visualizeInput->Validate()) {
        m_isAsking = !IsPaused() && IsPopupAllowed();
        // A delay that already runs keeps its value and does not grow while the input validates:
        // at 0.2 seconds it stays 0.2. With a duration of 0 the panel therefore opens in the first
        // later frame without either input. A pause or a forbidden avatar drops both the wish and
        // the delay.
        m_waitTime = m_isAsking ? std::optional(m_waitTime.value_or(0)) : std::nullopt;
    } else if (!m_selected) {
        // What he has asked about one thing is no question about the next.
        m_isAsking = m_isAsking && m_visualizeInput->IsHeld();
    } else if (m_waitTime && (*m_waitTime += Host::Clock::FrameTime()) >= m_waitOpenDuration) {
        // Cleared first, so that one request opens the panel once and not in every following
        // frame.
        m_waitTime.reset();
        Visualize();
    }
}

bool ItemInfoVisualizationProcessor::IsPopupAllowed() const {
    if (m_memoryRoomSceneJudger && m_memoryRoomSceneJudger->IsMemoryRoomScene()) {
        return true;
    }
    // Without the engine's objects there is no avatar to judge by, so the panel is allowed.
    if (!VelinManager::HasInstance() || !VelinManager::Objects()) {
        return true;
    }
    const Velin::AvatarController& avatars = *VelinManager::Objects()->Avatars();
    // A missing hand does not forbid the panel, but the avatar's index still has to match.
    const auto hand = avatars.CurrentAvatar() ? avatars.CurrentAvatar()->HandRight() : nullptr;
    return avatars.CurrentIndex() == PlayerAvatarIndex &&
           (!hand || hand->MeshMode() != Velin::HandMeshMode::Additional);
}

void ItemInfoVisualizationProcessor::Visualize() {
    // `OnFrame` calls this only with something in hand, so `m_selected` is not tested. No info
    // gives the refusal sound, while an owned item gives neither sound nor panel.
    const std::shared_ptr<IItemInfo> info = m_finder->Find(m_selected->Place());
    if (!info) {
        PlayMenuCue(m_seNotAvaliable);
    } else if (!Item::IsOwnedThing(m_selected->Self())) {
        m_visualizer->Visualize(*info);
    }
}

Host::Ref<Psychometry::IPsychometryObject> ItemInfoVisualizationProcessor::GetSelectedObject() const {
    return m_selected ? m_selected->Self()->Get<Psychometry::IPsychometryObject>() : nullptr;
}

bool ItemInfoVisualizationProcessor::IsStaticPsychometryObjectSelected() const {
    const auto object = GetSelectedObject();
    return object && object->IsStatic();
}

}  // namespace Fennic::Solvane::ItemInfo::Impl
