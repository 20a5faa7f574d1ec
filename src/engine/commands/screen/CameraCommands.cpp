/*
 * Applies camera settings through the scene controller. Clear colour and clip planes change at
 * once, and their commands return a finished task. The two display mode commands pass their change
 * as a function to ChangeAsync, which runs it directly or between the two halves of a blink.
 */
#include "engine/commands/screen/CameraCommands.h"

#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"

namespace Fennic::Velin {

Host::Task<> CommandChangeClearColor::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    VelinManager::Scenes()->SetCameraClearColor(TargetColor);
    return {};
}

Host::Task<> CommandCameraPlanes::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    VelinSceneController& scenes = *VelinManager::Scenes();
    // The reset ignores ClipNear and ClipFar, even when content gives them.
    if (IsSetToDefault) {
        scenes.ResetCameraClips();
    } else {
        scenes.SetCameraNearClip(ClipNear);
        scenes.SetCameraFarClip(ClipFar);
    }
    return {};
}

// ---- Display modes ----

Host::Task<> BaseCommandDisplayMode::ChangeAsync(bool isBehindFade, std::function<void()> change,
                                                 Host::CancellationToken token) const {
    if (isBehindFade) {
        return CommandProcessorFade::FadeActionAsync(FadeColor, FadeDuration, std::move(change), std::move(token));
    }
    // Runs before the task is returned, so without a blink the layers have changed by the time
    // PlayAsync returns.
    change();
    return {};
}

Host::Task<> CommandObjectDisplayMode::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    // Copies the mode instead of capturing the command, because behind a blink this runs after
    // PlayAsync has returned.
    const auto reserve = [mode = DisplayMode] { VelinManager::Scenes()->ReserveCameraLayerMode(mode); };
    return ChangeAsync(!IsFadeOption, reserve, std::move(token));
}

Host::Task<> CommandObjectDisplayModeEnd::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    return ChangeAsync(IsFadeOption, [] { VelinManager::Scenes()->DisposeCameraLayerMode(); }, std::move(token));
}

}  // namespace Fennic::Velin
