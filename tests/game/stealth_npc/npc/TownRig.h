// Runs the whole program in a scene with townspeople. They stand 6 m in front of the player and face him, unless a test
// says otherwise:
//
//     TownRig rig(Person("Anna"));
//     rig.StandAt(2);                                 // two metres before them
//     EXPECT_EQ(rig.Shown("Anna"), "Idle");
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "game/interaction/ControlRig.h"
#include "game/stealth_npc/npc/NPCFormChange.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"

namespace Fennic::Solvane::NPC {

using Interaction::Listed;

class TownRig : public Interaction::ControlRig {
public:
    using Device = Interaction::Device;
    static constexpr glm::vec3 Feet{0, 0, 6};

    explicit TownRig(const std::string& objects, std::vector<Edit> edits = {}, Device device = Device::Mouse)
        : ControlRig(objects, device, std::move(edits)) {
        Wait(1.3);  // until the townspeople no longer react to the scene's start
    }

    /// Puts the player at `distance` metres from them, and `round` degrees around them. He looks at them, or `aside`
    /// degrees past them.
    void StandAt(float distance, float round = 0, float aside = 0) {
        const glm::quat rotation = Host::AxisRotation(round, Host::Axis::Up);
        Velin::VelinManager::Objects()->Player()->MoveToPositionRotation(
            Feet - rotation * Host::Axis::Forward * distance, Host::AxisRotation(round + aside, Host::Axis::Up));
        Wait(1);
    }

    template <class T>
    static Host::Ref<T> Below(std::string_view name) {
        return Named(name).Self()->GetBelow<T>(Host::Inactive::Include);
    }

    /// Returns the names of this person's placeholders whose props are visible: "Awake", "Asleep", "Idle" or "Talking".
    static std::string Shown(std::string_view name) {
        std::string shown;
        for (const auto& each : Named(name).Self()->GetAllBelow<Velin::LoadGlobalPropComponent>()) {
            if (each->InstanceComponent() && each->InstanceComponent()->IsRendererVisible()) {
                shown += each->ObjectName();
            }
        }
        return shown;
    }
};

/// Returns a copy of "Townspeople/Person" as JSON, with further components and children. `talking` is the prop that is
/// shown while the person talks.
inline std::string Person(std::string_view name, std::string_view components = "", std::string_view children = "",
                          std::string_view talking = "Velin/Props/Baker") {
    const auto figure = [](std::string_view part, std::string_view prop) {
        return fmt::format(R"({{"$part": "HumanForm/{}", "$components": [
            {{"$type": "LoadGlobalPropComponent", "$part": true, "m_referenceProp": "{}"}}]}})",
                           part, prop);
    };
    return fmt::format(R"({{"$template": "Townspeople/Person", "$name": "{}", "$position": [0, 0, 6],
                            "$rotation": [0, 180, 0], "$components": [{}], "$children": [{}, {}{}{}]}})",
                       name, components, figure("Idle", "Velin/Props/Baker"), figure("Talking", talking),
                       children.empty() ? "" : ", ", children);
}

/// Returns a sequence component as JSON that lasts this many frames. Its name is also its id.
inline std::string Waiting(std::string_view name, int frames) {
    return fmt::format(R"({{"$name": "{0}", "$id": "{0}", "$components": [{{"$type": "SequenceComponentEmbed",
                            "m_commands": [{{"$type": "CommandWaitFrame", "FrameCount": {1}}}]}}]}})",
                       name, frames);
}

}  // namespace Fennic::Solvane::NPC
