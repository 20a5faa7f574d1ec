#include "host/base/ScratchFolder.h"

#include "host/base/Errors.h"

#include <cstdlib>

namespace Host {

ScratchFolder::ScratchFolder() {
    std::string name = std::filesystem::temp_directory_path() / "solvane-XXXXXX";
    if (!mkdtemp(name.data())) {
        throw FileException("There is no place for temporary files.");
    }
    m_path = name;
}

ScratchFolder::~ScratchFolder() {
    std::error_code ignored;  // the system clears such folders anyway
    std::filesystem::remove_all(m_path, ignored);
}

}  // namespace Host
