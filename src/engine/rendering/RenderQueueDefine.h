// The order in which the game draws its materials: lower queues first. Queues above 2500 are blended.
//
//     material->SetQueue(static_cast<int>(RenderQueueDefine::Queue::Chara));
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::RenderQueueDefine {

/// The distance between the starts of two categories.
inline constexpr int _CATEGORY_GAP = 100;

/// The distance from the start of a category to its main queue. It leaves room for other queues before and after.
inline constexpr int _INDEX_GAP = 50;

HOST_ENUM(Queue, None = 0, OpaqueStart = 2000, PlayerStart = OpaqueStart + _CATEGORY_GAP,
          Player = PlayerStart + _INDEX_GAP, CharaStart = PlayerStart + _CATEGORY_GAP, Chara = CharaStart + _INDEX_GAP,
          BackgroundStart = CharaStart + _CATEGORY_GAP, Background = BackgroundStart + _INDEX_GAP,
          Props = BackgroundStart - 1, CharaProps = Chara - 1, SkyboxStart = 2400, Skybox = 2410, AlphaTestStart = 2450,
          AlphaStart = 3000, AlphaBackgroundStart = AlphaStart + _CATEGORY_GAP,
          AlphaBackground = AlphaBackgroundStart + _INDEX_GAP)

}  // namespace Fennic::RenderQueueDefine
