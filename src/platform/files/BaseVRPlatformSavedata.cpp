/*
 * Keeps saves as files in one folder under the user folder. Listing yields whole paths, which must
 * be shortened to file names before reading or writing. Listing looks at the disk at once, while
 * the tasks wait their turn in the shared disk queue.
 */
#include "host/services/Application.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/files/DirectoryUtilities.h"

namespace Fennic::Platform {

std::string BaseVRPlatform::GetSavedataFolderPath() const {
    return Host::Application::UserFolder() + "/Savedata";
}

std::vector<std::string> BaseVRPlatform::GetExistSavedataFullKeys(const std::string& saveKeyExtension,
                                                                  const std::string& keyBaseName) const {
    const std::string folder = GetSavedataFolderPath();
    // Before the first save there is no folder, and the search below would throw.
    if (!DirectoryUtilities::IsDirectoryExists(folder)) {
        return {};
    }
    // The extension includes its dot: ".vln" becomes "*.vln", which matches "Config.vln".
    auto keys = DirectoryUtilities::GetFilesWithPatternOnlyTop(folder, "*" + saveKeyExtension);
    std::erase_if(keys, [&](const std::string& key) { return !key.contains(keyBaseName); });
    return keys;
}

std::string BaseVRPlatform::ConvertToShortKey(const std::string& fullKey) const {
    return FileUtilities::ConvertPathToFileName(fullKey);
}

Host::Task<FileUtilities::ResultRead> BaseVRPlatform::ReadSavedataAsync(std::string shortKey) {
    return FileUtilities::ReadFileAsync(GetSavedataFolderPath(), std::move(shortKey));
}

Host::Task<FileUtilities::ResultWrite> BaseVRPlatform::WriteSavedataAsync(
    std::string shortKey, Host::Bytes data, std::shared_ptr<FileUtilities::Backup> backup) {
    return FileUtilities::WriteFileWithBackupAsync(GetSavedataFolderPath(), std::move(shortKey), std::move(data),
                                                   std::move(backup));
}

// Removes the folder too; the next write creates it again.
Host::Task<FileUtilities::ResultDelete> BaseVRPlatform::DeleteAllSaveataAsync() {
    return FileUtilities::DeleteAllFilesAsync(GetSavedataFolderPath());
}

}  // namespace Fennic::Platform
