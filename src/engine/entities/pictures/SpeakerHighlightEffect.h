// The particles that mark who is speaking. It sits on the `EntitySpeakerFollower`, and borrows one of the effects that
// the object controller has preloaded:
//
//     highlight->SetupEffect("SpeakerRing");          // "Velin/Effects/SpeakerRing"
//     highlight->Play();
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>

namespace Host {
class Particles;
}

namespace Fennic::Velin {

class SpeakerHighlightEffect final : public Host::Component {
    HOST_TYPE(SpeakerHighlightEffect, Host::Component, HOST_OPERATION(SetupEffect), HOST_OPERATION(Play),
              HOST_OPERATION(Stop), HOST_OPERATION(ResetBeforeSceneLoad))

public:
    /// Attaches the effect with this name in place of the current one. Attaches nothing if the effect was not preloaded
    /// or has no `Particles`.
    void SetupEffect(const std::string& name);

    /// These show and hide the attached effect, if there is one.
    void Play();
    void Stop();

    /// Detaches the effect: it becomes an inactive root object that survives scene changes.
    void ResetBeforeSceneLoad() { DetachCurrentEffect(); }

private:
    void DetachCurrentEffect();

    std::string m_currentTargetName;
    Host::Ref<Host::SceneObject> m_effectRoot;
    Host::Ref<Host::Particles> m_effect;  // the first at or below that root
};

}  // namespace Fennic::Velin
