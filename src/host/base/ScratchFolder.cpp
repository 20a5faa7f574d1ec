/*
 * Creates a uniquely named folder on construction and removes it on destruction, with the stored
 * path as the link between the two.
 */
#include "host/base/ScratchFolder.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>

namespace Host {

ScratchFolder::ScratchFolder() {
    const char* const chosen = std::getenv("TMPDIR");
    // An empty TMPDIR counts as unset; otherwise the folder would land in the root directory.
    const std::string folder = chosen && *chosen ? chosen : "/tmp";
    std::string name = folder + "/solvane-XXXXXX";
    // mkdtemp replaces the six X in place, so `name` is the real path only after this call.
    if (!mkdtemp(name.data())) {
        throw FileException(fmt::format("No temporary files can be written to {}: {}.", folder, std::strerror(errno)));
    }
    m_path = name;
}

ScratchFolder::~ScratchFolder() {
    std::error_code ignored;  // the system clears such folders anyway
    std::filesystem::remove_all(m_path, ignored);
}

}  // namespace Host
