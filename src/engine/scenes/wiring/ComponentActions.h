// The four kinds of `BaseComponentAction`: speaking lines, changing the scene or the avatar, and ending the node.
//
//     { "$type": "ComponentActionTextMessage",
//       "m_lines": [ { "TimeOut": 2, "MessageLine": [ { "Key": { "IndexData": 143, "IndexParam": 143300 } } ] } ] }
//     { "$type": "ComponentActionChangeScene", "m_parameters": [ { "SceneName": "Yard", "SpawnIndex": 1 } ] }
#pragma once

#include "engine/core/data/ScenarioTextKey.h"
#include "engine/scenes/wiring/BaseComponentAction.h"
#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

// ---- Lines ----

struct ParamActionTextMessage {
    HOST_TYPE(ParamActionTextMessage, void, HOST_FIELD(Key), HOST_FIELD(ShowMessage), HOST_FIELD(PlayVoice),
              HOST_FIELD(Force2DVoice), HOST_FIELD(IgnoreLipsync), HOST_FIELD(DelaySecond))

    ScenarioTextKey Key{};
    bool ShowMessage = true;  // without effect: every message is shown
    bool PlayVoice = true;    // without effect: every voice is played
    bool Force2DVoice = false;
    bool IgnoreLipsync = false;
    float DelaySecond = 0;  // seconds of game time before the message
};

struct ParamActionTextMessageLine {
    HOST_TYPE(ParamActionTextMessageLine, void, HOST_FIELD(TimeOut), HOST_FIELD(MessageLine))

    float TimeOut = 0;  // seconds; a line that waits longer for other voices is dropped; 0 means no limit
    std::vector<ParamActionTextMessage> MessageLine{};
};

/// Speaks the messages of a line one after another, each when no other voice is playing. The text window stays open
/// while the voice plays, so a message without a voice is hardly visible.
class ComponentActionTextMessage final : public BaseComponentAction {
    HOST_TYPE(ComponentActionTextMessage, BaseComponentAction, HOST_FIELD(m_lines))

public:
    /// Adds a line, and returns the value for `DoAction` that speaks it.
    int AddMessageLine(ParamActionTextMessageLine line);

    /// Speaks a line, once the engine is ready. Fails with `VelinException` if a text row is missing.
    Host::Task<> ActionAsync(ParamActionTextMessageLine line, Host::CancellationToken token = {});

private:
    void InternalAction(int value) override;

    std::vector<ParamActionTextMessageLine> m_lines;
};

// ---- Changes behind a fade. The picture always fades in again, also after a failure ----

struct ParamSceneTransition {
    HOST_TYPE(ParamSceneTransition, void, HOST_FIELD(SceneName), HOST_FIELD(SpawnIndex))

    std::string SceneName{};
    int SpawnIndex = 0;
};

/// Moves the player to a spawn point of another scene, which replaces all scenes except for permanent ones. A second
/// call for the row that is already running does nothing, because both hands may trigger the same doorway.
class ComponentActionChangeScene final : public BaseComponentAction {
    HOST_TYPE(ComponentActionChangeScene, BaseComponentAction, HOST_FIELD(m_useAutoFade),
              HOST_FIELD(m_autoSaveBeforeTransition), HOST_FIELD(m_parameters))

public:
    /// Whether an auto-save is written, and when. It always stores the new scene and spawn point.
    HOST_INNER_ENUM(AutoSaveType, Ignore, SaveBeforeLoad, SaveAfterLoad)

    /// Changes the scene. Fails with `MissingSceneException` for an unknown scene, before anything is saved or
    /// unloaded.
    Host::Task<> SceneTransitionAsync(std::string sceneName, int spawnIndex, Host::CancellationToken token = {});

private:
    void InternalAction(int value) override;
    Host::Task<> FollowRowAsync(int value, ParamSceneTransition row);
    Host::Task<> SaveAndLoadAsync(std::string sceneName, int spawnIndex, Host::CancellationToken token);

    bool m_useAutoFade = true;
    AutoSaveType m_autoSaveBeforeTransition = AutoSaveType::Ignore;
    std::vector<ParamSceneTransition> m_parameters;

    std::optional<int> m_valueUnderWay;
};

struct ParamChangeAvatar {
    HOST_TYPE(ParamChangeAvatar, void, HOST_FIELD(AvatarIndex))

    int AvatarIndex = 0;
};

/// Gives the player another avatar. Its fade does not affect the fades of sequences.
class ComponentActionChangeAvatar final : public BaseComponentAction {
    HOST_TYPE(ComponentActionChangeAvatar, BaseComponentAction, HOST_FIELD(m_useAutoFade), HOST_FIELD(m_parameters))

public:
    Host::Task<> ChangeAvatarAsync(int avatarIndex, Host::CancellationToken token = {});

private:
    void InternalAction(int value) override;

    bool m_useAutoFade = true;
    std::vector<ParamChangeAvatar> m_parameters{ParamChangeAvatar()};
};

// ---- The storyline ----

/// Ends the running node of the storyline. The value is the node's result.
class ComponentActionEndStoryline final : public BaseComponentAction {
    HOST_TYPE(ComponentActionEndStoryline, BaseComponentAction)

    void InternalAction(int value) override;
};

}  // namespace Fennic::Velin
