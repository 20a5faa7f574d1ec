// The panels of a choice with their time gauge: lays them out, opens and closes them, and reports the pick.
//
//     if (view->SetDeta(shown)) { co_await view->OpenWithTargetPanelAsync(); }
//     view->OnSelectedAsObservable().Subscribe([](int displayIndex) { ... }).AddTo(this);
//
// Laying out, opening and closing each cancel whichever of them still runs. "Choices/Panels" is the template.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <string>
#include <vector>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::UI::TimeLimit {
class UITimerGauge;
}

namespace Fennic::Solvane::UI::Selection {

class SelectionDisplaySet;
class UISelectionAnswerPanel;
class UISelectionQuestionPanel;

class UISelectionView final : public Host::Component {
    HOST_TYPE(UISelectionView, Host::Component, HOST_FIELD(m_animationTargetPanels), HOST_FIELD(m_panelList),
              HOST_FIELD(m_rootObject), HOST_FIELD(m_questionPanel), HOST_FIELD(m_timerGauge), HOST_FIELD(m_animator),
              HOST_FIELD(m_paramTransition), HOST_FIELD(m_layerIndex), HOST_FIELD(m_waitDurationOnOpen),
              HOST_FIELD(m_waitDurationOnClose))

    using Panel = Host::Ref<UISelectionAnswerPanel>;

public:
    /// The values of the animator's parameter. The number of an opening is also the index of its layout.
    enum class AnimationType { Close, Open1, Open2, Open3, Open4, Close1 = 11, Close2, Close3, Close4, Count };

    /// The difference between the number of an opening and that of its closing.
    static constexpr int ANIMATION_ID_CLOSE = 10;

    /// One layout. Layouts may share panels.
    struct PanelList {
        HOST_TYPE(PanelList, void, HOST_FIELD(Panels))

    public:
        std::vector<Panel> Panels;
    };

    /// Hides the panels of the last choice, and fills the first layout that has a panel for each answer. Logs an error
    /// and returns false if there is no such layout.
    bool SetDeta(const SelectionDisplaySet& data);

    /// The panels of that layout, in the order of their answers.
    const std::vector<Panel>& TargetPanels() const { return m_animationTargetPanels.at(m_targetPanelIndex).Panels; }

    /// Open the layout that `SetDeta` has filled, or that of `type`. The panels can be touched when the animation has
    /// ended.
    Host::Task<> OpenWithTargetPanelAsync() { return OpenAsync(AnimationType{m_targetPanelIndex}); }
    Host::Task<> OpenAsync(AnimationType type);

    /// Closes the panels. They can no longer be touched from the call on. Completes when they are hidden, at once if
    /// they already are.
    Host::Task<> CloseAsync();

    /// Starts an animation, and waits for two frames and a second.
    Host::Task<> PlayAnimationAsync(AnimationType type, Host::CancellationToken token = {});

    /// True from the end of the opening to the start of the closing.
    bool IsOpened() const { return m_isOpened; }

    /// Shows the share of the time limit that is left, from 0 to 1.
    void SetTimeLeft(float rate);

    Host::Observable<Host::Unit> OnOpenAnimationEndedAsObservable() const { return m_onOpenAnimationEnded; }
    Host::Observable<Host::Unit> OnCloseAnimationEndedAsObservable() const { return m_onCloseAnimationEnded; }

    /// Publishes the display index of each pick while the view is open.
    Host::Observable<int> OnSelectedAsObservable() const { return m_onSelected; }

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::SceneObject> Root() const { return m_rootObject ? m_rootObject : Self(); }
    void SetIsOpened(bool isOpened);
    void ReserveTouchesFor(const Panel& hovered);

    std::vector<PanelList> m_animationTargetPanels;  // entry 0 is empty, and entry n has n panels
    std::vector<Panel> m_panelList;                  // all panels
    Host::Ref<Host::SceneObject> m_rootObject;       // is shown and hidden; if empty, this object is
    Host::Ref<TimeLimit::UITimerGauge> m_timerGauge;
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_paramTransition = "Transition";
    int m_waitDurationOnClose = 0;  // milliseconds before the closing animation

    // Content may give these; the view does not use them.
    Host::Ref<UISelectionQuestionPanel> m_questionPanel;
    int m_layerIndex = 0;
    int m_waitDurationOnOpen = 0;

    int m_targetPanelIndex = 0;
    bool m_isOpened = false;
    Host::RunSlot m_transition;

    Host::Subject<Host::Unit> m_onOpenAnimationEnded;
    Host::Subject<Host::Unit> m_onCloseAnimationEnded;
    Host::Subject<int> m_onSelected;
};

}  // namespace Fennic::Solvane::UI::Selection
