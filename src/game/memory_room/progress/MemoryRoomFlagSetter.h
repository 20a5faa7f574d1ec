// Opens chapters and days on the chart while the story plays: a chapter when the story enters its sequence, and a day
// when the story's current node belongs to it. The project has one instance, and nothing needs to call it.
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
