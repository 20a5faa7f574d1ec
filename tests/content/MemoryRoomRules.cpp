// The chart of chapters, and the scenes of the memory room.
#include "content/Content.h"
#include "engine/state/ParamStoryline.h"
#include "game/memory_room/progress/DataDezuzad.h"
#include "game/memory_room/room/MemoryRoomDirector.h"
#include "game/memory_room/room/MemoryStoragePedestal.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/objects/Scene.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane::MemoryRoom;

// Checks the chapters of the chart, the pedestals and the timelines of the title. Each rule walks
// the loaded content by itself and reports the place of whatever breaks it, so the rules share no
// state and need no order. Chapters are joined with storyline nodes by their sequence number, and
// the title's timelines are found by searching below the roots of each tree.
CONTENT_RULE(ChaptersAreShownOnTheDayOfTheirNode) {
    for (const auto& [row, place] : content.All<ParamDezuzad>()) {
        for (const auto& [node, nodePlace] : content.All<Fennic::Velin::ParamStoryline>()) {
            if (node.SequenceIndex == row.SequenceId() && node.TargetDayType != row.GetDayType()) {
                content.Report(place / "m_dayType", fmt::format("{} names another day.", nodePlace.file));
            }
        }
        // Each picture is looked up separately, so one chapter can be reported twice. A row for
        // which IsBranchOnlyVoidSequence holds needs neither.
        for (const std::string& picture : {row.NormalThumbnailName(), row.GrayOutThumbnailName()}) {
            if (!row.IsBranchOnlyVoidSequence() && !content.HasAsset(picture)) {
                content.Report(place, fmt::format("The chart has no picture of it: no catalogue lists {}.", picture));
            }
        }
        // 0 stands for no follower. A day's end with the followers 0 and 7 is reported.
        if (row.IsDayEndSequence() && (row.NextSequenceId1() != 0 || row.NextSequenceId2() != 0)) {
            content.Report(place, "A day's end can have no followers.");
        }
    }
}

CONTENT_RULE(PedestalsAreAuthoredActive) {
    for (const auto& [pedestal, place] : content.All<Fennic::Solvane::MemoryStorage::MemoryStoragePedestal>()) {
        if (!pedestal.Self()->IsActiveSelf()) {
            content.Report(place, "A pedestal has to be active, or it hides itself when it is first shown.");
        }
    }
}

CONTENT_RULE(TitleTimelinesStop) {
    for (const Tree& tree : content.Trees()) {
        for (const auto& root : Host::Scene(tree.objects).Roots()) {
            // The search includes inactive objects, or a director that starts switched off would
            // go unchecked.
            const auto director = root->GetBelow<MemoryRoomDirector>(Host::Inactive::Include);
            for (const auto* field : {"m_titleInInitialPhaseDirector", "m_titleInFirstChapterClearedPhaseDirector",
                                      "m_titleOutCommonDirector"}) {
                // A root without a director gives null here, so this test has to come before its
                // fields are read.
                if (director &&
                    FieldOf<Host::Ref<Host::TimelinePlayer>>(*director, field)->Wrap() != Host::TimelineWrap::None) {
                    content.Report(tree.place, "A timeline of the title may neither hold nor loop.");
                }
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
