// A player with two hands that can touch things, and things that the test defines by their components:
//
//     ReactionRig rig({{"Ball", R"({"$type": "InteractionTrigger", "m_eventOnEnter": )" + Notes("in") + "}"}});
//     const auto ball = rig.Make("Ball");
//     rig.MoveHand(rig.headset->right, ball->Place()->Position());
//
// A thing is a visible prop on the layer "Prop", with a box of 0.2 m and a `Notebook`. All its components have the id
// "notes". At first the hands are behind the player, and their lasers point away from the things.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "engine/player/InteractionRig.h"
#include "engine/scenes/SceneRig.h"
#include "foundation/FoundationTypes.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Velin {

struct ReactionRig : InteractionRig {
    using Things = std::vector<std::pair<std::string, std::string>>;  // the addresses and the components

    static constexpr glm::vec3 Spot{0, 1.6f, 1};
    static constexpr glm::vec3 Away{0, 1.6f, -1};

    explicit ReactionRig(const Things& things) : InteractionRig(WithThings(things)) {
        for (const auto& hand : Host::SceneObject::FindAll<Platform::HandObjectCollider>()) {
            const auto collider = hand->Self()->Add<Host::Collider>();
            collider->SetSize(glm::vec3(0.1f));
            collider->SetIsTrigger(true);
            hand->Self()->Add<Host::Body>()->SetIsKinematic(true);
        }
        headset->left.grip.rotation = headset->right.grip.rotation;
        MoveHand(headset->left, Away);
        MoveHand(headset->right, Away);
    }

    Host::Ref<BaseEntity> Make(const std::string& address, const glm::vec3& position = Spot) {
        const auto thing = Host::Clone(Host::Assets::BuiltIn<BaseEntity>(address), Host::Pose{position, {1, 0, 0, 0}});
        Frames(3);
        return thing;
    }

    void MoveHand(auto& hand, const glm::vec3& position) {
        hand.grip.position = position;
        Frames(4);
    }

    /// Sets how far a button of a hand is pressed, from 0 to 1, and runs the frames in which the engine notices.
    void Press(float& button, float amount) {
        button = amount;
        Frames(3);
    }

private:
    static WalkingOptions WithThings(const Things& things) {
        WalkingOptions options;
        for (const auto& [address, components] : things) {
            AddAsset(options.rig, address, "SceneObject", R"({"$id": "notes", "$layer": "Prop", "$components": [
                {"$type": "EntityProp", "m_spawnOnStart": true}, {"$type": "Collider", "m_size": [0.2, 0.2, 0.2]},
                {"$type": "Notebook"}, )" + components + "]}");
        }
        options.rig.types.push_back([](Host::TypeRegistry& types) { types.Add<Notebook>(); });
        options.rig.types.push_back(RegisterFoundationTypes);
        return options;
    }
};

}  // namespace Fennic::Velin
