// Lets the text on its object appear one character after another: each fades in, and comes from a little way off.
//
//     m_reveal->Play(0.5f);                           // begins in half a second; until then nothing is seen
//     if (m_reveal->IsAnimating()) { m_reveal->Finish(); }
#pragma once

#include "host/objects/Component.h"

#include <glm/vec2.hpp>

namespace Host {

class TextReveal : public Component {
    HOST_TYPE(TextReveal, Component, HOST_FIELD(m_characterDelay), HOST_FIELD(m_duration), HOST_FIELD(m_offset),
              HOST_FIELD(m_scale), HOST_FIELD(m_fades), HOST_OPERATION(Play), HOST_OPERATION(Finish))

public:
    void Play(float delay = 0);

    /// Shows the whole text at once.
    void Finish();
    bool IsAnimating() const { return m_isAnimating; }

    /// Seconds from one character to the next, and for each to arrive.
    float CharacterDelay() const { return m_characterDelay; }
    void SetCharacterDelay(float seconds) { m_characterDelay = seconds; }
    float Duration() const { return m_duration; }
    void SetDuration(float seconds) { m_duration = seconds; }

    /// Where each begins, as seen from its place, and how large.
    const glm::vec2& Offset() const { return m_offset; }
    void SetOffset(const glm::vec2& offset) { m_offset = offset; }
    float Scale() const { return m_scale; }
    void SetScale(float scale) { m_scale = scale; }

    /// Off, each is there from its beginning on.
    bool Fades() const { return m_fades; }
    void SetFades(bool fades) { m_fades = fades; }

protected:
    void OnLateFrame() override;
    void OnDisabled() override { Finish(); }

private:
    void Show();

    float m_characterDelay = 0.03f;
    float m_duration = 0.2f;
    glm::vec2 m_offset{0, 0};
    float m_scale = 1;
    bool m_fades = true;

    bool m_isAnimating = false;
    float m_time = 0;  // since the first character began
};

}  // namespace Host
