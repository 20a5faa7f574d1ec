/*
 * Loads a scene from text and checks that a hand, a cup and a guard work together without being
 * connected in code. The file sets the layers, haptics, kind of motion and the event that calls
 * the guard. After a few frames for loading and touching, the grip of the simulated controller
 * closes, and the guard's note and the vibration show that the settings arrived.
 */
#include "InteractionFixture.h"
#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/content/Scenes.h"
#include "host/interaction/CarryInteractable.h"

namespace Host {
namespace {

class Guard : public Component {
    HOST_TYPE(Guard, Component, HOST_OPERATION(Notice))

public:
    void Notice(const SelectEnterArgs& args) {
        noticed += args.interactor->ObjectName() + " took " + args.interactable->ObjectName() + "; ";
    }
    // Static, because the loader creates the guard and the test has no reference to it.
    static inline std::string noticed;
};

TEST(InteractionContent, BringsHandsAndThingsTogether) {
    // No object has a position, so hand and cup are expected to touch from the start. They share
    // the layer RightHand, which the hand gives in a list and the cup as a single name.
    const TestContent content{{"project.json", R"({"scenes": ["Room"]})"}, {"scenes/Room.json", R"({"$objects": [
            {"$name": "Manager", "$components": [{"$type": "InteractionManager"}]},
            {"$name": "Guard", "$id": "guard", "$components": [{"$type": "Guard"}]},
            {"$name": "Hand", "$id": "hand", "$components": [
                {"$type": "HandController", "m_hand": "Right"},
                {"$type": "Collider", "m_shape": "Sphere", "m_radius": 0.05, "m_isTrigger": true},
                {"$type": "TouchInteractor", "m_controller": "#hand", "m_InteractionLayers": ["Default", "RightHand"],
                 "m_haptics": {"m_HapticOverrideSelectEnter": true, "m_HapticSelectEnterIntensity": 0.5,
                               "m_HapticSelectEnterDuration": 0.1}}]},
            {"$name": "Cup", "$components": [
                {"$type": "Collider", "m_size": [0.1, 0.1, 0.1]},
                {"$type": "Body", "m_isKinematic": true},
                {"$type": "CarryInteractable", "m_InteractionLayers": "RightHand", "m_SelectMode": "Several",
                 "m_motion": {"m_MovementType": "Kinematic", "m_ThrowVelocityScale": 2},
                 "m_selectEntered": [{"to": "#guard", "call": "Notice", "pass": true}]}]}]})"}};
    TestWorld world(content);
    world.Know<Guard>();
    std::string errors;
    // Any message logged while the scene loads makes the text non-empty and fails the test.
    const auto listening =
        Log::MessagesAsObservable().Subscribe([&](const LogMessage& message) { errors += message.text; });
    SimulatedHeadset headset;
    Scenes::LoadAsync("Room").Forget();
    world.Run(3, 0.02);
    EXPECT_EQ(errors, "");
    headset.right.gripValue = 1;
    world.Run(1, 0.02);
    EXPECT_EQ(Guard::noticed, "Hand took Cup; ");
    EXPECT_EQ(headset.VibrationNow(Hand::Right).amplitude, 0.5f);
}

}  // namespace
}  // namespace Host
