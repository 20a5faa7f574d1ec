// The table of all save slots, as menus show it. Its constructor starts to read the slot files:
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

    /// Whether every slot file has been checked.
    bool IsReady() const { return m_table->isReady; }

    /// Fills the table from the existing slot files. All reads are queued inside the call, so they see the files as
    /// they were before any later write.
    Host::Task<> LoadInfo() { return LoadAsync(m_table); }

    /// Emits the index of each slot whose file cannot be read or decoded.
    Host::Observable<int> CorruptedAsObservable() const { return m_table->corrupted; }

    /// Returns the slot index in a file's name: 14 for "File014.vln". Returns -1 if the name has no digits, or too
    /// many.
    static int GetSaveFileIndex(const std::string& filePath);

    /// These two throw an `ArgumentOutOfRangeException` for an index that is no slot.
    const SlotInfo& GetInfo(int index) const { return Row(index); }
    void DeleteInfo(int index);

    /// Updates a slot after saving. Its chapter and thumbnail stay as they were read.
    void SetInfo(const std::shared_ptr<StateFile>& file, int index);

    /// Whether the slot's file is damaged. False for an index that is no slot.
    bool IsCorrupted(int index) const;

    /// Whether there is no saved game to continue. Damaged slots count as empty.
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
