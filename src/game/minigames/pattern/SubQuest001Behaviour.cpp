/*
 * Runs a round as a chain of background steps: the first talk starts a game, OnFrame updates it,
 * and once it is finished OnFrame starts the closing talk. The steps share m_round, whose token
 * stops them, m_gameInstance, and m_isPlaying, which stays true from the first talk to the end of
 * the last step. A supervised step that fails leads to Abandon, which cancels the round, drops the
 * game and ends the talk.
 */
#include "game/minigames/pattern/SubQuest001Behaviour.h"

#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/minigames/pattern/SubQuest001Game.h"
#include "game/minigames/pattern/views/SubQuest001BackPanel.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/minigames/steps/PlayIfSetAsync.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/base/Random.h"
#include "host/frame/Waits.h"

#include <fmt/format.h>

namespace Fennic::Solvane::SubQuest {
namespace {

using State = BaseSubQuestGame::State;
using Velin::VelinManager;

/// The one NPC who releases his archive condition without vanishing. He does so before his closing talk.
constexpr int ArchiveNPC = 500;

}  // namespace

// ---- Looks ----

void SubQuest001Behaviour::OnStarted() {
    InvisibleAll();
    if (FormChange) {
        FormChange->RequestMaterialChange(NPC::MaterialType::Bug);
        FormChange->RequestFormChangeType(NPC::NPCFormChange::FormChangeType::ForceHuman);
    }
    // False for an NPC with IsInfinity even after a win, so he keeps the Bug material set above.
    if (CheckCleared()) {
        SetClearedMaterial();
        CatchUp();
        if (IsVanish) {
            Processor->Self()->SetActive(false);
        }
    }
}

void SubQuest001Behaviour::HideButtons() {
    for (const auto& button : Buttons) {
        if (button) {
            button->ChangeInteractableState(InteractableState::Invisible);
        }
    }
}

void SubQuest001Behaviour::InvisibleAll() {
    HideButtons();
    if (GuideParticle) {
        GuideParticle->SetActive(false);
    }
    if (m_backPanel) {
        m_backPanel->Self()->SetActive(false);
    }
}

void SubQuest001Behaviour::SetClearedMaterial() {
    FormChange->RequestMaterialChange(NPC::MaterialType::Normal);
    Processor->ChangeTalkPanelSkin(NPC::TalkPanelRequest::Mob);
}

Host::Task<> SubQuest001Behaviour::VanishFish(Token token) {
    return FormChange->RequestStyleChangeToEscape(std::move(token));
}

Host::Ref<Host::Transform> SubQuest001Behaviour::ParentTransform() const {
    return m_parentTransform ? m_parentTransform->Place() : Place();
}

// ---- Before the game ----

Host::Task<> SubQuest001Behaviour::PlayPreTalk(Token token) {
    if (m_isPlaying) {
        co_return;
    }
    // This talk is no round: m_isPlaying stays false, and the manager is not told of a game.
    if (CheckCleared()) {
        co_await m_onGameCleared->PlayAsync(token);
        Processor->RequestEndTalk();
        co_return;
    }
    // Set before the first wait, so that a second PreTalk during the talk returns at the check
    // above.
    SetPlaying(true);
    co_await m_preTalk->PlayAsync(token);
    co_await PlayRurVoiceSequence(PreTalkData_Rur, token);
    StartSubQuestGame(SubQuest001Data);
}

Host::Task<> SubQuest001Behaviour::StartSubQuestRoutine(Settings data, Token token) {
    co_await Host::NextFrame(token);
    // Throws before a game is created. Under Supervise, the message is logged and the round is
    // abandoned.
    RequirePlayable(data);
    DropGame();
    m_backPanel->Self()->SetActive(true);
    const auto game = std::static_pointer_cast<SubQuest001Game>(data->CreateGame());
    // Stored before StartGame, so that Abandon can still stop the game if StartGame throws.
    m_gameInstance = game;
    // CreateGame has already run OnInitializeGame, so that hook cannot use the holder yet.
    game->SetButtonHolder(this);
    game->StartGame();
}

void SubQuest001Behaviour::RequirePlayable(const Settings& data) const {
    // Counts the buttons before the first empty entry. With nine entries of which index 4 is
    // empty, FindFault gets 4, not 8; without a gap it gets 9.
    const auto firstGap = std::ranges::find_if(Buttons, [](const auto& button) { return !button; });
    const std::optional<std::string> fault =
        data ? data->FindFault(static_cast<int>(firstGap - Buttons.begin())) : "No row has given him settings.";
    if (fault) {
        throw Host::ArgumentException(fmt::format("The NPC with ID {} cannot play. {}", SubQuestNPCID, *fault));
    }
}

// ---- During it ----

void SubQuest001Behaviour::OnFrame() {
    // This copy keeps the game alive when DropGame empties the member, so its result can still be
    // read below.
    const std::shared_ptr<SubQuest001Game> game = m_gameInstance;
    if (GameState() == State::Running) {
        game->UpdateGame();
    } else if (GameState() == State::Finished) {
        // Without this the state would stay Finished, and every frame would start another closing
        // talk.
        DropGame();
        Supervise(PlayEndTalk(game->Result(), RoundToken()), RoundToken());
    }
}

State SubQuest001Behaviour::GameState() const {
    return m_gameInstance ? m_gameInstance->CurrentState() : State::None;
}

BaseSubQuestGame::ResultType SubQuest001Behaviour::GameResult() const {
    return m_gameInstance ? m_gameInstance->Result() : ResultType::None;
}

void SubQuest001Behaviour::PushAnswer(const Host::Ref<SubQuest001Button>& button) {
    if (m_gameInstance) {
        m_gameInstance->PushAnswer(button);
    }
}

void SubQuest001Behaviour::DecideAnswer() {
    if (m_gameInstance) {
        m_gameInstance->DecideAnswer();
    }
}

Host::Task<> SubQuest001Behaviour::PlayRurVoiceSequence(int index, Token token) {
    if (RurVoiceSequence) {
        // Must be set before the sequence plays, because the sequence selects its reaction by this
        // variable.
        VelinManager::States()->LocalState().SetVariable(RurVoiceVariable, index);
        co_await StateSequence::PlayIfSetAsync(RurVoiceSequence, token);
    }
}

Host::Task<> SubQuest001Behaviour::PlayRurVoiceSequence(std::span<const int> indices, Token token) {
    if (indices.empty()) {
        return {};
    }
    // This is no coroutine: the index is read from the span at once, so the task does not depend
    // on the caller's list later.
    return PlayRurVoiceSequence(indices[Host::Random::Int(0, std::ssize(indices))], std::move(token));
}

// ---- After it ----

Host::Task<> SubQuest001Behaviour::PlayEndTalk(ResultType resultType, Token token) {
    InvisibleAll();
    if (resultType == ResultType::Success) {
        // Comes before the first wait, so the win stays recorded if a later step fails or is
        // cancelled.
        RecordWin();
        if (SubQuestNPCID == ArchiveNPC) {
            co_await ReleaseArchiveAsync(token);
        }
        co_await m_onGameSuccess->PlayAsync(token);
        co_await PlayRurVoiceSequence(ClearedTalkData_Rur, token);
    } else if (resultType == ResultType::Failed) {
        co_await m_onGameFailed->PlayAsync(token);
        co_await PlayRurVoiceSequence(GameOverAfterTalkData_Rur, token);
    }

    const bool vanishes = IsVanish && resultType == ResultType::Success;
    if (vanishes) {
        co_await ReleaseArchiveAsync(token);
    }
    Processor->RequestEndTalk();
    if (vanishes && !SkipFish) {
        co_await VanishFish(token);
    }
    // Must come before the NPC is switched off. This object is his child, and OnDisabled would
    // abandon the round while m_isPlaying is true.
    SetPlaying(false);
    if (vanishes) {
        Processor->Self()->SetActive(false);
    }
}

void SubQuest001Behaviour::RecordWin() {
    IsCleared = true;
    // Marked before CountWins reads the total, so that this win can be part of it.
    VelinManager::States()->SetGlobalClearedSubQuestIndices(SubQuestNPCID, true);
    CountWins();
    if (!IsInfinity) {
        SetClearedMaterial();
    }
}

void SubQuest001Behaviour::CatchUp() {
    CountWins();
    if (IsVanish || SubQuestNPCID == ArchiveNPC) {
        // Uses Lifetime instead of the round's token, since no round is under way and the release
        // should end only with this object.
        ReleaseArchiveAsync(Lifetime()).Forget();
    }
}

void SubQuest001Behaviour::CountWins() const {
    const auto states = VelinManager::States();
    // Writes the global total instead of adding one, so repeated calls at start and after wins do
    // not count a win twice.
    states->SetFileVariable(Velin::StateFileDefine::INDEX_SUBQUEST_CLEAR_COUNT, states->GetGlobalCleardSubQuestCount());
}

Host::Task<> SubQuest001Behaviour::ReleaseArchiveAsync(Token token) {
    if (m_archiveID == 0) {
        co_return;
    }
    if (const auto archive = Archive::Domain::Service::BaseArchiveDtoManager::Instance()) {
        co_await archive->UpdateReleaseConditionStateAsync(m_archiveID, true, token);
    } else {
        // Only a warning, so the closing talk and the rest of the round still follow.
        Host::Log::Warning(fmt::format("There is no archive, so condition {} is not released.", m_archiveID), this);
    }
}

// ---- Ways out ----

void SubQuest001Behaviour::OnDisabled() {
    if (m_isPlaying) {
        Abandon();
    }
}

void SubQuest001Behaviour::OnDestroyed() {
    DropGame();
    SetPlaying(false);
}

SubQuest001Behaviour::Token SubQuest001Behaviour::RoundToken() const {
    return Host::CancellationSource::Linked(Lifetime(), m_round.Token()).Token();
}

Host::Task<> SubQuest001Behaviour::SuperviseAsync(Host::Task<> step, Token token) {
    try {
        co_await std::move(step);
        co_return;
    } catch (const Host::CancelledException&) {  // a talk that was stopped is no fault, but nothing would follow it
    } catch (...) {
        if (!token.IsCancelled()) {
            Host::Log::Exception(std::current_exception(), this);
        }
    }
    // If the token has fired, the round was already given up or the object destroyed. Abandoning
    // again could hit a round that has begun since.
    if (!token.IsCancelled()) {
        Abandon();
    }
}

/// Ends a round that cannot go on, so that the player is free again.
void SubQuest001Behaviour::Abandon() {
    // The new source is in place before the old one is cancelled, so the next round gets a token
    // that has not fired.
    std::exchange(m_round, {}).Cancel();
    DropGame();
    SetPlaying(false);
    if (Processor) {
        Processor->RequestEndTalk();
    }
    InvisibleAll();
}

void SubQuest001Behaviour::DropGame() {
    // The member is emptied before Stop, so answers that arrive during Stop are ignored, and a
    // second call does nothing.
    if (const auto game = std::exchange(m_gameInstance, nullptr)) {
        game->Stop();
    }
}

void SubQuest001Behaviour::SetPlaying(bool isPlaying) {
    // Only a change is reported. Otherwise the destruction of an idle NPC would tell the manager
    // that no game is played while another NPC's round is running. The exchange comes first, so
    // m_isPlaying is updated even without a manager.
    if (std::exchange(m_isPlaying, isPlaying) != isPlaying && SubQuestManager::HasInstance()) {
        SubQuestManager::Instance()->SetSubQuestPlaying(isPlaying);
    }
}

}  // namespace Fennic::Solvane::SubQuest
