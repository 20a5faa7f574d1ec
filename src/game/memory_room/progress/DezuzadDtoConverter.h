// Builds the chart that a room shows, from the authored rows and the saved progress. Each room scene has one:
//
//     m_converter->Initialize(VelinManager::States()->CurrentSequenceIndex(), MemoryRoomSceneType::Title);
//     const std::vector<DezuzadDailyDto> days = co_await m_converter->ConvertToDailyDtoAsync(assets);
//
// The title and the room after a theme song show all progress. The other two leave the theme songs out, and the
// investigation room shows the chart as it is seen from the current sequence.
#pragma once

#include "game/memory_room/progress/DezuzadDataRepository.h"
#include "game/memory_room/progress/DezuzadDtos.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"

#include <optional>

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomSaveDataLoader;

class IDezuzadDtoConverter {
public:
    virtual ~IDezuzadDtoConverter() = default;

    virtual void Initialize(int currentSequenceId, MemoryRoomSceneType memoryRoomSceneType) = 0;

    /// Returns a record for each day that has rows, in the order of the days. Missing pictures are allowed. Throws
    /// `DuplicateKeyException` if two rows of a day have `IsAltFirstSequence`.
    virtual Host::Task<std::vector<DezuzadDailyDto>> ConvertToDailyDtoAsync(DataDezuzads dataDezuzads) = 0;
};

/// The branch into the other world that is open from the current sequence.
struct BranchStartSpecificChapter {
    int BranchStartSequenceId;
    int TargetChapterSequenceId;  // the alternative sequence of the branching row
    MemoryRoom::DayType DayType;
};

/// The step into the next day that is open from the current sequence.
struct DayStraddleSpecificChapter {
    int DayStraddleSequenceId;
    int TargetChapterSequenceId;
    MemoryRoom::DayType DayType;
};

class DezuzadDtoConverter final : public Host::Object, public IDezuzadDtoConverter {
public:
    explicit DezuzadDtoConverter(Host::Ref<IMemoryRoomSaveDataLoader> memoryRoomSaveDataLoader)
        : m_memoryRoomSaveDataLoader(std::move(memoryRoomSaveDataLoader)) {}

    void Initialize(int currentSequenceId, MemoryRoomSceneType memoryRoomSceneType) override;
    Host::Task<std::vector<DezuzadDailyDto>> ConvertToDailyDtoAsync(DataDezuzads dataDezuzads) override;

private:
    bool IsLeftOut(const ParamDezuzad& row) const;
    bool IsEnteredFrom(int sequenceId) const;
    DezuzadChapterType TypeOf(const ParamDezuzad& row) const;
    Host::Task<DezuzadChapterDto> ConvertRowAsync(ParamDezuzad row) const;
    void NoteSpecificChapters(const ParamDezuzad& row);

    DezuzadDailyDto ConvertDay(DayType dayType, std::vector<DezuzadChapterDto> chapters) const;
    void ApplyInvestigationRule(DezuzadDailyDto& day) const;

    Host::Ref<IMemoryRoomSaveDataLoader> m_memoryRoomSaveDataLoader;
    int m_currentSequenceId = -1;
    MemoryRoomSceneType m_memoryRoomSceneType = MemoryRoomSceneType::Title;
    std::optional<BranchStartSpecificChapter> m_branchStartSpecificChapter;
    std::optional<DayStraddleSpecificChapter> m_dayStraddleSpecificChapter;
};

}  // namespace Fennic::Solvane::MemoryRoom
