// Which characters of a text its font does not have.
#pragma once

#include "host/objects/Ref.h"

#include <string>

namespace Host {
class TextVisual;
}

namespace Fennic::Module::TextRendering::Extension::TextComponentExtensions {

/// Is this what is drawn in place of a missing character?
bool ValidateAsMissing(char32_t character);

/// How many are missing. `missingCharacterSet` gets them in order, each as often as it stands in the text.
int GetMissingCharacterCount(const Host::Ref<Host::TextVisual>& text, std::string& missingCharacterSet);
int GetMissingCharacterCount(const Host::Ref<Host::TextVisual>& text);

}  // namespace Fennic::Module::TextRendering::Extension::TextComponentExtensions
