/*
 * Checks how an entity lives, fades, attaches and resets, by running it in an engine whose frames
 * last an eighth of a second. The lifecycle tests use an entity that appends a word to one shared
 * text for each event, so a missing, repeated or misplaced event changes the text. The other tests
 * change an entity, run a set number of frames and compare the result. Those numbers matter: a
 * fade moves alpha by 0.25 a frame, so a whole one takes four.
 */
#include "engine/entities/BaseEntity.h"

#include "BeforeEachTest.h"
#include "CountAllocations.h"
#include "engine/entities/EntityRig.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

using Entity = Host::Ref<BaseEntity>;

std::string story;
// The variable exists only so that the clearing is registered before the tests run. Without it,
// the words of one test would lead the story of the next.
const bool hasEmptyStory = BeforeEachTest([] { story.clear(); });

/// Writes its hooks and streams into the story.
class Witness final : public BaseEntity {
    HOST_TYPE(Witness, BaseEntity)

public:
    // Subscribes in the constructor, so even an entity that never awakes is heard, as the test of
    // the inactive object needs.
    Witness() {
        const auto note = [this](const Host::Observable<Host::Unit>& stream, const char* word) {
            stream.Subscribe([word] { story += word; }).AddTo(m_listening);
        };
        note(OnLaterInitializeAsObservable(), "ready ");
        note(OnObjectEnableAsObservable(), "on ");
        note(OnObjectDisableAsObservable(), "off ");
        note(OnResetAsObservable(), "reset ");
        note(OnDisposeAsObservable(), "disposed ");
    }

protected:
    void OnEntityAwake() override { story += "Awake "; }
    void OnEntityLateInitialize() override { story += "Late "; }
    void OnEntityDispose() override { story += "Dispose "; }

private:
    Host::SubscriptionGroup m_listening;
};

struct Life {
    const char* name;
    EntityRig::Engine engine;
    // Runs after the entity is made and before the last two frames. It may start the engine
    // itself.
    void (*live)(EntityRig&, const Entity&);
    const char* story;
    bool isObjectLeft;
};

// GoogleTest also takes the test's name from this text, so each name must be unique and free of
// spaces.
void PrintTo(const Life& life, std::ostream* out) {
    *out << life.name;
}

class EntityLife : public testing::TestWithParam<Life> {};

TEST_P(EntityLife, FiresEachHookAndStreamOnce) {
    EntityRig engine(GetParam().engine);
    engine.world.Know<Witness>();
    const Entity entity = EntityRig::Make<Witness>("Witness");
    GetParam().live(engine, entity);
    engine.Run(2);
    EXPECT_EQ(story, GetParam().story);
    // Compares a count with a bool, so true means exactly one object: a second one would fail as
    // well.
    EXPECT_EQ(EntityRig::CountObjects("Witness"), GetParam().isObjectLeft);
}

using enum EntityRig::Engine;

// The stories fix the order too: on start the hook "Late" comes before the stream "ready", but at
// the end the stream "disposed" comes before the hook "Dispose". An entity that ends before the
// engine starts has had no "Late", and gets no "Dispose" either.
const Life Lives[] = {
    {"MadeAfterTheEngine", Started, [](EntityRig&, const Entity&) {}, "Awake Late ready off ", true},
    {"WaitsForTheEngine", NotStarted, [](EntityRig&, const Entity&) {}, "Awake ", true},
    {"MadeBeforeTheEngine", NotStarted, [](EntityRig& engine, const Entity&) { engine.Start(); },
     "Awake Late ready off ", true},
    {"DisposedTwice", Started,
     [](EntityRig&, const Entity& entity) {
         entity->ForceSetVisible(true);
         entity->Dispose();
         entity->Dispose();
         // A reset after disposal must write no "reset ", and the reset stream must already have
         // ended.
         entity->ResetToInitial();
         EXPECT_TRUE(entity->OnResetAsObservable().EndAsync().IsDone());
     },
     "Awake Late ready disposed Dispose ", false},
    {"DestroyedWithItsScene", Started,
     [](EntityRig& engine, const Entity& entity) {
         const Host::Scene street = engine.Finish(Host::Assets::LoadSceneAsync("Street").Async());
         entity->Self()->MoveTo(street);
         engine.Finish(Host::Scenes::UnloadAsync(street));
     },
     "Awake Late ready off disposed Dispose ", false},
    {"DestroyedBeforeTheEngine", NotStarted,
     [](EntityRig& engine, const Entity& entity) {
         Host::DestroyNow(entity->Self());
         engine.Start();
     },
     "Awake disposed ", false},
    {"DestroyedWithoutItsObject", Started, [](EntityRig&, const Entity& entity) { Host::DestroyNow(entity); },
     "Awake Late ready disposed Dispose ", true},
};
INSTANTIATE_TEST_SUITE_P(, EntityLife, testing::ValuesIn(Lives), testing::PrintToStringParamName());

TEST(BaseEntity, OneThatWasNeverActiveHasNoHooksAndNeverAppears) {
    EntityRig engine;
    engine.world.Know<Witness>();
    const auto object = Host::SceneObject::Create("Witness");
    // Must come before the component is added: on an active object the entity would awake at once
    // and write "Awake ".
    object->SetActive(false);
    const auto entity = object->Add<Witness>();
    entity->SetInitialSpawnFlag(true, true);
    engine.Run(3);
    EXPECT_FALSE(object->IsActiveSelf());
    entity->Dispose();
    engine.Run();
    EXPECT_FALSE(object);
    EXPECT_EQ(story, "disposed ");
}

TEST(BaseEntity, IsActiveWhileAwakeWishedForAndSpawnedOrSeen) {
    EntityRig engine;
    const Entity entity = EntityRig::Make("Crate");
    engine.Run();
    // The rule is: awake, and wished for, and either spawned or with an alpha above 0. The fourth
    // row has no spawn but alpha 1, and one frame of fading takes at most 0.25 from that, so the
    // object stays active.
    const struct {
        bool isSpawned;
        float alpha;
        bool isWished;
        bool isAsleep;
        bool isActive;
    } cases[] = {
        {false, 0, true, false, false}, {true, 0, true, false, true}, {true, 1, false, false, false},
        {false, 1, true, false, true},  {true, 1, true, true, false}, {true, 1, true, false, true},
    };
    for (const auto& each : cases) {
        // All the rows share one entity, so each sets all four inputs and leaves nothing over from
        // the row before.
        each.isSpawned ? entity->Spawn() : entity->Despawn();
        each.isAsleep ? entity->DisableToSleep() : entity->ActivateFromSleep();
        entity->SetLocalAlpha(each.alpha);
        entity->SetIsObjectActive(each.isWished);
        engine.Run();
        EXPECT_EQ(entity->Self()->IsActiveSelf(), each.isActive) << &each - cases;
    }
}

TEST(BaseEntity, ComesBackAfterItWasForcedOffForLessThanAFrame) {
    EntityRig engine;
    const Entity entity = EntityRig::ShownProp("Crate");
    engine.Run(2);
    entity->DisableToSleep();
    // Applies the sleep at once, without a frame. The entity is woken before the next frame, so
    // its inputs are the same at both frame ends; code that compared only those would leave the
    // object off.
    entity->ForceRecalculateObjectActive();
    EXPECT_FALSE(entity->Self()->IsActiveSelf());
    entity->ActivateFromSleep();
    engine.Run();
    EXPECT_TRUE(entity->Self()->IsActiveSelf());
}

TEST(BaseEntity, FadesAtTwoPerSecond) {
    EntityRig engine;
    const Entity entity = EntityRig::Make("Crate");
    std::vector<float> alphas;
    const auto following = entity->ReactiveDitherAlpha().Subscribe([&](float alpha) { alphas.push_back(alpha); });
    entity->Spawn();
    engine.Run(2);
    EXPECT_FALSE(entity->IsRendererVisible());

    entity->SetIsShowRequested(true);
    // A maximum above 1 must not carry the alpha past 1.
    entity->SetMaxAlpha(3);
    engine.Run(6);
    entity->SetMaxAlpha(0.625f);
    engine.Run(3);
    entity->Despawn();
    engine.Run(4);
    // Six frames add only four values, since an unchanged alpha is not told again. The last step
    // of each fade is cut short: 0.75 goes to 0.625 and 0.125 to 0. All values are multiples of an
    // eighth, which floats hold exactly, so plain equality works.
    EXPECT_EQ(alphas, (std::vector{0.0f, 0.25f, 0.5f, 0.75f, 1.0f, 0.75f, 0.625f, 0.375f, 0.125f, 0.0f}));
    EXPECT_FALSE(entity->Self()->IsActiveSelf());
}

TEST(BaseEntity, FinalAlphaIsTheProductOfItsOwnTheGlobalOneAndTheOverrides) {
    EntityRig engine;
    const Entity entity = EntityRig::ShownProp("Crate");
    entity->SetMaxAlpha(0.75f);
    const auto half = entity->CreateAlphaOverrideElement(0, 0.5f);
    const auto other = entity->CreateAlphaOverrideElement(1, 0.4f);
    VelinManager::Objects()->SetIsGlobalVisible(false);
    engine.Run(5);  // entities see the global alpha of the frame before
    // One 0.5 is the first override, the other the global alpha, which the entity sees after four
    // of its five steps. The entity's own alpha stays at 0.75, as the other factors do not change
    // it.
    EXPECT_FLOAT_EQ(entity->ReactiveDitherAlpha().Value(), 0.75f * 0.5f * 0.5f * 0.4f);
    EXPECT_EQ(entity->LocalAlpha(), 0.75f);

    VelinManager::Objects()->SetIsGlobalVisible(true);
    other->Dispose();
    // Five frames bring the global alpha back up, and the sixth lets the entity see it.
    engine.Run(6);
    EXPECT_FLOAT_EQ(entity->ReactiveDitherAlpha().Value(), 0.75f * 0.5f);
    // Once nothing fades any more, a frame must not allocate memory.
    EXPECT_EQ(AllocationsOf([&] { engine.Run(10); }), 0);
}

TEST(BaseEntity, RunsEachDitherActionExactlyOnceAndInOrder) {
    EntityRig engine;
    // Ways to end a fade that is one frame old. Three more frames complete it; every other way
    // must run the waiting actions early, even the one called skipping.
    const std::pair<const char*, std::function<void(const Entity&)>> ends[] = {
        {"the fade ends", [&](const Entity&) { engine.Run(3); }},
        {"skipped", [](const Entity& entity) { entity->SkipDitherActions(); }},
        {"reset", [](const Entity& entity) { entity->ResetToInitial(); }},
        {"put to sleep",
         [&](const Entity& entity) {
             entity->DisableToSleep();
             engine.Run();
         }},
        {"disposed", [](const Entity& entity) { entity->Dispose(); }},
        {"destroyed", [](const Entity& entity) { Host::DestroyNow(entity->Self()); }},
    };
    for (const auto& [name, end] : ends) {
        const Entity entity = EntityRig::ShownProp("Crate");
        std::string ran;
        entity->AddDitherAction([&] { ran += "a"; });
        // An empty action is ignored and does not disturb the order of its neighbours.
        entity->AddDitherAction(nullptr);
        entity->AddDitherActionWithState("b", [&](const char* state) { ran += state; });
        const auto unseen = entity->DoDitherActionAsync();
        engine.Run();
        EXPECT_EQ(ran, "") << name;
        end(entity);
        EXPECT_EQ(ran, "ab") << name;
        // Gives the entity time for further fades, in which an action that was kept by mistake
        // would run again.
        engine.Run(10);
        EXPECT_EQ(ran, "ab") << name;
        EXPECT_TRUE(unseen.IsDone()) << name;
    }
}

TEST(BaseEntity, DitherActionsQueueForTheNextFadeOrRunAtOnceWhenThereIsNone) {
    EntityRig engine;
    const Entity entity = EntityRig::ShownProp("Crate");
    std::string ran;
    // The failure is logged, which gives the one log entry below, and must not keep the next
    // action from running.
    entity->AddDitherAction([] { throw Host::Exception("It failed."); });
    // An action that is added while the actions run waits for the next pass. So the text is still
    // empty after four frames, though the outer action has run.
    entity->AddDitherAction([&] { entity->AddDitherAction([&] { ran += "later "; }); });
    engine.Run(4);
    EXPECT_EQ(ran, "");
    EXPECT_EQ(engine.log.size(), 1u);
    engine.Run(5);
    EXPECT_EQ(ran, "later ");
    EXPECT_EQ(entity->LocalAlpha(), 1);

    // Neither an unspawned nor a disposed entity has a fade to wait for, so the action runs inside
    // the call.
    EntityRig::Make("Unspawned")->AddDitherAction([&] { ran += "unspawned "; });
    entity->Dispose();
    entity->AddDitherAction([&] { ran += "disposed "; });
    EXPECT_EQ(ran, "later unspawned disposed ");
}

TEST(BaseEntity, AResetReturnsItToItsPlaceAndLetsItFadeThere) {
    EntityRig engine;
    const Entity crate = EntityRig::ShownProp("Crate", {1, 2, 3});
    const Entity cart = EntityRig::ShownProp("Cart");
    const Entity cup = EntityRig::ShownProp("Cup");
    crate->AttachParentizeTo(cart, cart->Place(), false);
    cup->AttachParentizeTo(crate, crate->Place(), true);
    crate->AddOverridePivotVoice(cart->Place());
    EXPECT_EQ(crate->PivotVoice(), cart->Place());
    cart->Place()->SetPosition({10, 0, 0});

    crate->ResetToInitial();
    EXPECT_EQ(crate->Place()->Position(), glm::vec3(1, 2, 3));
    // The cup hung on the crate and so moved with the cart by 10. The reset lets go of it where it
    // is, and does not take it along to the crate's place.
    EXPECT_EQ(cup->Place()->Position(), glm::vec3(10, 0, 0));
    EXPECT_FALSE(crate->IsSpawned() || crate->IsAttached() || cup->IsAttached());
    EXPECT_EQ(cart->AttachedEntities().Count(), 0);
    EXPECT_EQ(crate->PivotVoice(), crate->Place());
    // The reset despawns the crate but leaves its alpha, so that it can fade out at its own place.
    EXPECT_EQ(crate->LocalAlpha(), 1);
}

TEST(BaseEntity, TellsOnceInEachFrameInWhichItHasMoved) {
    EntityRig engine;
    const Entity entity = EntityRig::ShownProp("Crate");
    engine.Run();
    int moves = 0;
    const auto following = entity->TransformChangedAsObservable().Subscribe([&] { ++moves; });
    // A frame without a move must tell nothing. Then two moves before one frame count once, and
    // the two frames after it add none.
    engine.Run();
    entity->Place()->SetPosition({1, 0, 0});
    entity->Place()->SetPosition({2, 0, 0});
    engine.Run(3);
    EXPECT_EQ(moves, 1);
}

}  // namespace
}  // namespace Fennic::Velin
