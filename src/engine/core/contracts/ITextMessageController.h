// The texts of the story, as far as they wait for the player, and the windows that show them.
#pragma once

namespace Fennic::Velin {

class ITextMessageController {
public:
    virtual ~ITextMessageController() = default;

    /// The player's input does not confirm a text now.
    virtual bool IsProhibitPlayerInput() const = 0;

    /// The player has read the text. Does nothing when none waits for him.
    virtual void RequestReleaseWaitingForInput() = 0;
};

class IScenarioTextWindows {
public:
    virtual ~IScenarioTextWindows() = default;

    /// Is everything to be read? Texts that are still appearing are there at once, and then the answer is no.
    virtual bool CheckContinue() = 0;
};

class IExamineTextWindows {
public:
    virtual ~IExamineTextWindows() = default;

    /// As above.
    virtual bool CheckContinue() = 0;
};

}  // namespace Fennic::Velin
