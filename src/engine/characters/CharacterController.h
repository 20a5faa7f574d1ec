// The registry of the story's characters. It loads them by their index in the character table, and knows their names
// and where their voices come from:
//
//     const auto& characters = VelinManager::Objects()->Characters();
//     const auto guide = co_await characters->GetOrLoadCharacterAsync(1, token);
//     const auto name = characters->GetCharacterName(1);
//
// A character stays loaded for as long as each preload request lists it, or for good if its row says `IsPernament`. But
// a new game gets new ones, whatever the last one has done to them. Lists are copies: ask again for the present state.
#pragma once

#include "engine/characters/CharaAllDitherController.h"
#include "engine/characters/StateTemporaryCharacters.h"
#include "engine/core/VelinDefine.h"
#include "host/base/Color.h"
#include "host/base/Scratch.h"
#include "host/frame/Task.h"
#include "host/objects/Object.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Fennic::Velin {

class BaseEntity;
class EntityCharacter;
class EntityContainerCharacter;

class CharacterController final : public Host::Object {
public:
    using Character = Host::Ref<EntityCharacter>;

    CharacterController();

    // ---- Its life, which the object controller leads ----

    /// Follows the storyline, the preload requests and the pause system from now on, and loads the permanent
    /// characters.
    void Initialize();

    /// Puts every loaded character back to its initial state.
    void Reset();

    /// Lets every loaded character look ahead again, and gives its layers their first weights.
    void ResetOnSequenceEnd();

    /// Destroys all characters. The registry stays empty.
    void Dispose();

    // ---- Characters ----

    /// Never loads: empty when the character is not loaded.
    Character GetCharacter(int index) const;
    Host::Task<Character> GetOrLoadCharacterAsync(int index, Host::CancellationToken token = {});

    /// Each loaded character with its index.
    Host::ScratchList<std::pair<int, Character>> LoadedEntities() const;

    /// Those that do not sleep.
    Host::ScratchList<Character> GetActiveCharacters() const;
    Host::ScratchList<Character> GetSpawnedCharacters() const;

    /// Loads and wakes the listed characters. Of the others, the permanent ones sleep and the rest are destroyed.
    Host::Task<> PreloadCharactersAsync(std::vector<int> indices);
    Host::Task<> PreloadCharactersPernamentAsync(std::vector<int> indices);

    /// Gives every loaded character its texture of that type, until the next background brings another.
    void SetCharaTextureAll(ObjectTextureType type) const;

    CharaAllDitherController& AllDither() { return m_allDither; }

    // ---- Speakers. They need a row in the character table, but not to be loaded ----

    StateTemporaryCharacters& States() { return m_states; }

    /// The name in the player's text language, or the one that the character has borrowed. None without a row.
    std::optional<std::string> GetCharacterName(int index) const;

    /// These always come from the character's own row. Without one, the name is white and not coloured.
    bool IsShouldColoredName(int index) const;
    Host::Color GetColorName(int index) const;

    /// Finds where the character's voice plays: at the place that a sequence has lent it, else at its own entity. A
    /// row's `VoiceSourceOverride` first replaces the character by another. The character whose avatar the player wears
    /// speaks from the player.
    ///
    /// False, and both are empty, when there is no such place or its entity is not spawned. A lent place that is not
    /// the root of an entity gives a pivot alone.
    bool TryGetVoiceSource(int index, Host::Ref<BaseEntity>& entity, Host::Ref<Host::Transform>& pivot) const;

private:
    struct VoiceSource;

    VoiceSource FindVoiceSource(int index) const;
    void LoadWhileBusy(Host::Task<> load);
    void RenewAfterGame();

    std::shared_ptr<EntityContainerCharacter> _characters;
    Host::CancellationToken m_game;  // in which characters were loaded last
    StateTemporaryCharacters m_states;
    CharaAllDitherController m_allDither;
    Host::SubscriptionGroup m_following;
};

}  // namespace Fennic::Velin
