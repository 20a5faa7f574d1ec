// Shows the panel of the selected day above the carousel. Each day has a `CurrentDayViewer`, which slides in and out
// according to the side from which the day has come.
#pragma once

#include "game/memory_room/chart/DezuzadViews.h"
#include "host/frame/RunSlot.h"
#include "host/objects/Component.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::MemoryRoom {

/// The panel of one day. A new show or hide cancels the one that still runs. A state name that the animator does not
/// have is logged as a warning and skipped.
class CurrentDayViewer final : public Host::Component {
    HOST_TYPE(CurrentDayViewer, Host::Component, HOST_FIELD(m_animator), HOST_FIELD(m_leftInStateName),
              HOST_FIELD(m_leftOutStateName), HOST_FIELD(m_rightInStateName), HOST_FIELD(m_rightOutStateName),
              HOST_FIELD(m_loopStateName))

public:
    /// Activates the panel, plays the state that brings it out of the carousel, and then the loop state.
    Host::Task<> ShowAsync(HoverDirectionType hoverEnteredDirectionType);
    /// Plays the state that takes the panel back into the carousel, then deactivates the panel.
    Host::Task<> HideAsync(HoverDirectionType hoverExitedDirectionType);

private:
    Host::Task<> PlayAnimationAsync(const std::string& stateName, Host::CancellationToken token) const;

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_leftInStateName;  // "In" hides the panel, "out" shows it. "Left" is for `RightToLeft`.
    std::string m_leftOutStateName;
    std::string m_rightInStateName;
    std::string m_rightOutStateName;
    std::string m_loopStateName;
    Host::RunSlot m_animating;
};

class ICurrentDayVisualizer {
public:
    virtual ~ICurrentDayVisualizer() = default;

    /// Hides all panels, then shows the panel of `dayType`. Does nothing if that day was also the last one requested.
    virtual Host::Task<> VisualizeAsync(DayType dayType, HoverDirectionType hoverEnteredDirectionType) = 0;
};

class CurrentDayVisualizer final : public Host::Component, public ICurrentDayVisualizer {
    HOST_TYPE(CurrentDayVisualizer, Host::Component, HOST_FIELD(m_currentDayViewerParamList))

public:
    struct CurrentDayViewerParam {
        HOST_TYPE(CurrentDayViewerParam, void, HOST_FIELD(m_day), HOST_FIELD(m_viewer))

        DayType m_day = DayType::Invalid;
        Host::Ref<CurrentDayViewer> m_viewer;  // its object is authored inactive
    };

    Host::Task<> VisualizeAsync(DayType dayType, HoverDirectionType hoverEnteredDirectionType) override;

private:
    std::vector<CurrentDayViewerParam> m_currentDayViewerParamList;
    DayType m_currentDay = DayType::Invalid;
};

}  // namespace Fennic::Solvane::MemoryRoom
