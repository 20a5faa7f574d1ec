/*
 * Sweeps the enabled gauges in each frame. During its update a gauge calls back into the two
 * checks, and a full one registers itself in `m_completable`. Its completion waits until the sweep
 * is over.
 */
#include "game/devices/scene/gauges/IndicatorMediator.h"

#include "engine/characters/SubQuestManager.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/interaction/object/GameState.h"
#include "host/base/Scratch.h"

#include <utility>

namespace Fennic::Solvane::Indicator {
namespace {

using Fennic::InteractableObject::GameState::IsNormalSequencePlaying;

bool IsDreamBusy() {
    const auto dream = Visor::ExtendedDreamSystem::Find();
    return dream && dream->IsBusy();
}

bool IsSubQuestPlaying() {
    const auto& quests = SubQuest::SubQuestManager::Instance();
    return quests && quests->IsSubQuestPlaying();
}

}  // namespace

bool IndicatorMediator::CheckPlayable(const Host::Ref<IndicatorBase>& indicator) const {
    if (!indicator || IsDreamBusy()) {
        return false;
    }
    return indicator->Parraleable() || (!IsNormalSequencePlaying() && !IsSubQuestPlaying());
}

bool IndicatorMediator::CheckCompletable(const Host::Ref<IndicatorBase>& indicator) const {
    if (!indicator || IsDreamBusy()) {
        return false;
    }
    // The first ordinary gauge to register keeps the slot, but a parallelable one skips this test
    // and can replace it. The loser is not completed, and registers again in a later frame if it
    // is still full.
    return indicator->Parraleable() || (!m_completable && !IsNormalSequencePlaying());
}

void IndicatorMediator::OnFrame() {
    // The gauge list is static, so a second mediator would update every gauge twice.
    if (Instance() != this) {
        return;
    }
    m_isAnyPlaying = false;
    // The sweep walks a copy and pins each gauge, because a gauge's events may enable, disable and destroy gauges.
    for (const Host::Ref<IndicatorBase>& indicator : Host::Scratch(Indicators())) {
        if (indicator && indicator->IsActiveAndEnabled()) {
            const Host::Pin pinned = Host::PinOf(*indicator);
            indicator->UpdateIndicator();
            m_isAnyPlaying |= indicator && indicator->CurrentState() != IndicatorBase::State::Idle;
        }
    }
    // Emptying the slot lets ordinary gauges register again in the next sweep.
    if (const Host::Ref<IndicatorBase> full = std::exchange(m_completable, nullptr)) {
        full->Complete();
    }
}

}  // namespace Fennic::Solvane::Indicator
