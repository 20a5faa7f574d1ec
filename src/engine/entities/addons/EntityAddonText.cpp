/*
 * Forwards each request to the text at the given place in the list, which does the actual lookup
 * and display.
 */
#include "engine/entities/addons/EntityAddonText.h"

#include "engine/text/tables/VelinTextLocalizers.h"
#include "foundation/core/GenericListExtention.h"

namespace Fennic::Velin {

void EntityAddonText::SetTextByIndex(int componentIndex, int textIndex) {
    GenericListExtention::At(m_textComponents, componentIndex)->SetTextByIndex(textIndex);
}

void EntityAddonText::SetTextByData(int componentIndex, const BaseParamText* data) {
    GenericListExtention::At(m_textComponents, componentIndex)->SetTextByData(data);
}

void EntityAddonText::ResetTexts() {
    for (const auto& text : m_textComponents) {
        // An empty entry is skipped, so the texts after it are still reset.
        if (text) {
            text->ResetText();
        }
    }
}

}  // namespace Fennic::Velin
