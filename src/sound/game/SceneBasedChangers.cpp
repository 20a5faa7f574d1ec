/*
 * Lets a scene choose a sound: a changer goes through its conditions in order, and the first that
 * matches plays, stops or changes its own sound. References left empty are filled in at creation,
 * from the same object for sounds and from the objects below for conditions.
 */
#include "sound/game/SceneBasedChangers.h"

#include "host/objects/SceneObject.h"
#include "sound/placed/FNSMusicSource.h"
#include "sound/placed/FNSSource.h"

#include <algorithm>

namespace Fennic::Solvane::Sound {
namespace {

template <class T>
void FindBeside(const Host::Component& owner, Host::Ref<T>& part) {
    if (!part) {
        part = owner.Self()->Get<T>();
    }
}

// One entry set by hand is enough to turn off the search, so conditions on child objects that are
// missing from such a list are not tried.
template <class T>
void FindBelow(const Host::Component& owner, std::vector<Host::Ref<T>>& conditions) {
    if (conditions.empty()) {
        conditions = owner.Self()->GetAllBelow<T>();
    }
}

template <class T>
void ApplyFirst(const std::vector<Host::Ref<T>>& conditions) {
    // The order of the list is the priority, and empty entries are skipped. With results false,
    // true, true, the second is applied and the third is not even evaluated. Without a match, the
    // current sound stays as it is.
    const auto found = std::ranges::find_if(
        conditions, [](const auto& condition) { return condition && condition->IsMatchCondition(); });
    if (found != conditions.end()) {
        (*found)->ApplyCurrentSetting();
    }
}

}  // namespace

// Does not test the condition itself, so calling this operation directly applies the setting in
// any case.
void BaseSceneBasedCondition::ApplyCurrentSetting() {
    const auto sound = Sound();
    switch (m_playMode) {
        case PlayMode::Play:
            return sound->PlaySound();
        case PlayMode::Stop:
            return sound->StopSound();
        case PlayMode::ChangeFx:
            return sound->ChangeSoundFx();
    }
}

void SceneBasedBgmCondition::OnCreated() {
    FindBeside(*this, m_soundSource);
}

// Defined here because the conversion to IFnsPlayable needs the full class, which the header only
// declares.
Host::Ref<FNSound::IFnsPlayable> SceneBasedBgmCondition::Sound() const {
    return m_soundSource;
}

void SceneBasedBgmChanger::OnCreated() {
    FindBelow(*this, m_listBgmChanger);
}

void SceneBasedBgmChanger::ChangeBgmFromConditions() {
    ApplyFirst(m_listBgmChanger);
}

void SceneBasedFnsPlayableCondition::OnCreated() {
    FindBeside(*this, m_fnsPlayable);
}

void SceneBasedFnsPlayableChanger::OnCreated() {
    FindBelow(*this, m_listFnsPlayableChanger);
}

void SceneBasedFnsPlayableChanger::ChangeFnsPlayableFromConditions() {
    ApplyFirst(m_listFnsPlayableChanger);
}

void SeInvoker::OnCreated() {
    FindBeside(*this, m_source);
}

void SeInvoker::PlayFNSSourceWithPlayQue(const std::string& playCue) {
    // The cue is written into the source, and nothing here restores the former one afterwards.
    m_source->PlayCue = playCue;
    m_source->PlaySound();
}

}  // namespace Fennic::Solvane::Sound
