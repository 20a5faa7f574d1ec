// Which game to start.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Velin {

struct ParamStartGame {
    HOST_TYPE(ParamStartGame, void, HOST_FIELD(Type), HOST_FIELD(Index))

public:
    /// The hub starts `NewGame` to `LoadSequence`. The others are choices in menus that lead elsewhere.
    HOST_INNER_ENUM(GameLoadType, Title, ExclusiveScene, NewGame, Continue, LoadFile, LoadSequence, LoadDebug,
                    LoadDezuzadLerp)

    /// "ParamStartGame[LoadFile.3]"
    std::string ToString() const;

    GameLoadType Type = GameLoadType::Title;
    int Index = 0;  // the slot of `LoadFile`, the sequence of `LoadSequence`
};

}  // namespace Fennic::Velin
