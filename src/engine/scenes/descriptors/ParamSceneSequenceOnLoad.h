// Lists the sequence components that play when a scene has loaded, each for one node of the story or for all nodes:
//
//     "m_sequencesToPlayOnLoad": {"m_seqeuncesToPlay": [{"Sequence": "#greeting", "ProgressID": 1102},
//                                                       {"Sequence": "#gulls"}]}
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <vector>

namespace Fennic::Velin {

class BaseSequenceComponent;

class ParamSceneSequenceOnLoad {
    HOST_TYPE(ParamSceneSequenceOnLoad, void, HOST_FIELD(m_seqeuncesToPlay))

public:
    /// The progress id of an entry that plays at every node.
    static constexpr int ID_ALWAYS_PLAY = 0;

    struct Param {
        HOST_TYPE(Param, void, HOST_FIELD(Sequence), HOST_FIELD(ProgressID))

    public:
        bool IsMatchProgressID(int id) const { return ProgressID == id || ProgressID == ID_ALWAYS_PLAY; }

        Host::Ref<BaseSequenceComponent> Sequence;  // may be empty: then the entry plays nothing
        int ProgressID = ID_ALWAYS_PLAY;            // the sequence index of the node at which it plays
    };

    const std::vector<Param>& Sequences() const { return m_seqeuncesToPlay; }

    /// Returns the sequence of the first entry that matches, or an empty reference if none does.
    Host::Ref<BaseSequenceComponent> FindByProgress(int progressID) const;

    /// Starts the sequences of all entries that match, in their order, without waiting for them.
    void PlayMatching(int progressID) const;

private:
    std::vector<Param> m_seqeuncesToPlay;
};

}  // namespace Fennic::Velin
