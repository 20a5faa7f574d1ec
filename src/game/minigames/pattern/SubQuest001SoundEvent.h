// The events to which content attaches the sounds of the pattern game, or anything else that shall happen with them:
//
//     { "$type": "SubQuest001SoundEvent", "Game": { "OnSuccess": [ { "to": "#chime", "call": "PlaySound" } ] } }
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::SubQuest {

class SubQuest001SoundEvent final : public Host::Component {
    HOST_TYPE(SubQuest001SoundEvent, Host::Component, HOST_FIELD(Cutin), HOST_FIELD(Panel), HOST_FIELD(Game))

public:
    using Hook = Host::AuthoredEvent<>;

    /// The start and the end of each banner.
    struct CutInEvents {
        HOST_TYPE(CutInEvents, void, HOST_FIELD(OnCutIn_GameStart), HOST_FIELD(OnCutInEnd_GameStart),
                  HOST_FIELD(OnCutIn_GameClear), HOST_FIELD(OnCutInEnd_GameClear), HOST_FIELD(OnCutIn_Perfect),
                  HOST_FIELD(OnCutInEnd_Perfect), HOST_FIELD(OnCutIn_GameOver), HOST_FIELD(OnCutInEnd_GameOver),
                  HOST_FIELD(OnCutIn_Memory_Start), HOST_FIELD(OnCutInEnd_Memory_Start), HOST_FIELD(OnCutIn_TimeUp),
                  HOST_FIELD(OnCutInEnd_TimeUp), HOST_FIELD(OnCutIn_Miss), HOST_FIELD(OnCutInEnd_Miss),
                  HOST_FIELD(OnCutIn_Play_Start), HOST_FIELD(OnCutInEnd_Play_Start), HOST_FIELD(OnCutIn_Play_Clear),
                  HOST_FIELD(OnCutInEnd_Play_Clear))

        Hook OnCutIn_GameStart;
        Hook OnCutInEnd_GameStart;
        Hook OnCutIn_GameClear;
        Hook OnCutInEnd_GameClear;
        Hook OnCutIn_Perfect;
        Hook OnCutInEnd_Perfect;
        Hook OnCutIn_GameOver;
        Hook OnCutInEnd_GameOver;
        Hook OnCutIn_Memory_Start;
        Hook OnCutInEnd_Memory_Start;
        Hook OnCutIn_TimeUp;
        Hook OnCutInEnd_TimeUp;
        Hook OnCutIn_Miss;
        Hook OnCutInEnd_Miss;
        Hook OnCutIn_Play_Start;
        Hook OnCutInEnd_Play_Start;
        Hook OnCutIn_Play_Clear;
        Hook OnCutInEnd_Play_Clear;
    };

    struct PanelEvents {
        HOST_TYPE(PanelEvents, void, HOST_FIELD(OnBackPanelOpen), HOST_FIELD(OnBackPanelSuccessClose),
                  HOST_FIELD(OnBackPanelFailedClose))

        Hook OnBackPanelOpen;
        Hook OnBackPanelSuccessClose;
        Hook OnBackPanelFailedClose;
    };

    struct GameEvents {
        HOST_TYPE(GameEvents, void, HOST_FIELD(OnGameStart_Pre), HOST_FIELD(OnGameStart), HOST_FIELD(OnGameEnd_Success),
                  HOST_FIELD(OnGameEnd_Failed), HOST_FIELD(OnGameEnd_Perfect), HOST_FIELD(OnSuccess),
                  HOST_FIELD(OnSuccessTwice), HOST_FIELD(OnFailed), HOST_FIELD(OnFailedTwice), HOST_FIELD(OnLifeLost),
                  HOST_FIELD(OnCleanup), HOST_FIELD(OnCleanupAfter))

        Hook OnGameStart_Pre;    // before everything else
        Hook OnGameStart;        // 0.2 seconds later, with the start banner
        Hook OnGameEnd_Success;  // the game is won, and a life was lost
        Hook OnGameEnd_Failed;
        Hook OnGameEnd_Perfect;  // the game is won with all lives
        Hook OnSuccess;          // a pattern is solved, as the first answer or after a miss
        Hook OnSuccessTwice;     // a pattern is solved right after another
        Hook OnFailed;           // a miss; invoked twice unless it follows another miss
        Hook OnFailedTwice;      // a miss right after another, before `OnFailed`
        Hook OnLifeLost;
        Hook OnCleanup;       // a frame before a won or lost game finishes
        Hook OnCleanupAfter;  // as it finishes
    };

    CutInEvents Cutin;
    PanelEvents Panel;
    GameEvents Game;
};

}  // namespace Fennic::Solvane::SubQuest
