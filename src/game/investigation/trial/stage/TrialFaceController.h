// The restless parts of a trial's stage: a wall that bulges in a bad mood, and faces that float nearer and change their
// expression; see TrialBgController.h. Both move smoothly towards their target, and nearly reach it within a few
// seconds.
#pragma once

#include "foundation/math/NoiseGenerator.h"
#include "game/investigation/trial/stage/TrialBgController.h"
#include "host/frame/PlayTime.h"

#include <array>
#include <optional>

namespace Host {
class SkinVisual;
}

namespace Solvane::Scenes::Game::TestExamination {

class TrialWallController final : public BaseTrialBgController {
    HOST_TYPE(TrialWallController, BaseTrialBgController, HOST_FIELD(m_wallRenderer))

public:
    void UpdateBg(int value) override;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Host::Ref<Host::SkinVisual> m_wallRenderer;  // its blend shape 0 is the bulge

    float m_currentWallWeight = 0;  // the aim, in percent
    Math::Noise::FloatNoiseGenerator m_wallNoise{25};
    Host::PlayTime m_playTime;
};

/// One floating face. Its mesh has five blend shapes, of which 0, 1, 2 and 4 show the moods 1, 2, -1 and -2.
class TrialFaceSet {
    HOST_TYPE(TrialFaceSet, void, HOST_FIELD(m_body), HOST_FIELD(m_skinnedMeshRenderer), HOST_FIELD(m_startAnchor),
              HOST_FIELD(m_endAnchor), HOST_FIELD(m_noiseSeed))

public:
    /// The weight of an expression, in percent.
    static constexpr float TARGET_WEIGHT = 90;

    /// Makes the face's noise, and aims at mood 0.
    void Initialize();

    /// Aims at a mood from -2 to 2.
    void SetKey(int key);

    /// Moves on by a frame of this length.
    void Update(float seconds) const;

private:
    Host::Ref<Host::Transform> m_body;
    Host::Ref<Host::SkinVisual> m_skinnedMeshRenderer;
    Host::Ref<Host::Transform> m_startAnchor;  // its place in mood 0
    Host::Ref<Host::Transform> m_endAnchor;    // its place in the best and in the worst mood
    int m_noiseSeed = 0;

    glm::vec3 m_currentPosition{0};
    std::array<float, 5> m_currentShapes{};
    std::optional<Math::Noise::Vector3NoiseGenerator> m_positionNoise;
};

class TrialFaceController final : public BaseTrialBgController {
    HOST_TYPE(TrialFaceController, BaseTrialBgController, HOST_FIELD(m_faceControllers))

public:
    void UpdateBg(int value) override;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    std::vector<TrialFaceSet> m_faceControllers;
    Host::PlayTime m_playTime;
};

}  // namespace Solvane::Scenes::Game::TestExamination
