/*
 * Turns a line of the story into a request to the voice manager and keeps the speaker's lips tied
 * to it. A line first gets its cue name, then its speaker's place, and only then is the speaker's
 * earlier line cut and the new one started. The search for the place may return another index than
 * the one asked for; the found index is the key both for the voice and in `m_lips`, so one number
 * stops both. Stopping also has to work without a sound manager, because lips can move without a
 * voice.
 */
#include "engine/commands/sound/SoundController.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/characters/CharacterController.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/commands/text/CommandText.h"
#include "engine/core/EntityException.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/addons/EntityAddonLipSync.h"
#include "engine/player/EntityPlayer.h"
#include "engine/state/StateConfig.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/tables/ParamText.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/base/Log.h"
#include "host/streams/TimeStreams.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/VoiceManager.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin {
namespace {

using FNSound::SoundManager;
using Solvane::SubQuest::SubQuestManager;

// Positions among the children of the talking NPC's transform, counted from 0. Whoever reorders
// these children also moves the voices.
constexpr int CHILD_INDEX_DRONE = 1;
constexpr int CHILD_INDEX_HEART = 3;

/// A key that was written in content may give only its two indices.
std::string CueNameOf(const ScenarioTextKey& key, const ParamTextScenario& data) {
    // An override ID wins over both forms of the key: with override 7 the cue is "7", even if the
    // key carries a string.
    if (data.HasOverrideVoice()) {
        return std::to_string(data.OverrideVoiceID());
    }
    return key.IndexParamString.empty() ? std::to_string(key.IndexParam) : key.IndexParamString;
}

/// Where a line is spoken. Without a pivot it has no position.
struct Speaker {
    int index;
    Host::Ref<Host::Transform> pivot{};
    Host::Ref<BaseEntity> lips{};  // the entity whose lips move; may be empty
};

// Tries the sources in a fixed order: what `GetTargetReferences` finds, then either the talking
// NPC or the general voice source. The index comes from the first step even when the pivot comes
// from a later one.
Speaker FindSpeaker(int characterIndex, bool ignoreLipSync) {
    Host::Ref<Host::Transform> pivot;
    Host::Ref<BaseEntity> entity;
    const int index = SoundController::GetTargetReferences(characterIndex, pivot, entity);
    if (!pivot) {
        if (SubQuestManager::HasInstance() && SubQuestManager::Instance()->IsNPCTalking()) {
            pivot = SoundController::GetNPCVoicePivot(index, ignoreLipSync);
        } else {
            VelinManager::Objects()->Characters()->TryGetVoiceSource(index, entity, pivot);
        }
    }
    // Returning the index alone leaves pivot and lips empty, which sends `PlayVoice` down its 2D
    // branch and keeps the speaker out of `m_lips`.
    if (!pivot || entity.As<EntityPlayer>()) {
        return {index};
    }
    return {index, pivot, ignoreLipSync ? nullptr : entity};
}

/// When the voice cannot start, the line goes on without it.
void Play2D(const std::string& cueName, int characterIndex) {
    // `PlayVoice` has already stopped the speaker's earlier line when it gets here, so after a
    // failure he is silent.
    try {
        SoundManager::Voice()->Play2D(cueName, characterIndex);
    } catch (const std::exception&) {
        Host::Log::Error(fmt::format("Error: cueName: {}, characterIndex: {}", cueName, characterIndex));
    }
}

// A character with an animation controller moves its lips through that. Anything else, also a
// character without a controller, needs the lip sync addon. An empty entity is simply passed over,
// so callers need not check.
void StartLipSync(const Host::Ref<BaseEntity>& entity, const ScenarioTextKey& key) {
    if (const auto character = entity.As<EntityCharacter>(); character && character->CharaAnimController()) {
        character->CharaAnimController()->SetLipSyncAnim(key);
    } else if (const auto lips = entity ? entity->GetAddon<EntityAddonLipSync>() : nullptr) {
        lips->PlayLipSync(key);
    }
}

// Picks the component in the same order as `StartLipSync`, so that the stop reaches what was
// started. Change both together.
void StopLipSync(const Host::Ref<BaseEntity>& entity) {
    if (const auto character = entity.As<EntityCharacter>(); character && character->CharaAnimController()) {
        character->CharaAnimController()->StopLipSyncAnimation();
    } else if (const auto lips = entity ? entity->GetAddon<EntityAddonLipSync>() : nullptr) {
        lips->StopLipSync();
    }
}

}  // namespace

// ---- Its life ----

SoundController::SoundController() {
    // `Take(1)` lets only the first completion through, so the language is not watched twice.
    VelinManager::InitializeCompletedAsObservable().Take(1).Subscribe([this] { OnVelinInitialized(); }).AddTo(this);
}

void SoundController::OnVelinInitialized() {
    // The function goes through `VelinManager` at each call instead of keeping the config, so a
    // config object that is replaced is still followed.
    Host::Watch([] {
        return VelinManager::States()->Config()->LanguageVoice;
    }).Subscribe([this](Language language) {
          SetLanguage(language);
      }).AddTo(this);
}

void SoundController::OnVelinStart() {
    Reset();
    // Drops the subscriptions of the previous start. Otherwise each restart would add one more
    // pair of handlers.
    m_stopSignals = {};
    m_stopSignals.Add(
        VelinManager::Storyline()->OnResetTemporaryChangesRequestedAsObservable().Subscribe([this] { Reset(); }));
    m_stopSignals.Add(
        VelinManager::TextMessage()->OnMessageInputConfirmedAsObservable().Subscribe([this] { StopAllVoice(); }));
}

void SoundController::Reset() {
    StopAllVoice();
    SetMemoryMode(false);
}

void SoundController::SetLanguage(Language lang) {
    // Stored before the check, so `CurrentLanguage` gives the chosen language without a sound
    // manager too.
    m_currentLanguage = lang;
    if (SoundManager::HasInstance()) {
        using enum FNSound::EnumLanguage;
        SoundManager::Instance()->SetLanguage(lang == Language::Japanese ? _ja : _en);
    }
}

// ---- Speaking ----

void SoundController::PlayVoiceByCommand(const CommandText& command, const ParamTextScenario& data) {
    // A row that names no character stays silent on this route, even if it overrides the cue.
    if (data.HasAnyChara()) {
        PlayVoice(command.CachedKey(), data, data.TargetCharacter(), command.Is2DVoice, command.IsIgnoreLipsyncFile);
    }
}

void SoundController::PlayVoice(const ScenarioTextKey& scenarioTextKey, const ParamTextScenario& data,
                                int characterIndex, bool force2D, bool ignoreLipSync) {
    // This return comes before `StopLine`, so a line that ignores its voice does not cut the
    // speaker's earlier one.
    if (data.IsIgnoreVoice() || !SoundManager::Voice()) {
        return;
    }
    const std::string cueName = CueNameOf(scenarioTextKey, data);
    // One of the three reasons is enough, and then no place is searched and the given index is
    // kept. With `force2D`, character 12 plays under 12 even while a sequence lends him the place
    // of character 7.
    const bool is2D = force2D || m_isMemoryMode || characterIndex == VelinDefine::InvalidIndex;
    const Speaker speaker = is2D ? Speaker{characterIndex} : FindSpeaker(characterIndex, ignoreLipSync);
    // Has to come before the new voice starts, since both use the same index and the new line
    // would be cut off otherwise.
    StopLine(speaker.index);  // nobody speaks two lines at once
    if (speaker.pivot) {
        SoundManager::Voice()->Play3D(cueName, speaker.pivot, speaker.index);
        StartLipSync(speaker.lips, scenarioTextKey);
        // `StopLine` has just removed the old entry for this index. An empty entity may be stored;
        // stopping it later does nothing.
        m_lips[speaker.index] = speaker.lips;
    } else {
        Play2D(cueName, speaker.index);
    }
}

void SoundController::StopLine(int speaker) {
    if (const auto voices = SoundManager::Voice()) {
        voices->StopWithoutReleaseTime(speaker);
    }
    // `extract` takes the entry out of the map, or yields an empty node for an unknown index, so a
    // second stop finds nothing left to do here.
    if (const auto lips = m_lips.extract(speaker)) {
        StopLipSync(lips.mapped());
    }
}

void SoundController::StopVoice(int characterIndex) {
    StopLine(characterIndex);
    // Reaches the character's lips even when `m_lips` has no entry for them, as when something
    // other than `PlayVoice` moves them.
    StopLipSync(VelinManager::Objects()->GetCharacter(characterIndex));
}

void SoundController::StopAllVoice() {
    if (const auto voices = SoundManager::Voice()) {
        voices->StopWithoutReleaseTime(false);
    }
    // The member is already empty when the loop runs over the old entries, so nothing done while
    // stopping can disturb the iteration.
    for (const auto& [speaker, entity] : std::exchange(m_lips, {})) {
        StopLipSync(entity);
    }
    if (const auto& objects = VelinManager::Objects()) {  // empty while the program ends
        // The loop above knows only lips that were started here, and these may belong to entities
        // that are not characters. This pass adds the spawned characters, so neither replaces the
        // other.
        std::ranges::for_each(objects->GetSpawnedChara(), StopLipSync);
    }
}

bool SoundController::IsVoicePlaying(int characterIndex) const {
    const auto voices = SoundManager::Voice();
    return voices && voices->IsPlaying(characterIndex);
}

// ---- Where a voice comes from ----

int SoundController::GetTargetReferences(int characterIndex, Host::Ref<Host::Transform>& targetPivot,
                                         Host::Ref<BaseEntity>& targetEntity) {
    // Cleared first because several returns below leave the outputs untouched, and callers read an
    // empty pivot as "not found".
    targetPivot = nullptr;
    targetEntity = nullptr;
    const VelinObjectController& objects = *VelinManager::Objects();

    if (const auto lent = objects.Characters()->States().TryGetOverrideVoicePivot(characterIndex)) {
        const auto& [target, processor] = *lent;
        try {
            targetPivot = ParamEntityTargetHelper::GetTransform(target, processor.get());
        } catch (const EntityTargetNotExistException&) {  // an entity that is not loaded lends no place
            // Does not fall back to the character's own row. Both outputs are still empty, so
            // `FindSpeaker` goes on to its other sources.
            return characterIndex;
        }
        targetEntity = ParamEntityTargetHelper::GetEntity(target, processor.get());
        // If speaker 3 is lent the place of character 7, the voice plays under 7 and replaces what
        // 7 is saying. A place on any other type of target keeps 3.
        return target.Type == EntityTargetType::Character ? target.PrimaryIndex : characterIndex;
    }

    if (const auto row = VelinManager::Database()->Characters->DictParams->Find(characterIndex)) {
        // A row 20 with `VoiceSourceOverride` 5 speaks from character 5 and returns 5; with 0 or
        // less it speaks from 20. If that source is not loaded, the index that was passed in is
        // returned instead.
        const int source = row->VoiceSourceOverride >= 1 ? row->VoiceSourceOverride : row->Index;
        if (const auto character = objects.GetCharacter(source)) {
            targetPivot = character->PivotVoice();
            targetEntity = character;
            return source;
        }
    }
    return characterIndex;
}

Host::Ref<Host::Transform> SoundController::GetNPCVoicePivot(int charaID, bool& ignoreLipSync) {
    const Host::SceneObject& npc = *SubQuestManager::Instance()->TalkingNPC();
    // The limit itself still counts as a character: 2000 takes this branch, 2001 is looked up
    // among the children.
    if (charaID <= ID_CHARA_MAX) {
        const auto character = npc.GetAbove<EntityCharacter>();
        ignoreLipSync = !character;
        return character ? character->PivotVoice() : npc.Place();
    }
    ignoreLipSync = true;
    const auto children = npc.Place()->Children();
    const int child = GetNPCChildIndexByID(charaID);
    // Child 3 needs at least four children. With fewer, the voice comes from the NPC's own place.
    return child < std::ssize(children) ? children[child] : npc.Place();
}

int SoundController::GetNPCChildIndexByID(int charaID) {
    // Every index but `ID_DRONE` ends at the heart, so regular characters have to be sorted out
    // before the call.
    return charaID == ID_DRONE ? CHILD_INDEX_DRONE : CHILD_INDEX_HEART;
}

}  // namespace Fennic::Velin
