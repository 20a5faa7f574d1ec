// Connects the views of the chart. It opens the chart when the player steps into its area and closes it when he leaves,
// shows the board of the day that the carousel selects, and starts a chapter when he holds its node. Each room scene's
// container creates one.
#pragma once

#include "game/memory_room/chart/DezuzadViews.h"
#include "host/frame/RunSlot.h"
#include "host/injection/EntryPoint.h"

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomTransitioner;

class DezuzadPresenter final : public Host::Object, public Host::EntryPoint, public Host::Disposable {
public:
    DezuzadPresenter(Host::Ref<IDezuzadActivationTrigger> dezuzadActivationTrigger,
                     Host::Ref<IDezuzadChapterNodeBrowser> dezuzadChapterNodeBrowser,
                     Host::Ref<IDezuzadDailyNodesViewer> dezuzadDailyNodesViewer,
                     Host::Ref<IDezuzadActivateVisualizer> dezuzadActivateVisualizer,
                     Host::Ref<IMemoryRoomTransitioner> memoryRoomTransitioner);

    void Initialize() override;
    void Dispose() override;

private:
    using Token = Host::CancellationToken;

    Host::Task<> ControlDezuzadVisibilityAsync(bool isEntered, Token token);
    Host::Task<> OpenChartAsync(Token token);
    Host::Task<> CloseChartAsync(Token token);
    Host::Task<> StartChapterAsync(ChapterActivation chapter);
    void OfferChartAgain();

    Host::Ref<IDezuzadActivationTrigger> m_dezuzadActivationTrigger;
    Host::Ref<IDezuzadChapterNodeBrowser> m_dezuzadChapterNodeBrowser;
    Host::Ref<IDezuzadDailyNodesViewer> m_dezuzadDailyNodesViewer;
    Host::Ref<IDezuzadActivateVisualizer> m_dezuzadActivateVisualizer;
    Host::Ref<IMemoryRoomTransitioner> m_memoryRoomTransitioner;

    Host::SubscriptionGroup m_subscriptions;
    Host::RunSlot m_showing;              // the latest show, hide or browse
    Host::CancellationSource m_sceneEnd;  // cancelled when the room is unloaded
};

}  // namespace Fennic::Solvane::MemoryRoom
