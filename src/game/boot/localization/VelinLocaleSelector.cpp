/*
 * Translates between the host's locale and a number kept in a global variable of the story, the
 * number being the code's position in `Codes`. `StartLocale` reads it once the engine runs, and
 * `StoreSelectedLocale`, subscribed in `AfterStart`, writes it when the engine reports that it is
 * ready.
 */
#include "game/boot/localization/VelinLocaleSelector.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/services/Localisation.h"

namespace Fennic::Solvane::Localization {
namespace {

using Velin::VelinManager;

/// The culture code of each `LocaleIndex`.
constexpr std::array<std::string_view, 8> Codes{"", "ja", "en", "zh-TW", "zh-CN", "ko", "fr", "es"};

}  // namespace

Host::Locale VelinLocaleSelector::StartLocale(const std::vector<Host::Locale>& available) {
    if (!VelinManager::IsExistAndInitialized()) {
        return {};
    }
    const int index = VelinManager::States()->GetGlobalVariable(m_saveDataIndex);
    if (index < 0 || index >= std::ssize(Codes)) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    // A 3 looks for "zh-TW"; if the host does not offer that locale, the result is an empty one.
    const auto found = std::ranges::find(available, Codes[index], &Host::Locale::code);
    return found == available.end() ? Host::Locale() : *found;
}

void VelinLocaleSelector::AfterStart() {
    m_waitingForEngine = VelinManager::InitializeCompletedAsObservable().Subscribe([this] { StoreSelectedLocale(); });
}

void VelinLocaleSelector::StoreSelectedLocale() const {
    const Host::Locale& selected = Host::Localisation::Selected();
    if (selected.IsEmpty()) {
        return;
    }
    const auto code = std::ranges::find(Codes, selected.code);
    // The position must equal the `LocaleIndex` value: "ko" is at 5, which is `Korean`. A code
    // outside the array becomes `Unknown`, 0.
    const auto index = code == Codes.end() ? LocaleIndex::Unknown : static_cast<LocaleIndex>(code - Codes.begin());
    VelinManager::States()->SetGlobalVariable(m_saveDataIndex, std::to_underlying(index));
    VelinManager::States()->SaveGlobalAsync().Forget();
}

}  // namespace Fennic::Solvane::Localization
