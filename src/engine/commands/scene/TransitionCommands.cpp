/*
 * Carries the player from place to place and remembers places to come back to. Both travelling
 * commands hand a destination to TravelAsync, which checks the scene and then runs MoveAsync,
 * under a black fade if UseAutoFade is set. MoveAsync fixes the order of departure hook, early
 * save, scene change or warp, and late save. Storing a place locks the auto-save and the departure
 * of a recall unlocks it, both in the name of the one holder from AutoSaveLockHolder.
 */
#include "engine/commands/scene/TransitionCommands.h"

#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/StateLocation.h"
#include "engine/state/StateProcessor.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

struct TmpSpawnPoint {};

/// The one holder in whose name stored places lock the auto-save.
Host::Identity AutoSaveLockHolder() {
    // Made on the first call and kept, so that the unlock in OnDeparture names the same object as
    // the lock in CommandSetTmpSpawnPoint. A new object per call would not match.
    static const auto holder = std::make_shared<TmpSpawnPoint>();
    return holder;
}

Host::Task<> AutoSaveAtAsync(IParamSceneLocation place, Host::CancellationToken token) {
    // The save does not get the token, so a cancellation cannot interrupt it. It is noticed only
    // afterwards, and then stops the rest of the transition.
    co_await StateProcessor::AutoSaveWithLocation(place.VelinSceneName, place.SpawnIndex, place.SpawnPosition,
                                                  place.SpawnRotation);
    token.ThrowIfCancelled();
}

/// Whether the player stands in this place and looks along its heading. He may look up or down.
bool IsPlayerAt(const IParamSceneLocation& place) {
    constexpr float Nearby = 0.01f;  // metres
    constexpr float SameWay = 0.5f;  // degrees
    const glm::vec3 heading = place.SpawnRotation * Host::Axis::Forward;
    // Both limits have to hold: 5 mm away and 0.3 degrees off counts as being there, 2 cm away
    // does not. The heading is compared with that of the head, not of the player object.
    return glm::distance(VelinManager::Objects()->Player()->Place()->Position(), place.SpawnPosition) < Nearby &&
           std::abs(PlayerMath::YawBetween(TrackingSpace::Head().Forward(), heading)) < SameWay;
}

/// Whoever is there already walks on, and keeps his view, also while he crouches.
void WarpPlayerTo(const IParamSceneLocation& place) {
    if (IsPlayerAt(place)) {
        return;
    }
    if (const auto& locomotion = VelinManager::Locomotion()) {
        locomotion->SetViewDownedForCrouch(false);
    }
    Platform::VRPlatformManager::Platform()->StraightenHead();
    // SpawnIndex is not read here. A place stored with a descriptor's spawn point still warps him
    // to the stored pose.
    VelinManager::Objects()->Player()->MoveToPositionRotation(
        place.SpawnPosition, Host::Normalised(place.SpawnRotation), IEntityPlayer::WarpMode::TeleportMove);
}

}  // namespace

// A coroutine that reads the command's fields again after it was suspended, so the command has to
// outlive the task.
Host::Task<> BaseCommandTransition::TravelAsync(IParamSceneLocation destination, Host::CancellationToken token) const {
    // An auto-save names the destination's scene too, so a warp that saves also needs a scene that
    // exists. Only a warp with AutoSaveType::Ignore passes unchecked.
    const bool needsScene = IsSceneChanged() || AutoSaveBeforeTransition != AutoSaveType::Ignore;
    if (needsScene && !VelinManager::Scenes()->SceneExists(destination.VelinSceneName)) {
        throw Host::MissingSceneException(
            "scene", fmt::format("{} leads to the unknown scene \"{}\".", ToString(), destination.VelinSceneName));
    }
    // Capturing by reference is sound because both parameters live in this coroutine's frame,
    // which stays until the await below is over.
    const auto change = [&] { return MoveAsync(destination, token); };
    co_await (UseAutoFade ? CommandProcessorFade::CoverWhileAsync(ParamFadeColor::DefaultBlack.GetColor(),
                                                                  ParamDuration::Default.GetDuration(), change, token)
                          : change());
}

Host::Task<> BaseCommandTransition::MoveAsync(IParamSceneLocation destination, Host::CancellationToken token) const {
    // Comes before either save, because a recall releases the auto-save lock here.
    OnDeparture();
    if (AutoSaveBeforeTransition == AutoSaveType::SaveBeforeLoad) {
        co_await AutoSaveAtAsync(destination, token);
    }
    if (IsSceneChanged()) {
        co_await VelinManager::Scenes()->ChangeToLocationAsync(destination, token);
    } else {
        WarpPlayerTo(destination);
    }
    // A failed or cancelled change leaves before this point, so no late save is written. With
    // SaveBeforeLoad the save already names the destination by then.
    if (AutoSaveBeforeTransition == AutoSaveType::SaveAfterLoad) {
        co_await AutoSaveAtAsync(destination, token);
    }
}

Host::Task<> CommandSceneTransition::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    return TravelAsync({TargetNameScene, IndexSpawn, SpawnPosition, SpawnRotation}, std::move(token));
}

// ---- Stored places ----

Host::Task<> CommandSetTmpSpawnPoint::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    const auto scene = VelinManager::Scenes()->GetCurrentManagedScene();
    if (!scene || scene->IsPermanent()) {  // the blank scene, to which no way leads back
        Host::Log::Warning(fmt::format("Place {} is not stored: there is no current scene.", IndexSpawn));
        return {};
    }
    const auto& states = VelinManager::States();
    const Host::Pose player = VelinManager::Objects()->Player()->Place()->GetPose();
    const auto place = std::make_shared<StateLocation>(states->CurrentSequenceIndex());
    place->VelinSceneName = scene->Name();
    // A negative index selects the pose: without UseDescriptorSpawnIndex this is -1, with it and a
    // target of 2 it is 2. The pose is stored in both cases.
    place->SpawnIndex = UseDescriptorSpawnIndex ? TargetDescriptorSpawnIndex : -1;
    place->SpawnPosition = player.position;
    place->SpawnRotation = GetMemoryRotation(player.rotation);

    states->LockAutoSave(AutoSaveLockHolder());
    states->SetFileSavedLocation(IndexSpawn, place);
    return {};
}

glm::quat CommandSetTmpSpawnPoint::GetMemoryRotation(const glm::quat& playerRotation) const {
    if (MemoryRotationOption != MemoryRotationOptionType::ViewRotation) {
        return playerRotation;
    }
    // For a gaze of length 1, the projected length is the cosine of its pitch. Looking up by 60
    // degrees leaves 0.5, which still gives a heading; below 0.001 he looks within about 0.06
    // degrees of straight up or down, and no usable direction is left.
    constexpr float ShortestHeading = 0.001f;
    const glm::vec3 heading = Host::ProjectOnPlane(TrackingSpace::Head().Forward(), Host::Axis::Up);
    return glm::length(heading) < ShortestHeading ? playerRotation : Host::LookRotation(heading);
}

Host::Task<> CommandRecallTmpSpawnPoint::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    const auto place = VelinManager::States()->GetFileSavedLocation(TargetIndex);
    // TravelAsync takes its own copy of the place, so storing another one under this id during the
    // fade does not redirect the journey. Without a place OnDeparture is not reached, and the
    // auto-save lock stays.
    return place ? TravelAsync(*place, std::move(token)) : Host::Task<>();
}

void CommandRecallTmpSpawnPoint::OnDeparture() const {
    // Reached only after the scene check and the fade to black, so a recall that fails on an
    // unknown scene keeps the lock.
    VelinManager::States()->UnlockAutoSave(AutoSaveLockHolder());
}

}  // namespace Fennic::Velin
