#include "host/jobs/Jobs.h"

#include <oneapi/tbb/task_arena.h>

#include <atomic>
#include <mutex>
#include <vector>

namespace Host {
namespace {

tbb::task_arena s_workers;
std::atomic<std::size_t> s_unfinished = 0;

}  // namespace

/// Batches of work. Each goes to whoever comes first: a worker, or somebody who needs the result.
class Job : public std::enable_shared_from_this<Job> {
public:
    Job(std::size_t count, std::size_t batch, std::shared_ptr<Jobs::Work> work)
        : m_count(count), m_batch(batch), m_openBatches((count + batch - 1) / batch), m_work(std::move(work)) {
        ++s_unfinished;
    }

    void StartAfter(std::initializer_list<JobHandle> others) {
        m_others = others;
        m_openOthers = others.size() + 1;  // this call is one of them, so that nothing starts before its end
        for (const auto& other : others) {
            if (!other.m_job || !other.m_job->WillTell(shared_from_this())) {
                OtherIsDone(other.m_job ? other.m_job->m_failure : nullptr);
            }
        }
        OtherIsDone(nullptr);
    }

    bool IsDone() const { return m_isDone; }

    void Help() {
        for (const auto& other : Others()) {
            if (other.m_job) {
                other.m_job->Help();
            }
        }
        RunBatches();
        m_isDone.wait(false);
    }

    /// Only once it is done.
    void ThrowIfFailed() const {
        if (m_failure) {
            std::rethrow_exception(m_failure);
        }
    }

private:
    std::pmr::vector<JobHandle> Others() {
        const std::lock_guard lock(m_mutex);
        return {m_others, Jobs::Pool()};
    }

    /// False when it has ended already.
    bool WillTell(std::shared_ptr<Job> next) {
        const std::lock_guard lock(m_mutex);
        if (m_hasEnded) {
            return false;
        }
        m_next.push_back(std::move(next));
        return true;
    }

    void OtherIsDone(const std::exception_ptr& failure) {
        KeepFailure(failure);
        if (--m_openOthers > 0) {
            return;
        }
        if (m_failure || m_openBatches == 0) {
            m_begun = m_count;
            End();
            return;
        }
        const auto helpers = std::min<std::size_t>(m_openBatches, s_workers.max_concurrency());
        for (std::size_t i = 0; i < helpers; ++i) {
            s_workers.enqueue([job = shared_from_this()] { job->RunBatches(); });
        }
    }

    void RunBatches() {
        while (true) {
            const std::size_t first = m_begun.fetch_add(m_batch);
            if (first >= m_count) {
                return;
            }
            try {
                m_work->Run(first, std::min(first + m_batch, m_count));
            } catch (...) {
                KeepFailure(std::current_exception());
            }
            if (--m_openBatches == 0) {
                End();
            }
        }
    }

    void KeepFailure(const std::exception_ptr& failure) {
        const std::lock_guard lock(m_mutex);
        m_failure = m_failure ? m_failure : failure;
    }

    void End() {
        m_work = nullptr;
        std::pmr::vector<std::shared_ptr<Job>> next(Jobs::Pool());
        {
            const std::lock_guard lock(m_mutex);
            m_hasEnded = true;
            m_others.clear();
            next.swap(m_next);
        }
        // Those that come after have started when this counts as done, so that whoever waits can help them.
        for (const auto& job : next) {
            job->OtherIsDone(m_failure);
        }
        m_isDone = true;
        m_isDone.notify_all();
        --s_unfinished;
        s_unfinished.notify_all();
    }

    const std::size_t m_count;
    const std::size_t m_batch;
    std::atomic<std::size_t> m_begun = 0;  // indices
    std::atomic<std::size_t> m_openBatches;
    std::atomic<std::size_t> m_openOthers = 0;
    std::atomic<bool> m_isDone = false;
    std::shared_ptr<Jobs::Work> m_work;

    std::mutex m_mutex;  // guards what follows
    std::exception_ptr m_failure;
    std::pmr::vector<JobHandle> m_others{Jobs::Pool()};  // that it comes after
    std::pmr::vector<std::shared_ptr<Job>> m_next{Jobs::Pool()};
    bool m_hasEnded = false;
};

bool JobHandle::IsDone() const {
    return !m_job || m_job->IsDone();
}

void JobHandle::Complete() const {
    if (m_job) {
        m_job->Help();
        m_job->ThrowIfFailed();
    }
}

std::pmr::polymorphic_allocator<> Jobs::Pool() {
    // The pool is never destroyed: a worker or a static handle may let go of its job while the program ends.
    static union Lasting {
        Lasting() : pool() {}
        ~Lasting() {}
        std::pmr::synchronized_pool_resource pool;
    } lasting;
    return &lasting.pool;
}

JobHandle Jobs::RunBatches(std::size_t count, std::size_t batch, std::shared_ptr<Work> work,
                           std::initializer_list<JobHandle> after) {
    const auto job = std::allocate_shared<Job>(Pool(), count, std::max<std::size_t>(batch, 1), std::move(work));
    job->StartAfter(after);
    return JobHandle(job);
}

void Jobs::FinishAll() {
    while (const std::size_t unfinished = s_unfinished) {
        s_unfinished.wait(unfinished);
    }
}

}  // namespace Host
