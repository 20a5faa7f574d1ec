// What the presenter, the director and the entry point ask of the views of the chart. The room's installer binds them
// to the components of its scene.
#pragma once

#include "game/memory_room/progress/DezuzadDtos.h"
#include "host/streams/Stream.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Fennic::Solvane::MemoryRoom {

/// From which side a day has come into the carousel's selection zone.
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
    glm::vec3 position;  // of the node, in world space
};

class IDezuzadChapterViewerNodeSpawner {
public:
    virtual ~IDezuzadChapterViewerNodeSpawner() = default;

    /// Builds all boards, hidden. Called once.
    virtual Host::Task<> SpawnAsync(std::vector<DezuzadDailyDto> dailyDtos, DayType currentDay,
                                    Host::CancellationToken token) = 0;
};

class IDezuzadChapterNodeBrowser {
public:
    virtual ~IDezuzadChapterNodeBrowser() = default;

    /// Whether a node is under the player's hand.
    virtual bool IsAlreadyHovered() const = 0;

    /// Hides the board that is shown at once, and shows that of `targetDay` if there is one. Both this and the next
    /// end as soon as the fades have begun.
    virtual Host::Task<> BrowseAsync(DayType targetDay, bool playAnimation, HoverDirectionType hoverDirectionType,
                                     Host::CancellationToken token) = 0;
    virtual Host::Task<> CloseAsync(bool playAnimation, HoverDirectionType hoverDirectionType,
                                    Host::CancellationToken token) = 0;

    /// A node was held to the end. After that the browser ignores all hands.
    virtual Host::Observable<ChapterActivation> OnChapterNodeActivatedAsObservable() const = 0;
    /// Takes the activation back, because its chapter has not started: the browser listens again.
    virtual void CancelActivation() = 0;

    /// Brings the nodes of the current day into `openState`, one after the other and each in so many seconds.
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

    /// Lays the days out, hidden, and turns to `currentDay`, or to the first when that is not among them. Called once.
    virtual void Spawn(const std::vector<DezuzadDailyDto>& dailyDtos, DayType currentDay) = 0;
};

class IDezuzadDailyNodesViewer {
public:
    virtual ~IDezuzadDailyNodesViewer() = default;

    /// Shows all days but the selected one, which has its own panel, and gives that day. Both this and the next end as
    /// soon as the fades have begun.
    virtual Host::Task<DayType> ShowWithoutCurrentDayAsync(bool playAnimation, Host::CancellationToken token) = 0;
    virtual Host::Task<> HideAllAsync(bool playAnimation, Host::CancellationToken token) = 0;

    /// An open day has come into the selection zone. The first is the one at which the room opens.
    virtual Host::Observable<DaySelection> OnSelectedAsObservable() const = 0;

    /// Switches the rudder and the selection zone.
    virtual void ControlInteractability(bool isInteractable) = 0;
};

class IDezuzadCarouselRotator {
public:
    virtual ~IDezuzadCarouselRotator() = default;

    /// Turns the carousel on by so many degrees. The rudder stays behind, and its next move turns the carousel back.
    virtual Host::Task<> RotateAsync(float targetAngle, float duration, Host::CancellationToken token) = 0;
};

}  // namespace Fennic::Solvane::MemoryRoom
