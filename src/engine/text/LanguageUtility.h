// Maps the language codes of devices and locales to the languages of the story.
#pragma once

#include "engine/core/VelinDefine.h"

#include <string_view>

namespace Fennic::Velin::LanguageUtility {

/// Returns the language of the device.
Language GetDeviceLanguage();

/// Returns the language for a code such as "ja", "zh-CN" or "pt-BR": traditional Chinese for Chinese without a region,
/// and English for languages that the story does not have.
Language GetDeviceLanguage(std::string_view systemLanguage);

/// Returns the language of one of the game's seven locales. English for any other code.
Language GetLanguage(std::string_view localeCode);

}  // namespace Fennic::Velin::LanguageUtility
