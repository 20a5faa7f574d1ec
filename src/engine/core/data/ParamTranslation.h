// A short text in several languages, such as a character's name.
#pragma once

#include "engine/core/VelinDefine.h"
#include "host/objects/types/Type.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Fennic::Velin {

class ParamTranslation {
    HOST_TYPE(ParamTranslation, void, HOST_FIELD(_translations))

public:
    ParamTranslation() = default;
    explicit ParamTranslation(std::vector<std::string> translations) : _translations(std::move(translations)) {}

    /// The texts, indexed by the number of their `Language`.
    const std::vector<std::string>& Translations() const { return _translations; }

    /// Returns the text in `language`, or nothing if the list is too short to have one.
    std::optional<std::string> GetText(Language language) const;
    void SetText(Language language, std::string text);

private:
    std::vector<std::string> _translations;
};

}  // namespace Fennic::Velin
