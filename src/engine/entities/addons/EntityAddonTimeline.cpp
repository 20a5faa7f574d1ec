/*
 * Rebuilds the listed timelines when the addon awakes, before it starts to follow them for the
 * entity.
 */
#include "engine/entities/addons/EntityAddonTimeline.h"

#include "host/animation/timelines/TimelinePlayer.h"

namespace Fennic::Velin {

void EntityAddonTimeline::OnAwake() {
    for (const Director& director : m_playables) {
        if (director) {
            director->Rebuild();
        }
    }
    FollowDirectors(*Entity());
}

}  // namespace Fennic::Velin
