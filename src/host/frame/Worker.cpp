#include "host/frame/Worker.h"

#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/jobs/Jobs.h"

namespace Host {

Task<> Tasks::RunOnWorker(std::move_only_function<void()> work, CancellationToken token) {
    token.ThrowIfCancelled();
    const JobHandle job = Jobs::RunAside(std::move(work));
    const Finally finished([&] { job.Finish(); });  // the work may use what ends with this task, however it ends
    co_await WaitUntil([&] { return job.IsDone(); });
    job.Complete();
    token.ThrowIfCancelled();
}

void FinishWork() {
    Jobs::FinishAll();
}

}  // namespace Host
