// Runs the whole program in a scene for stealth: a `StealthGameManager`, open ground with the paths of the yard, and
// the objects that the test defines.
//
//     StealthRig rig(Watchman({0, 0, 5}, 180));
//     rig.Start();
//     rig.Play("guard: Watchman Attack");
//
// The player stands at the origin, and looks along z.
#pragma once

#include "game/interaction/ControlRig.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/run/StealthGameManager.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "host/base/Text.h"

namespace Fennic::Solvane::Stealth {

using Interaction::Device;
using Interaction::Listed;

class StealthRig : public Interaction::ControlRig {
public:
    /// `sceneEntities` lists the ids of the scene's entities.
    explicit StealthRig(const std::string& objects, Device device = Device::Mouse,
                        const std::string& sceneEntities = "")
        : ControlRig(Listed(Stage, objects), device,
                     {{"test/Test.json", "{", R"({"$installers": ["Services/RemoteActionInstaller"], )"},
                      {"test/Test.json", R"("m_scenesToAdd")",
                       R"("m_sceneEntities": [)" + sceneEntities + R"(], "m_scenesToAdd")"}}) {}

    static StealthGameManager& Run() { return *The<StealthGameManager>(); }
    static StealthEnemy& Guard() { return *The<StealthEnemy>(); }

    void Start() {
        Run().StartStealth();
        Frames(1);
    }

    /// Pauses or resumes the game like the system menu.
    void SetPaused(bool isPaused) {
        Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::SystemMenu, isPaused);
        Frames(1);
    }

    /// Makes a noise that guards hear within 5 m.
    static void MakeNoise(const glm::vec3& place) {
        Named("Noise").SetPosition(place);
        The<StealthSound>("Noise")->PlayListenable();
    }

    /// Records `name` for each item of the stream; see `Told`.
    template <class T>
    void Note(const Host::Observable<T>& stream, std::string name) {
        m_noting.Add(stream.Subscribe([this, name] { Tell(name); }));
    }

    /// Records the level of each change of the guard's target.
    void NoteLevels() {
        m_noting.Add(Guard().OnTargetChangedAsObservable().Subscribe(
            [this](const auto& change) { Tell(Host::Format("{0}", change.first)); }));
    }

    /// Returns all that was recorded since the last call.
    std::string Told() { return std::exchange(m_told, ""); }

private:
    void Tell(const std::string& word) { m_told += (m_told.empty() ? "" : " ") + word; }

    static constexpr const char* Stage = R"(
        {"$template": "Stealth/Run", "$id": "run", "$children": [{"$part": "Sneak", "$id": "sneak"},
                                                                 {"$part": "Sneak/Centre", "$id": "centre"}]},
        {"$layer": "Environment", "$components": [{"$type": "WalkableGround"},
                                                  {"$type": "Collider", "m_size": [30, 1, 30], "m_centre": [0, -0.5, 0]}]},
        {"$name": "Noise", "$components": [{"$type": "StealthSound", "m_hearLayerMask": ["Watchman"]}]},
        {"$name": "Ways", "$id": "ways", "$components": [{"$type": "StealthPathFinder", "m_path": "Yard/Paths",
            "m_nodeList": ["#south", "#east", "#north"], "m_pathList": ["#south", "#east"]}]},
        {"$name": "South", "$id": "south", "$position": [0, 0, 3],
         "$components": [{"$type": "StealthNode"}, {"$type": "StealthPath", "Start": "#south", "End": "#east"}]},
        {"$name": "East", "$id": "east", "$position": [4, 0, 7],
         "$components": [{"$type": "StealthNode"}, {"$type": "StealthPath", "Start": "#east", "End": "#north"}]},
        {"$name": "North", "$id": "north", "$position": [-1, 0, 11.5], "$components": [{"$type": "StealthNode"}]})";

    std::string m_told;
    Host::SubscriptionGroup m_noting;
};

/// Returns a guard as JSON, with further components. With a heading of 180 degrees he faces the player.
inline std::string Watchman(const glm::vec3& place, float heading, std::string_view components = "") {
    return fmt::format(
        R"({{"$template": "Watchmen/Watchman", "$id": "guard", "$position": [{}, {}, {}], "$rotation": [0, {}, 0],
        "$components": [{{"$type": "EnemyMovement", "$part": true, "m_pathFinder": "#ways"}}{}{}]}})",
        place.x, place.y, place.z, heading, components.empty() ? "" : ", ", components);
}

/// Returns a wall across the z axis as JSON, 3 m wide and high. Its name is "Wall".
inline std::string Wall(float z, bool isTrigger = false) {
    return fmt::format(R"({{"$name": "Wall", "$layer": "Environment", "$position": [0, 1.5, {}],
        "$components": [{{"$type": "Collider", "m_size": [3, 3, 0.2], "m_isTrigger": {}}}]}})",
                       z, isTrigger);
}

}  // namespace Fennic::Solvane::Stealth
