// Motion clips as authors write them:
//
//     { "$type": "MotionClip", "loop": false,
//       "tracks": [
//         { "of": "Leaf", "turn": [[0, [0,0,0]], [1.5, [0,95,0]]], "curve": "smooth" },
//         { "of": "Bolt", "move": [[0, [0,0,0]], [0.3, [0.1,0,0]]] },                   or "scale"
//         { "of": "Face", "shape": "MouthOpen", "keys": [[0,0], [0.2,80], [0.4,0]] },
//         { "of": "", "field": "MemoryDiveEffect.m_sepiaRate", "keys": [[0,0], [0.5,1]] },
//         { "of": "Glow", "active": [[0,false], [0.5,true]] } ],
//       "events": [ { "at": 1.5, "call": "SePlay", "with": "SE_door" } ] }
#pragma once

#include "host/animation/clips/MotionClip.h"

#include <nlohmann/json_fwd.hpp>

namespace Host {

/// Reads a motion clip. Throws if the JSON does not describe one.
MotionClip::Content ReadClip(const nlohmann::json& json);

}  // namespace Host
