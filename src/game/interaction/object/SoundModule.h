// The sounds of an `InteractableObject`: when a hand touches it, leaves it, takes it, lets it go and throws it.
//
//     "m_SoundModule": {"m_GrabSource": {"m_HasSource": true, "m_Source": "#clink"}}
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace FNSound {
class FNSSource;
}

namespace Fennic::InteractableObject {

struct SoundSource {
    HOST_TYPE(SoundSource, void, HOST_FIELD(m_HasSource), HOST_FIELD(m_Source))

    /// Plays the source. Does nothing without `m_HasSource`, or when the source no longer exists.
    void PlaySound() const;

    bool m_HasSource = false;
    Host::Ref<FNSound::FNSSource> m_Source;
};

class SoundModule {
    HOST_TYPE(SoundModule, void, HOST_FIELD(m_EnterSource), HOST_FIELD(m_ExitSource), HOST_FIELD(m_GrabSource),
              HOST_FIELD(m_ReleaseSource), HOST_FIELD(m_ThrowSource))

public:
    // ---- Enter and exit alternate, as do grab and release: a repeated call is silent ----

    void OnTouchEnter() { Change(m_IsEntered, true, m_EnterSource); }
    void OnTouchExit() { Change(m_IsEntered, false, m_ExitSource); }

    void OnGrab() { Change(m_IsSelectEnterd, true, m_GrabSource); }
    void OnRelease() { Change(m_IsSelectEnterd, false, m_ReleaseSource); }

    void OnThrow() const { m_ThrowSource.PlaySound(); }

private:
    static void Change(bool& state, bool value, const SoundSource& sound);

    SoundSource m_EnterSource;
    SoundSource m_ExitSource;
    SoundSource m_GrabSource;
    SoundSource m_ReleaseSource;
    SoundSource m_ThrowSource;

    bool m_IsEntered = false;
    bool m_IsSelectEnterd = false;
};

}  // namespace Fennic::InteractableObject
