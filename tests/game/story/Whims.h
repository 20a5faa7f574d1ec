// Simulates a player who does random things, with mouse and keyboard or in the simulated headset:
//
//     Whims whims(seed);
//     for (;;) { whims.Follow(); game.RunFrame(); }
#pragma once

#include "app/playthrough/SimulatedPlayer.h"
#include "host/base/Math.h"
#include "host/input/InputDevices.h"

#include <array>
#include <map>
#include <random>

namespace Fennic::Solvane {

// Every choice is drawn from one generator, so in the same build a seed repeats its whims as long
// as Follow is called equally often with the same kind of input.
class Whims {
public:
    explicit Whims(unsigned seed) : m_random(seed) {}

    /// Call it in each frame. From time to time it presses or releases a button, looks elsewhere, or moves a hand.
    void Follow() {
        if (auto* const headset = Host::SimulatedHeadset::Current()) {
            FollowWith(*headset);
        } else {
            FollowWithMouseAndKeys();
        }
    }

private:
    void FollowWithMouseAndKeys() {
        constexpr std::array Keys{"a", "d", "s", "w", "t", "x", "tab", "m", "i", "leftCtrl"};
        // One draw decides the frame: 0 to 9 toggle a key, 10 to 29 a mouse button, 30 to 69 move
        // the mouse, and the other 330 of 400 do nothing.
        const std::size_t one = Number(400);
        if (one < Keys.size()) {
            SimulatedPlayer::SetKeyAsync(Keys[one], Toggle(one)).Forget();
        } else if (one < 30) {
            const auto button = one % 2 ? Host::MouseButton::Left : Host::MouseButton::Right;
            // Slots 10 and 11 follow those of the ten keys. A draw of 13 is odd, so it toggles the
            // left button in slot 11.
            Do(Host::MouseButtonEvent{.button = button, .isDown = Toggle(Keys.size() + one % 2)});
        } else if (one < 70) {
            Do(Host::MouseMoveEvent{.delta = {Around(400), Around(100)}});
        }
    }

    void FollowWith(Host::SimulatedHeadset& headset) {
        using enum Host::HandControl;
        constexpr std::array Buttons{PrimaryButton, SecondaryButton, Menu, Stick};
        auto& hand = Number(2) ? headset.left : headset.right;
        const std::size_t one = Number(300);
        if (one < Buttons.size()) {
            // The hand itself keeps what is pressed, so flipping the bit is enough and m_areDown
            // is not needed here.
            hand.pressed ^= hand.Bit(Buttons[one]);
        } else if (one < 14) {
            hand.trigger = hand.trigger > 0 ? 0 : 1;
        } else if (one < 20) {
            hand.gripValue = hand.gripValue > 0 ? 0 : 1;
        } else if (one < 26) {
            hand.stick = one % 2 ? glm::vec2(0) : glm::vec2(Around(1), Around(1));
        } else if (one < 27) {
            // Tracking is lost in one case of four, and stays lost until this case is drawn again
            // for the same hand.
            hand.isTracked = Number(4) > 0;
        } else if (one < 50) {
            // Relative to the head: up to 0.5 to either side, from 0.7 below to 0.1 above, and 0.1
            // to 0.7 in front, wherever he looks.
            const glm::vec3 reach{Around(0.5f), Around(0.4f) - 0.3f, Around(0.3f) + 0.4f};
            hand.grip = {headset.head.position + headset.head.rotation * reach, Turn(60)};
        } else if (one < 56) {
            headset.head.rotation = Turn(40);
        }
    }

    static void Do(const Host::DeviceEvent& event) { Host::InputDevices::Running().Receive(event); }

    // Gives 0 to count - 1, so count must not be zero.
    std::size_t Number(std::size_t count) { return m_random() % count; }
    float Around(float most) { return most * (static_cast<float>(Number(2001)) / 1000 - 1); }
    glm::quat Turn(float mostDegrees) { return Host::EulerRotation({Around(mostDegrees), Around(mostDegrees), 0}); }
    // A slot that is not in the map yet starts as false, so its first toggle is a press.
    bool Toggle(std::size_t which) { return m_areDown[which] = !m_areDown[which]; }

    std::mt19937 m_random;
    std::map<std::size_t, bool> m_areDown;
};

}  // namespace Fennic::Solvane
