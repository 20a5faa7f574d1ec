// Stores whether a sub quest is being played, and which NPC is talking. There is one manager, in the permanent scene:
//
//     if (const auto quest = SubQuestManager::Instance(); quest && quest->IsNPCTalking()) { ... }
#pragma once

#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::SubQuest {

class SubQuestManager final : public Host::Component {
    HOST_TYPE(SubQuestManager, Host::Component)

public:
    /// The first manager that was created, for as long as it lives. Empty when there is none.
    static const Host::Ref<SubQuestManager>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    /// True from the talk before a sub quest to the end of the talk after it. The flag changes only through
    /// `SetSubQuestPlaying`.
    bool IsSubQuestPlaying() const { return m_isSubQuestPlaying; }
    void SetSubQuestPlaying(bool isPlaying) { m_isSubQuestPlaying = isPlaying; }

    /// The NPC that is talking; empty for none. An NPC that is deactivated is removed in the next frame.
    const Host::Ref<Host::SceneObject>& TalkingNPC() const { return m_talkingNPC; }
    bool IsNPCTalking() const { return static_cast<bool>(m_talkingNPC); }

    /// Sets the NPC that is talking. An empty reference ends the talk.
    void SetNPCTalking(const Host::Ref<Host::SceneObject>& npc) { m_talkingNPC = npc; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    static inline Host::Ref<SubQuestManager> m_instance;

    bool m_isSubQuestPlaying = false;
    Host::Ref<Host::SceneObject> m_talkingNPC;
};

}  // namespace Fennic::Solvane::SubQuest
