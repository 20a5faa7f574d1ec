// Plays the timelines of the title: the room's opening, in one of two versions, and the transition from there to the
// menu. None of these timelines may loop or hold its last frame, because the title waits until they have stopped.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class TimelinePlayer;
}

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomSaveDataLoader;
class IMemoryRoomSceneJudger;

class IMemoryRoomDirector {
public:
    virtual ~IMemoryRoomDirector() = default;

    /// Whether the opening plays. Always false outside the title.
    virtual bool IsTitleInPlaying() const = 0;
    /// Starts the opening. Does nothing outside the title.
    virtual void PlayMemoryRoomAnimation() = 0;
    /// Plays the transition to the menu, and ends when it has stopped.
    virtual Host::Task<> PlayTitleOutAsync() = 0;
};

class MemoryRoomDirector final : public Host::Component, public IMemoryRoomDirector {
    HOST_TYPE(MemoryRoomDirector, Host::Component, HOST_FIELD(m_titleInInitialPhaseDirector),
              HOST_FIELD(m_titleInFirstChapterClearedPhaseDirector), HOST_FIELD(m_titleOutCommonDirector),
              HOST_INJECT(m_sceneJudger), HOST_INJECT(m_saveDataLoader))

public:
    bool IsTitleInPlaying() const override;
    void PlayMemoryRoomAnimation() override;
    Host::Task<> PlayTitleOutAsync() override;

    /// The timeline of the opening that fits the story's progress.
    const Host::Ref<Host::TimelinePlayer>& TargetDirector() const;

protected:
    void OnCreated() override;

private:
    bool IsTitle() const;

    Host::Ref<Host::TimelinePlayer> m_titleInInitialPhaseDirector;
    Host::Ref<Host::TimelinePlayer> m_titleInFirstChapterClearedPhaseDirector;
    Host::Ref<Host::TimelinePlayer> m_titleOutCommonDirector;
    Host::Ref<IMemoryRoomSceneJudger> m_sceneJudger;
    Host::Ref<IMemoryRoomSaveDataLoader> m_saveDataLoader;
};

}  // namespace Fennic::Solvane::MemoryRoom
