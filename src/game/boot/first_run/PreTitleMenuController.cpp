/*
 * Shows and hides the language and option menus and turns button clicks into tasks that a flow can
 * await. Showing activates the object and its content before the animations play; hiding plays the
 * panel's animation, then the frame's, and deactivates the object last.
 */
#include "game/boot/first_run/PreTitleMenuController.h"

#include "game/menus/MenuTransition.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Finally.h"
#include "host/objects/SceneObject.h"
#include "host/pointer/PointerSource.h"

namespace Fennic::Solvane {

Host::Task<> LightPath::AwaitableButton::OnClickAsync(Host::CancellationToken token) {
    co_await m_eventWrapper->AsObservable(Host::PointerKind::Click).FirstAsync(token);
}

namespace PreTitle {

// If a menu was shown before this runs, the flag keeps its content visible; otherwise the content
// starts hidden.
void PreTitleMenuController::OnStarted() {
    m_topMenuContent->SetActive(m_wasShown);
}

Host::Task<> PreTitleMenuController::WaitForLanguageMenuNextButtonClicked(Token token) {
    return m_languageAwaitableButton->OnClickAsync(token);
}

Host::Task<> PreTitleMenuController::WaitForOptionMenuNextButtonClicked(Token token) {
    // Any one of the option buttons ends the wait. The linked source then cancels the waits on the
    // others, and it also passes on the caller's cancellation.
    const auto waiting = Host::CancellationSource::Linked(token);
    const Host::Finally endOtherWaits([waiting] { waiting.Cancel(); });
    std::vector<Host::AnyTask> clicks;
    for (const auto& button : m_optionAwaitableButtons) {
        clicks.push_back(button->OnClickAsync(waiting.Token()));
    }
    co_await Host::WhenAny(std::move(clicks));
}

Host::Task<> PreTitleMenuController::PlayAnimationAsync(const std::string& stateName, Token token) {
    return PlayMenuStateAsync(m_animator, stateName, token);
}

// The state name is taken by value because it is still needed after the first await.
Host::Task<> PreTitleMenuController::ShowAsync(std::string toPanelStateName, Token token) {
    m_wasShown = true;
    Self()->SetActive(true);
    m_topMenuContent->SetActive(true);
    co_await FrameInAsync(token);
    co_await PlayAnimationAsync(toPanelStateName, token);
}

Host::Task<> PreTitleMenuController::HideAsync(std::string fromPanelStateName, Token token) {
    co_await PlayAnimationAsync(fromPanelStateName, token);
    co_await FrameOutAsync(token);
    Self()->SetActive(false);
}

}  // namespace PreTitle
}  // namespace Fennic::Solvane
