// A small game that an NPC offers beside the story, and the settings that create it. The owner of the game runs it:
//
//     m_game = data->CreateGame();
//     m_game->StartGame();
//     m_game->UpdateGame();                           // in each frame, while it is `Running`
//     Reward(m_game->Result());                       // once it is `Finished`
//
// Games and settings are held by `std::shared_ptr`. A game is played once.
#pragma once

#include "host/objects/types/Enum.h"

#include <memory>

namespace Fennic::Solvane::SubQuest {

class BaseSubQuestData;

class BaseSubQuestGame : public std::enable_shared_from_this<BaseSubQuestGame> {
public:
    HOST_INNER_ENUM(State, None, Running, Finished)
    HOST_INNER_ENUM(ResultType, None, Success, Failed)

    virtual ~BaseSubQuestGame() = default;

    State CurrentState() const { return m_currentState; }
    void SetCurrentState(State state) { m_currentState = state; }

    /// `None` until the game has finished.
    ResultType Result() const { return m_result; }
    void SetResult(ResultType result) { m_result = result; }

    void SetData(std::shared_ptr<const BaseSubQuestData> data) { m_data = std::move(data); }

    void InitializeGame();
    void StartGame();
    void UpdateGame() { OnUpdateGame(); }

    /// Ends the game. `Result()` is set before `CurrentState()` becomes `Finished`.
    void FinishGame(ResultType type);

protected:
    virtual void OnInitializeGame() {}
    virtual void OnStartGame() {}
    virtual void OnUpdateGame() {}
    virtual void OnFinishGame() {}

    std::shared_ptr<const BaseSubQuestData> m_data;

private:
    State m_currentState = State::None;
    ResultType m_result = ResultType::None;
};

class BaseSubQuestData : public std::enable_shared_from_this<BaseSubQuestData> {
public:
    virtual ~BaseSubQuestData() = default;

    /// Returns a new game with these settings. It is initialised, but not started.
    std::shared_ptr<BaseSubQuestGame> CreateGame() const;

protected:
    virtual std::shared_ptr<BaseSubQuestGame> CreateGameInstance() const = 0;
};

}  // namespace Fennic::Solvane::SubQuest
