/*
 * Turns a mood into targets and drifts towards them frame by frame. `UpdateBg` only stores a
 * target, for the wall or through `SetKey` for each face; `OnFrame` then moves the visible weights
 * and positions, with noise on top so that the wall and the floating faces do not come to rest.
 */
#include "game/investigation/trial/stage/TrialFaceController.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Solvane::Scenes::Game::TestExamination {
namespace {

constexpr float Strong = TrialFaceSet::TARGET_WEIGHT;

/// The weights of a face's blend shapes, from the worst mood to the best.
constexpr std::array<std::array<float, 5>, 5> FaceMap{
    {{0, 0, 0, 0, Strong}, {0, 0, Strong, 0, 0}, {0, 0, 0, 0, 0}, {Strong, 0, 0, 0, 0}, {0, Strong, 0, 0, 0}}};

float Now() {
    return static_cast<float>(Host::Clock::Time());
}

// Covers a share of the remaining distance equal to the frame's length. In a frame of 0.02 s, a
// weight of 0 with the target 90 goes to 1.8, and later steps grow smaller as the gap closes.
void ApproachWeight(Host::SkinVisual& skin, int shape, float weight, float seconds) {
    skin.SetShapeWeight(shape, Host::Lerp(skin.ShapeWeight(shape), weight, seconds));
}

}  // namespace

// ---- The wall ----

void TrialWallController::OnCreated() {
    m_wallNoise.AddNoiseLayer(0.8f, 0.3f);
    m_wallNoise.AddNoiseLayer(0.1f, 0.7f);
}

void TrialWallController::UpdateBg(int value) {
    m_currentWallWeight = value == -2 ? 95 : value == -1 ? 50 : 5;
}

void TrialWallController::OnFrame() {
    ApproachWeight(*m_wallRenderer, 0, m_currentWallWeight + m_wallNoise.GetNoise(Now()), m_playTime.FrameTime());
}

// ---- The faces ----

void TrialFaceSet::Initialize() {
    // `Update` dereferences this generator, so `Initialize` has to run before the first frame;
    // `OnCreated` sees to that.
    m_positionNoise.emplace(0.5f, glm::vec3(1), m_noiseSeed);
    m_positionNoise->AddNoiseLayer(0.8f, 0.3f);
    m_positionNoise->AddNoiseLayer(0.1f, 0.7f);
    m_positionNoise->AddNoiseLayer(0.8f, 0.6f);
    m_positionNoise->AddNoiseLayer(0.1f, 0.17f);
    SetKey(0);
}

void TrialFaceSet::SetKey(int key) {
    // Mood -2 picks entry 0, which puts 90 on shape 4. A key outside -2 to 2 makes `at` throw.
    m_currentShapes = FaceMap.at(key + BaseTrialBgController::INDEX_OFFSET);
    // Only the distance from 0 counts: moods 1 and -1 both give 0.5, halfway between the anchors.
    // The cast comes before the division, as integers would turn that half into 0.
    m_currentPosition =
        Host::Lerp(m_startAnchor->Position(), m_endAnchor->Position(), static_cast<float>(std::abs(key)) / 2);
}

void TrialFaceSet::Update(float seconds) const {
    const glm::vec3 aim = m_currentPosition + m_positionNoise->GetNoise(Now());
    m_body->SetPosition(Host::Lerp(m_body->Position(), aim, seconds));
    for (int shape = 0; const float weight : m_currentShapes) {
        ApproachWeight(*m_skinnedMeshRenderer, shape++, weight, seconds);
    }
}

void TrialFaceController::OnCreated() {
    std::ranges::for_each(m_faceControllers, &TrialFaceSet::Initialize);
}

void TrialFaceController::UpdateBg(int value) {
    for (TrialFaceSet& face : m_faceControllers) {
        face.SetKey(value);
    }
}

void TrialFaceController::OnFrame() {
    for (const TrialFaceSet& face : m_faceControllers) {
        face.Update(m_playTime.FrameTime());
    }
}

}  // namespace Solvane::Scenes::Game::TestExamination
