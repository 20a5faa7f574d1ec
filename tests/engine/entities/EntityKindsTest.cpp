/*
 * Checks what the kinds of entity add to the common base: props that spawn on start, pivots, a
 * character's body and a window that turns and changes its sprite. Most entities are copies of the
 * rig's templates, so the expected places and names come from the JSON there.
 */
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/EntityRig.h"
#include "engine/entities/EntityWindow.h"
#include "host/base/Math.h"
#include "host/picture/visuals/Sprite.h"

namespace Fennic::Velin {
namespace {

// Waits until the copy is loaded, then returns the component of this class on its root.
template <class T>
Host::Ref<T> FromTemplate(EntityRig& engine, const std::string& address) {
    return engine.Finish(Host::Assets::CloneAsync(address).Async())->Get<T>();
}

TEST(EntityProp, ThatSpawnsOnStartIsBackAfterEachReset) {
    // The prop must end up the same whether it is copied before or after the engine starts.
    for (const auto state : {EntityRig::Engine::Started, EntityRig::Engine::NotStarted}) {
        EntityRig engine(state);
        const auto crate = FromTemplate<EntityProp>(engine, "Velin/Props/Crate");
        if (state == EntityRig::Engine::NotStarted) {
            engine.Start();
        }
        EXPECT_TRUE(crate->CurrentTargetFlagVisible());
        crate->ForceSetVisible(false);
        crate->Place()->SetPosition({9, 9, 9});
        crate->ResetToInitial();
        EXPECT_TRUE(crate->CurrentTargetFlagVisible());
        EXPECT_EQ(crate->Place()->Position(), glm::vec3(0, 2, 0));

        // Changes only what the next reset returns to, so the prop stays spawned until then.
        crate->SetInitialSpawnFlag(false, false);
        EXPECT_TRUE(crate->IsSpawned());
        crate->ResetToInitial();
        EXPECT_FALSE(crate->IsSpawned());
    }
}

TEST(EntityKinds, AnswerForPivotsThatTheyLackWithTheirOwnTransform) {
    EntityRig engine;
    const auto crate = FromTemplate<BaseEntity>(engine, "Velin/Props/Crate");
    const auto figure = FromTemplate<BaseEntity>(engine, "Figure");
    // The crate's pivot list holds the lid and a null. So 0 gives the lid, while 1 (null), 2 (past
    // the end) and -1 give the crate itself.
    const std::tuple<Host::Ref<BaseEntity>, int, const char*> cases[] = {
        {crate, -1, "Crate"},  {crate, 0, "Lid"},   {crate, 1, "Crate"},   {crate, 2, "Crate"},
        {figure, 0, "Figure"}, {figure, 2, "Palm"}, {figure, 7, "Figure"}, {figure, -2, "Figure"},
    };
    for (const auto& [entity, index, name] : cases) {
        EXPECT_TRUE(entity->GetPivotTransform(index)->ObjectName().starts_with(name)) << name << " " << index;
    }
    // Starts with a value, so that the last check can show that a failed try also empties it.
    Host::Ref<Host::Transform> pivot = crate->Place();
    // A prop rejects an index below -1, while a character answers -2 with its own transform.
    EXPECT_THROW(crate->GetPivotTransform(-2), Host::ArgumentOutOfRangeException);
    EXPECT_FALSE(crate->TryGetPivotTransform(-2, pivot) || pivot);
}

TEST(EntityCharacter, PutsItsBodyBack) {
    EntityRig engine;
    const auto figure = FromTemplate<EntityCharacter>(engine, "Figure");
    const auto body = figure->Place()->Child("Body");
    body->SetLocalPosition({3, 3, 3});
    figure->ResetLocalCharaTransform();
    EXPECT_EQ(body->LocalPosition(), glm::vec3(0, 1, 0));
}

TEST(EntityWindow, TurnsToThePlayerWhileSeenAndChangesItsSpriteWhileNot) {
    EntityRig engine;
    const auto window = EntityRig::Make<EntityWindow>("Window", {4, 0, 0});
    window->Spawn();
    engine.Run(2);
    // Spawned but still unseen, the window must not turn.
    EXPECT_EQ(window->Place()->Rotation(), Host::NoRotation);
    window->ForceSetVisible(true);
    engine.Run();
    const glm::vec3 head = engine.Hub()->HeadObject()->Place()->Position();
    EXPECT_LT(Host::Angle(window->Place()->Forward(), head - window->Place()->Position()), 0.1f);

    std::string shown;
    const auto showing = window->SpriteChangeRequestedAsObservable().Subscribe(
        [&](const auto& sprite) { shown += fmt::format("{} at {} ", sprite->ObjectName(), window->LocalAlpha()); });
    window->RequestChangeSpriteWithDither(Host::Assets::Create<Host::Sprite>("Letter"));
    window->RequestChangeSpriteWithDither(Host::Assets::Create<Host::Sprite>("Map"));
    // Both requests are made while the window is fully visible, yet each sprite arrives at alpha
    // 0, in the order of the requests.
    engine.Run(8);
    EXPECT_EQ(shown, "Letter at 0 Map at 0 ");
}

}  // namespace
}  // namespace Fennic::Velin
