/*
 * Looks up system texts by language and row index. Waking the singleton builds the dictionaries of
 * all assigned tables; a lookup then goes from the language entry to its table and on to the row,
 * and a gap at any of these steps yields an empty optional.
 */
#include "engine/text/tables/SystemTextController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/tables/VelinTextController.h"

namespace Fennic::Velin {

void SystemTextController::OnAwakeSingleton() {
    for (const Data& entry : m_textDataList) {
        if (entry.TextData) {
            entry.TextData->MakeDictionary();
        }
    }
}

Language SystemTextController::CurrentLanguage() const {
    return VelinManager::Texts()->CurrentLanguage();
}

std::optional<std::string> SystemTextController::FindText(int id) {
    const auto instance = Instance();
    // Callers may ask before the singleton exists; they then get no text.
    return instance ? instance->FindText(id, instance->CurrentLanguage()) : std::nullopt;
}

std::optional<std::string> SystemTextController::FindText(int id, Language language) const {
    const Data* const entry = FindData(language);
    const auto row = entry && entry->TextData ? entry->TextData->GetData(id) : nullptr;
    return row ? std::optional(row->Text()) : std::nullopt;
}

bool SystemTextController::TryFindText(int id, Language language, std::string& text) const {
    const auto found = FindText(id, language);
    // Overwrites the caller's string even on failure, so no earlier text remains in it.
    text = found.value_or("");
    return found.has_value();
}

const SystemTextController::Data* SystemTextController::FindData(Language language) const {
    const auto found = std::ranges::find(m_textDataList, language, &Data::Language);
    // Points into the list itself, so the result is valid only while the list is unchanged.
    return found == m_textDataList.end() ? nullptr : &*found;
}

}  // namespace Fennic::Velin
