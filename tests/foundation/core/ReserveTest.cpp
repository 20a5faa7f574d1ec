/*
 * Exercises owner reservations at two levels: a container that reports when it gains its first
 * owner and loses its last, and priority lists that publish the highest priority still held, or -1
 * when none is. Reservations are made with a plain owner or through a token that releases on
 * Dispose. The priority tests mostly subscribe through Follow and compare the recorded sequence,
 * so the order of the notices counts as much as the final state.
 */
#include "foundation/core/ReservePriorityList.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

using Priorities = std::vector<int>;

// Subscribing delivers the current priority at once, so a recording begins with it. Completion is
// recorded as -100, which no priority can be. The handlers keep a reference to seen, so it has to
// outlive the subscription.
Host::Subscription Follow(const BaseReservePriority& list, Priorities& seen) {
    return list.ReactiveCurrentPriority().Subscribe([&seen](int priority) { seen.push_back(priority); },
                                                    [&seen] { seen.push_back(-100); });
}

std::vector<std::shared_ptr<int>> MakeOwners(int count) {
    std::vector<std::shared_ptr<int>> owners;
    for (int i = 0; i < count; ++i) {
        owners.push_back(std::make_shared<int>(i));
    }
    return owners;
}

TEST(ReserveContainer, TellsTheFirstAndTheLast) {
    std::string told;
    ReserveContainer container;
    const auto first = container.OnFirstReservedAsObservable().Subscribe([&] { told += "first;"; });
    const auto last =
        container.OnLastRemovedAsObservable().Subscribe([&] { told += "last;"; }, [&] { told += "end;"; });

    const auto owner = std::make_shared<int>();
    // A null owner and one already present are both refused with false, and neither triggers
    // another notice.
    EXPECT_FALSE(container.AddReserve(nullptr));
    EXPECT_TRUE(container.AddReserve(owner));
    EXPECT_FALSE(container.AddReserve(owner));
    // A token counts as an owner of its own beside the one it was made for, so removing that owner
    // below does not empty the container and no "last;" is told yet.
    const auto token = container.CreateReserveToken(owner);
    EXPECT_EQ(container.DumpReserve(), "{int, ReserveToken(int)}");
    EXPECT_TRUE(container.RemoveReserve(owner));
    EXPECT_FALSE(container.RemoveReserve(owner));
    EXPECT_EQ(told, "first;");
    token->Dispose();
    // The second Dispose changes nothing, so "last;" is told just once.
    token->Dispose();
    EXPECT_EQ(told, "first;last;");
    EXPECT_EQ(token->ToString(), "ReserveToken(null_context)");

    // A container that was emptied can be filled again, which brings a second "first;". Disposing
    // it with a reservation still held tells "last;" and then the completion, and the token's own
    // Dispose afterwards adds nothing.
    const auto late = container.CreateReserveToken();
    container.Dispose();
    late->Dispose();
    EXPECT_EQ(told, "first;last;first;last;end;");
    // After its disposal the container takes no reservation, so it stays empty even with a new
    // token.
    container.CreateReserveToken();
    EXPECT_TRUE(container.IsEmpty());
}

TEST(ReserveContainer, AnOwnerReleasesAtItsEnd) {
    TestWorld world;
    ReserveContainer container;
    const auto holder = Host::SceneObject::Create("Holder");
    EXPECT_TRUE(container.AddReserve(holder));
    // No RemoveReserve is called: the destruction of the scene object alone gives its reservation
    // back, although holder still refers to it.
    Host::DestroyNow(holder);
    EXPECT_TRUE(container.IsEmpty());
}

TEST(ReservePriorityList, TheHighestHeldPriorityWins) {
    ReservePriorityList list(4);
    Priorities seen;
    const auto following = Follow(list, seen);
    EXPECT_EQ(list.ToString(), "Reserves[0, 0, 0, 0]");
    EXPECT_EQ(list.DumpReserve(), "Reserves[NULL, NULL, NULL, NULL]");

    const auto low = list.CreateReserveToken(1);
    const auto high = list.CreateReserveToken(3);
    low->Dispose();
    high->Dispose();
    // -1 comes from subscribing, then 1 and 3 as the tokens are made. Releasing 1 is silent
    // because 3 is still held; releasing 3 leaves nothing, hence -1.
    EXPECT_EQ(seen, (Priorities{-1, 1, 3, -1}));

    const auto owners = MakeOwners(2);
    seen.clear();
    list.AddReserve(0, owners[0]);
    list.AddReserve(2, owners[1]);
    list.AddReserve(2, owners[1]);  // in place of its own
    // The first two calls give 0 and 2. The repeated one gives up the owner's old place before
    // taking the new one, so the priority drops to 0 and rises to 2 again.
    EXPECT_EQ(seen, (Priorities{0, 2, 0, 2}));
    // Four priorities run from 0 to 3. The owner's reservation at 2 is already given up when the
    // call throws, so what remains is owners[0] at 0.
    EXPECT_THROW(list.AddReserve(4, owners[1]), Host::IndexOutOfRangeException);
    EXPECT_EQ(list.CurrentPriority(), 0);

    list.AddReserve(3, owners[1]);
    seen.clear();
    // Disposal first publishes -1 and then completes; a reservation made afterwards is ignored.
    list.Dispose();
    EXPECT_EQ(seen, (Priorities{-1, -100}));
    list.AddReserve(3, owners[0]);
    EXPECT_EQ(list.CurrentPriority(), -1);
}

TEST(ReservePriorityList, KeepsOwnersInTheirPlaces) {
    ReservePriorityList list(1);
    const auto owners = MakeOwners(5);
    for (int i = 0; i < 3; ++i) {
        list.AddReserve(0, owners[i]);
    }
    list.RemoveReserve(owners[0]);
    // Places are now owners 3, 1, 2, since the newcomer fills the gap left by owner 0.
    list.AddReserve(0, owners[3]);  // now the first
    // Removes the owners from the given place onwards. Nobody stands at place 3, so all three
    // stay; from place 1 on, owners 1 and 2 go and owner 3 is left, as its removal below confirms.
    list.ForceRemoveFromIndex(3);
    EXPECT_EQ(list.ToString(), "Reserves[3]");
    list.ForceRemoveFromIndex(1);
    EXPECT_EQ(list.ToString(), "Reserves[1]");
    list.RemoveReserve(owners[3]);
    EXPECT_EQ(list.CurrentPriority(), -1);
}

TEST(ReservePriorityList, AnOwnerReleasesAtItsEnd) {
    TestWorld world;
    ReservePriorityList list(3);
    const auto other = std::make_shared<int>();
    list.AddReserve(1, other);
    const auto holder = Host::SceneObject::Create("Holder");
    list.AddReserve(2, holder);
    // A token made for holder leaves the reservation holder already has at 2 in place, so it holds
    // both 0 and 2.
    list.CreateReserveToken(0, holder)->AddTo(holder.Get());
    EXPECT_EQ(list.DumpReserve(),
              "Reserves[{ReserveToken(Holder (SceneObject))}, {ReserveToken(int)}, "
              "{ReserveToken(Holder (SceneObject))}]");

    Priorities seen;
    const auto following = Follow(list, seen);
    Host::DestroyNow(holder);
    // 2 is the value at subscribing. The end of holder frees 2 and 0, but only the fall to 1 is a
    // change of the highest priority.
    EXPECT_EQ(seen, (Priorities{2, 1}));
    EXPECT_EQ(list.ToString(), "Reserves[0, 1, 0]");
}

TEST(ReservePriorityList, MayBeDestroyedByAListener) {
    const auto owners = MakeOwners(3);
    // Each change makes the list publish a new priority, and the listener destroys the list during
    // that very call. After publishing, the list must therefore not touch its own members.
    const std::function<void(ReservePriorityList&)> changes[] = {
        [&](auto& list) { list.AddReserve(2, owners[2]); },  // as the priority rises
        [&](auto& list) { list.AddReserve(2, owners[0]); },  // as the old reservation goes
        [](auto& list) { list.ForceRemoveFromIndex(0); },
        [](auto& list) { list.Dispose(); },
    };
    for (const auto& change : changes) {
        auto list = std::make_unique<ReservePriorityList>(3);
        list->AddReserve(1, owners[0]);
        list->AddReserve(0, owners[1]);
        // Without SkipCurrent the value delivered on subscribing would destroy the list before the
        // change is tried. A null list afterwards proves that the listener ran.
        const auto destroying = list->ReactiveCurrentPriority().SkipCurrent().Subscribe([&] { list.reset(); });
        change(*list);
        EXPECT_EQ(list, nullptr);
    }
}

TEST(ReservePriorityDictionary, TakesAnyPriorityFromZeroOn) {
    ReservePriorityDictionary dictionary;
    const auto high = dictionary.CreateReserveToken(1000);
    const auto low = dictionary.CreateReserveToken(5);
    // Only priorities in use are listed, so 1000 and 5 give two entries and not a thousand. There
    // is no upper bound, but a negative priority throws.
    EXPECT_EQ(dictionary.ToString(), "Reserves[1, 1]");
    high->Dispose();
    EXPECT_EQ(dictionary.CurrentPriority(), 5);
    EXPECT_THROW(dictionary.CreateReserveToken(-1), Host::IndexOutOfRangeException);
}

}  // namespace
}  // namespace Fennic
