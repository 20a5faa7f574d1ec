// Holds what the companion says and does by script: her idle lines, and her four reactions to being patted. Each
// request plays one entry of its list, drawn at random:
//
//     manager->PlayPattedStartSequence([](bool isCompleted) { ... });
//
// It stands below the companion's object. Let its sequences play in parallel: a normal one stops the player, and turns
// the townspeople into fish. A petting-start sequence has to set event switch 280003, or she does not wait for the pat.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <functional>
#include <vector>

namespace Fennic::Velin {

class BaseSequenceComponent;

class FollowerLilySequenceManager final : public Host::Component {
    HOST_TYPE(FollowerLilySequenceManager, Host::Component, HOST_FIELD(m_idleSequences),
              HOST_FIELD(m_pattedStartSequences), HOST_FIELD(m_pattedAwayCancelSequences),
              HOST_FIELD(m_pattedSuccessSequences), HOST_FIELD(m_pattedFailureSequences))

public:
    using Sequences = std::vector<Host::Ref<BaseSequenceComponent>>;

    /// Told whether the sequence reached its end, rather than failing, being cancelled or not playing at all. May be
    /// empty.
    using OnFinish = std::function<void(bool isCompleted)>;

    /// Whether one of its sequences plays.
    bool IsPlaying() const { return m_playCount > 0; }

    bool HasPattedStartSequence() const { return !m_pattedStartSequences.empty(); }

    /// Plays each idle line once before any of them comes again, and never the same twice in a row.
    void PlayIdleSequence(OnFinish onFinish = {});
    void PlayPattedStartSequence(OnFinish onFinish = {});
    void PlayPattedAwayCancelSequences(OnFinish onFinish = {});
    void PlayPattedSuccessSequences(OnFinish onFinish = {});
    void PlayPattedFailureSequences(OnFinish onFinish = {});

    /// An empty list plays nothing, and never calls `onFinish`.
    void PlayRandowmSequence(const Sequences& sequences, OnFinish onFinish);

    /// Never fails. A sequence that is cut short has its hold on the interface and on her voice taken back.
    Host::Task<> PlaySequence(Host::Ref<BaseSequenceComponent> sequence, OnFinish onFinish);

private:
    Sequences m_idleSequences;
    Sequences m_pattedStartSequences;       // she asks for a pat
    Sequences m_pattedAwayCancelSequences;  // the player has walked off instead
    Sequences m_pattedSuccessSequences;
    Sequences m_pattedFailureSequences;  // the pat was too short, or never came

    Sequences m_unsaid;  // the idle lines that are still to come in this round
    Host::Ref<BaseSequenceComponent> m_lastSaid;
    int m_playCount = 0;
};

}  // namespace Fennic::Velin
