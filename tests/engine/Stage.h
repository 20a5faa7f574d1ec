// Test versions of the controllers that the engine's core needs. Scenes are only names, and the player stays where he
// is put:
//
//     EngineRig engine;
//     const auto stage = Stage::Enter();
//     ...
//     EXPECT_EQ(stage->SceneName(), "Street");
#pragma once

#include "engine/core/TestLocomotion.h"
#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/IPreloadController.h"
#include "engine/core/contracts/ISoundController.h"
#include "engine/core/contracts/IVelinInteractionController.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/IVelinSceneController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/loading/PreloadRegisterToken.h"
#include "engine/scenes/ParamSceneLocation.h"
#include "host/base/Errors.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"

#include <optional>

namespace Fennic::Velin {

// One object plays five controllers, so a test can steer and read them all in one place. The
// public fields are both its settings, such as `failing` and `spawns`, and its records, such as
// `history` and `silences`.
struct Stage final : IVelinSceneController,
                     IVelinObjectController,
                     IVelinInteractionController,
                     IPreloadController,
                     ISoundController {
    // Keeps the last spawn index it was given; -1 means that none was set yet.
    struct Spawns final : ISceneDescriptor {
        void SetPlayerToSpawn(int targetSpawnIndex) override { last = targetSpawnIndex; }
        int last = -1;
    };
    // The record of one loaded scene. Its descriptor is null if the stage had no `spawns` at the
    // time of loading.
    struct Scene final : IManagedScene {
        const std::string& Name() const override { return name; }
        Host::Ref<ISceneDescriptor> RegisteredDescriptor() const override { return spawns; }
        std::string name;
        std::shared_ptr<Spawns> spawns;
    };

    // A player who is nothing but a transform. Moves take effect at once, whatever the warp mode.
    struct Body final : IEntityPlayer {
        Host::Ref<Host::Transform> MyTransform() const override {
            if (!place) {  // it may be destroyed together with a scene
                place = Host::SceneObject::Create("Player")->Place();
            }
            return place;
        }
        Host::Ref<Host::Transform> CameraPivotTransform() const override { return {}; }
        void MoveToTransform(const Host::Ref<Host::Transform>& target, WarpMode mode) override {
            // `target` has to be set, since its position and rotation are read here.
            MoveToPositionRotation(target->Position(), target->Rotation(), mode);
        }
        void MoveToGround() override {}
        void MoveToPositionRotation(const glm::vec3& position, const glm::quat& rotation, WarpMode) override {
            // Goes through MyTransform() and not `place`, so that a destroyed transform is made
            // anew before it is moved.
            MyTransform()->SetPosition(position);
            MyTransform()->SetRotation(rotation);
        }
        // Mutable because the const MyTransform() creates it on first use, and again after its
        // object was destroyed.
        mutable Host::Ref<Host::Transform> place;
    };

    // Enters the same stage under each of its five contracts, and its locomotion as a separate
    // object. Call it again after the engine was restarted, as the new hub needs controllers too;
    // the new stage starts with empty records.
    static std::shared_ptr<Stage> Enter() {
        const auto stage = std::make_shared<Stage>();
        Neighbours::Enter<IVelinSceneController>(stage);
        Neighbours::Enter<IVelinObjectController>(stage);
        Neighbours::Enter<IVelinInteractionController>(stage);
        Neighbours::Enter<IPreloadController>(stage);
        Neighbours::Enter<ISoundController>(stage);
        Neighbours::Enter<ILocomotionController>(stage->locomotion);
        return stage;
    }

    /// The name of the current scene; empty if there is none.
    std::string SceneName() const { return scene ? scene->name : ""; }

    /// Returns all that is locked or reserved at the moment, such as "busy 2, preloads 1". Empty if nothing is.
    std::string Held() const {
        std::string text;
        // Leaves out whatever is 0 and puts a comma only between entries, so an idle stage gives
        // an empty text.
        const auto add = [&](std::string_view name, int value) {
            if (value != 0) {
                text += fmt::format("{}{} {}", text.empty() ? "" : ", ", name, value);
            }
        };
        // This is a priority and not a count. One is added so that -1 disappears as 0, while
        // priority 0 still shows up as "busy 1".
        add("busy", static_cast<int>(VelinManager::Busy()->CurrentBusyPriority()) + 1);
        add("preloads", preloads);
        add("locomotion", locomotion->reservations.Count());
        add("interaction", interactions.Count());
        return text;
    }

    // Null until the first load has finished, and again from the start of an unload.
    std::shared_ptr<Scene> scene;
    std::shared_ptr<Spawns> spawns = std::make_shared<Spawns>();  // for every scene; null for scenes without
    // The last reserved location is only recorded; loading a scene neither uses nor clears it.
    std::optional<IParamSceneLocation> reserved;
    std::string failing;               // the name of a scene whose loading fails
    std::vector<std::string> history;  // all scenes that were loaded, and those that became active without loading
    std::shared_ptr<TestLocomotion> locomotion = std::make_shared<TestLocomotion>();
    ReserveContainer interactions;
    // Tokens that are registered and not yet disposed.
    int preloads = 0;
    // Counts the calls that stop all voices.
    int silences = 0;
    std::shared_ptr<Body> player = std::make_shared<Body>();
    // Holds the subscriptions that count `preloads` down. Their callbacks use this stage, and as
    // the last field the group is destroyed before the others.
    Host::SubscriptionGroup registrations;

    // ---- Scenes. Each load takes a frame, and keeps the engine busy ----

    Host::Ref<IManagedScene> CurrentRecord() const override { return scene; }
    // "Nowhere" is the one name that tests can use for a missing scene.
    bool SceneExists(const std::string& sceneName) const override { return sceneName != "Nowhere"; }
    // Only the history notes this, with "active " before the name; the current scene stays the
    // same.
    void SetActiveScene(const std::string& sceneName) override { history.push_back("active " + sceneName); }
    void ReserveSpawnLocation(const IParamSceneLocation& location) override { reserved = location; }
    Host::Task<> UnloadAllSceneAsync() override {
        // The scene is gone at once, before the frame of waiting, so nobody sees the old one while
        // the engine is busy.
        scene = nullptr;
        return VelinManager::Busy()->ProcessBusyAsync(Host::NextFrame(), BusyPriorityType::MinorRoutine, {});
    }
    Host::Task<> UnloadPassingScenesAsync() override { return UnloadAllSceneAsync(); }
    Host::Task<> LoadAndUnloadScenesAsync(std::vector<std::string> names, int activeIndex,
                                          Host::CancellationToken token) override {
        // Only the active scene is loaded and recorded; the other names are ignored. Of "A" and
        // "B", index 1 loads "B", and index 2 loads a scene with an empty name. The index must not
        // be negative.
        return LoadAndUnloadSingleSceneAsync(activeIndex < std::ssize(names) ? names[activeIndex] : "",
                                             std::move(token));
    }
    Host::Task<> LoadAndUnloadSingleSceneAsync(std::string name, Host::CancellationToken token) override {
        // The token reaches the load itself, while the busy process gets an empty one.
        return VelinManager::Busy()->ProcessBusyAsync(LoadAsync(std::move(name), std::move(token)),
                                                      BusyPriorityType::MinorRoutine, {});
    }
    // Takes its arguments by value, because the coroutine still needs them after the caller's
    // strings may be gone.
    Host::Task<> LoadAsync(std::string name, Host::CancellationToken token) {
        // Noted before the wait, so the history also has loads that fail or are cancelled.
        history.push_back(name);
        co_await Host::NextFrame(token);
        // An empty `failing` means that no load fails, even that of a scene with an empty name.
        // The error comes before the record is replaced, so the former scene stays the current
        // one.
        if (!failing.empty() && name == failing) {
            throw Host::FileException("The scene is damaged.");
        }
        // Each load makes a new record, so whoever still holds the old one keeps its name. The
        // spawns are shared by all the records, and their last index outlives a change of scene.
        scene = std::make_shared<Scene>();
        scene->name = name;
        scene->spawns = spawns;
    }

    // ---- The player ----

    Host::Ref<IEntityPlayer> PlayerAsContract() const override { return player; }
    Host::Observable<Host::Ref<IObjBackground>> BackgroundChangesAsContract() const override { return {}; }

    // ---- What he can do, hear and see ----

    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenInteractionMode(ModeReserveType) override {
        // The mode is ignored: all reservations count alike in Held().
        return interactions.CreateReserveToken();
    }
    Host::Ref<IInteractionController> GeneralAsContract() const override { return {}; }
    Host::Ref<IInteractionController> SelectionAsContract() const override { return {}; }
    Host::Ref<IInteractionExamineController> ExamineAsContract() const override { return {}; }
    void PlayVoiceByCommand(const CommandText&, const ParamTextScenario&) override {}
    bool IsAnyVoicePlaying() const override { return false; }
    void StopAllVoice() override { ++silences; }
    std::shared_ptr<PreloadRegisterToken> RegisterPreload(std::shared_ptr<PreloadSet> target,
                                                          const Host::Identity& context) override {
        const auto token = std::make_shared<PreloadRegisterToken>(std::move(target), context);
        ++preloads;
        // Counts down when the token is disposed, which is how Held() notices a preload that was
        // never released.
        registrations.Add(token->OnDisposedAsObservable().Subscribe([this] { --preloads; }));
        return token;
    }
    Host::Task<> RequestPreloadAsync(Host::CancellationToken token) override { return Host::NextFrame(token); }
};

}  // namespace Fennic::Velin
