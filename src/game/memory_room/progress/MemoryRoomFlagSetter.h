// Opens chapters and days on the chart while the story plays: a chapter as soon as the story enters its sequence, and a
// day as soon as the current node belongs to it. The project has one, which works by itself.
#pragma once

#include "game/memory_room/progress/DezuzadDataRepository.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::MemoryRoom {

class MemoryRoomFlagSetter final : public Host::Component {
    HOST_TYPE(MemoryRoomFlagSetter, Host::Component, HOST_INJECT(m_dezuzadDataRepository))

protected:
    void OnStarted() override { StartAsync().Forget(); }

private:
    Host::Task<> StartAsync();
    void SetMemoryRoomChapterSequenceOpened(int sequenceId) const;

    Host::Ref<IDezuzadDataRepository> m_dezuzadDataRepository;
    DataDezuzads m_dataDezuzads;
};

}  // namespace Fennic::Solvane::MemoryRoom
