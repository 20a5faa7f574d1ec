// A thing that notices the player's look. Its events come in the very frame in which the look begins or ends.
//
// It registers once, with the `GazeManager` that is there at its start or else with the next one, and is tested until
// it is destroyed, also while it is switched off.
#pragma once

#include "game/interaction/sight/GazeManager.h"

namespace Fennic::Solvane::Gaze {

class GazeableObject final : public Host::Component, public IGazeableObject {
    HOST_TYPE(GazeableObject, Host::Component, HOST_FIELD(m_isIgnoreObstacles), HOST_FIELD(m_pivotOverride),
              HOST_FIELD(m_eventOnGazeStart), HOST_FIELD(m_eventOnGazeEnd), HOST_OPERATION(SetIsIgnoreObstacles))

public:
    Host::Ref<Host::Transform> MyTransform() const override { return Place(); }
    Host::Ref<Host::Transform> GazePivot() const override { return m_pivotOverride ? m_pivotOverride : MyTransform(); }
    Host::AuthoredEvent<>& EventOnGazeStart() override { return m_eventOnGazeStart; }
    Host::AuthoredEvent<>& EventOnGazeEnd() override { return m_eventOnGazeEnd; }
    bool IsGazed() const override { return m_isGazed; }
    bool IsIgnoreObstacles() const override { return m_isIgnoreObstacles; }
    void SetIsIgnoreObstacles(bool isIgnoring) override { m_isIgnoreObstacles = isIgnoring; }
    const std::string& ContextName() const override { return ObjectName(); }
    void OnGazeManagerUpdate(bool isGazed) override;

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    bool m_isIgnoreObstacles = false;
    Host::Ref<Host::Transform> m_pivotOverride;  // tested instead of the object's own position
    Host::AuthoredEvent<> m_eventOnGazeStart;
    Host::AuthoredEvent<> m_eventOnGazeEnd;

    std::unique_ptr<IGazeRegisterToken> m_token;
    bool m_isGazed = false;
};

}  // namespace Fennic::Solvane::Gaze
