// The languages of the world as those of the story.
#pragma once

#include "engine/core/VelinDefine.h"

#include <string_view>

namespace Fennic::Velin::LanguageUtility {

/// That of the device, or of a code such as "ja", "zh-CN" or "pt-BR". English stands in for all that the story does not
/// know, traditional Chinese for Chinese without a region.
Language GetDeviceLanguage();
Language GetDeviceLanguage(std::string_view systemLanguage);

/// That of one of the game's seven locales. Any other code is English.
Language GetLanguage(std::string_view localeCode);

}  // namespace Fennic::Velin::LanguageUtility
