/*
 * Starts and ends a thin fog, together with the fading of the characters and the mode of the
 * voices. The start handles the characters first and then the fog, the end does the reverse. Each
 * of these steps asks for itself whether the player is skipping: if so it goes straight to the
 * final state, otherwise it runs through Step, where a later skip can still shorten it.
 */
#include "engine/commands/screen/CommandProcessorFog.h"

#include "engine/characters/CharacterController.h"
#include "engine/commands/sound/SoundController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/tweens/Sequence.h"

namespace Fennic::Velin::CommandProcessorFog {
namespace {

using Token = Host::CancellationToken;

CharaAllDitherController& Dither() {
    return VelinManager::Objects()->Characters()->AllDither();
}

bool IsSkipping() {
    return VelinManager::Sequence()->IsAnySkip();
}

/// Starts a step that a skip may cut short. Returns it if it is to be waited for, and a finished task otherwise.
Host::Task<> Step(CommandUtility::Work work, bool isWait, const Token& token) {
    auto step = CommandUtility::SkippableTaskAsync(std::move(work), token);
    if (isWait) {
        return step;
    }
    // The next step then begins while this one still runs. With FogIsWaitDither off, the fog
    // starts to close while the characters are still fading.
    std::move(step).Forget();
    return {};
}

Host::Task<> PlayFogAsync(const ICommandProcessorFog& command, const Token& token) {
    const auto& scenes = VelinManager::Scenes();
    if (IsSkipping()) {
        scenes->EnterThinFogInstant(Host::FogMode::Linear, command.FogTargetDistance(), command.FogTargetColor());
        return {};
    }
    const auto fade = scenes->EnterThinFogObservable(Host::Ease::Linear, command.FogDuration(), Host::FogMode::Linear,
                                                     command.FogTargetDistance(), command.FogTargetColor(), true);
    // Captures the fade and not `command`, because a step that is not waited for can outlive the
    // command.
    return Step([fade](Token skip) { return fade.EndAsync(std::move(skip)); }, command.FogIsWaitUntilFogEnd(), token);
}

Host::Task<> EndFogAsync(const ICommandProcessorFog& command, const Token& token) {
    if (IsSkipping()) {
        VelinManager::Scenes()->ExitThinFogInstant();
        return {};
    }
    const auto fade = VelinManager::Scenes()->ExitThinFogObservable(Host::Ease::Linear, command.FogDuration(), true);
    return Step([fade](Token skip) { return fade.EndAsync(std::move(skip)); }, command.FogIsWaitUntilFogEnd(), token);
}

/// `change` is the dither's `PlayAsync` or `EndAsync`.
Host::Task<> DitherAsync(const ICommandProcessorFog& command, auto change, const Token& token) {
    // The end asks this too: an end command without FogIsDither does not bring back the characters
    // that a start has faded out.
    if (!command.FogIsDither()) {
        return {};
    }
    if (IsSkipping()) {
        // Passes false for waiting, whatever the command says, and an empty token, so a
        // cancellation of the sequence does not reach this call.
        std::invoke(change, Dither(), false, Token()).Forget();
        return {};
    }
    const bool isWait = command.FogIsWaitDither();
    // Copies `change` and `isWait`, so this step does not need the command later either.
    return Step([=](Token skip) { return std::invoke(change, Dither(), isWait, std::move(skip)); }, isWait, token);
}

}  // namespace

Host::Task<> ProcessStartAsync(const ICommandProcessorFog& command, Token token) {
    if (command.FogForce2DVoice()) {
        VelinManager::Sound()->SetMemoryMode(true);
    }
    // Awaited before PlayFogAsync is called, so a skip that begins during the characters' fade is
    // seen there and the fog is set at once.
    co_await DitherAsync(command, &CharaAllDitherController::PlayAsync, token);
    co_await PlayFogAsync(command, token);
}

Host::Task<> ProcessEndAsync(const ICommandProcessorFog& command, Token token) {
    // Does not ask FogForce2DVoice, so voices regain their position even if the end command leaves
    // that unset. It happens before the fog opens.
    VelinManager::Sound()->SetMemoryMode(false);
    co_await EndFogAsync(command, token);
    co_await DitherAsync(command, &CharaAllDitherController::EndAsync, token);
}

}  // namespace Fennic::Velin::CommandProcessorFog
