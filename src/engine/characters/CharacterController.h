// Loads the story's characters by their index in the character table, and provides their names and the positions of
// their voices:
//
//     const auto& characters = VelinManager::Objects()->Characters();
//     const auto guide = co_await characters->GetOrLoadCharacterAsync(1, token);
//     const auto name = characters->GetCharacterName(1);
//
// A character is unloaded when a preload request no longer lists it, unless its row has `IsPernament`. In a new game,
// all but the permanent characters are created anew. The returned lists are copies and do not update.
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

    // ---- Lifetime. The object controller calls these ----

    /// Begins to follow the storyline, the preload requests and the pause system, and loads the permanent characters.
    void Initialize();

    /// Resets every loaded character to its initial state.
    void Reset();

    /// Lets every loaded character look straight ahead, and resets the weights of its animation layers.
    void ResetOnSequenceEnd();

    /// Destroys all characters. The controller cannot be used afterwards.
    void Dispose();

    // ---- Characters ----

    /// Returns a loaded character. Empty when it is not loaded.
    Character GetCharacter(int index) const;
    Host::Task<Character> GetOrLoadCharacterAsync(int index, Host::CancellationToken token = {});

    /// Returns each loaded character with its index.
    Host::ScratchList<std::pair<int, Character>> LoadedEntities() const;

    /// Return the loaded characters that are active, and those that are spawned.
    Host::ScratchList<Character> GetActiveCharacters() const;
    Host::ScratchList<Character> GetSpawnedCharacters() const;

    /// Loads and activates the listed characters. All others are deactivated if they are permanent, or else destroyed.
    Host::Task<> PreloadCharactersAsync(std::vector<int> indices);
    Host::Task<> PreloadCharactersPernamentAsync(std::vector<int> indices);

    /// Sets the texture type of every loaded character, until the next background changes it.
    void SetCharaTextureAll(ObjectTextureType type) const;

    CharaAllDitherController& AllDither() { return m_allDither; }

    // ---- Speakers. They need a row in the character table, but not to be loaded ----

    StateTemporaryCharacters& States() { return m_states; }

    /// Returns the character's name in the player's text language, or the name that `States()` puts in its place. Empty
    /// without a row.
    std::optional<std::string> GetCharacterName(int index) const;

    /// Whether the name is shown in colour, and which one. Both are read from the character's own row; without a row
    /// the name is white.
    bool IsShouldColoredName(int index) const;
    Host::Color GetColorName(int index) const;

    /// Finds where the character's voice plays: at the target that a sequence has set with `States()`, or else at its
    /// own entity. If the character's row has a `VoiceSourceOverride`, that character is used instead. The character
    /// whose avatar the player wears speaks from the player's position.
    ///
    /// Returns false and empty references when there is no such target, or its entity is not spawned. If the target is
    /// not the root of an entity, only `pivot` is set.
    bool TryGetVoiceSource(int index, Host::Ref<BaseEntity>& entity, Host::Ref<Host::Transform>& pivot) const;

private:
    struct VoiceSource;

    VoiceSource FindVoiceSource(int index) const;
    void LoadWhileBusy(Host::Task<> load);
    void RenewAfterGame();

    std::shared_ptr<EntityContainerCharacter> _characters;
    Host::CancellationToken m_game;  // the game in which the characters were loaded last
    StateTemporaryCharacters m_states;
    CharaAllDitherController m_allDither;
    Host::SubscriptionGroup m_following;
};

}  // namespace Fennic::Velin
