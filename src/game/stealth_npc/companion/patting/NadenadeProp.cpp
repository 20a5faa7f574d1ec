/*
 * Watches the pat detector frame by frame and reports one result for each spawn. Before the first
 * pat only the timeout runs. After it, the prop either adds up patting time or measures the gap
 * since the last contact. Strokes take a separate path, from the stroker's event straight to the
 * ears.
 */
#include "game/stealth_npc/companion/patting/NadenadeProp.h"

#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/stealth_npc/companion/patting/LilyEarBender.h"
#include "game/stealth_npc/companion/patting/LilyNadenadeManager.h"
#include "game/stealth_npc/companion/patting/StrokableObject.h"
#include "host/frame/Clock.h"

#include <utility>

namespace Fennic::Solvane::Lily::NadeNade {

void NadenadeProp::OnSpawnBegun() {
    m_isFinished = m_isPatted = false;
    m_timeoutTimer = m_patTimer = m_finishTimer = 0;
    m_earBender = nullptr;
    if (m_stroker) {
        WhileSpawned(m_stroker->OnStrokingEvent.Add([this](float strokeLR) { OnStroking(strokeLR); }));
    }
}

void NadenadeProp::OnEntityUpdate() {
    if (m_isFinished || !IsSpawned() || Pause::PauseSystem::IsPaused(Pause::PauseCategory::CharaTimerSequence)) {
        return;
    }
    // Looked for again in each frame until found, since the prop may get its parent after the
    // spawn.
    if (!m_earBender && Place()->Parent()) {
        m_earBender = Self()->GetAbove<LilyEarBender>();
    }
    if (m_nadenade->IsNadenade()) {
        // Contact clears the gap but not `m_patTimer`: with `m_longEnough` at 2, patting for 1.2
        // s, a gap of 0.3 s and another 0.8 s add up to the end.
        m_finishTimer = 0;
        if (!std::exchange(m_isPatted, true)) {
            m_eventOnPatted.Invoke();
        }
        m_patTimer += Host::Clock::FrameTime();
        if (m_longEnough > 0 && m_patTimer >= m_longEnough) {
            Finish(true);
        }
    } else if (m_isPatted) {
        m_finishTimer += Host::Clock::FrameTime();
        if (m_finishTimer >= m_finishTime) {
            Finish(true);
        }
    } else {
        m_timeoutTimer += Host::Clock::FrameTime();
        if (m_timeOut > 0 && m_timeoutTimer >= m_timeOut) {
            Finish(false);
        }
    }
}

// Not tied to `m_isFinished`, so strokes can still bend the ears after the result.
void NadenadeProp::OnStroking(float strokeLR) const {
    if (m_earBender) {
        m_earBender->BendByStroke(strokeLR);
    }
}

void NadenadeProp::Finish(bool isSuccess) {
    // Set before the result is reported, so an update that follows from it cannot report a second
    // one.
    m_isFinished = true;
    EndInteraction(*m_result, isSuccess);
}

}  // namespace Fennic::Solvane::Lily::NadeNade
