// Runs work on all cores at once. A job starts as soon as the jobs that it comes after are done, while the frame goes
// on:
//
//     struct MoveFish {                               // inputs and outputs, owning no memory
//         std::span<const Fish> before;
//         std::span<Fish> now;
//         void Run(std::size_t index) const;
//     };
//     const auto moved = Host::Jobs::ForEach(fish.size(), 32, MoveFish{before, now});
//     m_packed = Host::Jobs::Run([this] { Pack(); }, moved);
//     ...
//     m_packed.Complete();                            // a later step, or frame, needs the result
//
// Whoever owns the arrays must not touch them until the last job is done. A lambda works as well as a struct with
// `Run`. Jobs reuse the memory of earlier ones, so handing out the same work in every frame allocates nothing.
//
// Work that takes longer than a frame goes to `RunAside`, which has threads of its own: however much of it waits, a
// frame's jobs find their workers free.
#pragma once

#include <cstddef>
#include <initializer_list>
#include <memory>
#include <memory_resource>

namespace Host {

class Job;

class JobHandle {
public:
    /// Creates an empty handle, which counts as done.
    JobHandle() = default;
    explicit JobHandle(std::shared_ptr<Job> job) : m_job(std::move(job)) {}

    bool IsDone() const;

    /// Helps with the work until the job is done. Throws the exception of this job or of one that it came after. After
    /// a failure, the jobs that follow it do not run.
    void Complete() const;

    /// Does the same, but throws nothing.
    void Finish() const;

private:
    friend class Job;

    std::shared_ptr<Job> m_job;
};

class Jobs {
public:
    /// Calls `job` once, as soon as `after` is done.
    template <class Function>
    static JobHandle Run(Function job, const JobHandle& after = {}) {
        auto run = [job = std::move(job)](std::size_t, std::size_t) mutable { Call(job); };
        return RunBatches(1, 1, MakeWork(std::move(run)), {after});
    }

    /// The same for slow work, such as reading a file. It uses no worker of the frame.
    template <class Function>
    static JobHandle RunAside(Function job, const JobHandle& after = {}) {
        auto run = [job = std::move(job)](std::size_t, std::size_t) mutable { Call(job); };
        return RunBatches(1, 1, MakeWork(std::move(run)), {after}, Crew::Aside);
    }

    /// Calls `job` with each index below `count`, as soon as `after` is done. Each core takes `batch` indices at a
    /// time.
    template <class Function>
    static JobHandle ForEach(std::size_t count, std::size_t batch, Function job, const JobHandle& after = {}) {
        auto run = [job = std::move(job)](std::size_t index, std::size_t end) {
            for (; index < end; ++index) {
                Call(job, index);
            }
        };
        return RunBatches(count, batch, MakeWork(std::move(run)), {after});
    }

    /// Returns a handle that is done when all of these jobs are.
    template <class... Handles>
    static JobHandle Join(const Handles&... handles) {
        return RunBatches(0, 1, {}, {handles...});
    }

    /// Waits until all jobs are done.
    static void FinishAll();

private:
    friend class Job;

    enum class Crew { OfTheFrame, Aside };

    struct Work {
        virtual ~Work() = default;

        /// Runs the indices from `first` up to, but not including, `end`.
        virtual void Run(std::size_t first, std::size_t end) = 0;
    };

    template <class Function>
    static std::shared_ptr<Work> MakeWork(Function run) {
        struct FunctionWork final : Work {
            explicit FunctionWork(Function function) : call(std::move(function)) {}
            void Run(std::size_t first, std::size_t end) override { call(first, end); }
            Function call;
        };
        return std::allocate_shared<FunctionWork>(Pool(), std::move(run));
    }

    /// The memory that all jobs share. Can be used on any thread.
    static std::pmr::polymorphic_allocator<> Pool();

    static JobHandle RunBatches(std::size_t count, std::size_t batch, std::shared_ptr<Work> work,
                                std::initializer_list<JobHandle> after, Crew crew = Crew::OfTheFrame);

    static void Call(auto& job, auto... index) {
        if constexpr (requires { job.Run(index...); }) {
            job.Run(index...);
        } else {
            job(index...);
        }
    }
};

}  // namespace Host
