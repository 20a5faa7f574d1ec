/*
 * Serves unlocks and progress from records in memory, with a JSON file behind them. Every
 * operation waits for the one shared load before it touches the records, since the load replaces
 * them as a whole. Changes mark the data as pending and publish a request; a quiet spell or the
 * disposal then turns the records into text and writes them.
 */
#include "game/menus/achievements/DebugAchievementUnlocker.h"

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/services/Application.h"
#include "host/services/Json.h"
#include "platform/files/FileUtilities.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace Fennic::Solvane::Achievement {
namespace {

using Progress = DebugAchievementUnlocker::AchieveProgress;
using Store = DebugAchievementUnlocker::SaveDataAchievements;

constexpr double QuietSeconds = 3;

const std::string FileName(DebugAchievementUnlocker::FILENAME_ACHIEVEMENT);

std::string GetSavedataFolderPath() {
    return Host::Application::UserFolder() + "/DebugData";
}

Store Understand(const FileUtilities::ResultRead& file) {
    if (!file.IsSuccess()) {
        std::rethrow_exception(file.InternalException());
    }
    auto store = Host::Json::Read<Store>(std::string(file.Data().begin(), file.Data().end()));
    std::set<int> ids;
    for (const Progress& progress : store.RawArray) {
        // The lookups stop at the first record with an id, so a second one would never be seen or
        // updated.
        if (!ids.insert(progress.Id).second) {
            throw Host::DuplicateKeyException(fmt::format("The achievement {} is listed twice.", progress.Id));
        }
    }
    return store;
}

}  // namespace

// The subscription is the last member, so the subject exists before it is subscribed to. With
// changes at 0 and 2 seconds, Save runs once, at 5 seconds.
DebugAchievementUnlocker::DebugAchievementUnlocker()
    : m_saving(m_subjectOnSaveRequested.Debounce(QuietSeconds).Subscribe([this] { Save(); })) {}

// ---- The records. An element is asked for its id before any wait, because it may be gone afterwards ----

Host::Task<bool> DebugAchievementUnlocker::UnlockAsync(Element element) {
    const int id = element->Id();
    co_await LoadOnceAsync();
    // The exchange gives the former flag: a new or locked record yields true and is saved, an
    // unlocked one yields false and causes no write.
    const bool wasLocked = !std::exchange(ProgressOf(id).Unlocked, true);
    if (wasLocked) {
        RequestSave();
    }
    co_return wasLocked;
}

Host::Task<bool> DebugAchievementUnlocker::SetProgressAsync(Element element, int targetCount) {
    const int id = element->Id();
    co_await LoadOnceAsync();
    ProgressOf(id).ProgressCount = targetCount;
    RequestSave();
    co_return false;
}

Host::Task<UnlockedFlags> DebugAchievementUnlocker::TryCheckAllUnlockedAsync(Elements elements) {
    std::vector<int> ids;
    for (const Element& element : elements) {
        ids.push_back(element->Id());
    }
    co_await LoadOnceAsync();
    std::vector<bool> flags;
    for (const int id : ids) {
        // Searches without ProgressOf, so that a mere question adds no record; an unknown id
        // counts as locked.
        const auto found = std::ranges::find(m_saveData.RawArray, id, &Progress::Id);
        flags.push_back(found != m_saveData.RawArray.end() && found->Unlocked);
    }
    co_return flags;
}

// Adds a locked record with count 0 for an unknown id. The reference points into the vector, so it
// must not be kept over a wait or another call, which may move the records.
Progress& DebugAchievementUnlocker::ProgressOf(int id) {
    auto& records = m_saveData.RawArray;
    const auto found = std::ranges::find(records, id, &Progress::Id);
    return found != records.end() ? *found : records.emplace_back(Progress{.Id = id});
}

// ---- The file ----

Host::Task<> DebugAchievementUnlocker::LoadOnceAsync() {
    // Callers that come during the read wait for the same task, and no second read can overwrite
    // changes made since.
    if (!m_loading) {
        m_loading = LoadFileAsync();
    }
    return *m_loading;
}

Host::Task<> DebugAchievementUnlocker::LoadFileAsync() {
    const FileUtilities::ResultRead file = co_await FileUtilities::ReadFileAsync(GetSavedataFolderPath(), FileName);
    if (file.IsFailureFileMissing()) {
        co_return;
    }
    try {
        m_saveData = Understand(file);
    } catch (const std::exception&) {
        m_unreadFile = std::make_shared<FileUtilities::Backup>(FileName + ".unread");
        Host::Log::Warning(
            fmt::format("The file {} cannot be used. {}", FileName, Host::Describe(std::current_exception())));
    }
}

void DebugAchievementUnlocker::RequestSave() {
    m_isSavePending = true;
    m_subjectOnSaveRequested.Publish();
}

void DebugAchievementUnlocker::Save() {
    // The flag is cleared first, so a disposal after the timed save does not write the same data
    // again.
    if (std::exchange(m_isSavePending, false)) {
        // The text is made now and owned by the coroutine, so later changes cannot alter a write
        // that is under way.
        WriteAsync(Host::Json::Write(m_saveData)).Forget();
    }
}

Host::Task<> DebugAchievementUnlocker::WriteAsync(std::string text) {
    const auto result = co_await FileUtilities::WriteFileWithBackupAsync(GetSavedataFolderPath(), FileName,
                                                                         {text.begin(), text.end()}, m_unreadFile);
    if (!result.IsSuccess()) {
        m_isSavePending = true;  // the end of the program tries again
        Host::Log::Error("The achievements cannot be saved. " + Host::Describe(result.InternalException()));
    }
}

}  // namespace Fennic::Solvane::Achievement
