/*
 * Runs a kernel's function for a grid of groups as parallel jobs, and finds its buffers by name.
 */
#include "host/picture/particles/Kernel.h"

#include "host/base/Errors.h"
#include "host/jobs/Jobs.h"
#include "host/picture/KeepAsset.h"
#include "host/picture/particles/PointCacheKernel.h"

#include <fmt/format.h>

namespace Host {

// Passes on only the function and the object's name, not the buffers set here.
Ref<Kernel> Kernel::Copy() const {
    return KeepAsset(std::make_shared<Kernel>(m_function), ObjectName());
}

std::shared_ptr<KernelBuffer> Kernel::Buffer(Property name) const {
    const auto found = m_buffers.find(name.id);
    return found == m_buffers.end() ? nullptr : found->second;
}

void Kernel::Dispatch(int x, int y, int z) {
    if (m_function != PointCacheKernel::Name) {
        throw InvalidOperationException(fmt::format("There is no kernel function \"{}\".", m_function));
    }
    const PointCacheKernel job(*this);
    Jobs::ForEach(static_cast<std::size_t>(x * y * z), 8, [&](std::size_t index) {
        // Counts along x first, then y, then z: in a grid of 8 * 8 * 2, index 75 is group (3, 1,
        // 1).
        const int group = static_cast<int>(index);
        job.Run({group % x, group / x % y, group / x / y});
    }).Complete();
}

}  // namespace Host
