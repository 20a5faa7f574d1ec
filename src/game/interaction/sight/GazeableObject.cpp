/*
 * Joins an object to the gaze manager and turns the result of each frame's test into events,
 * raised only when the result changes.
 */
#include "game/interaction/sight/GazeableObject.h"

namespace Fennic::Solvane::Gaze {

void GazeableObject::OnStarted() {
    GazeManager::OnInitializedAsObservable()
        .Subscribe([this](const Host::Ref<GazeManager>& manager) { m_token = manager->RegisterObject(this); })
        .AddTo(this);
}

void GazeableObject::OnDestroyed() {
    if (m_token) {
        m_token->Dispose();
    }
}

void GazeableObject::OnGazeManagerUpdate(bool isGazed) {
    // The new state is stored first, so a handler that asks `IsGazed` gets it already.
    if (std::exchange(m_isGazed, isGazed) != isGazed) {
        const Host::Pin pin = Host::PinOf(*this);  // a handler may destroy it
        (isGazed ? m_eventOnGazeStart : m_eventOnGazeEnd).Invoke();
    }
}

}  // namespace Fennic::Solvane::Gaze
