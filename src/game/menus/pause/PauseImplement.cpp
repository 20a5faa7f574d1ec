/*
 * Carries out pauses category by category. ChangePauseState hands a category to its method or
 * takes a hold on it, and what a resume needs is kept in the members meanwhile. Categories that
 * act on the same thing share state: Interaction and VelinGrabInteraction both decide on the hand
 * colliders, and the two sound categories settle which pause is in force. Hands, player and sound
 * manager are looked up at each call, as they may not exist yet.
 */
#include "game/menus/pause/PauseImplement.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "game/interaction/hands/ReachSearch.h"
#include "game/inventory/items/ItemQueries.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/frame/Clock.h"
#include "host/frame/PlayTime.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/SocketInteractor.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/Movie.h"
#include "host/tweens/Tween.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Solvane::Pause {
namespace {

using FNSound::SoundManager;
using Platform::VRPlatformManager;
using Velin::VelinManager;

/// Both are empty while there is no platform.
std::array<Host::Ref<Platform::HandTracker>, 2> Hands() {
    if (const auto& platform = VRPlatformManager::Instance()) {
        return {platform->LeftHandObject(), platform->RightHandObject()};
    }
    return {};
}

/// What the engine hangs on the player's hands. All are empty while there is no player.
std::array<Host::Ref<Host::Transform>, 4> HandPivots() {
    if (VelinManager::IsExistAndInitialized()) {
        if (const auto player = VelinManager::Objects()->Player()) {
            return {player->PivotUIHandLeft(), player->PivotUIHandRight(), player->PivotHandLeft(),
                    player->PivotHandRight()};
        }
    }
    return {};
}

/// Whether the hand has its thing again after the pause, if it is still closed. A lever would follow it into the menu,
/// and what he owns goes back into his box, or he could leave for the title with it.
bool KeepsItsThing(const Host::Interactor& hand) {
    const auto held = hand.FirstSelected();
    return held && Interaction::ReachOf(held).kind == Interaction::ReachKind::Carry &&
           !Item::IsOwnedThing(held->Self());
}

void SetObjectsActive(const auto& components, bool isActive) {
    for (const auto& component : components) {
        if (component) {
            component->Self()->SetActive(isActive);
        }
    }
}

}  // namespace

PauseImplement::PauseImplement(Host::Ref<Host::InteractionManager> interactionManager)
    : m_xrInteractionManger(std::move(interactionManager)) {
    // clear() keeps this room, so pauses with up to 64 interactors need not enlarge the list.
    m_interactorsCache.reserve(64);
}

void PauseImplement::ChangePauseState(PauseCategory category, bool state) {
    switch (category) {
        case PauseCategory::Interaction:
            return PauseInteraction(state);
        case PauseCategory::TimeScale:
            return Host::Clock::SetTimeScale(state ? 0 : 1);
        case PauseCategory::Avatar:
            return PauseAvatar(state);
        case PauseCategory::Video:
            return PauseVideo(state);
        case PauseCategory::Sound:
            return PauseSound(state);
        case PauseCategory::SoundExceptSystemSE:
            return PauseSoundExceptSystemSE(state);
        case PauseCategory::Animator:
            // The hold lasts as long as its subscription, and assigning an empty one ends it. On a
            // repeated pause the new hold is taken before the old one is dropped, so nothing runs
            // in between.
            m_timelineHold = state ? Host::HoldTimelines() : Host::Subscription();
            return;
        case PauseCategory::Tween:
            m_tweenHold = state ? Host::HoldTweens() : Host::Subscription();
            m_playTimeHold = state ? Host::HoldPlayTime() : Host::Subscription();
            return;
        case PauseCategory::XRTKInteraction:
            return PauseInteractors(state);
        case PauseCategory::VelinGrabInteraction:
            return PauseGrab(state);
        case PauseCategory::Locomotion:
            return PauseLocomotion(state);
        default:
            return;
    }
}

// ---- Hands and feet ----

void PauseImplement::PauseInteraction(bool isPaused) {
    // The flag has to be set before UpdateHandColliders reads it below.
    m_isInteractionPaused = isPaused;
    if (const auto trackers = VRPlatformManager::Trackers()) {
        if (isPaused) {
            trackers->ReserveLaserVisibleState(Platform::VRDefine::LaserVisibleState::ForceDisabled, this);
        } else {
            trackers->DisposeLaserVisibleState(this);
        }
    }
    UpdateHandColliders();
    SetObjectsActive(Hands(), !isPaused);
    SetObjectsActive(HandPivots(), !isPaused);
}

void PauseImplement::PauseInteractors(bool isPaused) {
    if (isPaused) {
        // The loop works on a list of its own, since cancelling may run handlers that add or
        // remove interactors.
        m_xrInteractionManger->Interactors(m_interactorsCache);
        for (const auto& interactor : m_interactorsCache) {
            if (!interactor || interactor.As<Host::SocketInteractor>()) {
                continue;
            }
            m_xrInteractionManger->CancelHover(interactor);
            // Tested again, because handlers of the cancelled hover may have destroyed the
            // interactor.
            if (interactor && !KeepsItsThing(*interactor)) {
                m_xrInteractionManger->CancelSelection(interactor);
            }
        }
        m_interactorsCache.clear();
    }
    // Comes after the cancellations, so that they run while the manager is still enabled. A resume
    // does nothing else: selections that were cancelled are not restored here.
    m_xrInteractionManger->SetEnabled(!isPaused);
}

void PauseImplement::PauseGrab(bool isPaused) {
    m_isGrabPaused = isPaused;
    UpdateHandColliders();
    if (VelinManager::IsExistAndInitialized()) {
        VelinManager::Inputs()->SetIsTakeGrabInput(!isPaused);
    }
}

void PauseImplement::UpdateHandColliders() const {
    for (const auto& hand : Hands()) {
        if (hand && hand->Collider()) {
            // Either flag keeps the collider off: if the grab is resumed while the interaction is
            // still paused, the collider stays disabled until that ends too.
            hand->Collider()->SetEnabled(!m_isInteractionPaused && !m_isGrabPaused);
        }
    }
}

void PauseImplement::PauseLocomotion(bool isPaused) {
    if (!VelinManager::IsExistAndInitialized() || !VelinManager::Locomotion()) {
        return;
    }
    if (isPaused) {
        VelinManager::Locomotion()->ReserveLocomotionMode(Velin::LocomotionController::ModeReserveType::DisableBySystem,
                                                          this);
    } else {
        VelinManager::Locomotion()->DisposeLocomotionMode(this);
    }
}

// ---- Picture and sound ----

void PauseImplement::PauseAvatar(bool isPaused) {
    // The avatar decides by itself whether it comes back: it may have been taken off meanwhile.
    if (const auto hidden = std::exchange(m_hiddenAvatar, nullptr)) {
        hidden->ForceRecalculateObjectActive();
    }
    if (isPaused && VelinManager::IsExistAndInitialized()) {
        // The member was emptied above, so a second pause lets go of the former avatar before it
        // hides the one worn now. Without a spawned avatar nothing is remembered, and a resume has
        // nothing to recalculate.
        if (const auto worn = VelinManager::Objects()->Avatars()->CurrentAvatar(); worn && worn->IsSpawned()) {
            m_hiddenAvatar = worn;
            worn->Self()->SetActive(false);
        }
    }
}

void PauseImplement::PauseVideo(bool isPaused) {
    // The former film gets its speed back before another is looked for. Otherwise a second pause
    // would store 0 as the speed to return to; this way a film at 1.5 is put back to 1.5, stored
    // again and stopped.
    if (const auto player = std::exchange(m_videoPlayer, nullptr)) {
        player->SetSpeed(m_previousVideoPlaybackSpeed);
    }
    if (isPaused && VelinManager::IsExistAndInitialized()) {
        m_videoPlayer = Host::SceneObject::FindFirst<Host::MoviePlayer>();
    }
    // Null on a resume, as the exchange above has emptied it, and also when no film was found.
    if (m_videoPlayer) {
        m_previousVideoPlaybackSpeed = m_videoPlayer->Speed();
        m_videoPlayer->SetSpeed(0);
    }
}

// A menu's own sounds play whatever else is paused, so this category waits while the other one is in force.
void PauseImplement::PauseSound(bool isPaused) {
    // Recorded even if nothing is done now, because PauseSoundExceptSystemSE reads it to decide
    // whether the full pause applies.
    m_isAllSoundPauseEnabled = isPaused;
    if (!SoundManager::HasInstance() || m_isAllExceptSystemSePauseEnabled) {
        return;
    }
    if (isPaused) {
        SoundManager::Instance()->AllPause();
    } else {
        SoundManager::Instance()->ALLResume();
    }
}

void PauseImplement::PauseSoundExceptSystemSE(bool isPaused) {
    m_isAllExceptSystemSePauseEnabled = isPaused;
    if (!SoundManager::HasInstance()) {
        return;
    }
    const auto sound = SoundManager::Instance();
    if (isPaused) {
        // The full pause would silence the menu too, so it is lifted before the partial one is
        // set. If Sound is paused first, the calls are ALLResume and AllExceptSystemSePause, and
        // on the way back AllExceptSystemSeResume and AllPause.
        if (m_isAllSoundPauseEnabled) {
            sound->ALLResume();
        }
        sound->AllExceptSystemSePause();
    } else {
        sound->AllExceptSystemSeResume();
        // If Sound was resumed in the meantime its flag is false, and the full pause does not come
        // back.
        if (m_isAllSoundPauseEnabled) {
            sound->AllPause();
        }
    }
}

}  // namespace Fennic::Solvane::Pause
