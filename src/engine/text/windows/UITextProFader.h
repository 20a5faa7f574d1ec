// Reveals the text on its object one character after another, at the same pace whatever the frame rate:
//
//     m_fader->StartFade(0.5f, 0, 1);                 // hides the text, and begins in half a second
//     if (m_fader->IsFading()) { m_fader->ForceEndFade(); }
//
// It changes only the colours of single characters, so the text is not laid out again. The text may be replaced during
// a reveal, which then goes on at the same character.
#pragma once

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
    /// Gives the whole text the opacity `fadeoutAlpha`, and after `delay` seconds one character after another the
    /// opacity `fadeinAlpha`. Replaces a reveal that still runs.
    void StartFade(float delay, float fadeoutAlpha, float fadeinAlpha);

    /// Ends the reveal: the whole text shows in the next frame. Switching the component off does the same.
    void ForceEndFade();

    /// A reveal prepares from `StartFade` until the next frame, and then fades until its end, its delay included.
    bool IsFadePreparing() const { return _fadePreparing; }
    bool IsFading() const { return _fading; }

    /// How many characters are revealed one by one.
    int RealCharacterCount() const;

    Host::Observable<Host::Unit> OnBeforeFadeDelayAsObservable() const { return _subjectBeforeFadeDelay; }
    Host::Observable<Host::Unit> OnStartFadeAsObservable() const { return _subjectStartFade; }

    /// Fires also for a reveal that is cut short, but not for a text without characters.
    Host::Observable<Host::Unit> OnEndFadeAsObservable() const { return _subjectEndFade; }

    /// Copies the colours that the characters have now. Each gets them back when it is revealed.
    void UpdateCacheVertex();

    /// Returns a packed colour with its top byte, the opacity, replaced.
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
    int _omitLastNum = 0;            // so many characters at the end appear together

    Host::Ref<Host::TextVisual> _textComponent;
    bool _fadePreparing = false;
    bool _fading = false;
    int _currentCharacter = 0;  // the next one to be revealed
    float m_timeOwed = 0;       // seconds until the next step; negative after a frame that was longer than needed
    std::uint8_t m_shownAlpha = 255;
    std::vector<std::array<std::uint32_t, 4>> _cachedMeshInfo;  // the corner colours of each character
    Host::RunSlot m_reveals;
    Host::CancellationSource _ctsFade;

    Host::Subject<Host::Unit> _subjectBeforeFadeDelay;
    Host::Subject<Host::Unit> _subjectStartFade;
    Host::Subject<Host::Unit> _subjectEndFade;
};

}  // namespace Fennic::Velin
