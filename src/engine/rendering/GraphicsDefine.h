// The names of the material properties and keywords for fades and outlines, and their usual values:
//
//     material->SetKeyword(GraphicsDefine::KEYWORD_ENABLE_DITHER_ALPHA, true);
//     material->SetFloat(GraphicsDefine::PARAM_DITHER_ALPHA, 0.5f);
#pragma once

#include "foundation/data/ColorDefine.h"

#include <string_view>

namespace Fennic::GraphicsDefine {

inline constexpr std::string_view MAIN_TEXTURE = "_MainTex";
inline constexpr std::string_view MAIN_COLOR = "_Color";
inline constexpr std::string_view TINT_COLOR = "_TintColor";
inline constexpr std::string_view PARAM_ALPHA = "_Alpha";
inline constexpr std::string_view PARAM_ALPHA2 = "_DitherAlpha";
inline constexpr std::string_view PARAM_DISSOLVE = "_Dissolve";
inline constexpr std::string_view PARAM_DITHER_ALPHA = "_DitherAlpha";
inline constexpr std::string_view PARAM_DITHER_SPACE = "_DitherSpace";
inline constexpr std::string_view PARAM_OUTLINE_COLOR = "_OutlineColor";
inline constexpr std::string_view PARAM_OUTLINE_THRESHOLD = "_Outline";

/// With this keyword a material fades by leaving out pixels instead of blending.
inline constexpr std::string_view KEYWORD_ENABLE_DITHER_ALPHA = "_ENABLE_DITHER_ALPHA";

inline constexpr float MAX_DITHER_ALPHA = 1;  // fully visible
inline constexpr float MIN_DITHER_ALPHA = 0;  // invisible
inline constexpr float DEFAULT_OUTLINE_WIDTH = 0.1f;
inline constexpr Host::Color DEFAULT_OUTLINE_COLOR = ColorDefine::Black;

}  // namespace Fennic::GraphicsDefine
