// Plays the voices of the story's lines at the positions of their speakers, and moves the speakers' lips:
//
//     VelinManager::Sound()->PlayVoice(key, *line, line->TargetCharacter(), false, false);
//     VelinManager::Sound()->StopVoice(1);
//
// A line's cue is named after its row, unless the row overrides it. All voices stop when the player confirms a line
// and when the storyline resets its temporary changes. Without a sound manager nothing plays.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/contracts/ISoundController.h"
#include "engine/core/hub/BaseVelinController.h"
#include "host/objects/Ref.h"

#include <map>

namespace Host {
class Transform;
}

namespace Fennic::Velin {

class BaseEntity;
struct ScenarioTextKey;

class SoundController final : public BaseVelinPernamentController, public ISoundController {
public:
    /// The highest index of a regular character. Speakers above it are parts of the NPC that talks.
    static constexpr int ID_CHARA_MAX = 2000;
    static constexpr int ID_DRONE = 2400;

    SoundController();

    // ---- Speaking ----

    /// Plays a line at its speaker, in place of his earlier one. It plays without a position, and no lips move, with
    /// `force2D`, in memory mode, for the index -1, for the player himself, and for a speaker who is nowhere.
    void PlayVoice(const ScenarioTextKey& scenarioTextKey, const ParamTextScenario& data, int characterIndex,
                   bool force2D, bool ignoreLipSync);
    void PlayVoiceByCommand(const CommandText& command, const ParamTextScenario& data) override;

    /// These stop the voice and the lips of one character, or of everybody, at once: also lips that a sequence moves.
    void StopVoice(int characterIndex);
    void StopAllVoice() override;

    /// Whether this character's voice is playing. For 0 and -1: whether any voice is playing.
    bool IsVoicePlaying(int characterIndex) const;
    bool IsAnyVoicePlaying() const override { return IsVoicePlaying(0); }

    // ---- Settings ----

    /// In memory mode every voice plays without a position.
    bool IsMemoryMode() const { return m_isMemoryMode; }
    void SetMemoryMode(bool flag) { m_isMemoryMode = flag; }

    /// Follows the player's voice language by itself. Every language but Japanese is spoken in English.
    Language CurrentLanguage() const { return m_currentLanguage; }
    void SetLanguage(Language lang);

    /// Stops all voices and leaves memory mode.
    void Reset();

    // ---- Where a voice comes from ----

    /// Finds the place that a sequence has lent the speaker, or else the loaded character that his row names. Both
    /// outputs are empty when there is neither. Returns the character index under which the voice plays.
    static int GetTargetReferences(int characterIndex, Host::Ref<Host::Transform>& targetPivot,
                                   Host::Ref<BaseEntity>& targetEntity);

    /// Returns the place of this speaker on the NPC that talks; there has to be one. `ignoreLipSync` becomes false only
    /// when that place is the voice pivot of a character.
    static Host::Ref<Host::Transform> GetNPCVoicePivot(int charaID, bool& ignoreLipSync);

    /// Returns which child of the NPC speaks for an index above `ID_CHARA_MAX`.
    static int GetNPCChildIndexByID(int charaID);

    void OnVelinStart() override;
    void OnVelinClose() override { Reset(); }

private:
    void OnVelinInitialized();

    /// Stops what this speaker says, and the lips that follow his voice. Lips that a sequence moves go on.
    void StopLine(int speaker);

    bool m_isMemoryMode = false;
    Language m_currentLanguage = Language::Japanese;
    std::map<int, Host::Ref<BaseEntity>> m_lips;  // whose lips follow a voice, by the index under which it plays
    Host::SubscriptionGroup m_stopSignals;  // the subscriptions that stop voices, renewed at each start of the engine
};

}  // namespace Fennic::Velin
