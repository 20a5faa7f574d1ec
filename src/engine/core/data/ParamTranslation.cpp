/*
 * Reads and writes texts by the number of their language.
 */
#include "engine/core/data/ParamTranslation.h"

#include <algorithm>

namespace Fennic::Velin {

std::optional<std::string> ParamTranslation::GetText(Language language) const {
    const auto place = static_cast<std::size_t>(language);
    return place < _translations.size() ? std::optional(_translations[place]) : std::nullopt;
}

void ParamTranslation::SetText(Language language, std::string text) {
    const auto place = static_cast<std::size_t>(language);
    // Only ever grows: with two texts, setting number 4 makes five, and `GetText` then returns
    // empty strings for 2 and 3.
    _translations.resize(std::max(_translations.size(), place + 1));
    _translations[place] = std::move(text);
}

}  // namespace Fennic::Velin
