/*
 * Checks that updating the interaction manager allocates nothing while a hand holds one of two
 * hovered things beside a socket.
 */
#include "CountAllocations.h"
#include "InteractionFixture.h"
#include "host/interaction/CarryInteractable.h"

namespace Host {
namespace {

class Manager : public InteractionManager {
    HOST_TYPE(Manager, InteractionManager)

public:
    // Runs the manager's part of a frame alone, so that nothing else in the frame is counted.
    void Update() { OnFrame(); }
};

TEST_F(InteractionTest, SteadyPlayAllocatesNothing) {
    world.Know<Manager>();
    Destroy(manager->Self());
    const auto own = SceneObject::Create("Manager")->Add<Manager>();
    Frames();
    const auto hand = MakeHand();
    Make<SocketInteractor>("socket");
    Make<CarryInteractable>("one");
    Make<CarryInteractable>("other");
    Move(hand, {});
    Frames();
    Close();
    Frames(20);
    ASSERT_TRUE(hand->HasSelection());
    ASSERT_EQ(hand->Hovered().size(), 2u);

    // This uncounted call comes first, so memory that only a first call needs does not count.
    own->Update();
    EXPECT_EQ(AllocationsOf([&] { own->Update(); }), 0);
    EXPECT_GT(AllocationsOf([] { SceneObject::Create("new"); }), 0) << "they are counted";
}

}  // namespace
}  // namespace Host
