// Components that keep a sign in the player's text language: a sprite, a system text, or a row of the window table.
//
//     { "$type": "TextVisual" }, { "$type": "VelinTextLocalizerWindowText", "m_defaultIndex": 110104 }
//
// They write once the engine is ready, and again after each change of the language. For the keys of the string tables
// there is `Host::TextBinder`.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/text/tables/SystemTextController.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Host {
class Sprite;
class SpriteVisual;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin {

class BaseParamText;

class BaseVelinTextLocalizer : public Host::Component {
    HOST_TYPE(BaseVelinTextLocalizer, Host::Component)

protected:
    /// Called at creation, perhaps before the engine is ready.
    virtual void OnAwake() {}

    /// The present language, and then each other one in the first frame after its change.
    virtual Host::Observable<Language> LanguageChangedObservable();

    virtual void OnLanguageChanged(Language lang) = 0;

    /// The language to follow: by default the text language of the player's options.
    virtual Language CurrentLanguage() const;

    void OnCreated() final;
};

/// Shows one sprite for each language. A language beyond the list leaves the sprite as it is.
class VelinTextLocalizerSprite final : public BaseVelinTextLocalizer {
    HOST_TYPE(VelinTextLocalizerSprite, BaseVelinTextLocalizer, HOST_FIELD(_renderer), HOST_FIELD(_sprites))

private:
    void OnLanguageChanged(Language lang) override;

    Host::Ref<Host::SpriteVisual> _renderer;
    std::vector<Host::Ref<Host::Sprite>> _sprites;  // in the order of `Language`: Japanese, English, ...
};

/// Shows a system text. One that the language lacks shows as a placeholder such as "TextYes[French]".
class VelinTextLocalizerSystemString final : public BaseVelinTextLocalizer {
    HOST_TYPE(VelinTextLocalizerSystemString, BaseVelinTextLocalizer, HOST_FIELD(_textComponent),
              HOST_FIELD(_textIndex))

private:
    void OnLanguageChanged(Language lang) override;

    Host::Ref<Host::TextVisual> _textComponent;
    EnumSystemText _textIndex{};
};

/// Shows a row of the window table: its text, and perhaps its description. A row that is missing changes nothing.
class VelinTextLocalizerWindowText final : public BaseVelinTextLocalizer {
    HOST_TYPE(VelinTextLocalizerWindowText, BaseVelinTextLocalizer, HOST_FIELD(m_textComponent),
              HOST_FIELD(m_textComponentDescription), HOST_FIELD(m_textComponentDetailed), HOST_FIELD(m_defaultIndex),
              HOST_OPERATION(ResetText), HOST_OPERATION(SetTextByIndex))

public:
    /// The authored row, or -1.
    int DefaultIndex() const { return m_defaultIndex; }
    void ResetText() { SetTextByIndex(m_defaultIndex); }
    void SetTextByIndex(int id);

    /// Shows a row of any table, which then stays through changes of the language. Null changes no text.
    void SetTextByData(const BaseParamText* row);

private:
    void OnAwake() override;
    Host::Observable<Language> LanguageChangedObservable() override;
    void OnLanguageChanged(Language /*lang*/) override { SetTextByIndex(m_currentWindowIndex); }

    void Show(const BaseParamText* row) const;

    Host::Ref<Host::TextVisual> m_textComponent;             // when unset, the one on the same object
    Host::Ref<Host::TextVisual> m_textComponentDescription;  // for `TextSub`; may be missing
    Host::Ref<Host::TextVisual> m_textComponentDetailed;     // for `TextMisc`; may be missing
    int m_defaultIndex = -1;
    int m_currentWindowIndex = -1;
};

}  // namespace Fennic::Velin
