/*
 * Drives two scene components from their frame callbacks. One turns its object by speed times
 * frame time; the other starts a coroutine that rewrites the global search wave values once a
 * frame with a growing radius.
 */
#include "effects/scenes/SceneComponents.h"

#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/base/Log.h"
#include "host/frame/Stopwatch.h"
#include "host/frame/Waits.h"

#include <utility>

namespace Fennic {

void ConstantRotator::OnFrame() {
    Place()->Turn(m_EularAnglesSpeed * m_playTime.FrameTime(), m_Space);
}

// ---- The search wave ----

void SearchWaveTest::OnFrame() {
    // The exchange clears the flag as it reads it, so one setting starts one sweep. Setting it
    // again before a sweep ends starts a second beside it.
    if (std::exchange(m_Exec, false)) {
        SweepAsync().Forget();
    }
}

Host::Task<> SearchWaveTest::SweepAsync() {
    constexpr double SweepMilliseconds = 1000;
    constexpr double EndRadius = 10;
    Host::Log::Error("Check");
    for (const Host::Stopwatch watch; watch.Milliseconds() <= SweepMilliseconds;) {
        Host::Log::Error("Check222");
        // At 250 ms the radius is 10 * 0.25 = 2.5. The minimum keeps it at 10 if the clock passes
        // 1000 ms after the loop's test.
        WriteWave(static_cast<float>(EndRadius * std::min(watch.Milliseconds() / SweepMilliseconds, 1.0)));
        co_await Host::NextFrame(Lifetime());
    }
}

void SearchWaveTest::WriteWave(float radius) const {
    Host::ShaderValues& globals = Host::ShaderGlobals();
    globals.SetKeyword(ShaderGlobalProperty::KEYWORD_SEARCH_WAVE, true);
    globals.SetVector("_SearchWave_PositionWS", {Place()->Position(), 0});
    globals.SetFloat("_SearchWave_Radius", radius);
    globals.SetColor("_SearchWave_Color", m_Color);
    globals.SetFloat("_SearchWave_Width", m_Width);
    globals.SetColor("_SearchWave_Recv_Color", m_RecvColor);
    globals.SetFloat("_SearchWave_Recv_Width", m_RecvWidth);
}

}  // namespace Fennic
