// Stores the locale with which the host has started in a global variable of the story, and selects it again when the
// host chooses a locale while the engine runs. During the boot the engine does not run yet, so the device decides.
//
//     "localisation": { "selectors": [ { "$type": "VelinLocaleSelector" } ] }         // in project.json
#pragma once

#include "host/frame/Subscription.h"
#include "host/services/Locale.h"

namespace Fennic::Solvane::Localization {

class VelinLocaleSelector final : public Host::LocaleSelector {
    HOST_TYPE(VelinLocaleSelector, Host::LocaleSelector, HOST_FIELD(m_saveDataIndex))

public:
    /// The values of the variable. Saves contain these numbers, which differ from those of `Language`. German and
    /// Russian are stored as `Unknown`.
    enum class LocaleIndex {
        Unknown,
        Japanese,
        English,
        ChineseTraditional,
        ChineseSimplified,
        Korean,
        French,
        Spanish
    };

    /// Throws `ArgumentOutOfRangeException` when the variable holds no `LocaleIndex`.
    Host::Locale StartLocale(const std::vector<Host::Locale>& available) override;

    /// Writes the variable and saves the global record, as soon as the engine is ready.
    void AfterStart() override;

private:
    void StoreSelectedLocale() const;

    int m_saveDataIndex = 999;  // index of the global variable
    Host::Subscription m_waitingForEngine;
};

}  // namespace Fennic::Solvane::Localization
