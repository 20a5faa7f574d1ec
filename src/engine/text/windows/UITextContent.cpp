/*
 * Passes calls on to the header or to the current body skin, which joins a text with whatever
 * reveals it. Start-up validates the references first, because later calls such as `SetBodyText`
 * use them without a check. Text, opacity and forced reveal time belong to one skin and are not
 * carried over to another, so the skin has to be chosen before its text is set and its reveal
 * started. Header and body share one visibility flag, which `UpdateContentsVisibility` writes to
 * both.
 */
#include "engine/text/windows/UITextContent.h"

#include "engine/text/windows/UITextProFader.h"
#include "foundation/core/Required.h"
#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/panel/TextReveal.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Velin {
namespace {

Host::Color ColorOrWhite(const Host::Ref<Host::TextVisual>& text) {
    return text ? text->GetColor() : Host::Color(1, 1, 1);
}

}  // namespace

// ---- One body skin ----

void UITextContent::TextComponentSet::ValidateProperties() const {
    if (!m_tmpBody) {
        throw Host::EmptyReferenceException(NotSetText("m_textMeshBody"));
    }
    if (!m_legacyFader && !m_geometryAnimator) {
        throw Host::EmptyReferenceException(
            "m_legacyFader、m_geometryAnimatorのどちらも指定されていません "
            "(neither m_legacyFader nor m_geometryAnimator is set)");
    }
}

const std::string& UITextContent::TextComponentSet::TextStringBody() const {
    return m_tmpBody->Text();
}

void UITextContent::TextComponentSet::SetTextStringBody(std::string text) {
    m_tmpBody->SetText(std::move(text));
}

Host::Color UITextContent::TextComponentSet::ColorBody() const {
    return ColorOrWhite(m_tmpBody);
}

Host::Bounds UITextContent::TextComponentSet::GetBodyBoundary() const {
    return m_tmpBody->LocalBounds();
}

void UITextContent::TextComponentSet::StartBodyFade(float delay) {
    m_lastFadeStartTime = Host::Clock::Time() + delay;
    if (m_geometryAnimator) {
        m_tmpBody->SetAlpha(1);  // the animation fades each character up to the text's own opacity
        m_geometryAnimator->Play(delay);
    }
    if (m_legacyFader) {
        m_legacyFader->StartFade(delay, 0, 1);
    }
}

void UITextContent::TextComponentSet::SkipBodyFade() {
    // Without this, `IsTextBodyFading` could stay true until the forced time had passed, and
    // `SetAlpha` would go on ignoring its input.
    m_timeForceEndFade = 0;
    if (m_geometryAnimator) {
        m_geometryAnimator->Finish();
    }
    if (m_legacyFader) {
        m_legacyFader->ForceEndFade();
    }
}

bool UITextContent::TextComponentSet::IsTextBodyFading() const {
    // A forced time replaces the state of the animation. With a start at 10, a delay of 0.5 and a
    // forced time of 2, the result is true until 12.5, the delay included, even if the animation
    // ends earlier.
    if (m_timeForceEndFade > 0) {
        return Host::Clock::Time() - m_lastFadeStartTime < m_timeForceEndFade;
    }
    return (m_geometryAnimator && m_geometryAnimator->IsAnimating()) ||
           (m_legacyFader && (m_legacyFader->IsFadePreparing() || m_legacyFader->IsFading()));
}

void UITextContent::TextComponentSet::SetAlpha(float alpha) {
    if (!IsTextBodyFading()) {
        m_tmpBody->SetAlpha(alpha);
    }
}

void UITextContent::TextComponentSet::SetActive(bool flag) {
    m_tmpBody->SetEnabled(flag);
    if (m_geometryAnimator) {
        m_geometryAnimator->SetEnabled(flag);
    }
    if (m_legacyFader) {
        m_legacyFader->SetEnabled(flag);
    }
}

void UITextContent::TextComponentSet::UpdateContentsVisibility(bool bodyEnabled) {
    m_tmpBody->SetIsDrawn(bodyEnabled);
}

void UITextContent::TextComponentSet::Reset() {
    SkipBodyFade();
    SetTextStringBody("");
}

// ---- Start-up ----

void UITextContent::OnCreated() {
    // The order matters: the reset uses the header and the current skin, which have to be checked
    // first.
    Validate();
    ResetTextComponents();
    for (TextComponentSet& set : m_componentSets) {
        // Compares addresses, so the loop must take the sets by reference; with copies, no skin
        // would stay enabled.
        set.SetActive(&set == &CurrentSet());
    }
}

void UITextContent::Validate() const {
    if (!m_textMeshHeader) {
        throw Host::EmptyReferenceException(NotSetText("_textMeshHeader"));
    }
    if (m_componentSets.empty()) {
        throw Host::ArgumentOutOfRangeException("m_componentSets", "",
                                                "m_componentSetsに何も設定されていません (m_componentSets is empty)");
    }
    for (const TextComponentSet& set : m_componentSets) {
        set.ValidateProperties();
    }
}

std::size_t UITextContent::CheckedIndex() const {
    // The index is a configured field, so it can be out of range from the start. `std::ssize` is
    // signed and can be compared with it directly.
    if (m_currentSetIndex < 0 || m_currentSetIndex >= std::ssize(m_componentSets)) {
        throw Host::ArgumentOutOfRangeException("m_currentSetIndex", m_currentSetIndex);
    }
    return static_cast<std::size_t>(m_currentSetIndex);
}

// ---- The header ----

std::string UITextContent::TextHeader() const {
    return m_textMeshHeader ? m_textMeshHeader->Text() : std::string();
}

Host::Color UITextContent::ColorHeader() const {
    return ColorOrWhite(m_textMeshHeader);
}

void UITextContent::SetTextHeader(std::string text) {
    m_textMeshHeader->SetText(std::move(text));
}

void UITextContent::SetColorHeader(const Host::Color& color) {
    m_textMeshHeader->SetColor(color);
}

// ---- The body ----

void UITextContent::ChangeComponentSet(int index) {
    // Repeating the current index does nothing, which avoids disabling and enabling the same skin.
    // The upper bound is tested here so that a wrong index keeps the old skin instead of throwing
    // in `CheckedIndex`.
    if (index < 0 || index == m_currentSetIndex || index >= std::ssize(m_componentSets)) {
        return;
    }
    CurrentSet().SetActive(false);
    m_currentSetIndex = index;
    CurrentSet().SetActive(true);
}

void UITextContent::StartBodyFade(float delay) {
    // `ResetTextComponents` leaves both texts hidden, so a reveal has to switch drawing on again,
    // for the header too.
    SetRendererEnable(true);
    CurrentSet().StartBodyFade(delay);
}

void UITextContent::SkipBodyFade() {
    CurrentSet().SkipBodyFade();
    // Applies the stored flag again, so a skip does not show texts that are switched off.
    UpdateContentsVisibility();
}

// ---- Both ----

void UITextContent::SetAlpha(float alpha) {
    m_textMeshHeader->SetAlpha(alpha);
    CurrentSet().SetAlpha(alpha);
    UpdateContentsVisibility();
}

void UITextContent::SetRendererEnable(bool flag) {
    m_isRendererEnabled = flag;
    UpdateContentsVisibility();
}

void UITextContent::UpdateContentsVisibility() {
    m_textMeshHeader->SetIsDrawn(m_isRendererEnabled);
    CurrentSet().UpdateContentsVisibility(m_isRendererEnabled);
}

void UITextContent::ResetTextComponents() {
    CurrentSet().Reset();
    SetTextHeader("");
    SetRendererEnable(false);
}

}  // namespace Fennic::Velin
