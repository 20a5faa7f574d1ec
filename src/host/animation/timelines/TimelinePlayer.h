// Plays a timeline on the objects of its scene:
//
//     "$components": [ { "$type": "TimelinePlayer", "m_timeline": "Sample/Door/Timeline", "m_wrap": "Hold",
//                        "m_bindings": [ { "track": "Door", "to": "#door" } ] } ]
//
//     m_player->Play();
//     co_await m_player->StoppedAsObservable().FirstAsync(token);
//
// It runs in the animation step, after the animators, in scaled time. What is asked of it from inside its own frame, by
// a behaviour or whoever hears a marker, takes effect when that frame is done. Written values stay after a run.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"
#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <functional>
#include <memory>
#include <vector>

namespace Host {

/// What happens at the end.
HOST_ENUM(TimelineWrap,
          Hold,  // 0: it plays on and stays there
          Loop,  // 1: it begins anew
          None)  // 2: it stops

/// Hears the markers of the timelines that players on its object play.
class IMarkerListener {
public:
    virtual ~IMarkerListener() = default;

    /// `origin` gives the time at which the timeline is, `notification` its own. `context` is the player.
    virtual void OnNotify(const TimelineNode& origin, const TimelineMarker& notification,
                          const Ref<TimelinePlayer>& context) = 0;
};

struct TimelineBinding {
    HOST_TYPE(TimelineBinding, void, HOST_FIELD(track), HOST_FIELD(to))

    std::string track;  // its name
    Ref<Object> to;
};

class TimelinePlayer : public Component {
    HOST_TYPE(TimelinePlayer, Component, HOST_FIELD(m_timeline), HOST_FIELD(m_wrap), HOST_FIELD(m_bindings),
              HOST_OPERATION(Play), HOST_OPERATION(Pause), HOST_OPERATION(Resume), HOST_OPERATION(Stop))

public:
    TimelinePlayer();
    ~TimelinePlayer() override;

    /// The player's own copy, whose tracks and clips code may change; null when it has none.
    Timeline* OwnTimeline();
    void SetTimeline(Ref<Timeline> timeline);

    TimelineWrap Wrap() const { return m_wrap; }
    void SetWrap(TimelineWrap wrap) { m_wrap = wrap; }

    TimelineBound Bound(std::string_view track) const;
    void Bind(const std::string& track, Ref<Object> to);

    /// From where it is, at once; from the beginning when it is held at the end. What cannot play counts as stopped in
    /// the next step.
    void Play();
    void Pause();

    /// Goes on after a pause.
    void Resume();

    /// Ends the run and goes back to 0.
    void Stop();

    /// In seconds. The next step shows exactly the time that was set; markers in between are silent.
    double Time() const { return m_time; }
    void SetTime(double seconds);
    double Length();

    /// Ends the run, and has all behaviours made anew.
    void Rebuild();

    /// Also while it is held at its end.
    bool IsPlaying() const { return m_state == State::Playing; }

    // ---- Inside the call that makes the change, and only for real ones ----

    Observable<Ref<TimelinePlayer>> PlayedAsObservable() const { return m_onPlayed; }
    Observable<Ref<TimelinePlayer>> PausedAsObservable() const { return m_onPaused; }
    Observable<Ref<TimelinePlayer>> StoppedAsObservable() const { return m_onStopped; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class AnimationStep;
    friend Subscription HoldTimelines();

    enum class State { Stopped, Paused, Playing };

    /// Lets time pass and shows it.
    void Step(double seconds);

    using Markers = std::vector<std::shared_ptr<TimelineMarker>>;

    /// Gives the markers that are passed on the way.
    Markers MoveOn(double seconds);
    void Collect(double from, double to, bool isStart, Markers& passed) const;

    /// Does it now, or when the running frame is done.
    void WhenFree(std::function<void()> change);
    void Begin();
    void End();
    void MoveTo(double seconds);
    Task<> TellStoppedAsync();

    Ref<Timeline> m_timeline;
    TimelineWrap m_wrap = TimelineWrap::None;
    std::vector<TimelineBinding> m_bindings;

    std::shared_ptr<Timeline> m_own;  // made at the first use
    std::unique_ptr<TimelineGraph> m_graph;
    State m_state = State::Stopped;
    double m_time = 0;
    bool m_isNewTime = true;  // no frame has shown it yet
    bool m_isInFrame = false;
    int m_holds = 0;
    std::vector<std::function<void()>> m_changes;  // that wait for the end of the frame
    Subject<Ref<TimelinePlayer>> m_onPlayed;
    Subject<Ref<TimelinePlayer>> m_onPaused;
    Subject<Ref<TimelinePlayer>> m_onStopped;
};

/// Lets the timelines that play now stand still, without a pause that their behaviours would hear of; what starts later
/// plays. They go on from where they stood when the hold ends, unless another hold has them too.
Subscription HoldTimelines();

}  // namespace Host
