/*
 * Works out every character's state from a single clock. Play sets the clock to minus the delay,
 * OnLateFrame advances it, Finish moves it past the end, and Show turns it into colours, offsets
 * and scales through the object's TextVisual.
 */
#include "host/panel/TextReveal.h"

#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/tweens/Ease.h"

namespace Host {

void TextReveal::Play(float delay) {
    m_isAnimating = true;
    m_time = -delay;
    m_playTime = {};
    Show();
}

void TextReveal::Finish() {
    if (!m_isAnimating) {
        return;
    }
    m_time = std::numeric_limits<float>::max();
    Show();
}

void TextReveal::OnLateFrame() {
    if (m_isAnimating) {
        m_time += m_playTime.FrameTime();
        Show();
    }
}

void TextReveal::Show() {
    const auto text = Self()->Get<TextVisual>();
    if (!text) {
        return;
    }
    const Color& color = text->GetColor();
    const int count = static_cast<int>(text->Characters().size());
    for (int i = 0; i < count; ++i) {
        const float begun = m_time - m_characterDelay * static_cast<float>(i);
        const float arrived = EaseValue(Ease::OutQuad, begun / std::max(m_duration, 1e-6f));
        const float opacity = m_fades ? arrived : begun >= 0 ? 1.0f : 0.0f;
        const std::uint32_t shown = ToBytes(color.WithAlpha(color.a * opacity));
        text->SetCharacterColors(i, {shown, shown, shown, shown});
        text->MoveCharacter(i, m_offset * (1 - arrived), Lerp(m_scale, 1, arrived));
    }
    // The last character decides when it ends: 10 characters with a delay of 0.03 and a duration
    // of 0.2 take 0.03 * 9 + 0.2 = 0.47 seconds.
    m_isAnimating = m_time < m_characterDelay * static_cast<float>(count - 1) + m_duration;
}

}  // namespace Host
