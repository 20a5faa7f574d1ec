/*
 * Sets state and result around the hooks of a derived game, so that the hooks need not do so
 * themselves.
 */
#include "game/minigames/pattern/BaseSubQuestGame.h"

namespace Fennic::Solvane::SubQuest {

void BaseSubQuestGame::InitializeGame() {
    m_currentState = State::None;
    m_result = ResultType::None;
    OnInitializeGame();
}

void BaseSubQuestGame::StartGame() {
    m_currentState = State::Running;
    m_result = ResultType::None;
    OnStartGame();
}

void BaseSubQuestGame::FinishGame(ResultType type) {
    m_result = type;
    // The hook can already read the result, while the state turns to Finished only after the hook
    // returns.
    OnFinishGame();
    m_currentState = State::Finished;
}

std::shared_ptr<BaseSubQuestGame> BaseSubQuestData::CreateGame() const {
    const std::shared_ptr<BaseSubQuestGame> game = CreateGameInstance();
    // Must precede InitializeGame, whose hook may read m_data.
    game->SetData(shared_from_this());
    game->InitializeGame();
    return game;
}

}  // namespace Fennic::Solvane::SubQuest
