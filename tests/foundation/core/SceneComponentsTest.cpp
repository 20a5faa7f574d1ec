/*
 * Runs small scene components through real frames to see when they act: on activation, in the
 * first frame, or at every enabling. Fields that are normally filled from content are written by
 * name through SetField. Objects are kept inactive while they are set up, so that the components'
 * hooks see the finished values.
 */
#include "foundation/core/SceneComponents.h"

#include "TestWorld.h"
#include "foundation/FoundationTypes.h"
#include "host/animation/AnimationTest.h"
#include "host/animation/states/StateAnimator.h"

namespace Fennic {
namespace {

// Finds the field through the type's registration and writes through an untyped pointer. Nothing
// checks the cast, so Value has to be exactly the field's type, which is why the callers spell out
// std::string and the vector.
template <class Value, class T>
void SetField(const Host::Ref<T>& component, std::string_view name, Value value) {
    *static_cast<Value*>(Host::TypeOf<T>().FindField(component.Get(), name).value) = std::move(value);
}

TEST(SceneComponents, SwitchOffTheirTargetsOnce) {
    TestWorld world({.types = {RegisterFoundationTypes}});
    for (const bool isOnAwake : {false, true}) {
        const auto lamp = Host::SceneObject::Create("Lamp");
        const auto room = Host::SceneObject::Create("Room");
        room->SetActive(false);
        const auto component = room->Add<DeactivateOnStart>();
        // The null entry shows that an empty target is passed over and the lamp behind it is still
        // reached.
        SetField(component, "m_targets", std::vector<Host::Ref<Host::SceneObject>>{nullptr, lamp});
        SetField(component, "m_isOnAwake", isOnAwake);
        room->SetActive(true);
        // With isOnAwake the lamp is off as soon as the room becomes active; otherwise it stays on
        // until the first frame.
        EXPECT_EQ(lamp->IsActiveSelf(), !isOnAwake);
        // Switched on again by hand, the lamp stays on in the awake case, since the component acts
        // only once. In the other case the component's turn comes in the frame below.
        lamp->SetActive(true);
        world.Run();
        EXPECT_EQ(lamp->IsActiveSelf(), isOnAwake);
    }
}

TEST(SceneComponents, DestroyTheirObject) {
    TestWorld world({.types = {RegisterFoundationTypes}});
    const auto object = Host::SceneObject::Create("Note");
    object->Add<DestroySelf>();
    // Adding the component does not end the object yet; that takes a frame.
    EXPECT_TRUE(object);
    world.Run();
    EXPECT_FALSE(object);
}

class DefaultAnimationStateTest : public Host::AnimationTest {};

TEST_F(DefaultAnimationStateTest, PlaysItsStateAtEachEnabling) {
    m_world.Know<DefaultAnimationState>();
    Clip("Still", "{}");
    const auto chart =
        Chart(R"({ "layers": [ { "start": "Off", "states": { "Off": "Still", "On": "Still", "Other": "Still" } } ] })");
    // The component is added once before the animator it drives and once after it, as the order on
    // the object must not matter.
    for (const bool isFirst : {true, false}) {
        const auto lamp = Host::SceneObject::Create("Lamp");
        lamp->SetActive(false);
        const auto before = isFirst ? lamp->Add<DefaultAnimationState>() : nullptr;
        const auto animator = lamp->Add<Host::StateAnimator>();
        animator->SetChart(chart);
        SetField(isFirst ? before : lamp->Add<DefaultAnimationState>(), "DefaultStateName", std::string("On"));
        // The chart starts in "Off", so "On" can only come from the component. Playing "Other"
        // before the second round shows that enabling it again restores the state.
        for (int i = 0; i < 2; ++i) {
            lamp->SetActive(true);
            m_world.Run();
            EXPECT_TRUE(animator->Current().Is("On"));
            animator->Play("Other");
            m_world.Run();
            lamp->SetActive(false);
        }
    }
}

}  // namespace
}  // namespace Fennic
