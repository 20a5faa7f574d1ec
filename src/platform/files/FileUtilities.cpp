#include "platform/files/FileUtilities.h"

#include "host/base/Errors.h"
#include "host/base/FailureKind.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/jobs/Jobs.h"
#include "platform/files/DirectoryUtilities.h"

#include <fmt/format.h>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <future>
#include <optional>
#include <system_error>
#include <thread>

namespace Fennic::FileUtilities {
namespace {

class MissingMemberException : public Host::Exception {
public:
    using Exception::Exception;
};

/// Says what the system has just refused.
[[noreturn]] void Fail(const std::string& path) {
    const int code = errno;
    const std::string text = fmt::format("{}: {}", path, std::generic_category().message(code));
    if (code != ENOENT) {
        throw Host::FileException(text);
    }
    if (!DirectoryUtilities::IsDirectoryExists(std::filesystem::path(path).parent_path())) {
        throw Host::MissingFolderException(text);
    }
    throw Host::MissingFileException(text);
}

class File {
public:
    File(std::string path, int mode) : m_path(std::move(path)), m_number(open(m_path.c_str(), mode | O_CLOEXEC, 0666)) {
        Check(m_number);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    ~File() { close(m_number); }

    Host::Bytes ReadAll() const {
        struct stat facts{};
        Check(fstat(m_number, &facts));
        Host::Bytes data(static_cast<std::size_t>(facts.st_size));
        std::size_t count = 0;
        while (count < data.size()) {
            const auto step = Check(read(m_number, data.data() + count, data.size() - count));
            if (step == 0) {
                break;
            }
            count += static_cast<std::size_t>(step);
        }
        data.resize(count);
        return data;
    }

    void WriteAll(const Host::Bytes& data) const {
        for (std::size_t count = 0; count < data.size();) {
            count += static_cast<std::size_t>(Check(write(m_number, data.data() + count, data.size() - count)));
        }
    }

    /// Waits until the disk has it. Some network disks cannot do so for folders, which is no failure.
    void Flush() const {
        if (fsync(m_number) != 0 && errno != EINVAL) {
            Fail(m_path);
        }
    }

    /// Waits some seconds for other programs that have locked it, and keeps them waiting as long as it is open. Does
    /// nothing on a disk without locks.
    void Lock() const {
        constexpr std::chrono::seconds Longest(3);
        if (flock(m_number, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) {
            return;
        }
        // Nothing can end such a wait, so it has a thread of its own, and its own number for the same open file.
        std::packaged_task<void()> wait([number = fcntl(m_number, F_DUPFD_CLOEXEC, 0)] {
            flock(number, LOCK_EX);
            close(number);
        });
        const std::future<void> locked = wait.get_future();
        std::thread(std::move(wait)).detach();
        if (locked.wait_for(Longest) != std::future_status::ready) {
            throw Host::FileException(fmt::format("{} is locked by another program.", m_path));
        }
    }

private:
    template <class Number>
    Number Check(Number result) const {
        if (result < 0) {
            Fail(m_path);
        }
        return result;
    }

    std::string m_path;
    int m_number;
};

/// A file that is not there needs no backup.
void MakeBackup(const std::string& folderPath, const std::string& path, Backup& backup) {
    if (std::rename(path.c_str(), (folderPath + "/" + backup.fileName).c_str()) != 0 && errno != ENOENT) {
        Fail(path);
    }
    backup.isMade = true;
}

/// Writes beside the file and puts the new one in its place when it is complete. The game may run twice with the same
/// folder, and both would write to the same new file.
void ReplaceFile(const std::string& folderPath, const std::string& fileName, const Host::Bytes& data, Backup* backup) {
    const std::string path = folderPath + "/" + fileName;
    const std::string newPath = path + ".new";
    const File folder(folderPath, O_RDONLY);
    folder.Lock();
    try {
        const File file(newPath, O_WRONLY | O_CREAT | O_TRUNC);
        file.WriteAll(data);
        file.Flush();
        if (backup && !backup->isMade) {
            MakeBackup(folderPath, path, *backup);
        }
        if (std::rename(newPath.c_str(), path.c_str()) != 0) {
            Fail(path);
        }
    } catch (...) {
        unlink(newPath.c_str());
        throw;
    }
    folder.Flush();
}

/// The one line in which all file operations wait.
class DiskQueue {
public:
    /// Runs `work` on a worker, after all that was begun before.
    template <class Work>
    Host::Task<std::invoke_result_t<Work&>> RunAsync(Work work, Host::CancellationToken token) {
        token.ThrowIfCancelled();
        std::optional<std::invoke_result_t<Work&>> result;
        const std::int64_t earliestFrame = ReserveFrames();
        const Host::JobHandle job = m_last = Host::Jobs::RunAside([&] { result.emplace(work()); }, m_last);
        const Host::Finally finished([&] { job.Finish(); });  // the work uses what ends with this task
        co_await Host::WaitUntil([&] { return MayEnd(job, earliestFrame); });
        job.Complete();
        token.ThrowIfCancelled();
        co_return std::move(*result);
    }

    void SetFramesPerOperation(int frames) {
        m_framesPerOperation = frames;
        m_busyUntilFrame = 0;
    }

private:
    /// Operations ask in the order in which they began. One that is not done holds back the later ones for the rest of
    /// the frame, even if the worker finishes both meanwhile.
    bool MayEnd(const Host::JobHandle& job, std::int64_t earliestFrame) {
        const std::int64_t frame = Host::Clock::FrameCount();
        if (!job.IsDone() || frame < earliestFrame) {
            m_heldBackFrame = frame;
        }
        return m_heldBackFrame != frame;
    }

    /// Returns the first frame in which a new operation may end.
    std::int64_t ReserveFrames() {
        if (m_framesPerOperation > 0) {
            m_busyUntilFrame = std::max(m_busyUntilFrame, Host::Clock::FrameCount()) + m_framesPerOperation;
        }
        return m_busyUntilFrame;
    }

    Host::JobHandle m_last;
    std::int64_t m_heldBackFrame = -1;
    int m_framesPerOperation = 0;
    std::int64_t m_busyUntilFrame = 0;
};

DiskQueue s_disk;

}  // namespace

const std::exception_ptr& SuccessedPlaceHolderException() {
    static const auto placeHolder = std::make_exception_ptr(
        MissingMemberException("This member is placeholder because the operation is succeeded."));
    return placeHolder;
}

std::string Result::FailureText() const {
    std::string type = "NULL";
    if (m_internalException) {
        try {
            std::rethrow_exception(m_internalException);
        } catch (const std::exception& failure) {
            type = Host::TypeName(failure);
        }
    }
    return fmt::format("{}, {}", Host::EnumText(m_status), type);
}

bool ResultRead::IsFailureFileMissing() const {
    return Host::IsFailure<Host::MissingFileException>(InternalException()) ||
           Host::IsFailure<Host::MissingFolderException>(InternalException());
}

std::string ResultRead::ToString() const {
    return IsSuccess() ? fmt::format("ResultRead[Success, {} byte(s) readed]", m_data.size())
                       : fmt::format("ResultRead[{}]", FailureText());
}

std::string ResultWrite::ToString() const {
    return IsSuccess() ? "Result Write[Success]" : fmt::format("Result Write[{}]", FailureText());
}

std::string ResultDelete::ToString() const {
    return IsSuccess() ? "Result Delete[Success]" : fmt::format("Result Delete[{}]", FailureText());
}

Host::Task<ResultRead> ReadFileAsync(std::string folderPath, std::string fileName, Host::CancellationToken token) {
    return s_disk.RunAsync([=] { return InternalReadFile(folderPath, fileName); }, std::move(token));
}

Host::Task<ResultWrite> WriteFileAsync(std::string folderPath, std::string fileName, Host::Bytes data,
                                       Host::CancellationToken token) {
    return WriteFileWithBackupAsync(std::move(folderPath), std::move(fileName), std::move(data), nullptr,
                                    std::move(token));
}

Host::Task<ResultWrite> WriteFileWithBackupAsync(std::string folderPath, std::string fileName, Host::Bytes data,
                                                 std::shared_ptr<Backup> backup, Host::CancellationToken token) {
    return s_disk.RunAsync(
        [=, data = std::move(data)] { return InternalWriteFile(folderPath, fileName, data, backup.get()); },
        std::move(token));
}

Host::Task<ResultDelete> DeleteAllFilesAsync(std::string folderPath, Host::CancellationToken token) {
    return s_disk.RunAsync([=] { return InternalDeleteFile(folderPath); }, std::move(token));
}

void SetFramesPerOperation(int frames) {
    s_disk.SetFramesPerOperation(frames);
}

ResultRead InternalReadFile(const std::string& folderPath, const std::string& fileName) {
    try {
        return ResultRead(File(folderPath + "/" + fileName, O_RDONLY).ReadAll());
    } catch (...) {
        return ResultRead(std::current_exception());
    }
}

ResultWrite InternalWriteFile(const std::string& folderPath, const std::string& fileName, const Host::Bytes& data,
                              Backup* backup) {
    try {
        if (!folderPath.empty()) {
            DirectoryUtilities::CreateDirectory(folderPath);
        }
        ReplaceFile(folderPath, fileName, data, backup);
        return {};
    } catch (...) {
        return ResultWrite(std::current_exception());
    }
}

ResultDelete InternalDeleteFile(const std::string& folderPath) {
    try {
        DirectoryUtilities::Delete(folderPath);
        return {};
    } catch (...) {
        return ResultDelete(std::current_exception());
    }
}

std::string ConvertPathToFileName(const std::string& filePath) {
    return filePath.substr(filePath.rfind('/') + 1);
}

bool IsFileExists(const std::string& filePath) {
    return std::filesystem::is_regular_file(filePath);
}

}  // namespace Fennic::FileUtilities
