// Interfaces of the story's texts that wait for the player to confirm them, and of the windows that show them.
#pragma once

namespace Fennic::Velin {

class ITextMessageController {
public:
    virtual ~ITextMessageController() = default;

    /// Whether the player's input is currently prevented from confirming a text.
    virtual bool IsProhibitPlayerInput() const = 0;

    /// Confirms the text that waits for the player. Does nothing if none is waiting.
    virtual void RequestReleaseWaitingForInput() = 0;
};

class IScenarioTextWindows {
public:
    virtual ~IScenarioTextWindows() = default;

    /// Returns whether all texts are shown completely. If some are still appearing, this completes them and returns
    /// false.
    virtual bool CheckContinue() = 0;
};

class IExamineTextWindows {
public:
    virtual ~IExamineTextWindows() = default;

    /// Does the same as `IScenarioTextWindows::CheckContinue`, for these windows.
    virtual bool CheckContinue() = 0;
};

}  // namespace Fennic::Velin
