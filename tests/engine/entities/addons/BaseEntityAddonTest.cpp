/*
 * Checks which events of its entity an addon hears, and in what order. Each PropAddon writes a
 * word and its own number into the shared text `story`, and the tests compare that text with the
 * order they expect. Text and counter are reset before each test, so the numbers start at 1 again.
 */
#include "engine/entities/addons/BaseEntityAddon.h"

#include "BeforeEachTest.h"
#include "engine/entities/EntityRig.h"
#include "engine/entities/EntityWindow.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

std::string story;
int addons = 0;  // made in this test
const bool hasNewStory = BeforeEachTest([] { story.clear(), addons = 0; });

class PropAddon final : public BaseEntityAddonOf<BaseEntityProp> {
    HOST_TYPE(PropAddon, BaseEntityAddonOf<BaseEntityProp>)

protected:
    void OnAwake() override { Note("awake"); }
    void OnEntityReset() override { Note("reset"); }
    // "late" would show that the entity was already gone when the addon was told.
    void OnEntityDestroyed() override { Note(HasEntity() ? "end" : "late"); }

private:
    void Note(std::string_view word) const { story += fmt::format("{}{} ", word, m_number); }

    // Numbers follow the order of construction, whether or not the addon ever wakes.
    int m_number = ++addons;
};

class EntityAddons : public testing::Test {
protected:
    EntityAddons() { m_engine.world.Know<PropAddon>(); }

    EntityRig m_engine;
};

TEST_F(EntityAddons, HearOfResetsInTheirOrderAndOfTheEndOnce) {
    const auto crate = EntityRig::ShownProp("Crate");
    const auto first = crate->Self()->Add<PropAddon>();
    const auto second = crate->Self()->Add<PropAddon>();
    crate->Self()->Add<PropAddon>();
    EXPECT_EQ(crate->GetAddon<PropAddon>(), first);
    crate->ResetToInitial();
    // An addon destroyed alone hears no end, so neither "end2" nor a second "reset2" is expected.
    Host::DestroyNow(second);
    crate->ResetToInitial();
    Host::DestroyNow(crate->Self());
    EXPECT_EQ(story, "awake1 awake2 awake3 reset1 reset2 reset3 reset1 reset3 end1 end3 ");
}

TEST_F(EntityAddons, AreNotToldOfTheEndOnceTheHubHasGone) {
    const auto crate = EntityRig::ShownProp("Crate");
    crate->Self()->Add<PropAddon>();
    Host::DestroyNow(VelinManager::Instance());
    crate->Dispose();
    EXPECT_EQ(story, "awake1 ");
}

TEST_F(EntityAddons, StayIdleOnTheWrongKindButWakeWithoutAnEntity) {
    const auto window = EntityRig::Make<EntityWindow>("Window");
    EXPECT_FALSE(window->Self()->Add<PropAddon>()->TypedEntity());
    window->ResetToInitial();
    ASSERT_EQ(m_engine.log.size(), 1u);
    EXPECT_EQ(m_engine.log[0],
              "InvalidCastException: EntityType is mismatched (expected: BaseEntityProp, got: EntityWindow)");

    EXPECT_FALSE(Host::SceneObject::Create("Rock")->Add<PropAddon>()->HasEntity());
    // The addon on the window took number 1 without waking, so the rock's addon is number 2.
    EXPECT_EQ(story, "awake2 ");
}

}  // namespace
}  // namespace Fennic::Velin
