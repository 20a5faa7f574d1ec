// Marks who is speaking. While it is on, each line of the story moves it to the speaker's feet, where it plays an
// effect:
//
//     VelinManager::Objects()->SpeakerFollower()->PlayHighlight("SpeakerRing");       // seen from the next line on
//
// The effect has to be preloaded. The end of the last sequence and every scene change switch the follower off. It is
// never spawned: only its own operations switch its scene object.
#pragma once

#include "engine/entities/BaseEntity.h"

#include <string>

namespace Fennic::Velin {

class ParamTextScenario;
class SpeakerHighlightEffect;

class EntitySpeakerFollower final : public BaseEntity {
    HOST_TYPE(EntitySpeakerFollower, BaseEntity, HOST_FIELD(m_highlight), HOST_OPERATION(PlayHighlight),
              HOST_OPERATION(StopHighlight), HOST_OPERATION(ResetBeforeSceneLoad))

public:
    /// Starts to follow the lines and the sequences. Called once, by the object controller.
    void Initialize();

    void PlayHighlight(const std::string& effectName);
    void StopHighlight();

    /// Detaches the follower from the speaker, deactivates it, and releases its effect.
    void ResetBeforeSceneLoad();

private:
    void OnTextRequested(const ParamTextScenario& param);

    Host::Ref<SpeakerHighlightEffect> m_highlight;
    Host::Ref<Host::Transform> m_originalParent;
    Host::Subscription m_speakerReset;
};

}  // namespace Fennic::Velin
