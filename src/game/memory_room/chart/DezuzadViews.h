// The interfaces through which the presenter, the director and the entry point use the views of the chart. The room's
// installer binds them to the components of its scene.
#pragma once

#include "game/memory_room/progress/DezuzadDtos.h"
#include "host/streams/Stream.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Fennic::Solvane::MemoryRoom {

/// The side from which a day has come into the carousel's selection zone.
HOST_ENUM(HoverDirectionType, Middle, RightToLeft, LeftToRight)

// ---- The chart area ----

class IDezuzadActivationTrigger {
public:
    virtual ~IDezuzadActivationTrigger() = default;

    /// Whether the player stands in the area. It changes at most once in a frame.
    virtual Host::ReadOnlyValue<bool> ReactiveIsEntered() const = 0;
};

/// The floor that shines while the chart is open.
class IDezuzadActivateVisualizer {
public:
    virtual ~IDezuzadActivateVisualizer() = default;

    virtual void Visualize() = 0;
    virtual void Hide() = 0;
};

// ---- The boards of chapters, one for each day ----

struct ChapterActivation {
    int sequenceId;
    glm::vec3 position;  // the node's position in world space
    bool isThemeSong;
};

class IDezuzadChapterViewerNodeSpawner {
public:
    virtual ~IDezuzadChapterViewerNodeSpawner() = default;

    /// Creates the boards of all days, hidden. Call it only once.
    virtual Host::Task<> SpawnAsync(std::vector<DezuzadDailyDto> dailyDtos, DayType currentDay,
                                    Host::CancellationToken token) = 0;
};

class IDezuzadChapterNodeBrowser {
public:
    virtual ~IDezuzadChapterNodeBrowser() = default;

    /// Whether the player's hand hovers a node.
    virtual bool IsAlreadyHovered() const = 0;

    /// Hides the current board at once, and shows the board of `targetDay` if there is one. Ends when the fades have
    /// begun, and so does `CloseAsync`.
    virtual Host::Task<> BrowseAsync(DayType targetDay, bool playAnimation, HoverDirectionType hoverDirectionType,
                                     Host::CancellationToken token) = 0;
    virtual Host::Task<> CloseAsync(bool playAnimation, HoverDirectionType hoverDirectionType,
                                    Host::CancellationToken token) = 0;

    /// Publishes the chapter whose node the player has held long enough. From then on the browser ignores all hands.
    virtual Host::Observable<ChapterActivation> OnChapterNodeActivatedAsObservable() const = 0;
    /// Makes the browser react to hands again. Call it when the activated chapter could not be started.
    virtual void CancelActivation() = 0;

    /// Changes the nodes of the current day to `openState`, one after the other. Each takes `oneChapterChangeDuration`
    /// seconds.
    virtual Host::Task<> UpdateCurrentDayStateAsync(DezuzadOpenState openState, float oneChapterChangeDuration,
                                                    Host::CancellationToken token) = 0;
};

// ---- The carousel of days ----

struct DaySelection {
    DayType day;
    HoverDirectionType direction;
};

class IDezuzadDailyNodeSpawner {
public:
    virtual ~IDezuzadDailyNodeSpawner() = default;

    /// Creates the days, hidden, and turns the carousel to `currentDay`, or to the first day if `currentDay` is not
    /// among them. Call it only once.
    virtual void Spawn(const std::vector<DezuzadDailyDto>& dailyDtos, DayType currentDay) = 0;
};

class IDezuzadDailyNodesViewer {
public:
    virtual ~IDezuzadDailyNodesViewer() = default;

    /// Shows all days except the selected one, which has its own panel, and returns the selected day. Ends when the
    /// fades have begun, and so does `HideAllAsync`.
    virtual Host::Task<DayType> ShowWithoutCurrentDayAsync(bool playAnimation, Host::CancellationToken token) = 0;
    virtual Host::Task<> HideAllAsync(bool playAnimation, Host::CancellationToken token) = 0;

    /// Publishes each day that comes into the selection zone, if the story has reached it. The first is the day at
    /// which the room opens.
    virtual Host::Observable<DaySelection> OnSelectedAsObservable() const = 0;

    /// Enables or disables the rudder and the selection zone.
    virtual void ControlInteractability(bool isInteractable) = 0;
};

class IDezuzadCarouselRotator {
public:
    virtual ~IDezuzadCarouselRotator() = default;

    /// Turns the carousel by `targetAngle` degrees within `duration` seconds. The rudder does not turn with it, and its
    /// next move turns the carousel on from there.
    virtual Host::Task<> RotateAsync(float targetAngle, float duration, Host::CancellationToken token) = 0;
};

}  // namespace Fennic::Solvane::MemoryRoom
