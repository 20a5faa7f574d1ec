/*
 * Formats text rows as single lines, with the richer row types adding their own fields to the
 * index and main text.
 */
#include "engine/text/tables/ParamText.h"

#include "host/base/Text.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::string BaseParamText::ToString() const {
    return fmt::format("[{}] {}", m_index, m_text);
}

std::string BaseParamTextDescriptions::ToString() const {
    return fmt::format("Index[{}] {} ({})", Index(), Text(), m_textSub);
}

std::string ParamTextDetailed::ToString() const {
    return fmt::format("{} '{}'", BaseParamTextDescriptions::ToString(), m_textMisc);
}

std::string ParamTextScenario::ToString() const {
    // D8 pads the index to eight digits, so 110101 appears as 00110101.
    return Host::Format("{0:D8}: {1} (CharaId:{2})", Index(), Text(), m_targetCharacter);
}

}  // namespace Fennic::Velin
