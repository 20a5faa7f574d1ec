// Components with which a scene chooses its sounds by the state of the story, without a scenario command. Calling a
// changer applies the first of its conditions that is true, and no other:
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
              HOST_FIELD(isForceTrueCondition), HOST_OPERATION(ApplyCurrentSetting))

public:
    /// Whether the condition is true. False if none is set.
    bool IsMatchCondition() const { return isForceTrueCondition || (m_condition && m_condition->Validate()); }

    void ApplyCurrentSetting();

protected:
    virtual Host::Ref<FNSound::IFnsPlayable> Sound() const = 0;

private:
    Host::Ref<Module::Generic::IValidator<>> m_condition;
    PlayMode m_playMode = PlayMode::Play;
    bool isForceTrueCondition = false;  // the condition is always true
};

// ---- For music ----

class SceneBasedBgmCondition final : public BaseSceneBasedCondition {
    HOST_TYPE(SceneBasedBgmCondition, BaseSceneBasedCondition, HOST_FIELD(m_soundSource))

protected:
    void OnCreated() override;
    Host::Ref<FNSound::IFnsPlayable> Sound() const override;

private:
    Host::Ref<FNSound::FNSMusicSource> m_soundSource;  // if empty, the one on the same object
};

class SceneBasedBgmChanger final : public Host::Component {
    HOST_TYPE(SceneBasedBgmChanger, Host::Component, HOST_FIELD(m_listBgmChanger),
              HOST_OPERATION(ChangeBgmFromConditions))

public:
    void ChangeBgmFromConditions();

protected:
    void OnCreated() override;

private:
    std::vector<Host::Ref<SceneBasedBgmCondition>> m_listBgmChanger;  // if empty, those on child objects
};

// ---- For anything that can be heard ----

class SceneBasedFnsPlayableCondition final : public BaseSceneBasedCondition {
    HOST_TYPE(SceneBasedFnsPlayableCondition, BaseSceneBasedCondition, HOST_FIELD(m_fnsPlayable))

protected:
    void OnCreated() override;
    Host::Ref<FNSound::IFnsPlayable> Sound() const override { return m_fnsPlayable; }

private:
    Host::Ref<FNSound::IFnsPlayable> m_fnsPlayable;  // if empty, the first one on the same object
};

class SceneBasedFnsPlayableChanger final : public Host::Component {
    HOST_TYPE(SceneBasedFnsPlayableChanger, Host::Component, HOST_FIELD(m_listFnsPlayableChanger),
              HOST_OPERATION(ChangeFnsPlayableFromConditions))

public:
    void ChangeFnsPlayableFromConditions();

protected:
    void OnCreated() override;

private:
    std::vector<Host::Ref<SceneBasedFnsPlayableCondition>>
        m_listFnsPlayableChanger;  // if empty, those on child objects
};

/// Plays any cue by its name on a source.
class SeInvoker final : public Host::Component {
    HOST_TYPE(SeInvoker, Host::Component, HOST_FIELD(m_source), HOST_OPERATION(PlayFNSSourceWithPlayQue))

public:
    void PlayFNSSourceWithPlayQue(const std::string& playCue);

protected:
    void OnCreated() override;

private:
    Host::Ref<FNSound::FNSSource> m_source;  // if empty, the one on the same object
};

}  // namespace Fennic::Solvane::Sound
