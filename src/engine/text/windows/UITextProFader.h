// Reveals the text on its object one character after another, at a speed that does not depend on the frame rate:
//
//     m_fader->StartFade(0.5f, 0, 1);                 // hides the text, and begins after half a second
//     if (m_fader->IsFading()) { m_fader->ForceEndFade(); }
//
// It changes only the colours of characters, so the text needs no new layout. If the text is replaced during a reveal,
// the reveal continues at the same character.
#pragma once

#include "host/frame/PlayTime.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Host {
class TextVisual;
}

namespace Fennic::Velin {

class UITextProFader final : public Host::Component {
    HOST_TYPE(UITextProFader, Host::Component, HOST_FIELD(_defalutWaitTime), HOST_FIELD(_omitLastNum))

public:
    /// Sets the opacity of the whole text to `fadeoutAlpha`. After `delay` seconds, sets that of one character after
    /// another to `fadeinAlpha`. Replaces a running reveal.
    void StartFade(float delay, float fadeoutAlpha, float fadeinAlpha);

    /// Ends the reveal. The whole text is visible in the next frame. Disabling the component has the same effect.
    void ForceEndFade();

    /// `IsFadePreparing()` is true from `StartFade` until the reveal begins, and `IsFading()` from then until its end,
    /// including the delay.
    bool IsFadePreparing() const { return _fadePreparing; }
    bool IsFading() const { return _fading; }

    /// Returns the number of characters that are revealed one by one.
    int RealCharacterCount() const;

    Host::Observable<Host::Unit> OnBeforeFadeDelayAsObservable() const { return _subjectBeforeFadeDelay; }
    Host::Observable<Host::Unit> OnStartFadeAsObservable() const { return _subjectStartFade; }

    /// Fires at the end of a reveal, even if it was cut short, but not for a text without characters.
    Host::Observable<Host::Unit> OnEndFadeAsObservable() const { return _subjectEndFade; }

    /// Stores the current colours of the characters. Each character gets them back when it is revealed.
    void UpdateCacheVertex();

    /// Returns `color` with its top byte, the opacity, replaced by `alpha`.
    static constexpr std::uint32_t GetAlphaColor(std::uint32_t color, std::uint8_t alpha) {
        return (color & 0x00FFFFFF) | std::uint32_t{alpha} << 24;
    }

private:
    void OnCreated() override;
    void OnDisabled() override { ForceEndFade(); }

    Host::Task<> FadeAsync(float delay, float fadeoutAlpha, float fadeinAlpha);
    Host::Task<> RevealAsync(float delay, Host::CancellationToken token);
    Host::Task<> SpendAsync(float seconds, Host::CancellationToken token);
    void ShowCharacter(int index);
    void OnTextChanged();

    float _defalutWaitTime = 0.03f;  // seconds from one character to the next
    int _omitLastNum = 0;            // number of characters at the end that appear together

    Host::Ref<Host::TextVisual> _textComponent;
    bool _fadePreparing = false;
    bool _fading = false;
    int _currentCharacter = 0;  // the next character to reveal
    float m_timeOwed = 0;       // seconds until the next step; negative after a long frame
    Host::PlayTime m_playTime;
    std::uint8_t m_shownAlpha = 255;
    std::vector<std::array<std::uint32_t, 4>> _cachedMeshInfo;  // the corner colours of each character
    Host::RunSlot m_reveals;
    Host::CancellationSource _ctsFade;

    Host::Subject<Host::Unit> _subjectBeforeFadeDelay;
    Host::Subject<Host::Unit> _subjectStartFade;
    Host::Subject<Host::Unit> _subjectEndFade;
};

}  // namespace Fennic::Velin
