// The choice UI of the interface rig. It opens the panels whenever the `GraphInteractionController` asks the player,
// and answers for him: with his pick once the panels have closed, or with 0 as soon as his time is up.
//
// The time limit already runs while the panels open, and stands still during a pause. A time-up that comes before they
// are open is dropped, and the choice waits for a pick.
#pragma once

#include "engine/text/interface/BaseUIController.h"
#include "game/devices/scene/time_limit/UITimer.h"
#include "host/frame/PlayTime.h"
#include "host/frame/RunSlot.h"

namespace Fennic::Velin {
class BaseInteractionSelectionController;
}

namespace Fennic::Solvane::UI::Selection {

class UISelectionView;

class UISelectionController final : public Velin::BaseUISelectionController {
    HOST_TYPE(UISelectionController, Velin::BaseUISelectionController, HOST_FIELD(m_view))

public:
    static constexpr const char* SE_OPEN = "SE_cmn_inventory_open";

    Host::Task<> InitializeAsync() override;

    /// Closes the panels and the text windows, and then completes the choice with its current selection.
    void OnSelected() override;

    /// Cancels an opening or closing that is in progress, and closes the panels without completing the choice.
    void StopAll();
    void ForceStopAll() { StopAll(); }

protected:
    void OnFrame() override;

private:
    static const Host::Ref<Velin::BaseInteractionSelectionController>& Choices();
    bool CanAnswer() const;
    void FollowViewAndTimer();
    void Pick(int displayIndex);
    void Dismiss();

    Host::Task<> OpenAsync();
    Host::Task<> CloseAsync();

    Host::Ref<UISelectionView> m_view;

    Host::PlayTime m_playTime;
    TimeLimit::UITimer m_timer;
    Host::RunSlot m_flow;  // the opening or the closing
};

}  // namespace Fennic::Solvane::UI::Selection
