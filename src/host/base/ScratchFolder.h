// A new, empty folder among the system's temporary files. It is removed, with all that it holds, when this object goes.
#pragma once

#include <filesystem>

namespace Host {

class ScratchFolder {
public:
    /// Throws `FileException` if the folder cannot be created.
    ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;
    ~ScratchFolder();

    const std::filesystem::path& Path() const { return m_path; }

private:
    std::filesystem::path m_path;
};

}  // namespace Host
