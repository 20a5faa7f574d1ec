// For whatever can be asked for again while it is still under way, above all changes of a value over time: the last
// order counts. Each start of a run cancels the run before it:
//
//     const auto fade = m_fading.Start(Lifetime());
//     Host::Tween::To(alpha, setAlpha, 1, 2).LinkTo(fade.Token());                         // ends with its run, or
//     co_await Host::EachFrameFor(2, fade.WhileNewest(show), token);                       // takes its full time
//
// The slot belongs to the value: a door has one for its angle, and a material one for each of its properties. Two fades
// in different slots do not disturb each other.
//
// A run that was cancelled in a frame wait cleans up only after the next run has begun. So only the newest run may
// release what the runs share:
//
//     Host::Task<> Popup::OpenAsync(Host::CancellationToken token) {
//         auto run = m_opening.Start(token);
//         Host::Finally release([&] { if (run.IsNewest()) { m_isOpening = false; } });
//         co_await Host::Delay(0.5f, run.Token());
//     }
#pragma once

#include "host/frame/Cancellation.h"

#include <memory>
#include <utility>

namespace Host {

class RunSlot {
public:
    class Run {
    public:
        /// Fires when the caller's token fires, the next run starts or the slot is cancelled. A wait for it then throws
        /// `CancelledException`.
        CancellationToken Token() const { return m_source.Token(); }

        /// Whether no later run has started. Already false while the next run cancels this one.
        bool IsNewest() const { return m_source.Token() == m_newest->Token(); }

        /// Returns `write` as a function that does nothing once the token has fired. So an overtaken run can take its
        /// full time for those who wait for it, and changes nothing more.
        template <class F>
        auto WhileNewest(F write) const {
            return [token = Token(), write = std::move(write)]<class... Values>(Values&&... values) mutable {
                if (!token.IsCancelled()) {
                    write(std::forward<Values>(values)...);
                }
            };
        }

    private:
        friend class RunSlot;
        Run(CancellationSource source, std::shared_ptr<CancellationSource> newest)
            : m_source(std::move(source)), m_newest(std::move(newest)) {}

        CancellationSource m_source;
        std::shared_ptr<CancellationSource> m_newest;
    };

    /// Starts a run and cancels the one before it. The run is also cancelled when `token` fires.
    Run Start(const CancellationToken& token = {}) {
        const Run run(CancellationSource::Linked(token), m_newest);
        std::exchange(*m_newest, run.m_source).Cancel();
        return run;
    }

    /// Cancels the newest run, for a change that takes no time.
    void Cancel() { Start(); }

private:
    std::shared_ptr<CancellationSource> m_newest = std::make_shared<CancellationSource>();
};

}  // namespace Host
