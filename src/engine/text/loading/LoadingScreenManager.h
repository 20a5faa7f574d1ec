// Shows a loading screen when the engine is busy for a long time. It follows the busy lock automatically, so no other
// code has to call it:
//
//     busy      ######################   ####                 a level of `BaseRoutine` or higher
//     shown               ###########################
//               |  delay  |                  | quiet |        `_delayToShow`, `_durationWaitingBusy`
//
// Any busy level starts the delay, but only `BaseRoutine` and higher levels keep the screen visible for longer than
// `_delayToHide`. While the screen is visible, the manager holds the busy level `LoadingScreen`. All times are in real
// seconds, independent of the time scale. The `DataSequenceLoadingPattern` defines the presentation for each node of
// the storyline.
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "host/frame/Task.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Fennic::Velin::Velface {

class BaseUILoadingScreen;
class DataSequenceLoadingPattern;
struct ParamLoadingScreenPattern;

class LoadingScreenManager final : public SingletonComponent<LoadingScreenManager> {
    HOST_TYPE(LoadingScreenManager, SingletonComponent, HOST_FIELD(_loadingScreens), HOST_FIELD(_durationWaitingBusy),
              HOST_FIELD(_delayToShow), HOST_FIELD(_delayToHide), HOST_FIELD(_data), HOST_OPERATION(SetVisible),
              HOST_OPERATION(SetScreenIndex))

public:
    bool IsVisible() const { return m_isVisible; }

    /// Shows or hides the current presentation. Does not change the busy level.
    void SetVisible(bool isVisible);

    /// Sets the presentation until the next storyline node. With an index outside the list, nothing is shown.
    void SetPattern(const ParamLoadingScreenPattern& pattern);
    void SetScreenIndex(int index) { m_reactiveIndexLoadingScreen.Set(index); }

    /// Shows the current presentation if the screen is visible, and hides all others.
    void CheckVisibility();

    /// Updates the current presentation. Called once per frame while the screen is visible.
    void OnRoutineUpdate();

    /// Sets the default pattern, and begins to follow the storyline.
    void OnVelinStart();

    /// Waits for `_delayToShow`, shows the screen if the engine is still busy, and hides it when the engine is idle.
    Host::Task<> MainRoutineAsync(Host::CancellationToken token);

    /// Returns true once the busy level has stayed below `BaseRoutine` for `_durationWaitingBusy`, or false as soon as
    /// it rises.
    Host::Task<bool> ThrottleBusyAsync(Host::CancellationToken token) const;

private:
    void OnAwakeSingleton() override;
    void OnStarted() override;
    void OnFrame() override;

    void StartPresentations();
    Host::Task<> ShowWhileBusyAsync(Host::CancellationToken token);

    std::vector<Host::Ref<BaseUILoadingScreen>> _loadingScreens;  // empty entries are skipped
    float _durationWaitingBusy = 0.5f;                            // idle seconds after which a busy phase is over
    float _delayToShow = 1;  // seconds from the first busy level until the screen is shown
    float _delayToHide = 1;  // minimum seconds for which the screen is shown
    Host::Ref<DataSequenceLoadingPattern> _data;

    bool m_isInRoutine = false;
    bool m_isVisible = false;
    Host::ReactiveValue<int> m_reactiveIndexLoadingScreen;
    Host::ReactiveValue<int> m_reactiveIndexLoadingPattern;
};

}  // namespace Fennic::Velin::Velface
