// The table of all save slots, as menus show it. It begins to read the slot files when it is made:
//
//     const SlotInfo& info = slots.GetInfo(0);        // slot 0 is the auto-save
//     if (info.SlotStatus == SlotStatusType::Valid) { ... }
#pragma once

#include "host/base/DateTime.h"
#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <array>
#include <memory>
#include <string>

namespace Fennic::Velin {

struct StateFile;

HOST_ENUM(SlotStatusType, Empty, Corrupted, Valid)

struct SlotInfo {
    void Reset() { SlotStatus = SlotStatusType::Empty; }

    SlotStatusType SlotStatus = SlotStatusType::Empty;
    Host::Duration PlayTime;
    int CurrentSequenceIndex = 0;
    int Chapter = 1;
    int ThumbnailIndex = 0;
};

class StateFileSlotContainer {
public:
    static constexpr int MAX_FILE_SLOT = 15;

    StateFileSlotContainer();

    /// Every slot file has been looked at.
    bool IsReady() const { return m_table->isReady; }

    /// Fills the rows from the slot files that there are. All reads are queued inside the call, so they see the files
    /// as they were before any later write.
    Host::Task<> LoadInfo() { return LoadAsync(m_table); }

    /// The index of each slot whose file the scan cannot use.
    Host::Observable<int> CorruptedAsObservable() const { return m_table->corrupted; }

    /// The slot that a file's name stands for: 14 for "File014.vln". -1 when it has no digits, or too many.
    static int GetSaveFileIndex(const std::string& filePath);

    /// These two take only numbers of slots.
    const SlotInfo& GetInfo(int index) const { return Row(index); }
    void DeleteInfo(int index);

    /// After saving. Chapter and picture stay as they were read.
    void SetInfo(const std::shared_ptr<StateFile>& file, int index);

    /// False for a number that is no slot.
    bool IsCorrupted(int index) const;

    /// Is there nothing to go on with? Damaged slots count as empty.
    bool IsAllEmpty() const;
    void Clear();

private:
    /// Shared with the loading, which may outlive the container.
    struct Table {
        std::array<SlotInfo, MAX_FILE_SLOT> rows;
        bool isReady = false;
        Host::Subject<int> corrupted;
    };

    static Host::Task<> LoadAsync(std::shared_ptr<Table> table);
    SlotInfo& Row(int index) const;

    std::shared_ptr<Table> m_table = std::make_shared<Table>();
};

}  // namespace Fennic::Velin
