// Plays what the story says about a fact that the player has combined. The window's event calls it:
//
//     "m_factUpdated": [{"to": "#dispatcher", "call": "Dispatch", "pass": true}]
//
// Its sequence component needs `m_bypassAnotherSequence`. Without it, the message and the sequence of a tutorial would
// wait for each other.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <map>
#include <string>
#include <vector>

namespace Host {
class Visual;
}

namespace Fennic::Velin {
class BaseDataSequence;
class SequenceComponentScriptable;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// The message of each fact.
class FactMessageSetting final : public Host::Object {
    HOST_TYPE(FactMessageSetting, Host::Object, HOST_FIELD(m_factSequenceList))

public:
    struct FactSequence {
        HOST_TYPE(FactSequence, void, HOST_FIELD(Id), HOST_FIELD(Sequence))

        std::string Id;  // of the item
        Host::Ref<Velin::BaseDataSequence> Sequence;
    };

    const std::vector<FactSequence>& FactSequenceList() const { return m_factSequenceList; }

private:
    std::vector<FactSequence> m_factSequenceList;
};

class ProbeLogMessageDispatcher final : public Host::Component {
    HOST_TYPE(ProbeLogMessageDispatcher, Host::Component, HOST_FIELD(m_settings), HOST_FIELD(m_sequence),
              HOST_OPERATION(Dispatch))

public:
    /// Plays the fact's message, and completes when it has ended. Completes at once if there is none.
    Host::Task<> PlayAsync(std::string factItemId);

    /// Plays the fact's message without waiting for it. A failure is logged.
    void Dispatch(const std::string& factItemId) { PlayAsync(factItemId).Forget(); }

    /// Whether a message plays, or waits for another one to end.
    bool IsInFactCombinationSequence() const { return m_messageCount > 0; }

    /// How many messages have been asked for. Unlike `IsInFactCombinationSequence`, this also shows a message that ends
    /// or fails at once.
    int FactCount() const { return m_factCount; }

protected:
    /// Fails with `DuplicateKeyException` at an item that is listed twice.
    void OnCreated() override;

private:
    Host::Ref<FactMessageSetting> m_settings;
    Host::Ref<Velin::SequenceComponentScriptable> m_sequence;

    std::map<std::string, Host::Ref<Velin::BaseDataSequence>> m_dic;  // by the item's id
    int m_messageCount = 0;                                           // that have not ended
    int m_factCount = 0;
};

/// Puts an overlay of a tutorial into a sort layer.
class ProbeLogTutorialLayer final : public Host::Component {
    HOST_TYPE(ProbeLogTutorialLayer, Host::Component, HOST_FIELD(m_meshRenderer), HOST_FIELD(m_sortingLayer),
              HOST_FIELD(m_sortingOrder))

protected:
    void OnStarted() override;

private:
    Host::Ref<Host::Visual> m_meshRenderer;
    std::string m_sortingLayer;
    int m_sortingOrder = 0;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
