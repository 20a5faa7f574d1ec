/*
 * Looks up the message for a fact's id and plays it on one shared sequence component; a small
 * component beside it sets a visual's sort layer and order. The table is filled in `OnCreated`, so
 * `PlayAsync` finds nothing before that.
 */
#include "game/investigation/probe_log/facts/ProbeLogMessageDispatcher.h"

#include "engine/scenes/placed/SequenceComponents.h"
#include "host/frame/Finally.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

void ProbeLogMessageDispatcher::OnCreated() {
    for (const auto& [id, sequence] : m_settings->FactSequenceList()) {
        if (!m_dic.emplace(id, sequence).second) {
            throw Host::DuplicateKeyException(fmt::format("The fact \"{}\" has two messages.", id));
        }
    }
}

Host::Task<> ProbeLogMessageDispatcher::PlayAsync(std::string factItemId) {
    ++m_factCount;
    ++m_messageCount;
    // Lowers the count on every way out: no message, a failed load or a normal end. Otherwise
    // `IsInFactCombinationSequence` would stay true.
    const Host::Finally ended([this] { --m_messageCount; });

    const auto message = m_dic.find(factItemId);
    if (message == m_dic.end()) {
        co_return;
    }
    m_sequence->SetDataSequence(message->second);
    // After a message that could not be loaded, the component refuses to play until it is asked to load again.
    if (m_sequence->IsLoadFailedOrCancelled()) {
        co_await m_sequence->LoadCommandsAsync();
    }
    co_await m_sequence->PlayAsync();
}

void ProbeLogTutorialLayer::OnStarted() {
    m_meshRenderer->SetSortLayer(m_sortingLayer);
    m_meshRenderer->SetSortOrder(m_sortingOrder);
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
