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
    float DelaySecond = 0;  // of game time, before the message
};

struct ParamActionTextMessageLine {
    HOST_TYPE(ParamActionTextMessageLine, void, HOST_FIELD(TimeOut), HOST_FIELD(MessageLine))

    float TimeOut = 0;  // the line is dropped when other voices keep it from starting for more seconds; 0 means never
    std::vector<ParamActionTextMessage> MessageLine{};
};

/// Speaks the messages of a line one after another, each when no other voice plays. A window stays open for as long as
/// its voice plays, so a row without a voice is hardly seen.
class ComponentActionTextMessage final : public BaseComponentAction {
    HOST_TYPE(ComponentActionTextMessage, BaseComponentAction, HOST_FIELD(m_lines))

public:
    /// Returns the value that speaks the new line.
    int AddMessageLine(ParamActionTextMessageLine line);

    /// Waits for the engine first. A row that is missing ends the line with a `VelinException`.
    Host::Task<> ActionAsync(ParamActionTextMessageLine line, Host::CancellationToken token = {});

private:
    void InternalAction(int value) override;

    std::vector<ParamActionTextMessageLine> m_lines;
};

// ---- Changes behind a fade. The picture comes back on every way out of them ----

struct ParamSceneTransition {
    HOST_TYPE(ParamSceneTransition, void, HOST_FIELD(SceneName), HOST_FIELD(SpawnIndex))

    std::string SceneName{};
    int SpawnIndex = 0;
};

/// Takes the player to a spawn point of another scene, in place of all scenes but the permanent ones. A call for the
/// row that is under way already does nothing: each of two hands that enter a doorway makes one.
class ComponentActionChangeScene final : public BaseComponentAction {
    HOST_TYPE(ComponentActionChangeScene, BaseComponentAction, HOST_FIELD(m_useAutoFade),
              HOST_FIELD(m_autoSaveBeforeTransition), HOST_FIELD(m_parameters))

public:
    /// Whether and when an auto-save is written. Either way it names the new scene and spawn point.
    HOST_INNER_ENUM(AutoSaveType, Ignore, SaveBeforeLoad, SaveAfterLoad)

    /// An unknown scene fails with `MissingSceneException` before anything is saved or unloaded.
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

/// Gives the player another avatar. Its fade has a layer of its own, and leaves those of sequences alone.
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
