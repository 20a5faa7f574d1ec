// For an operation that can be started again while it is still running. Each start cancels the run before it:
//
//     Host::Task<> Popup::OpenAsync(Host::CancellationToken token) {
//         auto run = m_opening.Start(token);          // cancels the run before it
//         Host::Finally release([&] { if (run.IsNewest()) { m_isOpening = false; } });
//         co_await Host::Delay(0.5f, run.Token());
//     }
//
// A run that was cancelled in a frame wait cleans up only after the next run has begun. So only the newest run may
// release what the runs share.
#pragma once

#include "host/frame/Cancellation.h"

#include <memory>
#include <utility>

namespace Host {

class RunSlot {
public:
    class Run {
    public:
        /// Fires when the caller's token fires or the next run starts.
        CancellationToken Token() const { return m_source.Token(); }

        /// Whether no later run has started. Already false while the next run cancels this one.
        bool IsNewest() const { return m_source.Token() == m_newest->Token(); }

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

private:
    std::shared_ptr<CancellationSource> m_newest = std::make_shared<CancellationSource>();
};

}  // namespace Host
