// The voices of the story.
#pragma once

namespace Fennic::Velin {

class CommandText;
class ParamTextScenario;

class ISoundController {
public:
    virtual ~ISoundController() = default;

    /// Plays the voice of the command's line, if the line has a speaker.
    virtual void PlayVoiceByCommand(const CommandText& command, const ParamTextScenario& line) = 0;

    virtual bool IsAnyVoicePlaying() const = 0;

    /// Stops all voices, and the lip movements that belong to them.
    virtual void StopAllVoice() = 0;
};

}  // namespace Fennic::Velin
