/*
 * Copies a small scene tree with Clone and checks what the copy shares with the original and what
 * it has of its own. The test fills one component with each kind of listed field, copies it below
 * a scaled parent, then fires the copied event and ends the original. The hook count in m_counter
 * shows which of the two components an event reached.
 */
#include "host/objects/Clone.h"

#include "TestWorld.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

struct ISound {
    virtual ~ISound() = default;
};
struct Bell : ISound {
    HOST_TYPE(Bell, void, HOST_FIELD(rings))
    int rings = 1;
};

class Switch : public Component {
    HOST_TYPE(Switch, Component, HOST_FIELD(m_lamp), HOST_FIELD(m_sound), HOST_FIELD(m_child), HOST_FIELD(m_uses),
              HOST_FIELD(m_onUsed), HOST_OPERATION(Count))

public:
    void Count() { ++m_counter; }

    // This one points outside the copied tree, so the copy keeps the same target.
    Ref<SceneObject> m_lamp;
    Ref<ISound> m_sound;
    std::vector<Ref<Transform>> m_child;
    int m_uses = 1;
    AuthoredEvent<> m_onUsed;
    // Not listed in HOST_TYPE, so a copy starts again from 0.
    int m_counter = 0;

protected:
    void OnCreated() override { Count(); }
};

TEST(Clone, CopiesFieldsAndLinksThemAnew) {
    TestWorld world;
    world.Know<Switch, Bell>();
    const auto lamp = SceneObject::Create("Lamp");
    const auto room = SceneObject::Create("Room");
    room->Place()->SetLocalScale({2, 2, 2});

    const auto original = SceneObject::Create("Switch");
    original->Place()->SetPosition({1, 0, 0});
    const auto child = SceneObject::Create("Child", original->Place());
    const auto component = original->Add<Switch>();
    component->m_lamp = lamp;
    const auto bell = std::make_shared<Bell>();
    bell->rings = 2;
    component->m_sound = bell;
    // The null entry has to keep its place in the copied list.
    component->m_child = {child->Place(), nullptr};
    component->m_uses = 3;
    component->m_counter = 5;
    const Type& type = TypeOf<Switch>();
    component->m_onUsed.SetCalls({{*component, type.FindOperations(component.Get(), "Count")[0]}});

    const Ref<Switch> copy = Clone(component, room->Place());
    EXPECT_NE(copy, component);
    EXPECT_EQ(copy->ObjectName(), "Switch");
    // The local place (1, 0, 0) is kept and doubled by the room's scale of 2.
    EXPECT_EQ(copy->Place()->Position(), glm::vec3(2, 0, 0));
    EXPECT_EQ(copy->m_lamp, lamp);
    EXPECT_EQ(copy->m_child, (std::vector<Ref<Transform>>{copy->Place()->Child("Child"), nullptr}));
    EXPECT_EQ(copy->m_uses, 3);
    EXPECT_NE(copy->m_sound, component->m_sound);
    EXPECT_EQ(copy->m_sound.As<Bell>()->rings, 2);
    copy->m_onUsed.Invoke();
    EXPECT_EQ(copy->m_counter, 2);  // created, and its own event
    EXPECT_EQ(component->m_counter, 5);

    // Ending the original shows that the copied event holds no link back to it: the count still
    // goes from 2 to 3.
    DestroyNow(original);
    copy->m_onUsed.Invoke();
    EXPECT_EQ(copy->m_counter, 3);
    EXPECT_EQ(Clone(copy, Pose{{0, 7, 0}})->Place()->Position(), glm::vec3(0, 7, 0));
}

}  // namespace
}  // namespace Host
