// A language and region that the game's texts exist in, known by its culture code. Content writes the code alone:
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

/// Takes part in choosing the locale with which the game starts. The project lists its selectors in order.
class LocaleSelector {
    HOST_TYPE(LocaleSelector, void)

public:
    virtual ~LocaleSelector() = default;

    /// None leaves the choice to the next selector, and after the last one to the device.
    virtual Locale StartLocale(const std::vector<Locale>& available) = 0;

    /// Once the texts of the chosen locale are there.
    virtual void AfterStart() {}
};

}  // namespace Host
