/*
 * Runs each reveal as a coroutine that recolours characters one by one. `StartFade` hides the text
 * and launches `FadeAsync`, which waits for an earlier reveal to finish and then hands over to
 * `RevealAsync`. However the run ends, a guard in `FadeAsync` clears the state and shows the whole
 * text, so `ForceEndFade` only has to cancel.
 */
#include "engine/text/windows/UITextProFader.h"

#include "host/base/Math.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Velin {

void UITextProFader::OnCreated() {
    _textComponent = Self()->Get<Host::TextVisual>();
    _textComponent->LaidOutAsObservable().Subscribe([this] { OnTextChanged(); }).AddTo(this);
}

void UITextProFader::StartFade(float delay, float fadeoutAlpha, float fadeinAlpha) {
    _fadePreparing = true;
    _textComponent->SetAlpha(fadeoutAlpha);
    _ctsFade = Host::CancellationSource::Linked(Lifetime());
    FadeAsync(delay, fadeoutAlpha, fadeinAlpha).Forget();
}

void UITextProFader::ForceEndFade() {
    _ctsFade.Cancel();
    _fadePreparing = false;
}

// Can be negative: 3 characters with 5 left out give -2. Callers therefore compare with it and do
// not use it as a size.
int UITextProFader::RealCharacterCount() const {
    return static_cast<int>(_textComponent->Characters().size()) - std::max(_omitLastNum, 0);
}

// ---- The reveal ----

Host::Task<> UITextProFader::FadeAsync(float delay, float fadeoutAlpha, float fadeinAlpha) {
    const auto run = m_reveals.Start(_ctsFade.Token());
    const Host::Finally showWhole([&] {
        _fading = false;
        // An older run that ends late must not show the text that a newer `StartFade` has just
        // hidden.
        if (run.IsNewest() && _textComponent) {
            _textComponent->SetAlpha(fadeinAlpha);
        }
    });
    try {
        co_await Host::WaitWhile([this] { return _fading; }, run.Token());
        _textComponent->SetAlpha(fadeoutAlpha);
        m_shownAlpha = static_cast<std::uint8_t>(Host::Clamp(fadeinAlpha, 0, 1) * 255);
        co_await RevealAsync(delay, run.Token());
    } catch (const Host::CancelledException&) {
        _subjectEndFade.Publish();
    }
}

Host::Task<> UITextProFader::RevealAsync(float delay, Host::CancellationToken token) {
    _fading = true;
    _fadePreparing = false;
    _currentCharacter = 0;
    m_timeOwed = 0;
    m_playTime = {};
    UpdateCacheVertex();
    co_await Host::NextFrame(token);
    _subjectBeforeFadeDelay.Publish();
    co_await SpendAsync(delay, token);
    _subjectStartFade.Publish();
    // Also true if all characters are among those left out; the guard in `FadeAsync` then shows
    // them together.
    if (RealCharacterCount() < 1) {
        co_return;
    }
    // The count is read again in each pass, because the text may be replaced during a wait.
    while (_currentCharacter < RealCharacterCount()) {
        ShowCharacter(_currentCharacter++);
        co_await SpendAsync(_defalutWaitTime, token);
    }
    _subjectEndFade.Publish();
}

/// Waits so many seconds, less what earlier waits took too long. After a long frame it may not wait at all.
Host::Task<> UITextProFader::SpendAsync(float seconds, Host::CancellationToken token) {
    // With steps of 0.03 and a frame of 0.1, the debt falls to -0.07. The next two steps raise it
    // to -0.01 without waiting and the third to 0.02, so three characters appear in one frame.
    m_timeOwed += seconds;
    while (m_timeOwed > 0) {
        m_timeOwed -= m_playTime.FrameTime();
        co_await Host::NextFrame(token);
    }
}

// ---- Colours ----

void UITextProFader::UpdateCacheVertex() {
    const auto& characters = _textComponent->Characters();
    _cachedMeshInfo.resize(characters.size());
    std::ranges::transform(characters, _cachedMeshInfo.begin(), &Host::TextCharacter::colors);
}

void UITextProFader::ShowCharacter(int index) {
    // Invisible characters are not recoloured, but the loop in `RevealAsync` still spends their
    // time.
    if (_textComponent->Characters()[index].isVisible) {
        auto colors = _cachedMeshInfo[index];
        for (std::uint32_t& color : colors) {
            color = GetAlphaColor(color, m_shownAlpha);
        }
        _textComponent->SetCharacterColors(index, colors);
    }
}

/// A new layout has painted all characters anew, so those before the current one are shown again.
void UITextProFader::OnTextChanged() {
    // While a new reveal is being prepared, the old one may still be running; its characters must
    // stay hidden.
    if (!_fading || _fadePreparing) {
        return;
    }
    UpdateCacheVertex();
    for (int index = 0; index < std::min(_currentCharacter, RealCharacterCount()); ++index) {
        ShowCharacter(index);
    }
}

}  // namespace Fennic::Velin
