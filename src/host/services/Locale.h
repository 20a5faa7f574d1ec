// A language and region in which the game has texts, known by its culture code. Content writes the code alone:
//
//     "m_locale": "zh-TW"
#pragma once

#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Host {

struct Locale {
    HOST_TYPE(Locale, void, HOST_FIELD(code))

    bool IsEmpty() const { return code.empty(); }
    friend bool operator==(const Locale&, const Locale&) = default;

    std::string code;  // "ja", "zh-TW"; empty for none
};

/// Can choose the locale with which the game starts. The project lists its selectors, which are asked in that order.
class LocaleSelector {
    HOST_TYPE(LocaleSelector, void)

public:
    virtual ~LocaleSelector() = default;

    /// Returns the locale to start with. An empty one leaves the choice to the next selector, and after the last one to
    /// the device's language.
    virtual Locale StartLocale(const std::vector<Locale>& available) = 0;

    /// Called once the texts of the chosen locale are loaded.
    virtual void AfterStart() {}
};

}  // namespace Host
