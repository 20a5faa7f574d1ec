// Switches the effect that marks who is speaking on or off. It is seen from the next line on:
//
//     { "$type": "CommandSpeakerHighlight", "EffectName": "SpeakerRing" }
//     { "$type": "CommandSpeakerHighlight", "IsPlay": false }
#pragma once

#include "engine/core/sequences/BaseCommand.h"

#include <string>

namespace Fennic::Velin {

class CommandSpeakerHighlight final : public BaseCommand {
    HOST_TYPE(CommandSpeakerHighlight, BaseCommand, HOST_FIELD(EffectName), HOST_FIELD(IsPlay))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string EffectName;  // the template's address below "Velin/Effects"
    bool IsPlay = true;      // when false, the command stops the effect, whatever its name

private:
    void InternalOnSequenceLoaded(SequenceReader& reader) override;
};

}  // namespace Fennic::Velin
