// Updates all gauges, and stops them from interrupting the story. At most one gauge completes per frame.
//
// | while                          | a gauge may start    | a full gauge may complete |
// |--------------------------------|----------------------|---------------------------|
// | the dream system is busy       | no                   | no                        |
// | a normal sequence plays        | if parallelable      | if parallelable           |
// | a sub quest plays              | if parallelable      | yes                       |
//
// A gauge that is enabled during an update joins the next one. A disabled gauge is no longer updated.
#pragma once

#include "game/devices/scene/gauges/IndicatorMediatorBase.h"

namespace Fennic::Solvane::Indicator {

class IndicatorMediator final : public IndicatorMediatorBase {
    HOST_TYPE(IndicatorMediator, IndicatorMediatorBase)

public:
    bool IsAnyPlaying() const override { return m_isAnyPlaying; }
    bool CheckCompletable(const Host::Ref<IndicatorBase>& indicator) const override;
    bool CheckPlayable(const Host::Ref<IndicatorBase>& indicator) const override;
    void RegisterComplete(const Host::Ref<IndicatorBase>& indicator) override { m_completable = indicator; }

protected:
    void OnFrame() override;

private:
    Host::Ref<IndicatorBase> m_completable;  // the gauge that completes at the end of the current update
    bool m_isAnyPlaying = false;
};

}  // namespace Fennic::Solvane::Indicator
