/*
 * Tests the containers that load characters, global props and plain assets on demand. A test
 * starts loads as tasks, lets the engine run frames until they finish, and then compares what the
 * container lists with the objects that really exist. Many cases need a load that is still under
 * way, so they first drop the cached templates, because a load with its template at hand ends
 * inside the call. The cases cover overlapping requests, cancellation, failures and disposal.
 */
#include "engine/core/VelinException.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/entities/EntityRig.h"
#include "engine/entities/loading/EntityContainerCharacter.h"
#include "engine/entities/loading/NonEntityContainerAddressableAssets.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

class Characters : public testing::Test {
protected:
    // The list is moved into shared ownership, so the load can keep it after this call has
    // returned.
    Host::Task<> Preload(std::vector<int> indices) const {
        return m_container->PreloadEntityAsync(std::make_shared<const std::vector<int>>(std::move(indices)));
    }

    /// Ends `task`, and drops the template, so that the next load takes a frame again.
    void FinishAndCleanUp(const Host::Task<>& task) {
        m_engine.Finish(task);
        Host::Assets::CleanUp();
    }

    /// "2 5 9z": who is loaded, and who of them sleeps.
    std::string Loaded() const {
        std::string text;
        for (const auto& [index, entity] : m_container->LoadedEntites()) {
            text += fmt::format("{}{}{}", text.empty() ? "" : " ", index, entity->IsSleep() ? "z" : "");
        }
        return text;
    }

    EntityRig m_engine;
    std::shared_ptr<EntityContainerCharacter> m_container = std::make_shared<EntityContainerCharacter>();
};

TEST_F(Characters, FollowThePreloadsAndOnlyPermanentOnesStayUnlisted) {
    m_engine.Finish(m_container->PreloadPernamentAsync({9, 5}));
    // Permanent characters that are not listed fall asleep, while others are unloaded. After {7,
    // 3, 99, 9} the permanent 5 sleeps and 7 is awake; after {2, 5} the 9 sleeps, 5 wakes and 7 is
    // gone. The numbers 3 and 99 yield no character and do not make the preload fail.
    const struct {
        std::vector<int> list;
        const char* loaded;
        std::size_t awake;
    } steps[] = {{{7, 3, 99, 9}, "9 5z 7", 2}, {{2, 5}, "9z 5 2", 2}, {{}, "9z 5z", 0}};
    for (const auto& step : steps) {
        m_engine.Finish(Preload(step.list));
        m_engine.Run();
        EXPECT_EQ(Loaded(), step.loaded);
        EXPECT_EQ(m_container->GetActiveEntities().size(), step.awake);
        // Compares with the real objects, so a character that left the list but was not destroyed
        // would be noticed.
        EXPECT_EQ(EntityRig::CountObjects("Figure"), std::ssize(m_container->GetAllEntities()));
    }
    EXPECT_FALSE(m_container->GetEntity(9)->Self()->InScene().IsValid());
    EXPECT_THROW(m_engine.Finish(m_container->PreloadPernamentAsync({9})), IndexDuplicatedException);
}

TEST_F(Characters, AreLoadedOnceForAllWhoAskMeanwhile) {
    // Number 9 is loaded only so that its template can be dropped; otherwise the loads of 2 might
    // end at once and nobody could join them.
    FinishAndCleanUp(m_container->PreloadPernamentAsync({9}));
    // This only waits and does not start a load. It is answered by the load that the next call
    // begins.
    const auto early = m_container->GetEntityWaitableAsync(2);
    const auto first = m_container->GetOrLoadEntityAsync(2);
    const auto second = m_container->GetOrLoadEntityAsync(2);
    EXPECT_FALSE(first.IsDone());
    m_engine.Finish(Preload({2}));
    ASSERT_TRUE(first.Result());
    EXPECT_EQ(second.Result(), first.Result());
    EXPECT_EQ(early.Result(), first.Result());
    EXPECT_EQ(Loaded(), "9z 2");
    // One object for 9 and one for 2, although four callers asked for 2.
    EXPECT_EQ(EntityRig::CountObjects("Figure"), 2);
}

TEST_F(Characters, AreLoadedForAsLongAsSomebodyWaitsForThem) {
    const std::array<Host::CancellationSource, 2> sources;
    const auto load = m_container->GetOrLoadEntityAsync(2, sources[0].Token());
    const auto joined = m_container->GetOrLoadEntityAsync(2, sources[1].Token());
    const auto preload = Preload({2});
    // Cancelling ends the task of that caller at once and leaves the shared load running, because
    // the preload still waits for it.
    for (const auto& [source, left] : {std::pair(sources[0], load), {sources[1], joined}}) {
        source.Cancel();
        EXPECT_TRUE(left.IsDone());
        EXPECT_THROW(left.Result(), Host::CancelledException);
    }
    m_engine.Finish(preload);
    EXPECT_EQ(Loaded(), "2");

    const Host::CancellationSource source;
    // Here the only one who waits gives up, so the load itself ends. The next request must start
    // its own instead of joining the cancelled one.
    m_container->GetOrLoadEntityAsync(5, source.Token()).Forget();
    source.Cancel();
    const auto anew = m_container->GetOrLoadEntityAsync(5);
    EXPECT_TRUE(m_engine.Finish(anew)) << "a load that was given up is no load to wait for";
    m_engine.Run(3);
    EXPECT_EQ(Loaded(), "2 5");
}

TEST_F(Characters, AFailureIsNotToldToThoseWhoWaitForANewerLoad) {
    const Host::CancellationSource source;
    const auto load = m_container->GetOrLoadEntityAsync(2, source.Token());
    source.Cancel();
    EXPECT_THROW(m_engine.Finish(load), Host::CancelledException);
    // The wait begins after the cancelled load has ended, so it stays open through idle frames
    // until somebody starts another load.
    const auto waiting = m_container->GetEntityWaitableAsync(2);
    m_engine.Run(3);
    EXPECT_FALSE(waiting.IsDone());
    m_container->GetOrLoadEntityAsync(2).Forget();
    EXPECT_TRUE(m_engine.Finish(waiting));
}

TEST_F(Characters, APreloadThatEndsAfterALaterOneDoesNotPutItsEntitiesToSleep) {
    FinishAndCleanUp(Preload({5}));
    // As a permanent character, 5 would be put to sleep rather than unloaded by a list that leaves
    // it out, which is what the final "5 2z" rules out.
    m_container->GetEntity(5)->SetIsPernament(true);
    const auto earlier = Preload({2});
    // Number 5 is loaded already, so this later preload ends inside the call and overtakes the
    // earlier one. When 2 arrives, the list {5} is the one that counts, and 2 goes to sleep.
    EXPECT_TRUE(Preload({5}).IsDone());
    m_engine.Finish(earlier);
    EXPECT_EQ(Loaded(), "5 2z");
}

TEST_F(Characters, OneThatSomebodyHasEndedIsLoadedAnew) {
    m_engine.Finish(Preload({2, 5}));
    // One character ends by the destruction of its object, the other by its own Dispose. Both must
    // vanish from the list, or the next preload would take them for loaded.
    Host::DestroyNow(m_container->GetEntity(2)->Self());
    m_container->GetEntity(5)->Dispose();
    EXPECT_EQ(Loaded(), "");
    m_engine.Finish(Preload({5, 2}));
    EXPECT_EQ(Loaded(), "5 2");
}

TEST_F(Characters, ThatCannotBeLoadedSayWhyAndLeaveNothingBehind) {
    const std::pair<int, const char*> cases[] = {
        {4, "InstantiateEntity failed to load"},
        {6, "InstantiateEntity loaded asset (Rock) is not entity"},
        {99, "The table has no row 99."},
    };
    for (const auto& [index, message] : cases) {
        // The second attempt must fail with the same message, which shows that a failed load
        // leaves no entry that would change the answer.
        for (int attempt = 0; attempt < 2; ++attempt) {
            EXPECT_EQ(FailureOf([&] { m_engine.Finish(m_container->GetOrLoadEntityAsync(index)); }), message);
        }
    }
    EXPECT_EQ(EntityRig::CountObjects("Rock"), 0);

    m_engine.Finish(m_container->PreloadPernamentAsync({9}));
    EXPECT_THROW(m_engine.Finish(Preload({4, 2})), FailedToLoadVelinObjectException);
    m_engine.Run(3);
    EXPECT_EQ(Loaded(), "9 2");  // the other load went on, and nobody was put to sleep
}

TEST_F(Characters, ADisposalEndsTheLoadsUnderWayAndAllWaits) {
    FinishAndCleanUp(Preload({5}));
    const auto load = m_container->GetOrLoadEntityAsync(2);
    const auto preload = Preload({2, 5});
    const auto waiting = m_container->GetEntityWaitableAsync(7);
    // The member is emptied first, and the temporary pointer keeps the container alive until
    // Dispose has returned.
    std::exchange(m_container, nullptr)->Dispose();
    // A pure wait ends with an empty result, whereas the loads below end with an exception.
    EXPECT_FALSE(waiting.Result());
    EXPECT_THROW(m_engine.Finish(load), Host::CancelledException);
    EXPECT_THROW(m_engine.Finish(preload), Host::CancelledException);
    m_engine.Run(3);
    EXPECT_EQ(EntityRig::CountObjects("Figure"), 0);
}

TEST(GlobalProps, AreMadeAfreshForEachPreloadAndGoWithTheEngine) {
    EntityRig engine;
    VelinObjectController& objects = *VelinManager::Objects();
    engine.LoadGlobalProps(1, {-1, 0, 1, 2, 3});
    const auto crate = objects.GetGlobalProp(0);
    // Of the five indices two yield active entities, and only prop 0 counts as spawned. The others
    // are skipped without a log entry, as the check of the log below confirms.
    EXPECT_EQ(objects.GetAllActiveEntities().size(), 2u);
    EXPECT_EQ(objects.GetSpawnedGlobalProp(), std::vector{crate});

    engine.LoadGlobalProps(1, {0});
    engine.Run();
    // The reference to the old crate turns false once its object is destroyed, so the same index
    // of the same sequence has been made again and not reused.
    EXPECT_FALSE(crate || objects.GetGlobalProp(2));
    EXPECT_TRUE(objects.GetGlobalProp(0));
    EXPECT_EQ(engine.log, std::vector<std::string>());

    objects.OnVelinClose();
    engine.Run();
    EXPECT_TRUE(objects.GetAllActiveEntities().empty());
    EXPECT_EQ(EntityRig::CountObjects("Crate"), 0);
}

TEST(GlobalProps, AreResetBeforeASceneChange) {
    EntityRig engine;
    engine.LoadGlobalProps(1, {2});
    const auto cup = VelinManager::Objects()->GetGlobalProp(2);
    cup->Spawn();
    const auto change = VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Yard", {});
    // The despawning shows the reset. The change is finished afterwards so that it does not
    // outlast the test.
    EXPECT_TRUE(engine.WaitFor([&] { return !cup->IsSpawned(); }));
    engine.Finish(change);
}

TEST(GlobalProps, ThatAreOnTheirWayDoNotTakeThePlacesOfTheNextSequence) {
    EntityRig engine;
    // Loads the sequences in advance, so that only the props themselves are held up by the slow
    // loading below.
    for (const char* sequence : {"Velin/Sequences/1", "Velin/Sequences/2"}) {
        engine.Finish(Host::Assets::LoadAsync<Host::Object>(sequence).Async());
    }
    // A slow disk: one asset in each frame, and the crate has to queue behind others.
    Host::Assets::SetLoadBudget(0);
    for (int other = 0; other < 20; ++other) {
        Host::Assets::LoadSceneAsync("Street").Async().Forget();
    }
    const auto earlier = engine.RequestGlobalProps(1, {0});
    const auto later = engine.RequestGlobalProps(2, {0});
    ASSERT_FALSE(earlier.IsDone());
    engine.Finish(later);
    engine.Run();
    // Place 0 is a crate in sequence 1 and a cup in sequence 2. The crate whose load was overtaken
    // must neither take the place nor remain as an object.
    EXPECT_TRUE(VelinManager::Objects()->GetGlobalProp(0)->ObjectName().starts_with("Cup"));
    EXPECT_EQ(EntityRig::CountObjects("Crate"), 0);
}

TEST(EntityContainer, WithItsTemplatesAtHandLoadsInsideTheCall) {
    struct Copies final : BaseEntityContainerPrefab<EntityProp> {
        Host::Ref<EntityProp> GetPrefab(int) const override { return original; }
        Host::Ref<EntityProp> original = EntityRig::Make("Crate");
    };
    // Comes before the container, whose member initializer makes its crate through the rig.
    EntityRig engine;
    const auto copies = std::make_shared<Copies>();
    // The result is read without running a frame, which works only because the prefab needs no
    // loading.
    const auto copy = copies->GetOrLoadEntityAsync(3).Result();
    EXPECT_TRUE(copy && copy != copies->original && copy == copies->GetEntity(3));
}

using Assets = NonEntityContainerAddressableAssets<Host::SceneObject>;

TEST(AssetContainer, MakesOneInactiveInstanceOfEachNameAndKeepsIt) {
    EntityRig engine;
    Assets effects(true);
    const auto preload = [&](const std::vector<std::string>& names) {
        return effects.PreloadAsync(names, VelinAddress::GetAddressEffects);
    };
    // Left unfinished, so the second request for "Rain" overlaps with it. Still only one instance
    // may come of the two.
    const auto first = preload({"Sparks", "Rain"});
    engine.Finish(preload({"Rain"}));
    const auto rain = effects.GetInstantiatedAsset("Rain");
    ASSERT_TRUE(rain);
    EXPECT_FALSE(rain->IsActiveSelf() || rain->InScene().IsValid());
    EXPECT_EQ(EntityRig::CountObjects("Rain"), 1);

    // An empty list does not remove instances: "Rain" is the same object afterwards. "Sparks" is
    // made again only because its instance was destroyed.
    engine.Finish(preload({}));
    Host::DestroyNow(effects.GetInstantiatedAsset("Sparks"));
    engine.Finish(preload({"Sparks", "Rain"}));
    EXPECT_EQ(effects.GetInstantiatedAsset("Rain"), rain);
    EXPECT_TRUE(effects.GetInstantiatedAsset("Sparks"));

    effects.Unload("Sparks");
    // Drops the template too, so that the load is still under way when the container is disposed.
    // The task then ends without an exception and no instance stays behind.
    Host::Assets::CleanUp();
    const auto late = preload({"Sparks"});
    EXPECT_FALSE(late.IsDone());
    effects.Dispose();
    engine.Finish(late);
    engine.Run();
    EXPECT_EQ(EntityRig::CountObjects("Rain") + EntityRig::CountObjects("Sparks"), 0);
}

TEST(AssetContainer, HoldsExactlyTheListedAssets) {
    EntityRig engine;
    Assets assets(false);
    const auto preload = [&](const std::vector<std::string>& names) {
        engine.Finish(assets.PreloadAsync(names, VelinAddress::GetAddressEffects));
        Host::Assets::CleanUp();
    };
    // An asset that was dropped comes back as another object.
    const auto idOf = [](const char* name) {
        return Host::Assets::BuiltIn<Host::SceneObject>(VelinAddress::GetAddressEffects(name))->InstanceId();
    };
    preload({"Sparks", "Rain"});
    const auto sparks = idOf("Sparks");
    const auto rain = idOf("Rain");
    // "Sparks" is no longer listed, so the container lets go of it and the clean-up drops it.
    // "Rain" is held throughout and keeps its id.
    preload({"Rain"});
    EXPECT_NE(idOf("Sparks"), sparks);
    EXPECT_EQ(idOf("Rain"), rain);
    EXPECT_FALSE(assets.GetInstantiatedAsset("Rain"));

    EXPECT_THROW(preload({"Nowhere"}), Host::MissingAssetException);
    // Only the first request for a missing asset throws; the same list passes quietly the second
    // time.
    EXPECT_NO_THROW(preload({"Nowhere"}));
}

}  // namespace
}  // namespace Fennic::Velin
