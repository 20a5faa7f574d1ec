#include "app/program/PlayerFolder.h"

#include "host/base/Errors.h"
#include "host/frame/Finally.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

namespace Fennic::Solvane {

// The lock has a file of its own, since each save locks the folder itself. Programs that the game starts do not keep
// it.
PlayerFolder::PlayerFolder(std::string path, bool mayCopy) : m_path(std::move(path)) {
    std::error_code everySaveReportsIt;
    std::filesystem::create_directories(m_path, everySaveReportsIt);
    m_lock = open((m_path + "/running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    const bool isTaken = m_lock >= 0 && flock(m_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (!isTaken) {
        return;
    }
    close(m_lock);
    m_lock = -1;
    if (!mayCopy) {
        throw Host::InvalidOperationException("The game is already running.");
    }
    m_copy.emplace();
    const int saves = open((m_path + "/Savedata").c_str(), O_RDONLY | O_CLOEXEC);
    const Host::Finally released([=] { close(saves); });
    flock(saves, LOCK_SH);  // no save of the other game is halfway then
    std::filesystem::copy(m_path, m_copy->Path(), std::filesystem::copy_options::recursive);
    m_path = m_copy->Path();
}

PlayerFolder::~PlayerFolder() {
    if (m_lock >= 0) {
        close(m_lock);
    }
}

}  // namespace Fennic::Solvane
