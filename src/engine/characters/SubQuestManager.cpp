/*
 * Keeps the first living manager as the shared instance, and ends a talk whose NPC becomes
 * inactive.
 */
#include "engine/characters/SubQuestManager.h"

namespace Fennic::Solvane::SubQuest {

void SubQuestManager::OnCreated() {
    if (!m_instance) {
        m_instance = this;
    }
}

void SubQuestManager::OnFrame() {
    if (m_talkingNPC && !m_talkingNPC->IsActiveInHierarchy()) {
        SetNPCTalking(nullptr);
    }
}

}  // namespace Fennic::Solvane::SubQuest
