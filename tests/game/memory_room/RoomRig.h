// Runs the whole program with a copy of the shipped content, for tests of the memory room:
//
//     RoomRig rig;
//     rig.Enter("EvtMemoryRoom_AfterThemeSong", {2, 1101, 1201});      // with these global switches on
//     rig.Play("walk to: BeforeTheChart");
//     EXPECT_EQ(rig.Shown<DezuzadChapterNode>(), "Chapter1201 Chapter1202 ...");
#pragma once

#include "app/playthrough/Playthrough.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/ChangedStory.h"
#include "game/memory_room/room/MemoryRoomEntryPoint.h"
#include "host/objects/SceneObject.h"

#include <fmt/ranges.h>

#include <set>

namespace Fennic::Solvane::MemoryRoom {

using Velin::VelinManager;

inline const std::string SongRoom = "EvtMemoryRoom_AfterThemeSong";

class RoomRig : public ChangedStory {
public:
    /// Starts the game on the showroom's empty floor, unless `start` says otherwise.
    explicit RoomRig(const std::vector<Edit>& edits = {}, const std::string& start = "start: scene ShowroomFloor")
        : ChangedStory(edits) {
        Play(start + "\nwait: 1");
    }

    void Play(std::string_view script) { m_playthrough.Play(script); }

    static void TurnOn(const std::vector<int>& globalSwitches) {
        for (const int index : globalSwitches) {
            VelinManager::States()->SetGlobalSwitch(index, true);
        }
    }

    static bool IsOn(int globalSwitch) { return VelinManager::States()->GetGlobalSwitch(globalSwitch); }

    /// Turns the switches on, loads a room, and waits until it is built.
    void Load(const std::string& room, const std::vector<int>& globalSwitches) {
        TurnOn(globalSwitches);
        Finish(VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync(room, {}));
        RunUntil([] { return The<MemoryRoomEntryPoint>()->IsReady(); });
    }

    /// Does the same as `Load`, and also waits until the room has faded in.
    void Enter(const std::string& room, const std::vector<int>& globalSwitches) {
        Load(room, globalSwitches);
        Play("wait: 1.5");
    }

    template <class T>
    T Finish(const Host::Task<T>& task) {
        RunUntil([&] { return task.IsDone(); });
        return task.Result();
    }

    template <class T>
    static Host::Ref<T> The() {
        return Host::SceneObject::FindFirst<T>(Host::Inactive::Include);
    }

    /// Returns the sorted names of the active objects that have a component of this class.
    template <class T>
    static std::string Shown() {
        std::multiset<std::string> names;
        for (const Host::Ref<T>& each : Host::SceneObject::FindAll<T>()) {
            names.insert(each->ObjectName());
        }
        return fmt::format("{}", fmt::join(names, " "));
    }

private:
    Playthrough m_playthrough{*this};
};

}  // namespace Fennic::Solvane::MemoryRoom
