#include "host/jobs/Jobs.h"

#include <oneapi/tbb/global_control.h>
#include <oneapi/tbb/info.h>
#include <oneapi/tbb/spin_mutex.h>
#include <oneapi/tbb/task_arena.h>

#include <atomic>
#include <list>
#include <mutex>
#include <vector>

namespace Host {
namespace {

constexpr int ThreadsAside = 2;

// Threads that read files mostly wait for the disk. So they come on top of one for each core.
const tbb::global_control s_threads(tbb::global_control::max_allowed_parallelism,
                                    static_cast<std::size_t>(tbb::info::default_concurrency() + ThreadsAside));
tbb::task_arena s_workers;
tbb::task_arena s_workersAside(ThreadsAside, 0);
std::atomic<std::size_t> s_unfinished = 0;

/// The jobs that have batches left, oldest first. Workers are called to the board and not to a job, so one that wakes
/// late keeps no finished job alive, and the pool need not grow however busy the cores are.
struct Board {
    using Entries = std::pmr::list<std::shared_ptr<Job>>;

    Board(tbb::task_arena& workers_, std::pmr::polymorphic_allocator<> pool) : workers(workers_), jobs(pool) {}

    tbb::task_arena& workers;
    tbb::spin_mutex mutex;  // guards what follows, and each job's place on the board. Nobody holds it for long.
    Entries jobs;
    std::size_t helpers = 0;  // workers that were called and have not left yet
};

}  // namespace

/// Batches of work. Each goes to whoever comes first: a worker, or somebody who needs the result.
class Job : public std::enable_shared_from_this<Job> {
public:
    Job(std::size_t count, std::size_t batch, std::shared_ptr<Jobs::Work> work, Jobs::Crew crew)
        : m_board(BoardOf(crew)),
          m_count(count),
          m_batch(batch),
          m_openBatches((count + batch - 1) / batch),
          m_work(std::move(work)) {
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
        Offer();
    }

    /// The boards are never destroyed: a worker may come to them while the program ends.
    static Board& BoardOf(Jobs::Crew crew) {
        static Board& ofTheFrame = *Jobs::Pool().new_object<Board>(s_workers, Jobs::Pool());
        static Board& aside = *Jobs::Pool().new_object<Board>(s_workersAside, Jobs::Pool());
        return crew == Jobs::Crew::Aside ? aside : ofTheFrame;
    }

    /// Puts this job on the board, and calls one worker, since each call costs time. The workers call each other.
    void Offer() {
        {
            const std::lock_guard lock(m_board.mutex);
            m_entry.front() = shared_from_this();
            m_place = m_entry.begin();
            m_board.jobs.splice(m_board.jobs.end(), m_entry);
        }
        CallWorker(m_board, 1);
    }

    /// Does nothing if fewer than so many batches wait for a worker, or if all workers have been called.
    static void CallWorker(Board& board, std::size_t batches) {
        {
            const std::lock_guard lock(board.mutex);
            const auto threads = static_cast<std::size_t>(board.workers.max_concurrency());
            if (board.helpers == threads || !HasWaiting(board, batches)) {
                return;
            }
            ++board.helpers;
        }
        board.workers.enqueue([&board] {
            CallWorker(board, 2);  // one batch is for this worker, and one for each that it calls
            CallWorker(board, 3);
            while (const auto job = NextOrLeave(board)) {
                job->RunBatches();
            }
        });
    }

    /// Whether nobody has begun with at least so many batches. The caller holds the board's mutex.
    static bool HasWaiting(const Board& board, std::size_t batches) {
        std::size_t waiting = 0;
        for (auto job = board.jobs.begin(); job != board.jobs.end() && waiting < batches; ++job) {
            const std::size_t begun = std::min<std::size_t>((*job)->m_begun, (*job)->m_count);
            waiting += ((*job)->m_count - begun + (*job)->m_batch - 1) / (*job)->m_batch;
        }
        return waiting >= batches;
    }

    /// Takes this job off the board, if it is there. The caller keeps it alive.
    void Withdraw() {
        const std::lock_guard lock(m_board.mutex);
        if (m_entry.empty()) {
            m_entry.splice(m_entry.end(), m_board.jobs, m_place);
            m_entry.front() = nullptr;
        }
    }

    /// The oldest job on the board. Without one, the calling worker counts as gone.
    static std::shared_ptr<Job> NextOrLeave(Board& board) {
        const std::lock_guard lock(board.mutex);
        if (board.jobs.empty()) {
            --board.helpers;
            return nullptr;
        }
        return board.jobs.front();
    }

    void RunBatches() {
        while (true) {
            const std::size_t first = m_begun.fetch_add(m_batch);
            if (first + m_batch >= m_count) {
                Withdraw();
            }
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

    Board& m_board;
    const std::size_t m_count;
    const std::size_t m_batch;
    std::atomic<std::size_t> m_begun = 0;  // indices
    std::atomic<std::size_t> m_openBatches;
    std::atomic<std::size_t> m_openOthers = 0;
    std::atomic<bool> m_isDone = false;
    std::shared_ptr<Jobs::Work> m_work;

    Board::Entries m_entry{1, Jobs::Pool()};  // lent to the board, so that a worker can offer a job without allocating
    Board::Entries::iterator m_place;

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

void JobHandle::Finish() const {
    if (m_job) {
        m_job->Help();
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
                           std::initializer_list<JobHandle> after, Crew crew) {
    const auto job = std::allocate_shared<Job>(Pool(), count, std::max<std::size_t>(batch, 1), std::move(work), crew);
    job->StartAfter(after);
    return JobHandle(job);
}

void Jobs::FinishAll() {
    while (const std::size_t unfinished = s_unfinished) {
        s_unfinished.wait(unfinished);
    }
}

}  // namespace Host
