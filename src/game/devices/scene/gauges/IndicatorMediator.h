// Steps the gauges, and keeps them out of the story's way. At most one gauge completes in a frame.
//
// | while                          | a gauge may start    | a full gauge may complete |
// |--------------------------------|----------------------|---------------------------|
// | the dream system is busy       | no                   | no                        |
// | a normal sequence plays        | if parallelable      | if parallelable           |
// | a sub quest plays              | if parallelable      | yes                       |
//
// A gauge that is enabled during a sweep joins the next one. One that is disabled is not stepped any more.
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
    Host::Ref<IndicatorBase> m_completable;  // the gauge that completes at the end of the running sweep
    bool m_isAnyPlaying = false;
};

}  // namespace Fennic::Solvane::Indicator
