// A message to the topic boards of a trial, which `TrialTopicControlProp` hears:
//
//     Host::GlobalMessages<TrialTopicArgs>().Publish(TrialTopicArgs::CreateActivate(1));
#pragma once

#include "host/objects/types/Enum.h"

#include <string>
#include <utility>

namespace Fennic::Velin {

struct TrialTopicArgs {
    HOST_INNER_ENUM(Mode,
                    Activate,  // makes one topic the current one
                    Complete,  // shows one topic as solved, with another text
                    Enable,    // fades all boards in
                    Disable,   // fades them out
                    OpenAll)   // unfolds all boards for a while

    static TrialTopicArgs CreateActivate(int hudIndex) { return {Mode::Activate, hudIndex}; }
    static TrialTopicArgs CreateComplete(int hudIndex, std::string localizedStringId) {
        return {Mode::Complete, hudIndex, std::move(localizedStringId)};
    }
    static TrialTopicArgs CreateEnable() { return {Mode::Enable}; }
    static TrialTopicArgs CreateDisable() { return {Mode::Disable}; }
    static TrialTopicArgs CreateOpenAll() { return {Mode::OpenAll}; }

    Mode ActionMode = Mode::Activate;
    int HudIndex = 0;                   // the board, from 0
    std::string LocalizedStringIdId{};  // a key of the string table "Ch01_Trial_Topic"
};

}  // namespace Fennic::Velin
