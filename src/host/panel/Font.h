// The letters that texts are written with. Without one, a text is written in the sans-serif letters, and with the
// Chinese characters of the selected language: their forms differ between Japan, China, Taiwan and Korea.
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
    void SetStyle(FontStyle style) { m_style = style; }

    /// Whose forms the Chinese characters take, as a culture code ("zh-TW"); empty for those of the selected language.
    const std::string& LocaleCode() const { return m_locale; }
    void SetLocaleCode(std::string code) { m_locale = std::move(code); }

private:
    FontStyle m_style = FontStyle::Sans;
    std::string m_locale;
};

}  // namespace Host
