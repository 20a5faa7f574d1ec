#include "engine/characters/CharaAnimController.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/SkinVisual.h"

#include <utility>

namespace Fennic::Velin {
namespace {

// Seconds between two chances of a blink: at least 3 before the first, and 4 afterwards.
constexpr float ShortestFirstBlinkWait = 3;
constexpr float ShortestBlinkWait = 4;
constexpr float LongestBlinkWait = 10;
constexpr float BlinkChance = 0.75f;
constexpr float DoubleBlinkChance = 0.08f;

constexpr float SaccadeWait = 3.2f;
constexpr float SaccadeChance = 0.63f;

// The face's blend shapes that follow the eyes, and the pitch in degrees at which they show fully.
constexpr int LidsUpShape = 6;
constexpr int LidsDownShapes[] = {7, 9};
constexpr float LidsUpPitch = 3;
constexpr float LidsDownPitch = 15;

bool Happens(float chance) {
    return Host::Random::Float(0, 1) > 1 - chance;
}

/// Returns a random number from -1 to 1, which is mostly near 0.
float BellRandom() {
    constexpr int Samples = 5;
    float sum = 0;
    for (int i = 0; i < Samples; ++i) {
        sum += Host::Random::Float(-1, 1);
    }
    return sum / Samples;
}

}  // namespace

void CharaAnimController::ResetEyes() {
    if (!m_withoutFacialMotionFlag && LeftEye) {
        m_lookAtDefaultRotation = LeftEye->LocalRotation();
    }
    m_blinkTimer = 0;
    m_nextBlink = Host::Random::Float(ShortestFirstBlinkWait, LongestBlinkWait);
}

void CharaAnimController::UpdateSaccades(float seconds) {
    m_lookAtRandomTimer += seconds;
    if (m_lookAtRandomTimer >= SaccadeWait) {
        m_lookAtRandomTimer = 0;
        m_random = Happens(SaccadeChance) ? BellRandom() : m_random;
    }
}

// ---- Blinks ----

void CharaAnimController::UpdateBlinkTimer(float seconds) {
    m_blinkTimer += seconds;
    if (m_blinkTimer < m_nextBlink) {
        return;
    }
    m_blinkTimer = 0;
    if (!m_flagStopBlink && Happens(BlinkChance)) {
        BlinkAndWaitAnew(Happens(DoubleBlinkChance) ? DoubleBlink : SingleBlink);
    }
}

void CharaAnimController::BlinkAndWaitAnew(int id) {
    PlayBlink(id);
    m_blinkTimer = 0;
    m_nextBlink = Host::Random::Float(ShortestBlinkWait, LongestBlinkWait);
}

void CharaAnimController::PlayBlink(int id) {
    m_blinkLayer.Play(id != SingleBlink);
}

// ---- Eyelids ----

void CharaAnimController::UpdateEyelids() {
    if (!LeftEye || !FaceMesh || !FaceMesh->GetMesh()) {
        return;
    }
    const auto setShape = [this, count = std::ssize(FaceMesh->GetMesh()->BlendShapes())](int shape, float share) {
        if (shape < count) {
            FaceMesh->SetShapeWeight(shape, Host::Clamp(share, 0, 1) * 100);
        }
    };
    // The bone of a resting eye is turned by 90 degrees about x. Together with the default rotation, which is the same,
    // that makes a half turn. Near a half turn the pitch has the opposite sign, so here a positive one looks up.
    const glm::quat turn = m_lookAtDefaultRotation * LeftEye->LocalRotation();
    const float up = Host::AngleDifference(0, Host::EulerAngles(turn).x);
    setShape(LidsUpShape, up / LidsUpPitch);
    for (const int shape : LidsDownShapes) {
        setShape(shape, -up / LidsDownPitch);
    }
}

}  // namespace Fennic::Velin
