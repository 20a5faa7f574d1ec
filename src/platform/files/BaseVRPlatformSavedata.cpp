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
    if (!DirectoryUtilities::IsDirectoryExists(folder)) {
        return {};
    }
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

Host::Task<FileUtilities::ResultWrite> BaseVRPlatform::WriteSavedataAsync(std::string shortKey, Host::Bytes data) {
    return FileUtilities::WriteFileAsync(GetSavedataFolderPath(), std::move(shortKey), std::move(data));
}

Host::Task<FileUtilities::ResultDelete> BaseVRPlatform::DeleteAllSaveataAsync() {
    return FileUtilities::DeleteAllFilesAsync(GetSavedataFolderPath());
}

Host::Task<FileUtilities::ResultWrite> BaseVRPlatform::SetSavedataAsideAsync(std::string shortKey) {
    return FileUtilities::RenameFileAsync(GetSavedataFolderPath(), shortKey, shortKey + ".unread");
}

}  // namespace Fennic::Platform
