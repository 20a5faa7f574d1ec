/*
 * Maintains the listener's list of entered regions, which lives in the current
 * FNSoundListenerLogic, and applies one region at a time through the SoundManager. Entering
 * applies the new region and then appends it, so the list stays in order of entry. Leaving removes
 * the region and applies the front of the list again. Without a current logic, entering does
 * nothing, but leaving can still stop the music.
 */
#include "sound/placed/FNSRegion.h"

#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundManager.h"

#include <algorithm>

namespace FNSound {

void FNSRegion::ChangeSoundFx() {
    if (!SoundManager::HasInstance()) {
        return;
    }
    if (!SnapshotName.empty()) {
        SoundManager::Instance()->FnsRegionSnapShot(SnapshotName);
    }
    SoundManager::Instance()->FnsRegionSetGlobalLabelToSelectorByName("FootStepsFloor", FootStepsFloor);
}

void FNSRegion::EnterFnsRegion() {
    ChangeSoundFx();
    const auto logic = FNSoundListenerLogic::Current();
    if (StopPreEnter && logic) {
        // Walks a copy, so the loop stays valid if a stop changes the list. On a first entry this
        // region is not yet listed; when OnLeft applies it again, it is, and it stops itself too
        // before it plays.
        for (const auto& region : std::vector(logic->FnsRegions)) {
            if (region) {
                region->StopSound();
            }
        }
    }
    if (!PlayCue.empty()) {
        PlaySound();
    }
}

// ---- Around the listener ----

bool FNSRegion::ReactsTo(const Host::Ref<Host::Collider>& other) const {
    return !DisablePlayAndStopDueToColliderReaction && other->Self()->Tag() == FNSoundListener::SoundTag;
}

void FNSRegion::OnEntered(const Host::Ref<Host::Collider>& other) {
    const auto logic = ReactsTo(other) ? FNSoundListenerLogic::Current() : nullptr;
    if (!logic) {
        return;
    }
    logic->RemoveMissing();
    // A region is listed once, so a second contact while the listener is inside does not restart
    // it.
    if (std::ranges::find(logic->FnsRegions, Host::Ref<FNSRegion>(this)) == logic->FnsRegions.end()) {
        EnterFnsRegion();
        logic->FnsRegions.emplace_back(this);
    }
}

/// Nobody tells it any more when the listener leaves.
void FNSRegion::OnDisabled() {
    if (const auto logic = FNSoundListenerLogic::Current()) {
        std::erase(logic->FnsRegions, Host::Ref<FNSRegion>(this));
    }
}

void FNSRegion::OnLeft(const Host::Ref<Host::Collider>& other) {
    if (!ReactsTo(other)) {
        return;
    }
    // Must come before the older region is applied, because StopSound fades out the current music
    // whoever started it.
    if (StopBgmOnExit) {
        StopSound();
    }
    if (const auto logic = FNSoundListenerLogic::Current()) {
        logic->RemoveMissing();
        std::erase(logic->FnsRegions, Host::Ref<FNSRegion>(this));
        if (!logic->FnsRegions.empty()) {
            const auto oldest = logic->FnsRegions.front();
            oldest->EnterFnsRegion();
        }
    }
}

}  // namespace FNSound
