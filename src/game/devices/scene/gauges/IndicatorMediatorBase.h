// The interface of the mediator that updates all gauges and decides which may start and complete. The permanent scene
// contains one:
//
//     if (const auto& gauges = IndicatorMediatorBase::Instance(); gauges && gauges->IsAnyPlaying()) { ... }
//
// Without a mediator no gauge is updated, and requests wait. IndicatorMediator.h has the game's rules.
#pragma once

#include "game/devices/scene/gauges/IndicatorBase.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Fennic::Solvane::Indicator {

class IndicatorMediatorBase : public Host::Component {
    HOST_TYPE(IndicatorMediatorBase, Host::Component, HOST_ORDER(INDICATOR_MEDIATOR_ORDER))

public:
    /// The first mediator that was created, for as long as it lives. Empty when there is none.
    static const Host::Ref<IndicatorMediatorBase>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    /// Whether the last update found an enabled gauge that was filling, or completed and not yet reset.
    virtual bool IsAnyPlaying() const { return false; }

    // ---- For the gauges ----

    static void AddIndicator(const Host::Ref<IndicatorBase>& indicator) { m_indicators.push_back(indicator); }
    static void RemoveIndicator(const Host::Ref<IndicatorBase>& indicator) { std::erase(m_indicators, indicator); }

    /// Whether the gauge may complete, or start, in this update. False for an empty reference.
    virtual bool CheckCompletable(const Host::Ref<IndicatorBase>& indicator) const = 0;
    virtual bool CheckPlayable(const Host::Ref<IndicatorBase>& indicator) const = 0;

    /// Makes the gauge complete at the end of this update. Replaces a gauge that was registered before.
    virtual void RegisterComplete(const Host::Ref<IndicatorBase>& indicator) = 0;

protected:
    IndicatorMediatorBase() = default;

    /// The enabled gauges, in the order in which they were enabled.
    static const std::vector<Host::Ref<IndicatorBase>>& Indicators() { return m_indicators; }

    void OnCreated() override {
        if (!m_instance) {
            m_instance = this;
        }
    }

private:
    static inline std::vector<Host::Ref<IndicatorBase>> m_indicators;
    static inline Host::Ref<IndicatorMediatorBase> m_instance;
};

}  // namespace Fennic::Solvane::Indicator
