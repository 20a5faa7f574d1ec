/*
 * Releases probes through the notifier and checks the file switches straight after the call,
 * before the task is done. The notifier turns on what was named and what lies above it in the
 * tree, and counts as releasing until the task ends. Cancelling the token ends the task too.
 */
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"
#include "game/investigation/probe_log/ProbeLogRig.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

TEST(ProbeLogRelease, TurnsOnAllThatASubjectOrADescriptionNeedsToBeSeen) {
    constexpr int Moon = 120340, Window = 120341, Lamp = 120342, Night = 120343, Cat = 120344, Watch = 120345;
    constexpr int MoonDiagram = 120330, Sill = 120367;  // the sill is a description of the cat
    ProbeLogRig rig(CatBelowTheWindow);
    rig.Switch({MoonDiagram, Moon, Window, Lamp, Night, Cat, Watch, Sill}, false);

    using Notifier = ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier;
    // The watch brings the night, and the sill brings the cat and the window, both up to the moon
    // and its diagram. The unknown 1 is logged and does not stop the sill after it. Nothing named
    // leads to the lamp.
    const Host::Task<> release =
        Notifier::Instance()->ReleaseProbeAndNotifyAsync({"Papers", "LEARNT_LAMP"}, {Watch}, {1, Sill}, {});
    rig.ExpectError("no info with the switch 1");
    for (const int shown : {MoonDiagram, Moon, Window, Night, Cat, Watch, Sill}) {
        EXPECT_TRUE(rig.IsOn(shown)) << shown;
    }
    EXPECT_FALSE(rig.IsOn(Lamp));

    EXPECT_TRUE(Notifier::Instance()->IsReleasing());
    rig.RunUntil([&] { return release.IsDone(); });
    EXPECT_FALSE(Notifier::Instance()->IsReleasing());

    // A sequence may be cancelled while its notice is open.
    const Host::CancellationSource sequence;
    const Host::Task<> cancelled =
        Notifier::Instance()->ReleaseProbeAndNotifyAsync({"Papers", "LEARNT_LAMP"}, {}, {}, sequence.Token());
    rig.Wait(0.5);
    EXPECT_TRUE(Notifier::Instance()->IsReleasing());
    sequence.Cancel();
    rig.RunUntil([&] { return cancelled.IsDone(); });
    EXPECT_FALSE(Notifier::Instance()->IsReleasing());
}

}  // namespace
}  // namespace Fennic::Solvane::UI::CorrelationDiagram
