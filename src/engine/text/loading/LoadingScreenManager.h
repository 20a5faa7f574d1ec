// Shows a loading screen when the engine is busy for long. It follows the busy lock by itself, so nobody has to call
// it:
//
//     busy      ######################   ####                 a level of `BaseRoutine` or higher
//     shown               ###########################
//               |  delay  |                  | quiet |        `_delayToShow`, `_durationWaitingBusy`
//
// Any busy level starts the delay, and only `BaseRoutine` and higher keep the screen up beyond `_delayToHide`. While it
// is shown the manager holds the level `LoadingScreen`. All these times are real ones, whatever the time scale. Each
// node of the storyline chooses its presentation in the `DataSequenceLoadingPattern`.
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

    /// Shows or hides the chosen presentation, without taking a busy level.
    void SetVisible(bool isVisible);

    /// Chooses the presentation, until the next node does. An index outside the list shows nothing.
    void SetPattern(const ParamLoadingScreenPattern& pattern);
    void SetScreenIndex(int index) { m_reactiveIndexLoadingScreen.Set(index); }

    /// Tells every presentation whether it is the one that is shown.
    void CheckVisibility();

    /// Lets the chosen presentation move on by a frame's time.
    void OnRoutineUpdate();

    /// Chooses the default pattern, and follows the storyline from now on.
    void OnVelinStart();

    /// Waits, shows the screen if the engine is still busy, and hides it when that is over.
    Host::Task<> MainRoutineAsync(Host::CancellationToken token);

    /// True when the busy level has stayed below `BaseRoutine` for `_durationWaitingBusy`; false as soon as it has not.
    Host::Task<bool> ThrottleBusyAsync(Host::CancellationToken token) const;

private:
    void OnAwakeSingleton() override;
    void OnStarted() override;
    void OnFrame() override;

    void StartPresentations();
    Host::Task<> ShowWhileBusyAsync(Host::CancellationToken token);

    std::vector<Host::Ref<BaseUILoadingScreen>> _loadingScreens;  // empty entries are skipped
    float _durationWaitingBusy = 0.5f;  // seconds of quiet after which a busy phase counts as over
    float _delayToShow = 1;             // seconds from the first busy level to the screen
    float _delayToHide = 1;             // seconds for which it stays at least
    Host::Ref<DataSequenceLoadingPattern> _data;

    bool m_isInRoutine = false;
    bool m_isVisible = false;
    Host::ReactiveValue<int> m_reactiveIndexLoadingScreen;
    Host::ReactiveValue<int> m_reactiveIndexLoadingPattern;
};

}  // namespace Fennic::Velin::Velface
