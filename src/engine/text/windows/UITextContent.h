// The texts of a text window: a header, and several body skins of which one is in use. Each skin is a text with the
// component that reveals it:
//
//     { "$type": "UITextContent", "m_textMeshHeader": "#name",
//       "m_componentSets": [ { "m_tmpBody": "#plain", "m_legacyFader": "#plain" },
//                            { "m_tmpBody": "#lively", "m_geometryAnimator": "#lively" } ] }
//
// A content without a header, without skins or with an incomplete skin fails when it is created.
#pragma once

#include "host/base/Bounds.h"
#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>
#include <vector>

namespace Host {
class TextReveal;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin {

class UITextProFader;

class UITextContent final : public Host::Component {
    HOST_TYPE(UITextContent, Host::Component, HOST_FIELD(m_textMeshHeader), HOST_FIELD(m_componentSets),
              HOST_FIELD(m_currentSetIndex))

public:
    /// One body skin. It needs its text, and at least one of the two components that reveal it.
    class TextComponentSet {
        HOST_TYPE(TextComponentSet, void, HOST_FIELD(m_tmpBody), HOST_FIELD(m_geometryAnimator),
                  HOST_FIELD(m_legacyFader))

    public:
        void ValidateProperties() const;

        const std::string& TextStringBody() const;
        void SetTextStringBody(std::string text);
        Host::Color ColorBody() const;
        Host::Bounds GetBodyBoundary() const;

        void StartBodyFade(float delay);
        void SkipBodyFade();
        bool IsTextBodyFading() const;
        void SetBodyFadeForceTime(float seconds) { m_timeForceEndFade = seconds; }

        /// Does nothing during a reveal, which owns the text's opacity.
        void SetAlpha(float alpha);

        /// Switches the text and the components that reveal it on or off.
        void SetActive(bool flag);
        void UpdateContentsVisibility(bool bodyEnabled);

        /// Ends the reveal, and empties the text.
        void Reset();

    private:
        Host::Ref<Host::TextVisual> m_tmpBody;
        Host::Ref<Host::TextReveal> m_geometryAnimator;
        Host::Ref<UITextProFader> m_legacyFader;

        double m_lastFadeStartTime = 0;  // when the delay of the last reveal ends
        float m_timeForceEndFade = 0;    // the forced reveal time in seconds, or 0 for none
    };

    // ---- The header ----

    /// Empty and white without a header text.
    std::string TextHeader() const;
    Host::Color ColorHeader() const;
    void SetTextHeader(std::string text);
    void SetColorHeader(const Host::Color& color);

    // ---- The body, in the current skin ----

    /// Changes to another skin. An index that the list does not have is ignored.
    void ChangeComponentSet(int index);

    const std::string& GetBodyText() const { return CurrentSet().TextStringBody(); }
    void SetBodyText(std::string text) { CurrentSet().SetTextStringBody(std::move(text)); }

    /// Around the body's lines, in its own space.
    Host::Bounds GetBodyBoundary() const { return CurrentSet().GetBodyBoundary(); }

    /// Hides the body, and reveals it after `delay` seconds.
    void StartBodyFade(float delay);

    /// Shows the whole body, within a frame.
    void SkipBodyFade();

    /// The body counts as being revealed for so many seconds after the delay, however long its animation takes. With 0,
    /// and after `SkipBodyFade`, the animation decides.
    void SetBodyFadeForceTime(float seconds) { CurrentSet().SetBodyFadeForceTime(seconds); }

    bool IsTextBodyFading() const { return CurrentSet().IsTextBodyFading(); }
    bool IsBodyInFade() const { return IsTextBodyFading(); }

    // ---- Both ----

    void SetAlpha(float alpha);
    void SetRendererEnable(bool flag);
    void UpdateContentsVisibility();

    /// Ends the reveal, empties both texts, and stops drawing them.
    void ResetTextComponents();

private:
    void OnCreated() override;
    void Validate() const;

    const TextComponentSet& CurrentSet() const { return m_componentSets[CheckedIndex()]; }
    TextComponentSet& CurrentSet() { return m_componentSets[CheckedIndex()]; }
    std::size_t CheckedIndex() const;

    Host::Ref<Host::TextVisual> m_textMeshHeader;
    std::vector<TextComponentSet> m_componentSets;
    int m_currentSetIndex = 0;

    bool m_isRendererEnabled = true;
};

}  // namespace Fennic::Velin
