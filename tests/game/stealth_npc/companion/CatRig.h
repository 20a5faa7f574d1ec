// Runs the whole program with the cat on open ground. She begins beside the player, who stands at the origin and looks
// along z. Her reactions are short waits, which the test can tell apart:
//
//     CatRig rig;
//     rig.PutHandOnHead();
//     rig.Wait(1);
//     EXPECT_EQ(rig.Told(), "WaitPatted Asking BeingPatted");
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/player/EntityPlayer.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::Lily {

using Interaction::Listed;
using Velin::VelinManager;

/// Returns a box of walkable ground, or a wall on it, as JSON.
inline std::string Slab(const glm::vec3& centre, const glm::vec3& size, float pitch = 0) {
    return fmt::format(R"({{"$layer": "Environment", "$position": [{}, {}, {}], "$rotation": [{}, 0, 0],
                            "$components": [{{"$type": "Collider", "m_size": [{}, {}, {}]}}]}})",
                       centre.x, centre.y, centre.z, pitch, size.x, size.y, size.z);
}

inline const std::string OpenGround = Slab({0, -0.5f, 0}, {24, 1, 24});

struct CatScene {
    std::string ground = OpenGround;
    std::string objects = "{}";
    std::string settings{};  // further fields of her hub, each followed by a comma
    std::string lists{};     // replaces the lists of her sequence manager
    std::string asking{};    // replaces the commands of her start sequence
    bool hasManager = true;
};

class CatRig : public Interaction::ControlRig {
public:
    explicit CatRig(const CatScene& scene = {})
        : ControlRig(Listed(R"({"$template": "Companion/Seat"})", scene.objects,
                            R"({"$components": [{"$type": "WalkableGround"}], "$children": [)" + scene.ground + "]}"),
                     Interaction::Device::Headset, EditsFor(scene)) {
        m_noting = Host::EveryLateUpdate().Subscribe([this] { Note(); });
    }

    static FollowerLily& Cat() { return *FollowerLily::Instance(); }
    static glm::vec3 Feet() { return Cat().Place()->Position(); }
    static int Pats() { return VelinManager::States()->GetFileVariable(Story::PatCountFileVariable); }
    static void SetSwitch(int index, bool isOn) { VelinManager::States()->SetFileSwitch(index, isOn); }

    /// Moves the player without a teleport, so that she has to walk.
    static void PutPlayer(const glm::vec3& feet) { Story::Player().MoveToPositionRotation(feet, Host::NoRotation); }

    /// Puts the player's hand on her head, `right` metres towards her right ear.
    void PutHandOnHead(float right = 0, int frames = 4) {
        PutHand(Named("Crown").PointToWorld({right, 0.05f, 0}), Host::Hand::Right, frames);
    }
    void TakeHandAway() { PutHand(Away); }

    void GazeAtHer() { Play("look at: Cat/Model/Overhead"); }

    /// Returns the states that she has entered, and the reactions that have begun, since the last call.
    std::string Told() { return std::exchange(m_told, ""); }

private:
    void Note() {
        const auto tell = [this](std::string_view word) { m_told += (m_told.empty() ? "" : " ") + std::string(word); };
        if (!FollowerLily::HasInstance()) {
            return;
        }
        if (std::exchange(m_state, Cat().StateID()) != Cat().StateID()) {
            tell(Host::EnumText(m_state));
        }
        for (const auto& sequence : Cat().Self()->GetAllBelow<Velin::BaseSequenceComponent>()) {
            if (std::exchange(m_isPlaying[sequence.Get()], sequence->IsProcessing()) < sequence->IsProcessing()) {
                tell(sequence->ObjectName());
            }
        }
    }

    static std::vector<Edit> EditsFor(const CatScene& scene) {
        const std::string wait = R"({"$type": "CommandWaitFrame", "FrameCount": 20})";
        const std::string asking = wait + R"(, {"$type": "CommandStateWrite", "Source": {"Index": 1},
            "Target": {"StateType": "Switch", "SourceType": "StateEvt", "Index": 280003}})";
        const std::string lists = R"("m_idleSequences": ["#Fish", "#Sill"], "m_pattedStartSequences": ["#Asking"],
            "m_pattedAwayCancelSequences": ["#Left"], "m_pattedSuccessSequences": ["#Pleased"],
            "m_pattedFailureSequences": ["#Unimpressed"])";
        std::string reactions = fmt::format(
            R"({{"$active": {}, "$components": [{{"$type": "FollowerLilySequenceManager", {}}}], "$children": [{{}})",
            scene.hasManager, scene.lists.empty() ? lists : scene.lists);
        for (const std::string name : {"Fish", "Sill", "Asking", "Left", "Pleased", "Unimpressed"}) {
            reactions += fmt::format(R"(, {{"$template": "Companion/Reaction", "$name": "{0}", "$id": "{0}",
                "$components": [{{"$type": "SequenceComponentEmbed", "$part": true, "m_commands": [{1}]}}]}})",
                                     name,
                                     name != "Asking"       ? wait
                                     : scene.asking.empty() ? asking
                                                            : scene.asking);
        }
        return {{"people/characters/cat.json", R"({ "$template": "Companion/Reactions" })", reactions + "]}"},
                {"people/characters/cat.json", R"("m_anim")", scene.settings + R"("m_anim")"}};
    }

    Host::Subscription m_noting;
    LilyStateID m_state = LilyStateID::Follow;
    std::map<const void*, bool> m_isPlaying;
    std::string m_told;
};

}  // namespace Fennic::Solvane::Lily
