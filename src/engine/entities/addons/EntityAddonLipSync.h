// Moves the lips of a speaking entity that is no character. The voice of a line calls `PlayLipSync` by itself.
//
//     { "$type": "EntityAddonLipSync", "m_animator": "#face" }
//
// The animator's chart needs a layer, a state on it and a clip in that state, by default all named "LipSync". The lip
// movements of a line replace that clip until the voice stops or the entity is reset; the other layers keep playing.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <string>

namespace Host {
class MotionClip;
class StateAnimator;
}  // namespace Host

namespace Fennic::Velin {

struct ScenarioTextKey;

class EntityAddonLipSync final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonLipSync, BaseEntityAddon, HOST_FIELD(m_animator), HOST_FIELD(m_stateName),
              HOST_FIELD(m_clipName), HOST_FIELD(m_layerName))

public:
    /// Plays the lip movements of a line from their start. Does nothing when they are not loaded.
    void PlayLipSync(const ScenarioTextKey& key);

    /// The lips go back to the clip of the chart.
    void StopLipSync();

private:
    void OnAwake() override;
    void OnEntityReset() override { StopLipSync(); }
    void OnEntityDestroyed() override {}

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_stateName = "LipSync";
    std::string m_clipName = "LipSync";
    std::string m_layerName = "LipSync";

    Host::Ref<Host::MotionClip> m_originalClip;
    bool m_hasReportedLayer = false;
};

}  // namespace Fennic::Velin
