/*
 * When the sequence loads, asks for the clip under index 0, since the command names no character
 * itself.
 */
#include "engine/commands/character/PlaceholderCommands.h"

#include "engine/commands/character/BaseCommandClip.h"

namespace Fennic::Velin {

void CommandCharacterTransformAndAnimation::InternalOnSequenceLoaded(SequenceReader& reader) {
    BaseCommandClip::PreloadClip(reader, 0, MotionType, MotionName);
}

}  // namespace Fennic::Velin
