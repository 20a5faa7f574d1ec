/*
 * Keeps sprites and texts in step with the player's text language. Once the engine is ready,
 * `OnCreated` passes the values of `LanguageChangedObservable` to `OnLanguageChanged`, where the
 * derived classes write to their visuals. The window text takes these values from another source,
 * and remembers the index of its row so that it can read the row again.
 */
#include "engine/text/tables/VelinTextLocalizers.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/tables/VelinTextController.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/streams/TimeStreams.h"

#include <fmt/format.h>

namespace Fennic::Velin {

void BaseVelinTextLocalizer::OnCreated() {
    OnAwake();
    // `CurrentLanguage` goes through the text controller, so the subscription has to wait until
    // the engine is initialized.
    VelinManager::InitializeCompletedAsObservable()
        .Subscribe([this] {
            LanguageChangedObservable().Subscribe([this](Language lang) { OnLanguageChanged(lang); }).AddTo(this);
        })
        .AddTo(this);
}

Host::Observable<Language> BaseVelinTextLocalizer::LanguageChangedObservable() {
    return Host::Watch([this] { return CurrentLanguage(); }).TakeUntilDestroyed(this);
}

Language BaseVelinTextLocalizer::CurrentLanguage() const {
    return VelinManager::Texts()->CurrentLanguage();
}

// ---- Sprites and system texts ----

void VelinTextLocalizerSprite::OnLanguageChanged(Language lang) {
    // With two sprites, index 1 is shown, while index 2 leaves the old sprite in place.
    if (const int index = static_cast<int>(lang); index >= 0 && index < std::ssize(_sprites)) {
        _renderer->SetSprite(_sprites[index]);
    }
}

void VelinTextLocalizerSystemString::OnLanguageChanged(Language lang) {
    const auto text = SystemTextController::Instance()->FindText(static_cast<int>(_textIndex), lang);
    _textComponent->SetText(text ? *text : fmt::format("Text{}[{}]", Host::EnumText(_textIndex), Host::EnumText(lang)));
}

// ---- Window texts ----

void VelinTextLocalizerWindowText::OnAwake() {
    m_currentWindowIndex = m_defaultIndex;
    if (!m_textComponent) {
        m_textComponent = Self()->Get<Host::TextVisual>();
    }
}

// When the language changes, its table still has to load. So this reports the change only after that.
Host::Observable<Language> VelinTextLocalizerWindowText::LanguageChangedObservable() {
    // `StartWith` makes the row appear on subscription; otherwise it would stay unset until the
    // first reload.
    return VelinManager::Texts()->LanguageReloadedAsObservable().StartWith(CurrentLanguage());
}

void VelinTextLocalizerWindowText::SetTextByIndex(int id) {
    m_currentWindowIndex = id;
    Show(VelinManager::Texts()->Window().GetText(id).get());
}

void VelinTextLocalizerWindowText::SetTextByData(const BaseParamText* row) {
    // Drops the index, so that a later change of the language does not bring back the row shown
    // before.
    m_currentWindowIndex = -1;
    Show(row);
}

void VelinTextLocalizerWindowText::Show(const BaseParamText* row) const {
    if (row && m_textComponent) {
        m_textComponent->SetText(row->Text());
    }
    // The type of the row decides which parts it has. Casting null gives null, so a null row has
    // no effect here either.
    if (const auto* described = dynamic_cast<const BaseParamTextDescriptions*>(row);
        described && m_textComponentDescription) {
        m_textComponentDescription->SetText(described->TextSub());
    }
    if (const auto* detailed = dynamic_cast<const ParamTextDetailed*>(row); detailed && m_textComponentDetailed) {
        m_textComponentDetailed->SetText(detailed->TextMisc());
    }
}

}  // namespace Fennic::Velin
