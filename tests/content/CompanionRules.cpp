// A companion who loads without complaint, and then freezes, feels no hand, or keeps her ears bent.
#include "content/Content.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/data/DataAnimations.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/save_state/DataStorylineSet.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "game/stealth_npc/companion/GuidanceState.h"
#include "game/stealth_npc/companion/LilyGuidance.h"
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"
#include "game/stealth_npc/companion/patting/LilyEarBender.h"
#include "game/stealth_npc/companion/patting/LilyNadenadeManager.h"
#include "host/animation/clips/MotionClip.h"
#include "host/physics/Body.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane::Lily;
using namespace Fennic::Velin;
using MotionConst::MotionType;

// Null stands for a missing database, for missing animations and for a lookup that finds nothing.
// RequireClip reports it, while the rule about ears skips it.
Host::Ref<DataCharacterMotions> SetOf(const Content& content, int id, MotionType type) {
    const auto database = content.Asset<DataVelin>(VelinAddress::GetAddressMainDatabase());
    return database && database->RefAnimations ? database->RefAnimations->FindCharacterData(id, type) : nullptr;
}

void RequireClip(Content& content, MotionType type, const std::string& name, const Place& place) {
    // The owner is worked out from the clip's name as well as from the companion's ID, so the set
    // that is searched can differ from name to name.
    const auto set = SetOf(content, MotionConst::GetMotionOwnerID(GuidanceState::k_lilyCharaID, name), type);
    if (!set || !set->IsMotionParameterExist(name)) {
        content.Report(place, fmt::format("The companion has no clip \"{}\".", name));
    }
}

// Faces are looked up as Facial and everything else as Motion, so a name has to exist in a set of
// its own kind. The place is that of the whole setting; the message tells which clip is meant.
CONTENT_RULE(TheCompanionHasTheClipsThatSheIsGiven) {
    for (const auto& [setting, place] : content.All<FollowState::Setting>()) {
        RequireClip(content, MotionType::Facial, setting.facial, place);
        RequireClip(content, MotionType::Motion, setting.idleMotion, place);
        RequireClip(content, MotionType::Motion, setting.moveMotion, place);
    }
    for (const auto& [setting, place] : content.All<BeingPattedState::Setting>()) {
        RequireClip(content, MotionType::Facial, setting.facial, place);
        RequireClip(content, MotionType::Motion, setting.motion, place);
    }
    // These fields are fetched by their names, so whoever renames one has to change the string
    // here.
    for (const auto& [zone, place] : content.All<LilyGuidance>()) {
        RequireClip(content, MotionType::Facial, FieldOf<std::string>(zone, "m_callFacial"), place);
        RequireClip(content, MotionType::Motion, FieldOf<std::string>(zone, "m_callMotion"), place);
    }
}

// Goes from the bone up to its character, from there to the character's motions, and asks each
// clip for a track that turns the bone. An ear goes back when a clip writes it, so a single clip
// without that track is worth a report.
CONTENT_RULE(EveryClipWritesTheEarsThatAreBent) {
    for (const auto& [bone, place] : content.All<NadeNade::EarBone>()) {
        const auto anim = bone.m_transform
                              ? bone.m_transform->Self()->GetAbove<CharaAnimController>(Host::Inactive::Include)
                              : nullptr;
        const auto set = anim ? SetOf(content, anim->CharaId, MotionType::Motion) : nullptr;
        // Without a transform, a controller above it or a motion set there are no clips to
        // compare, and the bone is passed over.
        if (!set) {
            continue;
        }
        const auto turnsEar = [&](const Host::ClipTrack& track) {
            // Compares the end of the track's target, so a path such as "Head/EarL" matches a bone
            // named "EarL".
            return track.key == Host::TrackKey::Turn && track.of.ends_with(bone.m_transform->ObjectName());
        };
        for (const auto& motion : set->MotionList) {
            if (motion->AnimClip && std::ranges::none_of(motion->AnimClip->Tracks(), turnsEar)) {
                content.Report(place,
                               fmt::format("\"{}\" does not turn this ear, so it stays bent.", motion->AnimName));
            }
        }
    }
}

CONTENT_RULE(PattedHeadsHaveABody) {
    for (const auto& [manager, place] : content.All<NadeNade::LilyNadenadeManager>()) {
        if (!manager.Self()->Get<Host::Body>()) {
            content.Report(place, "Without a kinematic Body beside it, it notices no hand.");
        }
    }
}

CONTENT_RULE(IdleLinesPlayInParallel) {
    for (const auto& [manager, place] : content.All<FollowerLilySequenceManager>()) {
        for (const auto& line : FieldOf<FollowerLilySequenceManager::Sequences>(manager, "m_idleSequences")) {
            // An entry without a sequence is reported like one that is not parallel. The place is
            // that of the list, not of the entry.
            if (!line || !line->ProcessParallelly()) {
                content.Report(place / "m_idleSequences", "An idle line has to be parallel, or it stops the player.");
            }
        }
    }
}

CONTENT_RULE(NoPresetStopsTheCompanion) {
    for (const auto& [preset, place] : content.All<Fennic::Solvane::Data::DataStorylineFlagSetParam>()) {
        // A preset that lists the flag twice is still reported once.
        if (std::ranges::count(preset.FlagIDList, Story::AIStopperFileSwitch) > 0) {
            content.Report(place / "FlagIDList", "Stopped while her scene loads, the companion finds no sequences.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
