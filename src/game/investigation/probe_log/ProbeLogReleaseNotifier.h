// Adds to the probe log what the player has learnt elsewhere, as from a paper of the archive:
//
//     ProbeLogReleaseNotifier::Instance()->ReleaseProbeAndNotifyAsync(line, {120342}, {}, {}).Forget();
//
// Author it on an object tagged "GameController". If there is none, one is created on demand, and its notice has no
// first line.
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "host/frame/Task.h"
#include "host/services/TextRef.h"

#include <vector>

namespace Fennic::Solvane::ProbeLog::ReleaseNotifier {

class ProbeLogReleaseNotifier final : public SingletonComponent<ProbeLogReleaseNotifier> {
    HOST_TYPE(ProbeLogReleaseNotifier, SingletonComponent, HOST_FIELD(m_firstLineString))

public:
    /// Turns on the obtain switches of these subjects and subject infos, and of all that they need in order to be seen:
    /// the subjects above them and their diagram. Then it saves, and ends when its notice has closed. A switch that no
    /// row has is logged and skipped.
    Host::Task<> ReleaseProbeAndNotifyAsync(Host::TextRef secondLineString,
                                            std::vector<int> releaseSubjectObtainSaveIndices,
                                            std::vector<int> releaseSubjectInfoObtainSaveIndices,
                                            Host::CancellationToken token);

    /// Whether a release is in progress. The info menu locks the probe log meanwhile.
    bool IsReleasing() const { return m_releaseCount > 0; }

private:
    Host::TextRef m_firstLineString;
    int m_releaseCount = 0;
};

}  // namespace Fennic::Solvane::ProbeLog::ReleaseNotifier
