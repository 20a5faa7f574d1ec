// The font of a text: sans-serif or serif, and the regional forms of its Chinese characters, which differ between
// Japan, China, Taiwan and Korea. A text without a font is sans-serif, with the forms of the selected language.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Enum.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Host {

HOST_ENUM(FontStyle, Sans, Serif)

class Font : public Object {
    HOST_TYPE(Font, Object, HOST_FIELD(m_style), HOST_FIELD(m_locale))

public:
    FontStyle Style() const { return m_style; }

    /// The culture code ("zh-TW") whose forms Chinese characters take. Empty for those of the selected language.
    const std::string& LocaleCode() const { return m_locale; }

private:
    FontStyle m_style = FontStyle::Sans;
    std::string m_locale;
};

}  // namespace Host
