// Components that show a sprite, a system text or a row of the window table in the player's text language:
//
//     { "$type": "TextVisual" }, { "$type": "VelinTextLocalizerWindowText", "m_defaultIndex": 110104 }
//
// They update once the engine is ready, and after each change of the language. For keys of the string tables use
// `Host::TextBinder`.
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
    /// Called on creation. The engine may not be ready yet.
    virtual void OnAwake() {}

    /// Publishes the current language, and then each new one in the first frame after a change.
    virtual Host::Observable<Language> LanguageChangedObservable();

    virtual void OnLanguageChanged(Language lang) = 0;

    /// Returns the language to show. By default the text language from the player's options.
    virtual Language CurrentLanguage() const;

    void OnCreated() final;
};

/// Shows the sprite for the language. If the list has none for it, the sprite does not change.
class VelinTextLocalizerSprite final : public BaseVelinTextLocalizer {
    HOST_TYPE(VelinTextLocalizerSprite, BaseVelinTextLocalizer, HOST_FIELD(_renderer), HOST_FIELD(_sprites))

private:
    void OnLanguageChanged(Language lang) override;

    Host::Ref<Host::SpriteVisual> _renderer;
    std::vector<Host::Ref<Host::Sprite>> _sprites;  // in the order of `Language`: Japanese, English, ...
};

/// Shows a system text. If the language does not have it, a placeholder such as "TextYes[French]" is shown.
class VelinTextLocalizerSystemString final : public BaseVelinTextLocalizer {
    HOST_TYPE(VelinTextLocalizerSystemString, BaseVelinTextLocalizer, HOST_FIELD(_textComponent),
              HOST_FIELD(_textIndex))

private:
    void OnLanguageChanged(Language lang) override;

    Host::Ref<Host::TextVisual> _textComponent;
    EnumSystemText _textIndex{};
};

/// Shows a row of the window table: its text, and optionally its description. A missing row changes nothing.
class VelinTextLocalizerWindowText final : public BaseVelinTextLocalizer {
    HOST_TYPE(VelinTextLocalizerWindowText, BaseVelinTextLocalizer, HOST_FIELD(m_textComponent),
              HOST_FIELD(m_textComponentDescription), HOST_FIELD(m_textComponentDetailed), HOST_FIELD(m_defaultIndex),
              HOST_OPERATION(ResetText), HOST_OPERATION(SetTextByIndex))

public:
    /// The index of the authored row; -1 for none.
    int DefaultIndex() const { return m_defaultIndex; }
    void ResetText() { SetTextByIndex(m_defaultIndex); }
    void SetTextByIndex(int id);

    /// Shows a row of any table. It does not change with the language. Null leaves the texts as they are.
    void SetTextByData(const BaseParamText* row);

private:
    void OnAwake() override;
    Host::Observable<Language> LanguageChangedObservable() override;
    void OnLanguageChanged(Language /*lang*/) override { SetTextByIndex(m_currentWindowIndex); }

    void Show(const BaseParamText* row) const;

    Host::Ref<Host::TextVisual> m_textComponent;             // if empty, the one on the same object
    Host::Ref<Host::TextVisual> m_textComponentDescription;  // for `TextSub`; may be missing
    Host::Ref<Host::TextVisual> m_textComponentDetailed;     // for `TextMisc`; may be missing
    int m_defaultIndex = -1;
    int m_currentWindowIndex = -1;
};

}  // namespace Fennic::Velin
