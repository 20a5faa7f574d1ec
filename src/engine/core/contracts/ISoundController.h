// The voices of the story.
#pragma once

namespace Fennic::Velin {

class ISoundController {
public:
    virtual ~ISoundController() = default;

    /// And the lips that move with them.
    virtual void StopAllVoice() = 0;
};

}  // namespace Fennic::Velin
