// Keeps achievements in a file of the player's folder, "DebugData/Debug_Achievement_Data.json", for a game without an
// achievement service:
//
//     {"RawArray":[{"Id":3,"Unlocked":true,"ProgressCount":0}]}
//
// The file is read once, and written whole: three seconds after the last change, and when the program ends. One that
// cannot be understood counts as empty, and is renamed to "….unread" before the first write.
#pragma once

#include "game/menus/achievements/IAchievementUnlocker.h"
#include "host/injection/EntryPoint.h"
#include "host/objects/types/Type.h"
#include "host/streams/Stream.h"

#include <string_view>

namespace Fennic::FileUtilities {
struct Backup;
}

namespace Fennic::Solvane::Achievement {

class DebugAchievementUnlocker final : public Host::Object,
                                       public IAchievementUnlocker,
                                       public Host::EntryPoint,
                                       public Host::Disposable {
public:
    static constexpr std::string_view FILENAME_ACHIEVEMENT = "Debug_Achievement_Data.json";

    struct AchieveProgress {
        HOST_TYPE(AchieveProgress, void, HOST_FIELD(Id), HOST_FIELD(Unlocked), HOST_FIELD(ProgressCount))

        int Id = 0;
        bool Unlocked = false;
        int ProgressCount = 0;
    };

    struct SaveDataAchievements {
        HOST_TYPE(SaveDataAchievements, void, HOST_FIELD(RawArray))

        std::vector<AchieveProgress> RawArray;  // in the order in which they were first touched
    };

    DebugAchievementUnlocker();

    Host::Task<bool> UnlockAsync(Element element) override;
    /// Only stores the count, and always returns false.
    Host::Task<bool> SetProgressAsync(Element element, int targetCount) override;
    Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) override;

    /// Reads the file ahead, so that the first unlock need not wait for it.
    void Initialize() override { LoadOnceAsync().Forget(); }
    /// Writes what has not been written yet.
    void Dispose() override { Save(); }

private:
    Host::Task<> LoadOnceAsync();
    Host::Task<> LoadFileAsync();
    AchieveProgress& ProgressOf(int id);
    void RequestSave();
    void Save();
    Host::Task<> WriteAsync(std::string text);

    SaveDataAchievements m_saveData;
    std::optional<Host::Task<>> m_loading;                // from the first use on
    std::shared_ptr<FileUtilities::Backup> m_unreadFile;  // null unless the file has to be set aside
    bool m_isSavePending = false;
    Host::Subject<Host::Unit> m_subjectOnSaveRequested;
    Host::Subscription m_saving;
};

}  // namespace Fennic::Solvane::Achievement
