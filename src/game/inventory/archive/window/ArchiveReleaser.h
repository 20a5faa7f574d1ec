// A gauge that content shows and fills while the player holds something, such as a touch button. It hides its own
// object:
//
//     "m_pressEnteredEvent": [{"to": "#gauge", "call": "Open"}],
//     "m_longHoldProgressedEvent": [{"to": "#gauge", "call": "FillGageAmount", "pass": true}],
//     "m_pressExitedEvent": [{"to": "#gauge", "call": "DelayClose"}]
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class Visual;
}

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {

class ArchiveReleaser final : public Host::Component {
    HOST_TYPE(ArchiveReleaser, Host::Component, HOST_FIELD(m_delayCloseDuration), HOST_FIELD(m_gageRenderer),
              HOST_OPERATION(Open), HOST_OPERATION(FillGageAmount), HOST_OPERATION(DelayClose),
              HOST_OPERATION(SetIsReleased))

public:
    /// Shows the gauge, cancels a delayed close, and clears `IsReleased`. `OpenAsync` completes at once.
    void Open();
    Host::Task<> OpenAsync(Host::CancellationToken cancellationToken);
    bool IsOpened() const { return m_isOpened; }

    /// From 0, empty, to 1.
    void FillGageAmount(float amount);

    /// Empties the gauge, and hides it after `m_delayCloseDuration`.
    void DelayClose();

    /// Hides the gauge after `delayDuration` seconds.
    Host::Task<> CloseAsync(float delayDuration, Host::CancellationToken cancellationToken);

    /// A flag for content, which can set it when the gauge has done its work.
    bool IsReleased() const { return m_isReleased; }
    void SetIsReleased(bool isReleased) { m_isReleased = isReleased; }

protected:
    void OnCreated() override;

private:
    float m_delayCloseDuration = 0.75f;      // seconds
    Host::Ref<Host::Visual> m_gageRenderer;  // its material takes the amount as "_FillAmount"

    bool m_isOpened = false;
    bool m_isReleased = false;
    Host::RunSlot m_closing;
};

}  // namespace Fennic::Solvane::Archive::Presentation::UIView::Infra
