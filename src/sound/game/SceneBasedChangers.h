// Let a scene choose its sounds by the story, without a command of the scenario. When somebody calls a changer, the
// first of its conditions that holds is applied, and only that:
//
//     { "$name": "Music", "$components": [ { "$type": "SceneBasedBgmChanger" } ], "$children": [
//         { "$name": "AtNight", "$components": [
//             { "$type": "FNSMusicSource", "PlayCue": "BGM_night" },
//             { "$type": "SceneBasedBgmCondition",
//               "m_condition": { "$type": "ParamConditionsNestable", ... } } ] } ] }
#pragma once

#include "foundation/core/IValidator.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Enum.h"

#include <string>
#include <vector>

namespace FNSound {
class FNSMusicSource;
class FNSSource;
class IFnsPlayable;
}  // namespace FNSound

namespace Fennic::Solvane::Sound {

HOST_ENUM(PlayMode, Play, Stop, ChangeFx)

class BaseSceneBasedCondition : public Host::Component {
    HOST_TYPE(BaseSceneBasedCondition, Host::Component, HOST_FIELD(m_condition), HOST_FIELD(m_playMode),
              HOST_FIELD(isForceTrueCondition))

public:
    /// What is left open does not hold.
    bool IsMatchCondition() const { return isForceTrueCondition || (m_condition && m_condition->Validate()); }

    void ApplyCurrentSetting();

protected:
    virtual Host::Ref<FNSound::IFnsPlayable> Sound() const = 0;

private:
    Host::Ref<Module::Generic::IValidator<>> m_condition;
    PlayMode m_playMode = PlayMode::Play;
    bool isForceTrueCondition = false;  // always holds
};

// ---- For music ----

class SceneBasedBgmCondition final : public BaseSceneBasedCondition {
    HOST_TYPE(SceneBasedBgmCondition, BaseSceneBasedCondition, HOST_FIELD(m_soundSource))

protected:
    void OnCreated() override;
    Host::Ref<FNSound::IFnsPlayable> Sound() const override;

private:
    Host::Ref<FNSound::FNSMusicSource> m_soundSource;  // else the one beside it
};

class SceneBasedBgmChanger final : public Host::Component {
    HOST_TYPE(SceneBasedBgmChanger, Host::Component, HOST_FIELD(m_listBgmChanger),
              HOST_OPERATION(ChangeBgmFromConditions))

public:
    void ChangeBgmFromConditions();

protected:
    void OnCreated() override;

private:
    std::vector<Host::Ref<SceneBasedBgmCondition>> m_listBgmChanger;  // else those below it
};

// ---- For anything that can be heard ----

class SceneBasedFnsPlayableCondition final : public BaseSceneBasedCondition {
    HOST_TYPE(SceneBasedFnsPlayableCondition, BaseSceneBasedCondition, HOST_FIELD(m_fnsPlayable))

protected:
    void OnCreated() override;
    Host::Ref<FNSound::IFnsPlayable> Sound() const override { return m_fnsPlayable; }

private:
    Host::Ref<FNSound::IFnsPlayable> m_fnsPlayable;  // else the first beside it
};

class SceneBasedFnsPlayableChanger final : public Host::Component {
    HOST_TYPE(SceneBasedFnsPlayableChanger, Host::Component, HOST_FIELD(m_listFnsPlayableChanger),
              HOST_OPERATION(ChangeFnsPlayableFromConditions))

public:
    void ChangeFnsPlayableFromConditions();

protected:
    void OnCreated() override;

private:
    std::vector<Host::Ref<SceneBasedFnsPlayableCondition>> m_listFnsPlayableChanger;  // else those below it
};

/// Gives a source the cue that somebody names, and plays it.
class SeInvoker final : public Host::Component {
    HOST_TYPE(SeInvoker, Host::Component, HOST_FIELD(m_source), HOST_OPERATION(PlayFNSSourceWithPlayQue))

public:
    void PlayFNSSourceWithPlayQue(const std::string& playCue);

protected:
    void OnCreated() override;

private:
    Host::Ref<FNSound::FNSSource> m_source;  // else the one beside it
};

}  // namespace Fennic::Solvane::Sound
