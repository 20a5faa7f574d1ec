/*
 * Runs a search wave as a coroutine that turns the elapsed share of the duration into a radius and
 * two colours, and writes them to the global shader parameters. `StartWave` begins it and
 * `StopWave` breaks it off; both the coroutine and `StopWave` leave the intensity at 0. The proxy
 * at the end puts the same wave, and the indicators' flag, behind a check of the game's state.
 */
#include "game/interaction/indication/SearchWave.h"

#include "engine/rendering/ShaderGlobalProperty.h"
#include "game/interaction/indication/InteractableIndicator.h"
#include "game/interaction/object/GameState.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Interaction::Indicator {

void SearchWave::StartWave(const Host::Component& sender) {
    if (!m_isRunning) {
        RunAsync(Host::PinOf(sender), sender.Place()->Position()).Forget();
    }
}

Host::Task<> SearchWave::RunAsync(Host::Pin sender, glm::vec3 centre) {
    const auto run = m_run.Start(sender->Lifetime());
    m_isRunning = true;
    // Runs on every way out, also when the wait throws. A run that a newer one has replaced must
    // not touch anything here, or it would blank the newer wave and mark it as ended.
    const Host::Finally end([&] {
        if (run.IsNewest()) {
            Draw(centre, 1, 0);
            m_isRunning = false;
            OnWaveEnded();
        }
    });
    OnWaveStarted();
    // What `OnWaveStarted` calls may have stopped this wave. Leaving here keeps it from being
    // drawn again.
    run.Token().ThrowIfCancelled();
    co_await Host::EachFrameFor(
        m_Duration, [&](float progress) { Draw(centre, m_Ease.Evaluate(progress, 1), 1); }, run.Token());
}

void SearchWave::Draw(const glm::vec3& centre, float progress, float intensity) const {
    ShaderGlobalProperty::SetSearchWaveParams(centre, Host::Lerp(0.0f, m_MaxRadius, progress), m_WaveWidth, m_RecvWidth,
                                              intensity, Host::Lerp(m_WaveColorStart, m_WaveColorEnd, progress),
                                              Host::Lerp(m_RecvColorStart, m_RecvColorEnd, progress), m_BandWidth,
                                              m_BandIntensity);
}

// Does not ask whether a wave runs: the shader state and the manager's flag are reset in either
// case.
void SearchWave::StopWave() {
    constexpr Host::Color Black{0, 0, 0};
    m_run.Cancel();
    m_isRunning = false;
    InteractableIndicatorManager::Instance().SetIsActive(false);
    ShaderGlobalProperty::SetSearchWaveParams({}, 1, 1, 1, 0, Black, Black, 0.1f, 0);
}

bool InteractableIndicatorManagerProxy::IsValid() const {
    namespace GameState = InteractableObject::GameState;
    return !GameState::IsNormalSequencePlaying() && !GameState::IsMemoryDiveMode();
}

void InteractableIndicatorManagerProxy::SetActive(bool isActive) {
    if (!IsValid()) {
        return;
    }
    // False clears the flag but lets a running wave finish. After true, the end of the wave does
    // not clear the flag, since this class leaves `OnWaveEnded` empty.
    InteractableIndicatorManager::Instance().SetIsActive(isActive);
    if (isActive) {
        Search();
    }
}

}  // namespace Fennic::Solvane::Interaction::Indicator
