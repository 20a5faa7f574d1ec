// The texts of a text window: a header, and several body skins, of which one is used. Each skin is a text with the
// component that reveals it:
//
//     { "$type": "UITextContent", "m_textMeshHeader": "#name",
//       "m_componentSets": [ { "m_tmpBody": "#plain", "m_legacyFader": "#plain" },
//                            { "m_tmpBody": "#lively", "m_geometryAnimator": "#lively" } ] }
//
// Creating the component fails if the header, the skins or a part of a skin is missing.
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
    /// One body skin. It needs `m_tmpBody`, and at least one of the two components that reveal the text.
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

        /// Sets the opacity. Does nothing during a reveal, which controls the opacity itself.
        void SetAlpha(float alpha);

        /// Enables or disables the text and the components that reveal it.
        void SetActive(bool flag);
        void UpdateContentsVisibility(bool bodyEnabled);

        /// Ends the reveal, and clears the text.
        void Reset();

    private:
        Host::Ref<Host::TextVisual> m_tmpBody;
        Host::Ref<Host::TextReveal> m_geometryAnimator;
        Host::Ref<UITextProFader> m_legacyFader;

        double m_lastFadeStartTime = 0;  // the time at which the delay of the last reveal ends
        float m_timeForceEndFade = 0;    // forced duration of the reveal in seconds; 0 for none
    };

    // ---- The header ----

    /// The text and colour of the header. Empty and white if the header is missing.
    std::string TextHeader() const;
    Host::Color ColorHeader() const;
    void SetTextHeader(std::string text);
    void SetColorHeader(const Host::Color& color);

    // ---- The body, in the current skin ----

    /// Changes to another skin. An index outside the list is ignored.
    void ChangeComponentSet(int index);

    const std::string& GetBodyText() const { return CurrentSet().TextStringBody(); }
    void SetBodyText(std::string text) { CurrentSet().SetTextStringBody(std::move(text)); }

    /// Returns the bounds of the body's lines, in its local space.
    Host::Bounds GetBodyBoundary() const { return CurrentSet().GetBodyBoundary(); }

    /// Hides the body, and reveals it after `delay` seconds.
    void StartBodyFade(float delay);

    /// Completes the reveal. The whole body is visible within a frame.
    void SkipBodyFade();

    /// Sets for how long `IsTextBodyFading()` is true after the delay, in seconds, regardless of the actual animation.
    /// With 0, and after `SkipBodyFade`, it depends on the animation.
    void SetBodyFadeForceTime(float seconds) { CurrentSet().SetBodyFadeForceTime(seconds); }

    bool IsTextBodyFading() const { return CurrentSet().IsTextBodyFading(); }
    bool IsBodyInFade() const { return IsTextBodyFading(); }

    // ---- Both ----

    void SetAlpha(float alpha);
    void SetRendererEnable(bool flag);
    void UpdateContentsVisibility();

    /// Ends the reveal, clears both texts, and hides them.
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
