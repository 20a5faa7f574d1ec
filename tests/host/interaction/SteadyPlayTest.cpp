#include "InteractionFixture.h"
#include "host/interaction/CarryInteractable.h"

#include <cstdlib>
#include <new>

namespace {

int allocations = 0;

}  // namespace

void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}

void* operator new(std::size_t size) {
    if (void* const memory = operator new(size, std::nothrow)) {
        return memory;
    }
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

namespace Host {
namespace {

class Manager : public InteractionManager {
    HOST_TYPE(Manager, InteractionManager)

public:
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

    own->Update();
    allocations = 0;
    own->Update();
    EXPECT_EQ(allocations, 0);
    SceneObject::Create("new");
    EXPECT_GT(allocations, 0) << "they are counted";
}

}  // namespace
}  // namespace Host
