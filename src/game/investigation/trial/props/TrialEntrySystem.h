// Leads from a scene into a trial through the transition of the extended dream, once an event has called
// `SetCanExtendedDream(true)`. It does so once, and then destroys its object.
//
// The storyline starts anew at `m_sequenceIndex`. That has to be a node with a sequence, and it gets no presets. When
// it cannot be played, the picture comes back all the same. The entry has to outlive its scene for that, so no sequence
// component may list it in `m_objectReferences`: those objects are destroyed with the component.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Velin::Props::Inspection {

class TrialEntrySystem final : public Host::Component {
    HOST_TYPE(TrialEntrySystem, Host::Component, HOST_FIELD(m_sequenceIndex), HOST_FIELD(_startDelay),
              HOST_OPERATION(SetCanExtendedDream))

    using Token = Host::CancellationToken;

public:
    bool CanExtendedDream() const { return m_canExtendedDream; }
    void SetCanExtendedDream(bool canEnter) { m_canExtendedDream = canEnter; }

    /// Plays the pin device's sounds, and then starts the transition without waiting for it.
    Host::Task<> BootPinDeviceAsync(Token cancellation);

    /// The transition itself, during which the player cannot walk. However it ends, this object goes.
    Host::Task<> TryPlayEndEffectExtendedDreamAsync(Token cancellation);

protected:
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    Host::Task<> StartStorylineAsync();

    int m_sequenceIndex = 0;
    float _startDelay = 0;  // seconds between the two sounds

    bool m_canExtendedDream = false;
    bool m_isPreviousDecide = false;  // the entry has begun
    bool m_isProcessingExtendedDream = false;
};

}  // namespace Fennic::Velin::Props::Inspection
