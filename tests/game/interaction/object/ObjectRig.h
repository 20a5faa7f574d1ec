// A `ControlRig` with a headset, for tests of world objects. A sequence made by `Says(...)` records its word when it
// begins:
//
//     ObjectRig rig(Prop("Cup", Front, R"("m_Behaviours": "Grab", "m_CanPickupSequence": true,
//                                         "m_PickupReactionModule": {"m_Sequence": {"m_FixedSequence": "#taken"}})"),
//                   Says("taken"));
//     rig.Take(Front);
//     EXPECT_EQ(rig.Notes(), "taken");
#pragma once

#include "BeforeEachTest.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/frame/Waits.h"
#include "host/interaction/InteractionManager.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Body.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Solvane::Interaction {

using Host::Hand;
using WorldObject = InteractableObject::InteractableObject;

inline constexpr glm::vec3 Front{0, 1.3f, 0.5f};
inline constexpr glm::vec3 Side{0.6f, 1.3f, 0.5f};

inline std::string notes;
inline const bool hasEmptyNotes = BeforeEachTest([] { notes.clear(); });

inline void Note(std::string_view word) {
    notes += notes.empty() ? "" : " ";
    notes += word;
}

/// Records its word, and lasts a few frames. With the word "fails" it then throws.
class CommandSays final : public Velin::BaseCommand {
    HOST_TYPE(CommandSays, Velin::BaseCommand, HOST_FIELD(Word), HOST_FIELD(Frames))

public:
    int CommandVersion() const override { return 0; }

    Host::Task<> PlayAsync(Velin::SequenceProcessor& /*processor*/, Host::CancellationToken token) override {
        Interaction::Note(Word);
        co_await Host::Frames(Frames, token);
        if (Word == "fails") {
            throw Host::InvalidOperationException("The sequence has failed.");
        }
    }

    std::string Word;
    int Frames = 1;
};

/// Returns a sequence as JSON. Its word is also its name and its id.
inline std::string Says(std::string_view word, int frames = 1, bool isParallel = true) {
    return fmt::format(R"({{"$name": "{0}", "$id": "{0}", "$components": [{{"$type": "SequenceComponentEmbed",
        "m_processParallelly": {2}, "m_commands": [{{"$type": "CommandSays", "Word": "{0}", "Frames": {1}}}]}}]}})",
                       word, frames, isParallel);
}

/// Returns a copy of "Objects/Prop" as JSON: a box of 14 cm with these fields of its object, and further components.
inline std::string Prop(std::string_view name, const glm::vec3& place,
                        std::string_view fields = R"("m_HasTouch": false)", std::string_view components = "",
                        std::string_view children = "") {
    return fmt::format(R"({{"$template": "Objects/Prop", "$name": "{0}", "$id": "{0}", "$position": [{1}, {2}, {3}],
        "$components": [{{"$type": "InteractableObject", "$part": true, {4}}} {5} {6}], "$children": [
        {{"$part": "Model", "$components": [{{"$type": "MeshVisual", "$part": true, "m_mesh": "Showroom/Objects/Ball"}}]}}
        {7} {8}]}})",
                       name, place.x, place.y, place.z, fields, components.empty() ? "" : ",", components,
                       children.empty() ? "" : ",", children);
}

inline std::string Socket(const glm::vec3& place, std::string_view components = "") {
    return Thing("Socket", place,
                 fmt::format(R"({{"$type": "SocketInteractor", "m_recycleDelay": 0}} {} {})",
                             components.empty() ? "" : ",", components));
}

/// A condition as JSON, which is true after `ObjectRig::SetSwitch(true)`.
inline constexpr int TestSwitch = 146101;
inline const std::string WhileSwitchIsOn = fmt::format(R"({{"Comparisons": [{{"ConditionRight": {{"Index": 1}},
    "ConditionLeft": {{"StateType": "Switch", "SourceType": "StateLocal", "Index": {}}}}}]}})",
                                                       TestSwitch);

class ObjectRig : public ControlRig {
public:
    template <class... Objects>
    explicit ObjectRig(const Objects&... objects) : ControlRig(WithOwnTypes(Listed(objects...))) {}

    /// Returns the words that were recorded since the last call.
    static std::string Notes() { return std::exchange(notes, ""); }

    static WorldObject& Object(std::string_view name) { return *The<WorldObject>(name); }
    static Host::Material& MaterialOf(std::string_view name) {
        return *Object(name).EntityRenderer()->ManagedMaterials()[0];
    }
    static bool IsAt(std::string_view name, const glm::vec3& place) {
        return glm::distance(Named(name).Position(), place) < 0.002f;
    }

    static Host::Ref<Host::Interactor> PalmOf(Hand hand) {
        const auto& hub = Platform::VRPlatformManager::Instance();
        return hand == Hand::Left ? hub->LeftHandGrabInteractor() : hub->RightHandGrabInteractor();
    }

    static Velin::LocalStates& Locals() { return Velin::VelinManager::States()->LocalState(); }
    static void SetSwitch(bool isOn) { Locals().SetSwitch(TestSwitch, isOn); }
    static void PlaySequence(std::string_view word) { The<Velin::BaseSequenceComponent>(word)->Play(); }

    /// Sets a field of a component, also one of a module: "m_Respawn.m_Delay".
    template <class Component, class T>
    static void SetField(Component& component, std::string_view path, const T& value) {
        *static_cast<T*>(Host::TypeOf(component).FindField(&component, path).value) = value;
    }

    // ---- The hands ----

    void SetGrip(bool isClosed, Hand hand = Hand::Right, int frames = 2) {
        ControllerOf(hand).gripValue = isClosed ? 1 : 0;
        Frames(frames);
    }

    void SetTrigger(bool isPulled, Hand hand, int frames = 3) {
        ControllerOf(hand).trigger = isPulled ? 1 : 0;
        Frames(frames);
    }

    /// Moves the hand to `place` and closes it, then waits until it holds what it has grabbed.
    void Take(const glm::vec3& place, Hand hand = Hand::Right) {
        PutHand(place, hand);
        SetGrip(true, hand, 15);
    }

    void Leave(Hand hand = Hand::Right) {
        SetGrip(false, hand);
        PutHand(Away, hand);
    }

    /// Expects exactly one error in the log since the last call, which contains `text`.
    void ExpectOneError(std::string_view text) {
        EXPECT_TRUE(errors.contains(text)) << errors;
        EXPECT_EQ(errors.find(text), errors.rfind(text)) << errors;
        errors.clear();
    }

private:
    static decltype(Host::SimulatedHeadset::left)& ControllerOf(Hand hand) {
        auto& headset = *Host::SimulatedHeadset::Current();
        return hand == Hand::Left ? headset.left : headset.right;
    }

    static std::string WithOwnTypes(std::string objects) {
        Host::Types().Add<CommandSays>();
        return objects;
    }
};

}  // namespace Fennic::Solvane::Interaction
