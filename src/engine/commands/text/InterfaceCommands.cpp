/*
 * Passes the fields of each command to the interface and finishes at once. The settings stay
 * behind in the interface, so they affect lines that are shown by later commands.
 */
#include "engine/commands/text/InterfaceCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/UITextController.h"

namespace Fennic::Velin {

Host::Task<> CommandInterfaceText::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    VelinManager::Interface()->TextWindows()->SetTextBodySkinIndex(TargetSkinIndex);
    return {};
}

Host::Task<> CommandInterfaceTextWaveEnable::PlayAsync(SequenceProcessor& /*processor*/,
                                                       Host::CancellationToken /*token*/) {
    const auto windows = VelinManager::Interface()->TextWindows();
    windows->SetIsWaveEnabled(IsEnableWave);
    // Waves are switched on again at the end, whatever they were before this command. The windows
    // may be gone by then, hence the check.
    CommandUtility::WhenGameEnds([windows] {
        if (windows) {
            windows->SetIsWaveEnabled(true);
        }
    });
    return {};
}

Host::Task<> CommandInterfaceTracking::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    VelinInterface& rig = *VelinManager::Interface();
    rig.SetIsYawAngleFixed(IsYawAngleFixed);
    rig.SetYawAngleOnFix(YawAngleOnFix);
    rig.SetIsPitchAngleFixed(IsPitchAngleFixed);
    rig.SetPitchAngleOnFix(PitchAngleOnFix);
    // Has to follow the plain pitch above, which it overwrites. The head's position is read once,
    // so the angle does not follow later movement.
    if (const auto head = ParamEntityTargetHelper::FindTransform(HeadOnFix, &processor)) {
        rig.SetPitchAngleOnFix(rig.PitchAngleBeside(head->Position()));
    }
    return {};
}

}  // namespace Fennic::Velin
