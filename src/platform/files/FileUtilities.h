// Reads and writes whole files on a worker thread. Failures are returned in the result, never thrown:
//
//     const auto result = co_await FileUtilities::ReadFileAsync(folder, "Config.vln");
//     if (result.IsFailureFileMissing()) { ... }      // the file does not exist yet
//
// The tasks run one after another, in the order of the calls. The program waits for them before it ends. A file is
// replaced atomically: if writing is interrupted, the old file remains complete.
#pragma once

#include "host/base/Bytes.h"
#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"

#include <exception>
#include <memory>
#include <string>

namespace Fennic::FileUtilities {

HOST_ENUM(IOStatusType, Success, Failed)

/// Returns the exception that successful results contain, so that `InternalException()` is never empty.
const std::exception_ptr& SuccessedPlaceHolderException();

/// The common base of the three kinds of results.
class Result {
public:
    IOStatusType Status() const { return m_status; }
    const std::exception_ptr& InternalException() const { return m_internalException; }
    bool IsSuccess() const { return m_status == IOStatusType::Success; }

protected:
    Result() : m_status(IOStatusType::Success), m_internalException(SuccessedPlaceHolderException()) {}
    explicit Result(std::exception_ptr failure)
        : m_status(IOStatusType::Failed), m_internalException(std::move(failure)) {}

    /// Returns a text such as "Failed, MissingFileException".
    std::string FailureText() const;

private:
    IOStatusType m_status;
    std::exception_ptr m_internalException;
};

class ResultRead : public Result {
public:
    explicit ResultRead(Host::Bytes data) : m_data(std::move(data)) {}
    explicit ResultRead(std::exception_ptr failure) : Result(std::move(failure)) {}

    const Host::Bytes& Data() const { return m_data; }

    /// Whether reading failed because the file or its folder does not exist.
    bool IsFailureFileMissing() const;

    std::string ToString() const;

private:
    Host::Bytes m_data;
};

class ResultWrite : public Result {
public:
    ResultWrite() = default;
    explicit ResultWrite(std::exception_ptr failure) : Result(std::move(failure)) {}
    std::string ToString() const;
};

class ResultDelete : public Result {
public:
    ResultDelete() = default;
    explicit ResultDelete(std::exception_ptr failure) : Result(std::move(failure)) {}
    std::string ToString() const;
};

/// The name under which the old file is kept when a new one is written. Several writes can share one backup: the first
/// one that succeeds renames the old file, and the others do not change the backup.
struct Backup {
    const std::string fileName;
    bool isMade = false;  // used only by the worker thread
};

Host::Task<ResultRead> ReadFileAsync(std::string folderPath, std::string fileName, Host::CancellationToken token = {});

/// Writes a file. Creates the folder if it is missing.
Host::Task<ResultWrite> WriteFileAsync(std::string folderPath, std::string fileName, Host::Bytes data,
                                       Host::CancellationToken token = {});

/// Writes a file and keeps the old one as `backup`, which replaces an earlier backup. The old file is renamed once the
/// new one is complete; if that fails, the old file stays and the write fails. With a null backup, the old file is not
/// kept.
Host::Task<ResultWrite> WriteFileWithBackupAsync(std::string folderPath, std::string fileName, Host::Bytes data,
                                                 std::shared_ptr<Backup> backup, Host::CancellationToken token = {});

/// Deletes the folder with all its contents. Also succeeds if the folder does not exist.
Host::Task<ResultDelete> DeleteAllFilesAsync(std::string folderPath, Host::CancellationToken token = {});

/// For tests: simulates a slow disk. Each task ends at least `frames` frames after the one before it; 0 turns this off.
void SetFramesPerOperation(int frames);

// ---- The same operations without a task. They block, and can be called on any thread ----

ResultRead InternalReadFile(const std::string& folderPath, const std::string& fileName);
ResultWrite InternalWriteFile(const std::string& folderPath, const std::string& fileName, const Host::Bytes& data,
                              Backup* backup = nullptr);
ResultDelete InternalDeleteFile(const std::string& folderPath);

/// Returns the part of the path after the last separator.
std::string ConvertPathToFileName(const std::string& filePath);

bool IsFileExists(const std::string& filePath);

}  // namespace Fennic::FileUtilities
