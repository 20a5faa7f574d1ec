/*
 * Checks how sets of things to preload are combined and how they announce that loading is over.
 * Sets can be built upon others, so a request made on the outermost one has to reach those beneath
 * it. Listeners append their names to a string, which shows both the order and the number of
 * calls.
 */
#include "engine/core/contracts/PreloadSet.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using enum PreloadDefine::IntType;

TEST(PreloadSet, JoinsWhatOthersNeed) {
    const auto one = std::make_shared<PreloadSet>();
    const auto other = std::make_shared<PreloadSet>();
    one->AddPreload(Character, {3, ReferenceFlag::Referenced});
    one->AddPreload(PreloadDefine::StringType::Effect, {"Rain", ReferenceFlag::Referenced});
    other->AddPreload(Character, {5, ReferenceFlag::Referenced});
    other->AddPreload(Character, {3, ReferenceFlag::LoadRequested});
    // The null entry is skipped. Character 3 occurs in both sets and is listed once, with the
    // flags of both combined, while `one` keeps its own flag unchanged.
    const auto joined = PreloadSet::CreateJoin({one, nullptr, other});
    EXPECT_EQ(joined->GetPreloads(Character), (std::vector{3, 5}));
    EXPECT_EQ(joined->GetPreloads(PreloadDefine::StringType::Effect), std::vector<std::string>{"Rain"});
    EXPECT_TRUE(joined->GetPreloads(Avatar).empty());
    EXPECT_EQ(joined->GetPreloadContainer(Character)->ReferenceType(3),
              ReferenceFlag::Referenced | ReferenceFlag::LoadRequested);
    EXPECT_EQ(one->GetPreloadContainer(Character)->ReferenceType(3), ReferenceFlag::Referenced);
}

TEST(PreloadSet, TellsEverybodyOnceThatAllIsThere) {
    std::string log;
    Host::SubscriptionGroup listening;
    const auto listen = [&](PreloadSet& set, const std::string& name) {
        // The name is copied because the parameter is gone by the time the listener is called.
        listening.Add(set.AfterPreloadAsObservable().Subscribe([&log, name] { log += name + " "; }));
    };
    const auto reader = std::make_shared<PreloadSet>();
    const auto story = std::make_shared<PreloadSet>(reader);
    const auto scene = PreloadSet::CreateJoin({story});
    // `story` is reachable directly and through `scene`, yet it must report once, after the
    // `reader` it builds on.
    const auto all = PreloadSet::CreateJoin({story, scene});
    listen(*reader, "reader");
    listen(*story, "story");
    listen(*scene, "scene");
    all->RequestAfterPreload();
    all->RequestAfterPreload();
    EXPECT_EQ(std::exchange(log, {}), "reader story scene ");
    listen(*story, "late");
    // Together with the late subscription, this must call the new listener exactly once and none
    // of the earlier ones again.
    PreloadSet(reader).AddPreloadFromSetAll(scene);
    EXPECT_EQ(std::exchange(log, {}), "late ");

    PreloadSet cleared;
    listen(cleared, "early");
    cleared.AddPreload(Character, {3});
    // Clearing drops the listeners along with the entries, so "early" is never called.
    cleared.ClearPreloads();
    listen(cleared, "again");
    cleared.RequestAfterPreload();
    EXPECT_EQ(log, "again ");
    EXPECT_TRUE(cleared.GetPreloads(Character).empty());
}

}  // namespace
}  // namespace Fennic::Velin
