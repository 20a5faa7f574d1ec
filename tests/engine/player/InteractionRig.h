// A started engine in which the player points at things and touches them:
//
//     InteractionRig rig;
//     const auto bell = rig.Thing(0);                 // 2 m ahead of him, at this x
//     rig.General().RegisterEntity(bell, Answer(1));
//     rig.General().Continue();
//     rig.ClickWithLaser(bell);
//
// The story's only node, 100, waits until `EndNode` is called.
#pragma once

#include "engine/core/sequences/SequenceController.h"
#include "engine/player/WalkingRig.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/physics/Body.h"
#include "platform/tracking/HandObjectCollider.h"

namespace Fennic::Velin {

inline ParamEntityInteractionGeneral Answer(int index, bool hasBlock = false) {
    ParamEntityInteractionGeneral parameter;
    parameter.Index = index;
    parameter.ColliderType = InteractionColliderType::Laser;
    parameter.IsProcessInternalSequenceOnInteract = hasBlock;
    return parameter;
}

/// Adds an asset to the content of a rig.
inline void AddAsset(Platform::RigOptions& options, std::string_view address, std::string_view type, std::string json) {
    const std::string file = fmt::format("assets/{}.json", options.files.size());
    options.catalogue += fmt::format(R"(, {{"address": "{}", "file": "{}", "type": "{}"}})", address, file, type);
    options.files.emplace_back(file, std::move(json));
}

struct InteractionRig : WalkingRig {
    using Trigger = Host::Ref<InteractionTrigger>;

    explicit InteractionRig(WalkingOptions options = {}) : WalkingRig(WithNode(std::move(options))) {
        PointAway();
        log.clear();
    }

    static VelinInteractionController& Interaction() { return *VelinManager::Interaction(); }
    static InteractionGeneralController& General() { return *Interaction().General(); }
    static InteractionExamineController& Examine() { return *Interaction().Examine(); }

    /// A trigger on a solid box. By default it reacts only when it is registered.
    Trigger Thing(float x, const std::function<void(InteractionTrigger&)>& setUp = {}) {
        const auto box = Box({x, 1.6f, 2}, glm::vec3(0.4f));
        box->Self()->SetLayer(Host::Layers::Index("Prop"));
        box->Self()->SetActive(false);
        const Trigger trigger = box->Self()->Add<InteractionTrigger>();
        trigger->SetIsEnableTouch(false);
        if (setUp) {
            setUp(*trigger);
        }
        box->Self()->SetActive(true);
        Frames(1);
        return trigger;
    }

    // ---- The right hand's laser and trigger button ----

    void PointAt(const glm::vec3& point) {
        headset->right.grip.rotation = Host::LookRotation(point - RightLaser()->Place()->Position());
        Frames(3);
    }
    void PointAt(const Trigger& thing) { PointAt(thing->Place()->Position()); }
    void PointAway() { PointAt({0, 1.6f, -2}); }

    void PullTrigger() {
        headset->right.trigger = 1;
        Frames(3);
        headset->right.trigger = 0;
        Frames(3);
    }

    void ClickWithLaser(const Trigger& thing) {
        PointAt(thing);
        PullTrigger();
    }

    /// Whether the laser's beam ends on the thing at which it points.
    bool IsLaserHitting() const { return RightLaser()->CurrentLength() < 1.9f; }

    /// Creates a new hand inside the thing, and returns it.
    Host::Ref<Host::Transform> Touch(const Trigger& thing) {
        const auto hand = WalkingRig::Trigger(thing->Place()->Position(), glm::vec3(0.1f))->Self();
        hand->Add<Host::Body>()->SetIsKinematic(true);
        hand->Add<Platform::HandObjectCollider>()->SetHandType(Platform::VRDefine::HandType::Right);
        Frames(3);
        return hand->Place();
    }

    // ---- The story ----

    void StartNode() {
        VelinManager::States()->SetFileSwitch(2, false);
        VelinManager::Storyline()->StartStoryline(100);
        EXPECT_TRUE(WaitFor([] { return VelinManager::Sequence()->IsNormalPlaying(); }));
        Frames(2);
    }

    void EndNode() {
        VelinManager::States()->SetFileSwitch(2, true);
        Finish(VelinManager::Storyline()->OnAfterStorylineAsObservable().FirstAsync());
    }

private:
    static WalkingOptions WithNode(WalkingOptions options) {
        AddAsset(options.rig, "Velin/Sequences/100", "DataSequence", R"({"m_commandList": [{"$type": "CommandWaitState",
            "Target": {"StateType": "Switch", "SourceType": "StateFile", "Index": 2}, "Source": {"Index": 1}}]})");
        return options;
    }
};

}  // namespace Fennic::Velin
