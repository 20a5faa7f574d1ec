// The hand-over at the end of a trial: the cards that have solved the board fly one by one to a column of slots, and
// vanish there. A sequence spawns this prop, and waits for it with a `CommandInteractionGeneral`.
//
// The prop ends that interaction with 0 whatever happens. A scene without a board, and cards without a slot, are
// logged.
#pragma once

#include "game/investigation/trial/BaseSpawnFlowProp.h"

#include <vector>

namespace Fennic::Velin::Props::Inspection {

class TrialHudArranger;
class TrialSelectionItem;

class TrialHudArrangerInAdv final : public BaseSpawnFlowProp {
    HOST_TYPE(TrialHudArrangerInAdv, BaseSpawnFlowProp, HOST_FIELD(m_hudArranger), HOST_FIELD(m_guideParent))

    using Token = Host::CancellationToken;

private:
    Host::Task<> PlayOnSpawnAsync(Token despawned) override;
    Host::Task<> HandOverAsync(std::vector<Host::Ref<TrialSelectionItem>> cards, Token token);

    Host::Ref<TrialHudArranger> m_hudArranger;
    std::vector<Host::Ref<Host::Transform>> m_guideParent;  // the slots; a card takes the scale of its own
};

}  // namespace Fennic::Velin::Props::Inspection
