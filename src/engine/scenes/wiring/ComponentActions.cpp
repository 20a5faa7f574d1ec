/*
 * Carries out actions that are chosen by a number: speaking lines, changing the scene or the
 * avatar, and ending the storyline. For the first three the number selects an authored row, and
 * one without a row does nothing. Their work runs as coroutines that InternalAction starts and
 * does not wait for, so it returns before they are done. Lines take turns by waiting for silence,
 * and the two kinds of change share one helper that hides them behind a fade.
 */
#include "engine/scenes/wiring/ComponentActions.h"

#include "engine/characters/AvatarController.h"
#include "engine/commands/sound/SoundController.h"
#include "engine/core/VelinException.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamFadeColor.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/StateProcessor.h"
#include "engine/state/StorylineController.h"
#include "engine/text/tables/VelinTextController.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/content/Scenes.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

using Token = Host::CancellationToken;

namespace {

/// Returns null for a value outside the list.
template <class Row>
const Row* RowOf(const std::vector<Row>& rows, int value) {
    // With three rows, the values 0 to 2 select one. The pointer leads into the vector and is good
    // only until that changes, so the coroutines take their row by value.
    return value >= 0 && value < std::ssize(rows) ? &rows[static_cast<std::size_t>(value)] : nullptr;
}

/// Actions outlive their component, but not the game.
Token UntilGameEnds(const Token& token) {
    return Host::CancellationSource::Linked(token, VelinManager::Events()->GameLifetime()).Token();
}

// ---- Speaking ----

// How long a line still stands after it was spoken, unless another one follows.
constexpr double SecondsToRead = 1;

Host::Task<> WaitForSilenceAsync(Token token) {
    return Host::WaitWhile([] { return VelinManager::Sound()->IsAnyVoicePlaying(); }, std::move(token));
}

using Text = std::shared_ptr<const ParamTextScenario>;

/// Returns the message's text once it can be spoken.
Host::Task<Text> WaitForTurnAsync(ParamActionTextMessage message, Token token) {
    // The message is a parameter by value and lives as long as the coroutine, so this reference
    // holds across the waits.
    const ScenarioTextKey& key = message.Key;
    co_await Host::Delay(message.DelaySecond, token);
    // Silence is awaited before the loading and again after it, because the loading can take
    // several frames in which someone else may begin to speak.
    co_await WaitForSilenceAsync(token);
    const Text text =
        co_await VelinManager::Texts()->Scenario().GetOrLoadTextAsync(key.IndexData, key.IndexParam, token);
    // Tested before the text is, so that a load cut short by cancellation counts as cancelled and
    // not as a missing text.
    token.ThrowIfCancelled();
    if (!text) {
        throw VelinException(fmt::format("The scenario text {} does not exist.", key.ToString()));
    }
    co_await WaitForSilenceAsync(token);  // of somebody who has begun in this very frame
    // The last wait: the line has to appear right after it, so that the next one in turn waits for this one.
    co_await VelinManager::TextMessage()->WaitForAsideAsync(token);
    co_return text;
}

Host::Task<> SpeakAsync(ParamActionTextMessage message, Text text, Host::Identity source, Token token) {
    const auto windows = VelinManager::TextMessage();
    const int speaker = text->TargetCharacter();
    windows->RequestTextByData({source, text, true});
    bool isReplaced = false;
    // Subscribed after this line's own request, which must not count as its replacement.
    const Host::Subscription next =
        windows->OnShowTextRequestedAsObservable().Subscribe([&isReplaced] { isReplaced = true; });
    // Runs on every way out, also on cancellation. After a replacement the window shows another
    // text, perhaps one with the same source, and clearing it would take that text away.
    const Host::Finally closed([&] {
        if (windows && !isReplaced) {
            windows->RequestClearTextWindow(source);
        }
    });
    VelinManager::Sound()->PlayVoice(message.Key, *text, speaker, message.Force2DVoice, message.IgnoreLipsync);
    // Gives the voice a frame to start, since the wait below would end at once if it were not
    // playing yet.
    co_await Host::NextFrame(token);
    co_await Host::WaitWhile([speaker] { return VelinManager::Sound()->IsVoicePlaying(speaker); }, token);
    // If the voice ends after 3 s, the line is closed at 4 s, or at 3.4 s if another text is
    // requested then. A request during the voice does not cut the voice short, but leaves no time
    // to read after it.
    const Host::Task<> reading = Host::Delay(SecondsToRead, token);
    co_await Host::WaitUntil([&] { return isReplaced || reading.IsDone(); }, token);
}

// ---- Changing things in the dark ----

using Fade = std::function<Host::Task<>(Host::Color, Token)>;

/// Fades to black, runs `change`, and fades back whether that succeeds or not.
Host::Task<> BehindFadeAsync(Fade fade, std::function<Host::Task<>()> change, Token token) {
    // C++ does not allow co_await inside a catch block. So the exception is kept, the fade back is
    // awaited after the block, and then the exception is thrown on.
    std::exception_ptr failure;
    try {
        co_await fade(ParamFadeColor::DefaultBlack.GetColor(), token);
        // A fade may also end quietly when it is cancelled, and then the change must not begin.
        token.ThrowIfCancelled();
        co_await change();
    } catch (...) {
        failure = std::current_exception();
    }
    if (VelinManager::HasInstance()) {
        // The empty token keeps a cancellation from leaving the screen black.
        co_await fade(ParamFadeColor::DefaultTransparent.GetColor(), {});
    }
    if (failure) {
        std::rethrow_exception(failure);
    }
}

/// While the player skips, the colour is there at once.
Host::Task<> FadeSequenceLayerAsync(Host::Color color, Token token) {
    if (VelinManager::Sequence()->IsAnySkip()) {
        VelinManager::Screen()->SetFadeColorSequenceNormal(color);
        return {};
    }
    const auto fade = [color](Token skip) {
        return VelinManager::Screen()->FadeScreenSequenceNormalAsync(color, ParamDuration::Default.GetDuration(), skip);
    };
    return CommandUtility::SkippableTaskAsync(fade, std::move(token));
}

// Takes no token, so a change of avatar that has begun is not cancelled by the caller.
Host::Task<> WearAsync(int avatarIndex) {
    co_await VelinManager::Objects()->Avatars()->ChangeAvatarAsync(avatarIndex);
}

}  // namespace

// ---- Lines ----

int ComponentActionTextMessage::AddMessageLine(ParamActionTextMessageLine line) {
    // Lines are only appended here, so an index returned earlier still selects the same line. It
    // is the value to pass to InternalAction.
    m_lines.push_back(std::move(line));
    return static_cast<int>(m_lines.size()) - 1;
}

void ComponentActionTextMessage::InternalAction(int value) {
    if (const auto* const line = RowOf(m_lines, value)) {
        ActionAsync(*line).Forget();
    }
}

Host::Task<> ComponentActionTextMessage::ActionAsync(ParamActionTextMessageLine line, Token token) {
    // Taken before the first wait, because the component may be gone after it. Nothing below uses
    // a member.
    const Host::Identity source(this);
    if (!VelinManager::IsExistAndInitialized()) {
        // Waits with the caller's token alone, because the game's lifetime can be asked for only
        // once the manager is there.
        co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(token);
    }
    token = UntilGameEnds(token);
    // The first message's own delay does not count as waiting, and neither does a pause.
    const auto& messages = line.MessageLine;
    const float delay = messages.empty() ? 0 : messages.front().DelaySecond;
    // The clock starts here. With a first delay of 2 s and a time-out of 5 s it runs for 7 s: if
    // others speak for 4 s, the line is ready at 6 s and is spoken; if they speak for 6 s, it is
    // ready at 8 s and is dropped.
    const Host::Task<> timeOut = Host::Delay(delay + line.TimeOut, token);
    co_await WaitForSilenceAsync(token);
    for (const ParamActionTextMessage& message : messages) {
        const Text text = co_await WaitForTurnAsync(message, token);
        // Only the first message can be too late, and then the whole line is dropped. Once it has
        // been spoken, the others follow however long they wait. A time-out of 0 means no limit.
        if (&message == &messages.front() && line.TimeOut != 0 && timeOut.IsDone()) {
            co_return;
        }
        co_await SpeakAsync(message, text, source, token);
    }
}

// ---- Another scene ----

void ComponentActionChangeScene::InternalAction(int value) {
    // Repeating the value whose transition is still under way does nothing, so a button pressed
    // twice starts one transition. A different value is let through.
    if (const auto* const row = RowOf(m_parameters, value); row && m_valueUnderWay != value) {
        FollowRowAsync(value, *row).Forget();
    }
}

Host::Task<> ComponentActionChangeScene::FollowRowAsync(int value, ParamSceneTransition row) {
    m_valueUnderWay = value;
    const Host::Finally ended([this] { m_valueUnderWay.reset(); });
    co_await SceneTransitionAsync(row.SceneName, row.SpawnIndex);
}

Host::Task<> ComponentActionChangeScene::SceneTransitionAsync(std::string sceneName, int spawnIndex, Token token) {
    // Tested before the fade and the save, so that a wrong name changes nothing on the screen or
    // in the autosave.
    if (!VelinManager::Scenes()->SceneExists(sceneName)) {
        throw Host::MissingSceneException("sceneName", fmt::format("There is no scene \"{}\".", sceneName));
    }
    // The end of the node stops all sequences, and takes the player elsewhere.
    token = Host::CancellationSource::Linked(UntilGameEnds(token), VelinManager::Sequence()->NextStop()).Token();
    const auto change = [&] { return SaveAndLoadAsync(sceneName, spawnIndex, token); };
    co_await (m_useAutoFade ? BehindFadeAsync(FadeSequenceLayerAsync, change, token) : change());
}

Host::Task<> ComponentActionChangeScene::SaveAndLoadAsync(std::string sceneName, int spawnIndex, Token token) {
    const auto saveAsync = [&] {
        // The save names the destination and not the scene the player is leaving, in either order
        // of saving and loading.
        return StateProcessor::AutoSaveWithLocation(sceneName, spawnIndex, {0, 0, 0}, {1, 0, 0, 0});
    };
    if (m_autoSaveBeforeTransition == AutoSaveType::SaveBeforeLoad) {
        co_await saveAsync();
        // A cancellation during the save keeps the player where he is, though the save may already
        // be written.
        token.ThrowIfCancelled();
    }
    const IParamSceneLocation place{.VelinSceneName = sceneName, .SpawnIndex = spawnIndex};
    co_await VelinManager::Scenes()->ChangeToLocationAsync(place, token);
    if (m_autoSaveBeforeTransition == AutoSaveType::SaveAfterLoad) {
        co_await saveAsync();
    }
}

// ---- Another avatar ----

void ComponentActionChangeAvatar::InternalAction(int value) {
    if (const auto* const row = RowOf(m_parameters, value)) {
        ChangeAvatarAsync(row->AvatarIndex).Forget();
    }
}

Host::Task<> ComponentActionChangeAvatar::ChangeAvatarAsync(int avatarIndex, Token token) {
    constexpr int FadePriority = 20;
    // Without the fade the token is not used, and the change starts at once.
    if (!m_useAutoFade) {
        co_return co_await WearAsync(avatarIndex);
    }
    const auto layer =
        VelinManager::Screen()->BlendContainerFadeNormal().CreateElement(FadePriority, ColorDefine::TransparentBlack);
    // Removes the layer after the fade back, and also when the change fails, so that no layer is
    // left over from each change.
    const Host::Finally disposed([&] { layer->Dispose(); });
    const auto fade = [layer](Host::Color color, Token stop) {
        return layer->TweenAsync(color, ParamDuration::Default.GetDuration(), {.token = std::move(stop)});
    };
    co_await BehindFadeAsync(fade, [avatarIndex] { return WearAsync(avatarIndex); }, UntilGameEnds(token));
}

// ---- The storyline ----

void ComponentActionEndStoryline::InternalAction(int value) {
    // Here the value is not the index of a row. It is passed on as it is, without a check of its
    // range.
    VelinManager::Storyline()->EndCurrentStoryline(value);
}

}  // namespace Fennic::Velin
