/*
 * Keeps a table with one row for each save slot, so that saved games can be listed without
 * decoding their files again. The constructor starts the loading and does not wait for it.
 * `LoadAsync` requests all reads, then decodes each result, fills its row and reports damaged
 * slots, and marks the table as ready at the end. `SetInfo` and `DeleteInfo` later change single
 * rows in memory and do not touch the files.
 */
#include "engine/state/StateFileSlotContainer.h"

#include "engine/state/StateFile.h"
#include "engine/state/StateFileDefine.h"
#include "host/base/Errors.h"
#include "host/base/Pack.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <utility>

namespace Fennic::Velin {
namespace {

bool IsSlot(int index) {
    return index >= 0 && index < StateFileSlotContainer::MAX_FILE_SLOT;
}

/// Empty when the bytes do not hold a saved game that could be played.
std::shared_ptr<StateFile> Decode(const Host::Bytes& bytes) {
    try {
        const auto file = Host::PackReader::Read<std::shared_ptr<StateFile>>(bytes);
        // `Fill` follows these pointers without a test, so a file that lacks one of them must be
        // rejected here.
        return file && file->Storyline && file->Storyline->CurrentLocation ? file : nullptr;
    } catch (const Host::SerializationException&) {
        return nullptr;  // the slot shows as damaged
    }
}

void Fill(SlotInfo& row, const StateFile* file) {
    if (!file) {
        row.SlotStatus = SlotStatusType::Corrupted;
        return;
    }
    row = {.SlotStatus = SlotStatusType::Valid,
           .PlayTime = file->TimeDurationPlayed,
           .CurrentSequenceIndex = file->Storyline->CurrentLocation->SequenceIndex,
           .Chapter = file->CurrentChapter,
           .ThumbnailIndex = file->ThumbnailIndex};
}

/// The slot files in the folder. All names when the folder cannot be listed, because each of them may be there.
std::vector<std::string> ListFiles(const Platform::BaseVRPlatform& platform) {
    try {
        return platform.GetExistSavedataFullKeys(std::string(StateFileDefine::FileExtension),
                                                 std::string(StateFileDefine::FileNameHead));
    } catch (const Host::FileException&) {  // the reads say what is wrong
        std::vector<std::string> names(StateFileSlotContainer::MAX_FILE_SLOT);
        std::ranges::generate(names, [index = 0]() mutable { return StateFileDefine::GetFileName(index++); });
        return names;
    }
}

}  // namespace

StateFileSlotContainer::StateFileSlotContainer() {
    LoadInfo().Forget();
}

// The coroutine owns a share of the table, which therefore outlives the container if that is
// destroyed during the loading.
Host::Task<> StateFileSlotContainer::LoadAsync(std::shared_ptr<Table> table) {
    const auto platform = Platform::VRPlatformManager::Platform();
    std::vector<std::pair<int, Host::Task<FileUtilities::ResultRead>>> reads;
    for (const std::string& key : ListFiles(*platform)) {
        // Skips files whose name holds no number or one beyond the slots, which would index
        // outside the rows.
        if (const int index = GetSaveFileIndex(key); IsSlot(index)) {
            reads.emplace_back(index, platform->ReadSavedataAsync(platform->ConvertToShortKey(key)));
        }
    }
    for (const auto& [index, read] : reads) {
        const auto result = co_await read;
        // A failed read and unreadable contents both become null, and so both mark the slot as
        // corrupted. Slots without a file are not touched.
        const auto file = result.IsSuccess() ? Decode(result.Data()) : nullptr;
        Fill(table->rows[index], file.get());
        if (!file) {
            table->corrupted.Publish(index);
        }
    }
    // Set last, so that the flag implies that all rows are filled.
    table->isReady = true;
}

int StateFileSlotContainer::GetSaveFileIndex(const std::string& filePath) {
    // `stem` drops the folder and the extension, so their digits do not count: "File003.vln"
    // leaves "003", which gives 3.
    std::string digits = std::filesystem::path(filePath).stem().string();
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    int index = -1;
    // Without digits, or with a number too large for an `int`, the result stays -1, which is no
    // slot.
    std::from_chars(digits.data(), digits.data() + digits.size(), index);  // a failure leaves the number as it is
    return index;
}

SlotInfo& StateFileSlotContainer::Row(int index) const {
    if (!IsSlot(index)) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return m_table->rows[index];
}

// An index outside the slots throws in `Row`, whereas `SetInfo` ignores it.
void StateFileSlotContainer::DeleteInfo(int index) {
    SlotInfo& row = Row(index);
    row.CurrentSequenceIndex = -1;
    row.Reset();
}

void StateFileSlotContainer::SetInfo(const std::shared_ptr<StateFile>& file, int index) {
    if (!file || !IsSlot(index)) {
        return;
    }
    SlotInfo& row = Row(index);
    row.CurrentSequenceIndex = file->Storyline->CurrentLocation->SequenceIndex;
    row.PlayTime = file->TimeDurationPlayed;
    // A negative sequence index means that there is no game to continue, so the slot counts as
    // empty.
    row.SlotStatus = row.CurrentSequenceIndex < 0 ? SlotStatusType::Empty : SlotStatusType::Valid;
}

bool StateFileSlotContainer::IsCorrupted(int index) const {
    // `IsSlot` is tested first, so a bad index gives false instead of the exception from `Row`.
    return IsSlot(index) && Row(index).SlotStatus == SlotStatusType::Corrupted;
}

bool StateFileSlotContainer::IsAllEmpty() const {
    // Looks for valid rows only, so a table with nothing but empty and corrupted slots counts as
    // empty.
    return std::ranges::none_of(m_table->rows,
                                [](const SlotInfo& row) { return row.SlotStatus == SlotStatusType::Valid; });
}

void StateFileSlotContainer::Clear() {
    for (SlotInfo& row : m_table->rows) {
        row.Reset();
    }
}

}  // namespace Fennic::Velin
