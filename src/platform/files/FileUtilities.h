// Whole files, read and written on a worker. What goes wrong comes back in a record, never as an exception:
//
//     const auto result = co_await FileUtilities::ReadFileAsync(folder, "Config.vln");
//     if (result.IsFailureFileMissing()) { ... }      // there is none yet
//
// These tasks work one after another and end in the order of the calls, and the end of the program waits for them. A
// file is replaced whole: whatever happens while it is written, the old one or the new one is there.
#pragma once

#include "host/base/Bytes.h"
#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"

#include <exception>
#include <memory>
#include <string>

namespace Fennic::FileUtilities {

HOST_ENUM(IOStatusType, Success, Failed)

/// What a success has in place of a failure, so that a record's exception is never empty.
const std::exception_ptr& SuccessedPlaceHolderException();

/// What the three kinds of records have in common.
class Result {
public:
    IOStatusType Status() const { return m_status; }
    const std::exception_ptr& InternalException() const { return m_internalException; }
    bool IsSuccess() const { return m_status == IOStatusType::Success; }

protected:
    Result() : m_status(IOStatusType::Success), m_internalException(SuccessedPlaceHolderException()) {}
    explicit Result(std::exception_ptr failure)
        : m_status(IOStatusType::Failed), m_internalException(std::move(failure)) {}

    /// "Failed, MissingFileException"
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

    /// There is no such file, or not even its folder.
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

/// A new name for a file that must not be written over. Writes that overlap share one backup: the first of them that
/// gets that far renames the file, and the others leave the backup alone.
struct Backup {
    const std::string fileName;
    bool isMade = false;  // belongs to the worker
};

Host::Task<ResultRead> ReadFileAsync(std::string folderPath, std::string fileName, Host::CancellationToken token = {});

/// Makes the folder if it is missing.
Host::Task<ResultWrite> WriteFileAsync(std::string folderPath, std::string fileName, Host::Bytes data,
                                       Host::CancellationToken token = {});

/// The same, but the old file is renamed to `backup` once the new one is complete, replacing an older backup. When that
/// fails, the old file stays and the write fails. A null backup keeps nothing.
Host::Task<ResultWrite> WriteFileWithBackupAsync(std::string folderPath, std::string fileName, Host::Bytes data,
                                                 std::shared_ptr<Backup> backup, Host::CancellationToken token = {});

/// Removes the folder with all that is in it. A folder that is not there is a success, too.
Host::Task<ResultDelete> DeleteAllFilesAsync(std::string folderPath, Host::CancellationToken token = {});

/// For tests: simulates a slow disk. Each task ends at least so many frames after the one before it; 0 turns that off.
void SetFramesPerOperation(int frames);

// ---- The same inside the call, on any thread ----

ResultRead InternalReadFile(const std::string& folderPath, const std::string& fileName);
ResultWrite InternalWriteFile(const std::string& folderPath, const std::string& fileName, const Host::Bytes& data,
                              Backup* backup = nullptr);
ResultDelete InternalDeleteFile(const std::string& folderPath);

/// What follows the last separator.
std::string ConvertPathToFileName(const std::string& filePath);

bool IsFileExists(const std::string& filePath);

}  // namespace Fennic::FileUtilities
