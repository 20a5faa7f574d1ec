// A player with two hands, in a world with an interaction manager. Each frame lasts one physics step.
#pragma once

#include "TestWorld.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/SocketInteractor.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>

namespace Host {

/// Returns a field of a component by its name.
template <class T, class Owner>
T& FieldOf(const Ref<Owner>& owner, std::string_view name) {
    return *static_cast<T*>(TypeOf(*owner).FindField(dynamic_cast<void*>(&*owner), name).value);
}

class InteractionTest : public testing::Test {
protected:
    static constexpr double FrameSeconds = 0.02;

    InteractionTest() { manager = SceneObject::Create("Manager")->Add<InteractionManager>(); }

    void Frames(int count = 1) { world.Run(count, FrameSeconds); }

    /// Adds a ball of 10 cm that interactors can detect.
    static Ref<Collider> Ball(const Ref<SceneObject>& object) {
        const auto ball = object->Add<Collider>();
        ball->SetShape(ColliderShape::Sphere);
        ball->SetRadius(0.05f);
        ball->SetIsTrigger(true);
        return ball;
    }

    /// Creates an interactor or interactable with a ball around its position.
    template <class T>
    static Ref<T> Make(std::string name, const glm::vec3& position = {0, 0, 0}) {
        const auto object = SceneObject::Create(std::move(name));
        object->Place()->SetPosition(position);
        Ball(object);
        return object->Add<T>();
    }

    template <class T = TouchInteractor>
    static Ref<T> MakeHand(Hand side = Hand::Left) {
        const Ref<T> hand = Make<T>(EnumText(side) + " hand", Away);
        const auto controller = hand->Self()->template Add<HandController>();
        FieldOf<Hand>(controller, "m_hand") = side;
        hand->SetController(controller);
        return hand;
    }

    void Close(Hand side = Hand::Left) { Controller(side).gripValue = 1; }
    void Open(Hand side = Hand::Left) { Controller(side).gripValue = 0; }
    SimulatedHeadset::Controller& Controller(Hand side) { return side == Hand::Left ? headset.left : headset.right; }

    static void Move(const Ref<Interactor>& hand, const glm::vec3& position) { hand->Place()->SetPosition(position); }

    static constexpr glm::vec3 Away{0, 0, -5};

    TestWorld world;
    SimulatedHeadset headset;
    Ref<InteractionManager> manager;
};

}  // namespace Host
