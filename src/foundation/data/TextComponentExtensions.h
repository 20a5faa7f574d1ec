// Functions that find the characters of a text which its font does not have.
#pragma once

#include "host/objects/Ref.h"

#include <string>

namespace Host {
class TextVisual;
}

namespace Fennic::Module::TextRendering::Extension::TextComponentExtensions {

/// Whether this character is drawn in place of a missing one.
bool ValidateAsMissing(char32_t character);

/// Returns the number of missing characters. `missingCharacterSet` receives them in the order of the text, repetitions
/// included.
int GetMissingCharacterCount(const Host::Ref<Host::TextVisual>& text, std::string& missingCharacterSet);
int GetMissingCharacterCount(const Host::Ref<Host::TextVisual>& text);

}  // namespace Fennic::Module::TextRendering::Extension::TextComponentExtensions
