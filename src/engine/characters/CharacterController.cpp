/*
 * Owns the story's characters through an entity container, and works out who speaks under which
 * name and from where. Initialize subscribes to the storyline and the preload requests. Loads that
 * these start run under the busy locker, while other callers await the container's tasks
 * themselves. Loading on request first checks whether a new game has begun, so that entities of
 * the former game are renewed before they are handed out. Names and voices combine the character
 * table with the temporary overrides in m_states, which a storyline event resets separately from
 * the entities.
 */
#include "engine/characters/CharacterController.h"

#include "engine/characters/AvatarController.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/graph/AnimatorPause.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/loading/EntityContainerCharacter.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/entities/looks/EntityAddonRendererChara.h"
#include "engine/state/StorylineController.h"
#include "engine/text/tables/VelinTextController.h"

namespace Fennic::Velin {
namespace {

const auto& Rows() {
    return *VelinManager::Database()->Characters->DictParams;
}

/// Null for a negative index, and for one that the table does not have.
std::shared_ptr<DataCharacters::Param> RowOf(int index) {
    return index < 0 ? nullptr : Rows().Find(index);
}

// A negative index never matches, even if CurrentIndex() is negative too.
bool IsPlayedByPlayer(int index) {
    return index >= 0 && index == VelinManager::Objects()->Avatars()->CurrentIndex();
}

std::vector<int> PermanentIndices() {
    std::vector<int> indices;
    for (const auto& row : Rows().Rows()) {
        if (row->IsPernament) {
            indices.push_back(row->Index);
        }
    }
    return indices;
}

}  // namespace

// ---- Its life ----

CharacterController::CharacterController() : _characters(std::make_shared<EntityContainerCharacter>()) {}

// The callbacks capture a bare this, so each subscription goes into m_following, which Dispose
// clears.
void CharacterController::Initialize() {
    const StorylineController& story = *VelinManager::Storyline();
    m_following.Add(story.OnResetTemporaryChangesRequestedAsObservable().Subscribe([this] { m_states.Reset(); }));
    m_following.Add(story.OnAfterStorylineSceneAnyStatusAsObservable().Subscribe([this] { ResetOnSequenceEnd(); }));
    // Dereferencing the keys copies the list into the by-value parameter, so the load does not
    // depend on the request's own list.
    VelinManager::Preloads()
        ->PreloadRequestedAsObservable(PreloadDefine::IntType::Character)
        .Subscribe([this](const PreloadKeys<int>& indices) { LoadWhileBusy(PreloadCharactersAsync(*indices)); })
        .AddTo(m_following);
    m_following.Add(AnimatorPause::Follow());
    LoadWhileBusy(PreloadCharactersPernamentAsync(PermanentIndices()));
}

// The callers are an event callback and Initialize, neither of which can await, so the busy locker
// takes the task over.
void CharacterController::LoadWhileBusy(Host::Task<> load) {
    VelinManager::Busy()->ProcessBusyForget(std::move(load), BusyPriorityType::MinorRoutine, this);
}

// The exchange stores the current game's token and returns the earlier one, so a change renews the
// entities once. With tokens A, A, B on three calls after A was stored, only the third renews.
void CharacterController::RenewAfterGame() {
    const Host::CancellationToken game = VelinManager::Events()->GameLifetime();
    if (std::exchange(m_game, game) != game) {
        _characters->RenewEntities();
    }
}

void CharacterController::Reset() {
    for (const Character& character : _characters->GetAllEntities()) {
        if (!character->Self()->IsActiveSelf()) {
            character->SetLocalAlpha(0);  // it cannot fade out, and would stay off in the next scene too
        }
    }
    _characters->ResetEntities();
}

// Undoes what a sequence may have left on a character. The additional layer rests at 0, while idle
// and sway return to DefaultLayerWeight. Characters without an animation controller are skipped.
void CharacterController::ResetOnSequenceEnd() {
    for (const Character& character : _characters->GetAllEntities()) {
        if (const auto& anim = character->CharaAnimController()) {
            anim->SetNextLookAtTarget(nullptr, 0, CharaAnimController::DEFAULT_SWITCH_TIME);
            anim->SetAdditinalMotionWeight(0, true);
            anim->SetIdleMotionWeight(CharaAnimController::DefaultLayerWeight, true);
            anim->SetSwayMotionWeight(CharaAnimController::DefaultLayerWeight, true);
        }
    }
}

// The subscriptions go first, so that no storyline or preload event can start work on a container
// that is already disposed.
void CharacterController::Dispose() {
    m_following.Clear();
    _characters->Dispose();
    m_states.Dispose();
}

// ---- Characters ----

CharacterController::Character CharacterController::GetCharacter(int index) const {
    return _characters->GetEntity(index);
}

// This is no coroutine but passes on the container's task, so the check for a new game happens at
// the call itself and not when the task is first awaited.
Host::Task<CharacterController::Character> CharacterController::GetOrLoadCharacterAsync(int index,
                                                                                        Host::CancellationToken token) {
    RenewAfterGame();
    return _characters->GetOrLoadEntityAsync(index, std::move(token));
}

Host::ScratchList<std::pair<int, CharacterController::Character>> CharacterController::LoadedEntities() const {
    return _characters->LoadedEntites();
}

Host::ScratchList<CharacterController::Character> CharacterController::GetActiveCharacters() const {
    return _characters->GetActiveEntities();
}

Host::ScratchList<CharacterController::Character> CharacterController::GetSpawnedCharacters() const {
    return _characters->GetSpawnedEntities();
}

void CharacterController::SetCharaTextureAll(ObjectTextureType type) const {
    for (const Character& character : _characters->GetAllEntities()) {
        if (const auto look = character->GetAddon<EntityAddonRendererChara>()) {
            look->SetTexture(type);
        }
    }
}

// The shared, constant list gives the container's task its own hold on the indices after this
// function has returned.
Host::Task<> CharacterController::PreloadCharactersAsync(std::vector<int> indices) {
    RenewAfterGame();
    return _characters->PreloadEntityAsync(std::make_shared<const std::vector<int>>(std::move(indices)));
}

// Leaves m_game alone, so the next ordinary load still notices that a new game has begun.
Host::Task<> CharacterController::PreloadCharactersPernamentAsync(std::vector<int> indices) {
    return _characters->PreloadPernamentAsync(std::move(indices));
}

// ---- Names ----

std::optional<std::string> CharacterController::GetCharacterName(int index) const {
    if (index < 0) {
        return std::nullopt;
    }
    // Index 0 is a valid character, so only a negative result means that no name is borrowed. If
    // character 3 borrows from 7, row 7 is read; if that row is missing, the name is empty and
    // does not fall back to row 3.
    const int borrowed = m_states.GetOverrideNameIndex(index);
    const auto row = RowOf(borrowed >= 0 ? borrowed : index);
    return row ? row->DisplayNames.GetText(VelinManager::Texts()->CurrentLanguage()) : std::nullopt;
}

bool CharacterController::IsShouldColoredName(int index) const {
    const auto row = RowOf(index);
    return row && row->IsApplyColorName;
}

Host::Color CharacterController::GetColorName(int index) const {
    const auto row = RowOf(index);
    return row ? row->ColorName : ColorDefine::White;
}

// ---- Voices ----

struct CharacterController::VoiceSource {
    /// The entity's voice pivot, wherever it stands.
    static VoiceSource At(const Host::Ref<BaseEntity>& entity) {
        return entity ? VoiceSource{entity, entity->PivotVoice()} : VoiceSource();
    }

    // A character can be loaded without being spawned; it then has no voice position. The player's
    // entity is used without this test.
    static VoiceSource IfSpawned(const Host::Ref<BaseEntity>& entity) {
        return entity && entity->IsSpawned() ? At(entity) : VoiceSource();
    }

    static VoiceSource AtPlayer() { return At(VelinManager::Objects()->GetEntity(EntityType::Player, 0)); }

    /// For a target that is neither the player nor a character.
    static VoiceSource AtObject(const ParamEntityTarget& target, const SequenceProcessor* processor) {
        const auto object = ParamEntityTargetHelper::GetGameObject(target, processor);
        if (!object) {
            return {};
        }
        const auto entity = ParamEntityTargetHelper::GetVelinEntity(object);
        // A secondary pivot is looked up on the target's entity, so an object without one yields
        // nothing. The entity is left out of the result because the voice plays at that pivot and
        // not at the entity's voice pivot.
        if (!target.IsBasePivot()) {
            Host::Ref<Host::Transform> pivot;
            return entity && entity->TryGetPivotTransform(target.SecondaryIndex, pivot) ? VoiceSource{nullptr, pivot}
                                                                                        : VoiceSource();
        }
        // A plain scene object without an entity has no voice pivot or spawn state, so its own
        // transform serves.
        return entity ? IfSpawned(entity) : VoiceSource{nullptr, object->Place()};
    }

    Host::Ref<BaseEntity> entity;
    // Null means that no source was found; TryGetVoiceSource derives its result from this alone.
    Host::Ref<Host::Transform> pivot;
};

bool CharacterController::TryGetVoiceSource(int index, Host::Ref<BaseEntity>& entity,
                                            Host::Ref<Host::Transform>& pivot) const {
    const auto row = RowOf(index);
    // The override is followed for one step only. If row 4 names 9, the search runs for 9,
    // including a target that a sequence set for 9; a target set for 4 is ignored, and so is an
    // override in row 9.
    const VoiceSource source = FindVoiceSource(row && row->VoiceSourceOverride >= 0 ? row->VoiceSourceOverride : index);
    entity = source.entity;
    pivot = source.pivot;
    return static_cast<bool>(pivot);
}

// A target set by a sequence wins over the character's own entity. A lending character is used
// directly, without looking for a target lent to it in turn.
CharacterController::VoiceSource CharacterController::FindVoiceSource(int index) const {
    if (const auto lent = m_states.TryGetOverrideVoicePivot(index)) {
        switch (lent->target.Type) {
            case EntityTargetType::Player:
            case EntityTargetType::Avatar:
                return VoiceSource::AtPlayer();
            case EntityTargetType::Character:
                if (IsPlayedByPlayer(lent->target.PrimaryIndex)) {
                    return VoiceSource::AtPlayer();
                }
                if (const Character lender = GetCharacter(lent->target.PrimaryIndex)) {
                    // A lender that is loaded but not spawned ends the search with an empty
                    // source. Only one that is not loaded leads on to the character's own entity.
                    return VoiceSource::IfSpawned(lender);
                }
                break;  // one that is not loaded is passed over
            default:
                return VoiceSource::AtObject(lent->target, lent->processor.get());
        }
    }
    return IsPlayedByPlayer(index) ? VoiceSource::AtPlayer() : VoiceSource::IfSpawned(GetCharacter(index));
}

}  // namespace Fennic::Velin
