// Decides which day of the chart a room shows when the player arrives:
//
//     title                          the last day that the story has reached without a gap
//     pocket watch, investigation    the day of the storyline's current node
//     after a theme song             the day of that song if it was chosen on the chart, else as at the title
#pragma once

#include "engine/state/ParamStoryline.h"
#include "host/objects/Ref.h"

namespace Fennic::Solvane::MemoryRoom {

using Velin::DayType;

class IMemoryRoomSaveDataLoader;
class IMemoryRoomSceneJudger;

class IMemoryRoomSpaceDayCalculator {
public:
    virtual ~IMemoryRoomSpaceDayCalculator() = default;

    virtual DayType CalculateDay() const = 0;
};

class MemoryRoomSpaceDayCalculator final : public IMemoryRoomSpaceDayCalculator {
public:
    MemoryRoomSpaceDayCalculator(Host::Ref<IMemoryRoomSceneJudger> sceneJudger,
                                 Host::Ref<IMemoryRoomSaveDataLoader> saveDataLoader)
        : m_sceneJudger(std::move(sceneJudger)), m_saveDataLoader(std::move(saveDataLoader)) {}

    DayType CalculateDay() const override;

private:
    DayType LastReachedDay() const;

    Host::Ref<IMemoryRoomSceneJudger> m_sceneJudger;
    Host::Ref<IMemoryRoomSaveDataLoader> m_saveDataLoader;
};

}  // namespace Fennic::Solvane::MemoryRoom
