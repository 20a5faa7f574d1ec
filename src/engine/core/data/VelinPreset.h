// Speeds and colours by name, as authors choose them.
#pragma once

#include "host/base/Color.h"
#include "host/objects/types/Enum.h"

namespace Fennic::Velin::VelinPreset {

HOST_ENUM(Duration, Custom, Instant, Fastest, Faster, Fast, PrettyFast, Normal, PrettySlow, Slow, Slower, Slowest)
HOST_ENUM(ColorFade, Custom, Transparent, Black, White)
HOST_ENUM(InterfaceType, Normal, Battle)

/// Returns a duration in seconds: `baseValue` at normal speed. Callers that offer `Custom` have to handle it
/// themselves.
float DurationToValue(Duration type, float baseValue);
Host::Color ColorFadeToValue(ColorFade type);

}  // namespace Fennic::Velin::VelinPreset
