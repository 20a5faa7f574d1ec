// A shell of light that spreads from a point through the whole scene, and lights up the things that receive it. Two
// components send one: the search device on the player's wrist, and `InteractableIndicatorManagerProxy`.
//
//     {"$type": "InteractableIndicatorManagerProxy", "m_MaxRadius": 6, "m_RecvColorStart": "#FFC060"}
//
// All waves share one shader state, so of two that run at once only one is seen.
#pragma once

#include "foundation/animation/FNEase.h"
#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::Interaction::Indicator {

/// The settings of a component's wave, and the wave itself while it runs.
class SearchWave {
public:
    virtual ~SearchWave() = default;

    bool IsWaveRunning() const { return m_isRunning; }

    float m_Duration = 2;      // seconds
    float m_WaveWidth = 0.1f;  // metres, of the front
    float m_BandWidth = 2;     // metres, of the band behind the front
    float m_RecvWidth = 4;     // metres behind the front in which receiving things light up
    float m_MaxRadius = 10;    // metres
    float m_BandIntensity = 0.1f;
    Host::Color m_WaveColorStart{1, 1, 1};
    Host::Color m_WaveColorEnd{1, 1, 1};
    Host::Color m_RecvColorStart{1, 1, 1};
    Host::Color m_RecvColorEnd{1, 1, 1};
    FNEase m_Ease;  // of the radius and both colours

protected:
    /// Sends a wave from where `sender`, the component that this is a part of, stands now. Does nothing while one runs.
    void StartWave(const Host::Component& sender);

    /// Ends the wave at once, resets the shader state, and clears the manager's flag.
    void StopWave();

    /// Called when a wave begins, and when one has run its course.
    virtual void OnWaveStarted() {}
    virtual void OnWaveEnded() {}

private:
    Host::Task<> RunAsync(Host::Pin sender, glm::vec3 centre);
    void Draw(const glm::vec3& centre, float progress, float intensity) const;

    Host::RunSlot m_run;
    bool m_isRunning = false;
};

/// Adds search waves to the component class `Base`. Disabling the component stops its wave.
template <class Base>
class SearchWaveSender : public Base, public SearchWave {
    HOST_TYPE(SearchWaveSender, Base, HOST_FIELD(m_Duration), HOST_FIELD(m_WaveWidth), HOST_FIELD(m_BandWidth),
              HOST_FIELD(m_RecvWidth), HOST_FIELD(m_MaxRadius), HOST_FIELD(m_BandIntensity),
              HOST_FIELD(m_WaveColorStart), HOST_FIELD(m_WaveColorEnd), HOST_FIELD(m_RecvColorStart),
              HOST_FIELD(m_RecvColorEnd), HOST_FIELD(m_Ease))

protected:
    void OnDisabled() override {
        Base::OnDisabled();
        StopWave();
    }
};

/// Lets authored events send a wave, and switch the indicators of the scene.
class InteractableIndicatorManagerProxy final : public SearchWaveSender<Host::Component> {
    HOST_TYPE(InteractableIndicatorManagerProxy, SearchWaveSender, HOST_OPERATION(SetActive), HOST_OPERATION(Search))

public:
    /// False while a normal sequence plays, and in a memory dive.
    bool IsValid() const;

    /// Sets the manager's flag, and sends a wave if that is true. Does nothing unless `IsValid()`.
    void SetActive(bool isActive);

    /// Sends a wave, unless one runs. The manager's flag stays as it is.
    void Search() { StartWave(*this); }
};

}  // namespace Fennic::Solvane::Interaction::Indicator
