// The UI for examining: the gauge of the examine power, a sound when the laser enters a thing, and separate text
// windows.
#pragma once

#include "engine/core/contracts/ITextMessageController.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/BaseUITextController.h"

#include <string>

namespace Fennic::Velin {

class DataExamineSkinSet;
class UIExaminePowerBar;

/// Shows the texts that the examine controller requests. They stay visible when the player hides subtitles.
class UIExamineTextController final : public BaseUITextController, public IExamineTextWindows {
    HOST_TYPE(UIExamineTextController, BaseUITextController, HOST_FIELD(_headerString))

public:
    /// Opens a window with the row's description. The whole text appears at once.
    void MakeNewWindow(IReadOnlyParamTextDescriptions& data);
    void ClearWindows() { DisappearAllWindows(); }

    bool IsVisibilityAffectedByConfig() const override { return false; }
    bool IsWaitingForInput() const override;
    bool CheckContinue() override { return BaseUITextController::CheckContinue(); }

private:
    void InternalInitialize() override;

    std::string _headerString;  // shown in the name frame of each window
};

class UIExamineController final : public BaseUIController {
    HOST_TYPE(UIExamineController, BaseUIController, HOST_FIELD(_textController), HOST_FIELD(_powerBar),
              HOST_FIELD(_parentWindows), HOST_FIELD(_skinSet))

public:
    Host::Task<> InitializeAsync() override;

    void ShowText(IReadOnlyParamTextDescriptions& textData) { _textController->MakeNewWindow(textData); }
    void HideText() { _textController->ClearWindows(); }

    const Host::Ref<UIExamineTextController>& TextWindows() const { return _textController; }
    const Host::Ref<Host::Transform>& ParentWindows() const { return _parentWindows; }

private:
    void FollowExaminePower();
    void OpenOrCloseGauge();
    void ShowRemainingPower();
    void PlaySelectSound() const;

    Host::Ref<UIExamineTextController> _textController;
    Host::Ref<UIExaminePowerBar> _powerBar;  // may be missing
    Host::Ref<Host::Transform> _parentWindows;
    Host::Ref<DataExamineSkinSet> _skinSet;

    bool _isInExamine = false;  // whether the gauge was opened since the controller was last disabled
};

}  // namespace Fennic::Velin
