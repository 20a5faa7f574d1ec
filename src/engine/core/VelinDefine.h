// The words of the scenario engine: enumerations and constants that all of it shares.
#pragma once

#include "host/objects/types/Enum.h"

#include <string_view>

namespace Fennic::Velin {

HOST_ENUM(Language, Japanese, English, Chinese_Simplified, Chinese_Traditional, Korean, German, French, Spanish,
          Russian, MAX)

/// Which languages have files of their own, named with the language's suffix.
HOST_ENUM(LanguageSuffixType, Nothing, ScoreShortAll, ScoreShortExceptJapanese, ScoreShortExceptEnglish)

/// What lies over the story: the highest layer that somebody has reserved is shown.
HOST_ENUM(SystemSceneLayerType, InGame, InMenu, InDezuzad, MAX)

/// Where a row of a table came from. Only authors care.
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

/// How long a sequence reader prepares things in one frame before it leaves the rest to the next.
inline constexpr int AsyncBusyThresholdMillseconds = 6;

/// The tag of objects that exist only for previews.
inline constexpr std::string_view TagPreviewOnly = "OnlyPreview";

/// The layer of the ground and the walls.
inline constexpr std::string_view LayerEnvironment = "Environment";

/// "_jp", "_en" and so on. Languages without files of their own take the English ones.
std::string_view GetLanguageSuffixScoreShort(Language language);

/// The same, or nothing where `suffixType` says so.
std::string_view GetLanguageSuffix(Language language, LanguageSuffixType suffixType);

}  // namespace VelinDefine

}  // namespace Fennic::Velin
