// Townspeople that load without complaint, and then never show.
#include "content/Content.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "game/minigames/pattern/SubQuest001NPCList.h"
#include "game/stealth_npc/npc/NPCList.h"
#include "game/stealth_npc/npc/NPCSpawner.h"
#include "host/animation/clips/MotionClip.h"
#include "host/objects/SceneObject.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane::NPC;

// Climbs to the root, and a single inactive ancestor is enough for false: an active spawner below
// a switched-off parent doesn't count as active.
bool IsAuthoredActive(const Host::Transform& place) {
    return place.Self()->IsActiveSelf() && (!place.Parent() || IsAuthoredActive(*place.Parent()));
}

CONTENT_RULE(SpawnersAreActiveAndFindTheirRow) {
    for (const auto& [spawner, place] : content.All<NPCSpawner>()) {
        if (!IsAuthoredActive(*spawner.Place())) {
            content.Report(place, "A spawner must be active when its scene loads, or nobody loads its props.");
        }
        // Checked apart from the activity above, so one spawner can be reported for both. A
        // spawner without a list gets the same message as one whose ID is not in it.
        if (!spawner.List || !spawner.List->FindData(spawner.ID)) {
            content.Report(place / "ID", "Its list has no such row.");
        }
    }
}

template <class Data>
void RequireOwnIds(Content& content) {
    // The key is the file and the ID together: 7 in two files is fine, but a second 7 in the same
    // file is reported, at the later row.
    std::set<std::pair<std::string, int>> known;  // each file is a table of its own
    for (const auto& [row, place] : content.All<NPCElement<Data>>()) {
        if (!known.insert({place.file, row.ID}).second) {
            content.Report(place / "ID", fmt::format("{} stands twice, and only the first one is found.", row.ID));
        }
    }
}

CONTENT_RULE(TownspeopleHaveTheirOwnIds) {
    // Each call starts with an empty set, so rows of different kinds don't clash even if they
    // share a number.
    RequireOwnIds<TalkNPCAssignData>(content);
    RequireOwnIds<DroneNPCAssignData>(content);
    RequireOwnIds<Fennic::Solvane::SubQuest::SubQuest001NPCAssignData>(content);
}

CONTENT_RULE(FiguresHaveTheirMotions) {
    using Holder = NPCPropLookupList::PropHolder;
    for (const auto& [figures, place] : content.All<Holder>()) {
        const auto require = [&](const auto& prop, int index, std::string_view field) {
            const auto figure = content.Asset<Host::SceneObject>(prop.key);
            // A prop that can't be found, or has no such addon, leaves `motions` null and is
            // passed over without a report here.
            const auto motions =
                figure ? figure->template GetBelow<Fennic::Velin::EntityPropAnimationAddon>(Host::Inactive::Include)
                       : nullptr;
            const auto count =
                motions ? std::ssize(FieldOf<std::vector<Host::Ref<Host::MotionClip>>>(*motions, "_animationClips"))
                        : 0;
            // Only skinned figures need a motion. With three clips, 0 to 2 are valid, while -1 and
            // 3 are reported; with none, no index is. `ssize` gives a signed count, so that a
            // negative index compares as expected.
            if (figures.Type == NPCPropLookupList::PropType::Skinned && motions && (index < 0 || index >= count)) {
                content.Report(place / field, fmt::format("{} has {} motions. The first one is 0.", prop.key, count));
            }
        };
        require(figures.IdleGlobalProp, figures.IdleMotionIndex, "IdleMotionIndex");
        require(figures.TalkingGlobalProp, figures.TalkingMotionIndex, "TalkingMotionIndex");
    }
}

CONTENT_RULE(PeopleToTalkToHaveSomethingToSay) {
    // The caller works out `hasTalk`, because `TalkData` differs between the two kinds of row: one
    // is tested with `empty()`, the other by its conversion to `bool`. A row marked
    // `IsNotTalkable` may go without.
    const auto require = [&](const auto& row, bool hasTalk, const Place& place) {
        if (!hasTalk && !row.IsNotTalkable) {
            content.Report(place / "TalkData",
                           "He can be talked to, and says nothing. Name his sequence, or write "
                           "\"IsNotTalkable\": true.");
        }
    };
    for (const auto& [row, place] : content.All<TalkNPCAssignData>()) {
        require(row, !row.TalkData.empty(), place);
    }
    for (const auto& [row, place] : content.All<DroneNPCAssignData>()) {
        require(row, static_cast<bool>(row.TalkData), place);
    }
}

}  // namespace
}  // namespace ContentCheck
