/*
 * Tests how a preload request collects the keys of the registered sets, hands them to loaders and
 * tells the sets when all is loaded. The fixture plays a loader for one kind of key: it marks
 * itself as busy, waits until the test releases it, and writes what it loaded into a story. The
 * sets write into the same story when they are told, so one string shows the order of loading and
 * telling.
 */
#include "engine/entities/loading/PreloadController.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/entities/EntityRig.h"
#include "engine/entities/ParamEntityTarget.h"
#include "engine/entities/loading/NonEntityContainerAddressableAssets.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

class Preloads : public testing::Test {
protected:
    /// Follows a kind that nobody else does, and takes until it is told.
    Preloads() {
        VelinManager::Preloads()
            ->PreloadRequestedAsObservable(Kind)
            .Subscribe([this](const PreloadKeys<std::string>& keys) { WhileBusy(LoadAsync(keys)); })
            .AddTo(m_listening);
    }

    static void WhileBusy(Host::Task<> work) {
        // A request waits for busy work like this, which is how a loader holds it up without
        // returning a task to it.
        VelinManager::Busy()->ProcessBusyForget(std::move(work), BusyPriorityType::MinorRoutine, nullptr);
    }

    // The keys are taken by value, because the coroutine goes on after the caller's reference may
    // have ended.
    Host::Task<> LoadAsync(PreloadKeys<std::string> keys) {
        // Once the result is set the source stays done, so a test may release the loader before
        // the request even begins.
        co_await m_loaderMayEnd.Async();
        for (const std::string& key : *keys) {
            m_story += "loaded " + key + ", ";
        }
    }

    std::shared_ptr<PreloadRegisterToken> Register(const std::string& key, PreloadDefine::StringType kind = Kind) {
        const auto set = std::make_shared<PreloadSet>();
        set->AddPreload(kind, {key, ReferenceFlag::Referenced});
        set->AfterPreloadAsObservable().Subscribe([=, this] { m_story += "told " + key + ", "; }).AddTo(m_listening);
        return VelinManager::Preloads()->RegisterPreload(set, nullptr);
    }

    static constexpr auto Kind = PreloadDefine::StringType::CharacterAnimation;

    // The engine comes first because the constructor already needs the hub. The subscriptions come
    // last and so end first, before the story they write into.
    EntityRig m_engine;
    std::string m_story;
    Host::TaskSource<> m_loaderMayEnd;
    Host::SubscriptionGroup m_listening;
};

TEST_F(Preloads, TellTheirSetsAfterTheSlowestLoaderAndWaitForWhatThatStarts) {
    const auto wave = Register("Wave");
    // A registration that is disposed before the request takes no part: "Nod" appears nowhere in
    // the story.
    Register("Nod")->Dispose();
    Register("Sparks", PreloadDefine::StringType::Effect);
    const Host::TaskSource<> afterwards;
    const auto hook = wave->PreloadSet()->AfterPreloadAsObservable().Subscribe([&] { WhileBusy(afterwards.Async()); });
    // Held until the end of the test. The request must finish in spite of this token of another
    // priority.
    const auto lower = VelinManager::Busy()->CreateToken(BusyPriorityType::BaseRoutine, nullptr);

    const auto request = VelinManager::Preloads()->RequestPreloadAsync({});
    wave->Dispose();  // too late for this request
    // The effect is ready after these frames, but its set is not told before the held loader ends
    // too.
    m_engine.Run(5);
    EXPECT_TRUE(VelinManager::Objects()->Effects()->GetInstantiatedAsset("Sparks"));
    EXPECT_EQ(m_story, "");
    m_loaderMayEnd.SetResult();
    // No frame runs after the release, so loading and telling happen inside SetResult, and the
    // sets are told in the order of their registration.
    EXPECT_EQ(m_story, "loaded Wave, told Wave, told Sparks, ");
    EXPECT_FALSE(request.IsDone());
    afterwards.SetResult();
    EXPECT_TRUE(request.IsDone());
}

TEST_F(Preloads, ThatAreCancelledTellNobodyAndLeaveTheLoadersTheirLists) {
    Register("Wave");
    const Host::CancellationSource source;
    const auto request = VelinManager::Preloads()->RequestPreloadAsync(source.Token());
    source.Cancel();
    EXPECT_THROW(m_engine.Finish(request), Host::CancelledException);
    // The loader is released only after the cancellation. It still has its keys and finishes, but
    // the set is not told.
    m_loaderMayEnd.SetResult();
    m_engine.Run(2);
    EXPECT_EQ(m_story, "loaded Wave, ");
}

TEST_F(Preloads, AreCancelledByTheEndOfTheHub) {
    Register("Wave");
    const auto request = VelinManager::Preloads()->RequestPreloadAsync({});
    Host::DestroyNow(VelinManager::Instance());
    m_loaderMayEnd.SetResult();
    EXPECT_THROW(m_engine.Finish(request), Host::CancelledException);
    EXPECT_EQ(m_story, "loaded Wave, ");
}

TEST_F(Preloads, GoOnAfterALoaderHasFailed) {
    m_loaderMayEnd.SetResult();
    Register("Nowhere", PreloadDefine::StringType::Effect);
    m_engine.Finish(VelinManager::Preloads()->RequestPreloadAsync({}));
    // The missing effect costs one log entry. The request still ends normally and the set is told.
    EXPECT_EQ(m_story, "told Nowhere, ");
    ASSERT_EQ(m_engine.log.size(), 1u);
    EXPECT_TRUE(m_engine.log[0].contains("InstantiateEntity failed to load")) << m_engine.log[0];
}

TEST(PreloadSet, TakesOnlyCharactersAndGlobalPropsFromTargets) {
    using enum PreloadDefine::IntType;
    PreloadSet set;
    set.AddPreloadFromEntityTarget({EntityTargetType::Character, 3}, ReferenceFlag::Referenced);
    // NotUsed keeps a target out, so only 3 is among the characters. The avatar is left out
    // because of its type.
    set.AddPreloadFromEntityTarget({EntityTargetType::Character, 4}, ReferenceFlag::NotUsed);
    set.AddPreloadFromEntityTarget({EntityTargetType::PropGlobal, 5}, ReferenceFlag::LoadRequested);
    set.AddPreloadFromEntityTarget({EntityTargetType::Avatar, 6}, ReferenceFlag::Referenced);
    EXPECT_EQ(set.GetPreloads(Character), std::vector{3});
    EXPECT_EQ(set.GetPreloads(GlobalProp), std::vector{5});
    EXPECT_FALSE(set.GetPreloadContainer(Avatar) || set.GetPreloadContainer(Invalid));

    ParamPreload<int> entry{3, ReferenceFlag::LoadRequested};
    entry.AddReference(ReferenceFlag::Referenced);
    EXPECT_EQ(entry.ToText(), "Preload 3: Referenced, LoadRequested");
    // Entries are equal when their keys are, whatever their flags: the two with key 3 count as
    // one, and 4 makes two.
    EXPECT_EQ(std::unordered_set({entry, {3}, {4}}).size(), 2u);
}

}  // namespace
}  // namespace Fennic::Velin
