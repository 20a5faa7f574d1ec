/*
 * Steps a MainProcessJob by hand over a single particle and checks where it is drawn and how it is
 * turned and coloured. A test adjusts the job of a Mote and then calls Run; later calls go on from
 * where the last one stopped, so their steps add up.
 */
#include "effects/particles/ParticleJobs.h"
#include "host/base/Math.h"

#include <gtest/gtest.h>

namespace Fennic::ParticleJobs {
namespace {

/// One particle that rises at 0.1 m/s from the middle of a box of 2 m, in steps of a tenth of a second.
struct Mote {
    /// Returns where it is drawn after these steps.
    glm::vec3 Run(int steps) {
        for (int step = 0; step < steps; ++step) {
            job.Run(0);
        }
        return particle.Matrix[3];
    }

    Particle particle{.Velocity = {0, 0.1f, 0}, .RotateAxisA = {0, 1, 0}};
    // The job points at the particle beside it, so a copy of a Mote would still move the particle
    // of the original.
    MainProcessJob job{.particles = {&particle, 1},
                       .obstacles = {},
                       .space = {glm::mat4(1), glm::mat4(1), Host::Bounds::Around({}, glm::vec3(2))},
                       .time = {0, 0.1f},
                       .culling = {.CameraPosition = {0, 0, -5}, .Distance = 100},
                       .color = {{0.25f, 0, 0}, {0.25f, 0, 0}, 0, 0},
                       .obstacle = {.Radius = 0.2f, .Speed = 0.3f, .Time = 3, .Mid = 0.2f, .PointOffsetRate = 0},
                       .style = {},
                       .billBoardRotation = Host::NoRotation};
};

TEST(AmbientParticle, DodgesAHandAndReturnsToItsPath) {
    Mote mote;
    const glm::vec3 hand{0.1f, 0, 0};
    mote.job.obstacles = {&hand, 1};
    EXPECT_NEAR(mote.Run(7).x, -0.3f, 0.001f);
    EXPECT_NEAR(mote.Run(12).x, -0.15f, 0.001f);
    // These are 7 + 12 + 21 = 40 steps of 0.01 m, so 0.4 is the height it would have reached
    // without the hand.
    EXPECT_LT(glm::distance(mote.Run(21), {0, 0.4f, 0}), 0.001f);
    EXPECT_FALSE(mote.particle.IsEscaping);
}

TEST(AmbientParticle, FadesOutAtTheTopAndComesBackAtTheBottom) {
    Mote mote;
    mote.Run(90);
    EXPECT_NEAR(mote.particle.Color.a, 0.5f, 0.001f);
    // After 140 steps it would be at 1.4, but the box ends at 1, so its 2 m are taken off: -0.6.
    EXPECT_NEAR(mote.Run(50).y, -0.6f, 0.001f);
    EXPECT_EQ(mote.particle.Color.a, 1);
}

TEST(AmbientParticle, SpinsAndBrightensWithAVoice) {
    Mote mote;
    mote.job.style.RotateSpeedA = {glm::radians(90.0f), 0};
    mote.job.color.VoiceLevel = 1;
    mote.Run(10);
    // Ten steps make one second, and so a quarter turn.
    EXPECT_LT(glm::distance(mote.particle.Rotation * Host::Axis::Forward, Host::Axis::Right), 0.001f);
    EXPECT_EQ(mote.particle.Color.r, 0.5f);
}

}  // namespace
}  // namespace Fennic::ParticleJobs
