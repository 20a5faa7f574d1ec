/*
 * Moves a time along the timeline and has a TimelineGraph show it. Step lets MoveOn advance the
 * time and gather the markers, processes the graph, tells the markers, runs the changes that were
 * requested meanwhile, and only then ends a finished run. Calls that change the state, the time or
 * the timeline go through WhenFree, since they could otherwise destroy the graph in the middle of
 * its loop. The Playing state implies that a graph exists: Begin creates it before setting the
 * state, and End gives up both.
 */
#include "host/animation/timelines/TimelinePlayer.h"

#include "host/animation/AnimationStep.h"
#include "host/animation/timelines/TimelineGraph.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/Tell.h"
#include "host/objects/types/ValueTypeOf.h"

#include <algorithm>
#include <cmath>

namespace Host {

TimelinePlayer::TimelinePlayer() = default;
TimelinePlayer::~TimelinePlayer() = default;

// ---- The timeline, and what it is played on ----

Timeline* TimelinePlayer::OwnTimeline() {
    if (!m_own && m_timeline) {
        m_own = std::make_shared<Timeline>();
        m_own->SetObjectName(m_timeline->ObjectName());
        m_own->length = m_timeline->length;
        ValueTypeOf<decltype(m_own->tracks)>().Copy(&m_timeline->tracks, &m_own->tracks, nullptr);
        // Collect reads markers without a null check, so empty entries must go here. The stable
        // sort keeps markers with the same time in their listed order, in which they are then
        // told.
        std::ranges::copy_if(m_timeline->markers, std::back_inserter(m_own->markers),
                             [](const auto& marker) { return marker != nullptr; });
        std::ranges::stable_sort(m_own->markers, {}, [](const auto& marker) { return marker->time; });
    }
    return m_own.get();
}

void TimelinePlayer::SetTimeline(Ref<Timeline> timeline) {
    WhenFree([this, timeline = std::move(timeline)] {
        // Must come before the copy is dropped: a listener that asks for the length as the run
        // ends would otherwise create a fresh copy of the old timeline, which would then stay.
        End();
        m_own = nullptr;
        m_timeline = timeline;
    });
}

TimelineBound TimelinePlayer::Bound(std::string_view track) const {
    const auto found = std::ranges::find(m_bindings, track, &TimelineBinding::track);
    return {found == m_bindings.end() ? nullptr : found->to};
}

void TimelinePlayer::Bind(const std::string& track, Ref<Object> to) {
    // Leaves one entry for each name, as Bound stops at the first match.
    std::erase_if(m_bindings, [&](const TimelineBinding& binding) { return binding.track == track; });
    m_bindings.push_back({track, std::move(to)});
}

double TimelinePlayer::Length() {
    const Timeline* const timeline = OwnTimeline();
    return timeline ? timeline->Length() : 0;
}

// ---- Control ----

void TimelinePlayer::WhenFree(std::function<void()> change) {
    if (m_isInFrame) {
        m_changes.push_back(std::move(change));
    } else {
        const Pin pin = PinOf(*this);  // whoever hears of the change may end it
        change();
    }
}

void TimelinePlayer::Play() {
    WhenFree([this] {
        const bool isHeld = m_wrap == TimelineWrap::Hold && m_time >= Length() - Clock::Tolerance;
        if (isHeld) {
            MoveTo(0);
        }
        // A player held at its end is still in the Playing state, so for it the rewind is enough
        // and nothing is published.
        if (!IsPlaying()) {
            Begin();
        }
    });
}

void TimelinePlayer::Resume() {
    WhenFree([this] {
        if (m_state == State::Paused) {
            Begin();
        }
    });
}

void TimelinePlayer::Begin() {
    if (!IsActiveAndEnabled() || Length() <= 0) {
        TellStoppedAsync().Forget();
        return;
    }
    // After a pause or Rebuild there is a graph already, and the run goes on with its behaviours.
    if (!m_graph) {
        m_graph = std::make_unique<TimelineGraph>(*this, *OwnTimeline());
    }
    m_state = State::Playing;
    m_onPlayed.Publish(this);
}

// Whoever waits for the end of what cannot even begin would wait for ever.
Task<> TimelinePlayer::TellStoppedAsync() {
    // The delay lets a caller subscribe after Play has returned; an event published at once would
    // come too early for it.
    co_await NextPass(FramePoint::PreLate);
    m_onStopped.Publish(this);
}

void TimelinePlayer::Pause() {
    WhenFree([this] {
        if (IsPlaying()) {
            m_state = State::Paused;
            m_graph->Pause();
            m_onPaused.Publish(this);
        }
    });
}

void TimelinePlayer::Stop() {
    WhenFree([this] { End(); });
}

void TimelinePlayer::End() {
    // The state changes before the graph goes, so hooks that its destructor calls find the player
    // stopped. Listeners come last, when the time is 0 again, so that a new time they set is not
    // overwritten.
    const bool wasRunning = std::exchange(m_state, State::Stopped) != State::Stopped;
    m_graph = nullptr;
    MoveTo(0);
    if (wasRunning) {
        m_onStopped.Publish(this);
    }
}

void TimelinePlayer::Rebuild() {
    WhenFree([this] {
        End();
        if (OwnTimeline()) {
            // Built but not started; the next Play takes it over. m_own is kept, so the graph
            // contains the changes that code made to it.
            m_graph = std::make_unique<TimelineGraph>(*this, *m_own);
        }
    });
}

void TimelinePlayer::SetTime(double seconds) {
    WhenFree([this, seconds] { MoveTo(Clamp(seconds, 0, Length())); });
}

void TimelinePlayer::MoveTo(double seconds) {
    m_time = seconds;
    m_isNewTime = true;
}

void TimelinePlayer::OnEnabled() {
    AnimationStep::Running().Add(*this);
}

void TimelinePlayer::OnDisabled() {
    AnimationStep::Running().Remove(*this);
    // During a step this is only queued, which is why the marker loop in Step checks for itself
    // whether the player is still enabled.
    Stop();
}

// ---- Its frame ----

void TimelinePlayer::Step(double seconds) {
    if (!IsPlaying() || m_holds > 0) {
        return;
    }
    const Markers passed = MoveOn(seconds);
    const double length = Length();
    const bool isOver = m_wrap == TimelineWrap::None && m_time >= length - Clock::Tolerance;

    m_isInFrame = true;
    m_graph->Process(m_time, length, {seconds});
    for (const auto& marker : passed) {
        if (IsActiveAndEnabled()) {
            marker->Tell(*this, {m_time, length, {}});
        }
    }
    m_isInFrame = false;
    // The list is moved out and m_isInFrame is false by now, so whatever a change calls in turn
    // runs at once and does not grow the list under this loop.
    for (const auto& change : std::exchange(m_changes, {})) {
        change();
    }
    // Changes from this step win over the end: if a marker there calls SetTime(0), m_isNewTime is
    // set and the run continues from 0.
    if (isOver && IsPlaying() && !m_isNewTime) {
        End();
    }
}

TimelinePlayer::Markers TimelinePlayer::MoveOn(double seconds) {
    const double length = Length();
    const double before = m_time;
    const bool isStart = std::exchange(m_isNewTime, false);
    m_time += isStart ? 0 : seconds;

    Markers passed;
    if (m_wrap == TimelineWrap::Loop && !isStart && m_time >= length - Clock::Tolerance) {
        // With a length of 4, a step of 0.3 from 3.9 reaches 4.2 and wraps to 0.2: markers up to 4
        // come first, then those from 0 to 0.2. A time just under 4 counts as a full round too and
        // would end slightly below 0, hence the max.
        Collect(before, length, false, passed);
        m_time = std::max(m_time - length * std::floor((m_time + Clock::Tolerance) / length), 0.0);
        Collect(0, m_time, true, passed);
    } else {
        m_time = std::min(m_time, length);
        // While the player is held at the end both limits are equal, so a marker there is not sent
        // again.
        Collect(before, m_time, isStart, passed);
    }
    return passed;
}

void TimelinePlayer::Collect(double from, double to, bool isStart, Markers& passed) const {
    // The range excludes its start and includes its end, so steps join without gaps or repeats:
    // from 1 to 1.5, a marker at 1.5 is sent, while one at 1 went out before. With isStart no
    // earlier step has sent it, so the start counts too.
    const double after = isStart ? from - Clock::Tolerance : from + Clock::Tolerance;
    std::ranges::copy_if(m_own->markers, std::back_inserter(passed), [&](const auto& marker) {
        return marker->time > after && marker->time <= to + Clock::Tolerance;
    });
}

Subscription HoldTimelines() {
    std::vector<Ref<TimelinePlayer>> held = AnimationStep::Running().Timelines();
    std::erase_if(held, [](const auto& player) { return !player || !player->IsPlaying(); });
    for (const auto& player : held) {
        // A count rather than a flag, so that overlapping holds must all end before the player
        // moves on.
        ++player->m_holds;
    }
    return Subscription([held = std::move(held)] {
        for (const auto& player : held) {
            if (player) {
                --player->m_holds;
            }
        }
    });
}

}  // namespace Host
