// Enumerations and constants that the whole scenario engine shares.
#pragma once

#include "host/objects/types/Enum.h"

#include <string_view>

namespace Fennic::Velin {

HOST_ENUM(Language, Japanese, English, Chinese_Simplified, Chinese_Traditional, Korean, German, French, Spanish,
          Russian, MAX)

/// Which languages have files of their own, named with the language's suffix.
HOST_ENUM(LanguageSuffixType, Nothing, ScoreShortAll, ScoreShortExceptJapanese, ScoreShortExceptEnglish)

/// The layers of what the player sees, from the story upwards. The highest layer that somebody has reserved is shown.
HOST_ENUM(SystemSceneLayerType, InGame, InMenu, InDezuzad, MAX)

/// Where a row of a table came from. Only authors need it.
HOST_ENUM(DataStatusType, FromEditor, FromExternal, FromExternalObsolete, MarkedAsDelete)

HOST_ENUM(StateParameterType, Switch, Variable)

HOST_ENUM(ComparisonType, Equal, NotEqual, Greater, GreaterOrEqual, Lesser, LesserOrEqual, IncludeDivisor)

HOST_ENUM(OperandType, Equal, Add, Subtract, Multiply, Divide, Modulo, Power, BitOr, BitAnd, BitXor, BitNot,
          BitShiftLeft, BitShiftRight)

HOST_ENUM(ObjectTextureType, Normal, Day, Evening, Night, Mono, Custom, Custom2, Custom3, Count)

HOST_ENUM(ObjectRenderMode, Dither, DitherOutline, Holo, Transition, DitherOutlineGlitch, HoloCrack, MonochromeHolo,
          ParticleFadeIn, ParticleFadeOut)

/// Whether a new chapter resets a switch or variable of the save file.
HOST_ENUM(StateSaveType, Normal, Permanent)

HOST_ENUM(ObjectAttachModeType, Unknown, Keep, Detach, Parentize, Constraint)

namespace VelinDefine {

inline constexpr int InvalidIndex = -1;

/// The time, in milliseconds, that a sequence reader may work in one frame before it continues in the next.
inline constexpr int AsyncBusyThresholdMillseconds = 6;

/// The tag of objects that exist only for previews.
inline constexpr std::string_view TagPreviewOnly = "OnlyPreview";

/// The layer of the ground and the walls.
inline constexpr std::string_view LayerEnvironment = "Environment";

/// Returns "_jp", "_en" and so on. Languages without files of their own get the English suffix.
std::string_view GetLanguageSuffixScoreShort(Language language);

/// Returns the same suffix, or an empty text if files of `suffixType` have none in this language.
std::string_view GetLanguageSuffix(Language language, LanguageSuffixType suffixType);

}  // namespace VelinDefine

}  // namespace Fennic::Velin
