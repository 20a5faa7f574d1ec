// The folder with a player's saves, settings and logs, for as long as the game runs. Two games with the same folder
// would overwrite each other's progress, so the first one has it to itself:
//
//     const PlayerFolder folder(facts.userFolder, false);
//     facts.userFolder = folder.Path();
#pragma once

#include "host/base/ScratchFolder.h"

#include <optional>
#include <string>

namespace Fennic::Solvane {

class PlayerFolder {
public:
    /// Takes the folder. If another game has it, `mayCopy` decides: either this is a copy, which is deleted at the end,
    /// or an `InvalidOperationException` is thrown.
    PlayerFolder(std::string path, bool mayCopy);
    PlayerFolder(const PlayerFolder&) = delete;
    PlayerFolder& operator=(const PlayerFolder&) = delete;
    ~PlayerFolder();

    const std::string& Path() const { return m_path; }

private:
    std::string m_path;
    int m_lock;  // an open file; -1 if the folder cannot be written
    std::optional<Host::ScratchFolder> m_copy;
};

}  // namespace Fennic::Solvane
