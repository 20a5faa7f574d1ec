// Reveals the text on its object character by character. Each character fades in while it moves to its place.
//
//     m_reveal->Play(0.5f);                           // hides the text, and begins after half a second
//     if (m_reveal->IsAnimating()) { m_reveal->Finish(); }
#pragma once

#include "host/frame/PlayTime.h"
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

    /// The seconds from the start of one character to the start of the next.
    void SetCharacterDelay(float seconds) { m_characterDelay = seconds; }
    /// The seconds that each character takes to appear.
    float Duration() const { return m_duration; }
    void SetDuration(float seconds) { m_duration = seconds; }

    /// The offset from its final place at which each character begins, in local units.
    const glm::vec2& Offset() const { return m_offset; }
    /// The scale at which each character begins.
    float Scale() const { return m_scale; }

protected:
    void OnLateFrame() override;
    void OnDisabled() override { Finish(); }

private:
    void Show();

    float m_characterDelay = 0.03f;
    float m_duration = 0.2f;
    glm::vec2 m_offset{0, 0};
    float m_scale = 1;
    bool m_fades = true;  // if not, each character is fully visible from its start

    bool m_isAnimating = false;
    float m_time = 0;  // seconds since the first character began; negative during the delay
    PlayTime m_playTime;
};

}  // namespace Host
