/*
 * Moves entities through a running rig and checks where they stand, what they are attached to and
 * how their tasks end. Most tests start a move, run a counted number of frames, disturb it by
 * cancelling, destroying or moving something, and compare the pose afterwards. The frame counts
 * rest on one relation: an eased half second takes four frames, so two frames are half the way.
 * Attachments are tested both as parenting and as constraints, including what happens when the
 * carrier, the target or a whole scene goes away.
 */
#include "engine/core/EntityException.h"
#include "engine/entities/EntityRig.h"
#include "host/base/Math.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

using enum ObjectAttachModeType;

const ParamEntityTarget World{EntityTargetType::World};
constexpr ParamEntityEasing HalfASecond{Host::Ease::Linear, 0.5f};

ParamEntityTarget Direct(const Host::Ref<Host::Transform>& place) {
    return {.Type = EntityTargetType::Direct, .DirectTarget = place};
}

ParamCoodinate At(const glm::vec3& position, float yaw = 0) {
    return {position, Host::EulerRotation({0, yaw, 0})};
}

Host::Ref<Host::Transform> MakePlace(const glm::vec3& position, float yaw = 0) {
    const Host::Ref place = Host::SceneObject::Create("Place")->Place();
    place->SetPose({position, Host::EulerRotation({0, yaw, 0})});
    return place;
}

// Allows for rounding in position and angle, and on failure prints the pose that was found. The
// entity must still exist, because it is dereferenced here.
testing::AssertionResult StandsAt(const Host::Ref<BaseEntity>& entity, const glm::vec3& position, float yaw = 0) {
    const Host::Transform& place = *entity->Place();
    if (glm::distance(place.Position(), position) < 1e-4f &&
        Host::Angle(place.Rotation(), Host::EulerRotation({0, yaw, 0})) < 0.1f) {
        return testing::AssertionSuccess();
    }
    return testing::AssertionFailure() << "It stands at " << ParamCoodinate(place, false).ToText();
}

TEST(EntityMovement, EndsAtTheSamePoseInstantAndEased) {
    EntityRig engine;
    const auto parent = MakePlace({0, 10, 0});
    // A scale of 2 tells world values from local ones: a world scale of 3 becomes a local scale of
    // 1.5 below this parent.
    parent->SetLocalScale({2, 2, 2});
    ParamCoodinate step = At({0, 0, 1}, 30);
    step.Scale = {3, 3, 3};
    step.IsKeepScale = false;
    // Its position and yaw of 9 must have no effect, since both are marked as kept.
    ParamCoodinate nothing = At({9, 9, 9}, 9);
    nothing.IsKeepPosition = nothing.IsKeepRotation = true;

    // The crate starts at local (1, 0, 0), which is (2, 10, 0) in the world. Relative to itself
    // the step is taken in the parent's space, so one unit along z becomes two: (2, 10, 2), with
    // yaw 45 + 30. At the pivot, yaw 90 turns the step towards x: (5, 0, 0) becomes (6, 0, 0),
    // with yaw 120.
    const struct {
        const char* name;
        ParamEntityTarget target;
        ParamCoodinate coord;
        glm::vec3 position;
        float yaw;
        float localScale;
    } cases[] = {
        {"world", World, step, {0, 0, 1}, 30, 1.5f},
        {"no transform", ParamEntityTarget::NoneTarget, step, {0, 0, 1}, 30, 1.5f},
        {"itself", {EntityTargetType::Self}, step, {2, 10, 2}, 75, 3},
        {"pivot", Direct(MakePlace({5, 0, 0}, 90)), step, {6, 0, 0}, 120, 3},
        {"all kept", World, nothing, {2, 10, 0}, 45, 1},
    };
    for (const auto& each : cases) {
        for (const ParamEntityEasing ease : {ParamEntityEasing{Host::Ease::Unset}, HalfASecond}) {
            SCOPED_TRACE(fmt::format("{}, {}", each.name, ease.ToText()));
            const auto crate = EntityRig::ShownProp("Crate");
            crate->Place()->SetParent(parent, false);
            At({1, 0, 0}, 45).ApplyToTransform(*crate->Place(), true);
            const auto move = crate->MoveToAsync(each.target, each.coord, ease);
            engine.Run(3);
            // After three of four frames the eased move must still be running, while the one
            // without easing is already done.
            EXPECT_EQ(move.IsDone(), !ease.IsEasing());
            engine.Run();
            // Rethrows an error of the move, which would otherwise only show as a wrong pose.
            move.Result();
            EXPECT_TRUE(StandsAt(crate, each.position, each.yaw));
            EXPECT_EQ(crate->Place()->LocalScale(), glm::vec3(each.localScale));
        }
    }
}

TEST(EntityMovement, AnEasedMoveStopsWhereItIsWithoutAnError) {
    EntityRig engine;
    Host::CancellationSource source;
    using Crate = Host::Ref<BaseEntity>;
    // After two of four frames the crate is at x = 2, half way to 4. Cancelling and switching off
    // leave it there, a reset takes it back to its start, and another move carries on to its own
    // target. A destroyed crate has no end to check.
    const struct {
        const char* name;
        std::function<void(const Crate&)> stop;
        std::optional<glm::vec3> end;
    } cases[] = {
        {"cancelled", [&](const Crate&) { source.Cancel(); }, glm::vec3(2, 0, 0)},
        {"another move", [](const Crate& crate) { crate->MoveToAsync(World, At({0, 8, 0}), HalfASecond).Forget(); },
         glm::vec3(0, 8, 0)},
        {"reset", [](const Crate& crate) { crate->ResetToInitial(); }, glm::vec3(0, 0, 0)},
        {"switched off",
         [](const Crate& crate) {
             crate->DisableToSleep();
             crate->ForceRecalculateObjectActive();
         },
         glm::vec3(2, 0, 0)},
        {"destroyed", [](const Crate& crate) { Host::DestroyNow(crate->Self()); }, std::nullopt},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        // A source that was cancelled stays so; each case needs a fresh one, or its move would be
        // cancelled from the beginning.
        source = {};
        const auto crate = EntityRig::ShownProp("Crate");
        const auto move = crate->MoveToAsync(World, At({4, 0, 0}), HalfASecond, Keep, false, {}, source.Token());
        engine.Run(2);
        each.stop(crate);
        // The move has to be over as soon as it is stopped, without waiting for another frame.
        ASSERT_TRUE(move.IsDone());
        EXPECT_NO_THROW(move.Result());
        // Enough frames for the replacing move to finish, and for a leftover of the first move to
        // show itself by shifting the crate.
        engine.Run(5);
        // The missing end is tested first, so the destroyed crate is never dereferenced.
        EXPECT_TRUE(!each.end || StandsAt(crate, *each.end));
    }
    EXPECT_EQ(engine.log, std::vector<std::string>());
}

TEST(EntityMovement, ADitheredMoveLandsWhileNobodySeesIt) {
    EntityRig engine;
    const auto crate = EntityRig::ShownProp("Crate");
    const auto move = crate->MoveToAsync(World, At({4, 0, 0}), {}, Keep, true);
    // The crate fades out over four frames and does not move until it is invisible. In the fourth
    // it jumps with its alpha at 0, and four more frames bring it back to 1.
    engine.Run(3);
    EXPECT_TRUE(StandsAt(crate, {0, 0, 0}));
    engine.Run();
    EXPECT_TRUE(StandsAt(crate, {4, 0, 0}));
    EXPECT_EQ(crate->LocalAlpha(), 0);
    engine.Run(4);
    EXPECT_EQ(crate->LocalAlpha(), 1);

    Host::CancellationSource source;
    const auto cancelled = crate->MoveToAsync(World, {}, {}, Keep, true, {}, source.Token());
    const auto orphaned = crate->MoveToAsync(World, {}, HalfASecond, Constraint, true);
    source.Cancel();
    Host::DestroyNow(crate->Self());
    // Unlike a cancelled eased move, a cancelled dithered one ends with an exception. The move
    // without a token finishes quietly although its crate is gone.
    EXPECT_THROW(engine.Finish(cancelled), Host::CancelledException);
    engine.Finish(orphaned);
}

TEST(EntityAttachment, BothWaysFollowAMovingHand) {
    EntityRig engine;
    for (const ObjectAttachModeType mode : {Parentize, Constraint}) {
        for (const std::optional<ParamEntityEasing> ease : {std::optional<ParamEntityEasing>(), {HalfASecond}}) {
            SCOPED_TRACE(fmt::format("{}, eased: {}", Host::EnumText(mode), ease.has_value()));
            const auto hand = EntityRig::ShownProp("Hand", {0, 1, 0});
            const auto cup = EntityRig::ShownProp("Cup", {0, 0, -4});
            // The cup is held one unit in front of the hand with yaw 10. Once the hand stands at
            // (3, 1, 0) with yaw 90, that unit points along x, which gives (4, 1, 0) and yaw 100.
            engine.Finish(cup->MoveToAsync(Direct(hand->Place()), At({0, 0, 1}, 10), ease, mode));
            EXPECT_EQ(hand->AttachedEntities().Items(), std::vector<Host::Ref<BaseEntity>>{cup});
            hand->MoveToPositionRotation({3, 1, 0}, Host::EulerRotation({0, 90, 0}));
            engine.Run();
            EXPECT_TRUE(StandsAt(cup, {4, 1, 0}, 100));

            cup->MoveToTransform(MakePlace({3, 5, 0}));  // it stays attached, at its new place
            // Only the hand is moved, so the cup rising from 5 to 6 proves that it is still
            // attached with its new offset.
            hand->Place()->Translate({0, 1, 0}, Host::Space::World);
            engine.Run();
            EXPECT_TRUE(StandsAt(cup, {3, 6, 0}));

            // Disposing of the carrier must release the cup where it is, neither taking it along
            // nor moving it back.
            hand->Dispose();
            engine.Run(2);
            EXPECT_FALSE(cup->IsAttached());
            EXPECT_TRUE(StandsAt(cup, {3, 6, 0}));
        }
    }
}

TEST(EntityAttachment, AnEasedMoveDoesNotJumpToTheOffsetsOfAnEarlierOne) {
    EntityRig engine;
    const auto cup = EntityRig::ShownProp("Cup");
    // Leaves an offset of (0, 4, 0) behind, which the next move must not apply to its new target.
    engine.Finish(cup->MoveToAsync(Direct(MakePlace({0, 0, 0})), At({0, 4, 0}), {}, Constraint));
    const auto other = MakePlace({8, 0, 0});
    Host::Start([&]() -> Host::Task<> {
        // Starting here lets the constraints run once before the new tween has written anything,
        // the moment at which old offsets could be used.
        co_await Host::NextFrame(Host::FramePoint::PreLate);  // after the tweens, before the constraints
        co_await cup->MoveToAsync(Direct(other), {}, HalfASecond, Constraint);
    }).Forget();
    engine.Run();
    EXPECT_TRUE(StandsAt(cup, {0, 4, 0}));
    engine.Run(2);
    // Two of four frames lead half way from (0, 4, 0) to (8, 0, 0).
    EXPECT_TRUE(StandsAt(cup, {4, 2, 0}));
}

TEST(EntityAttachment, ATargetThatGoesInMidMoveLeavesTheEntityDetached) {
    EntityRig engine;
    const auto cup = EntityRig::ShownProp("Cup");
    const auto hook = MakePlace({4, 0, 0});
    const auto move = cup->MoveToAsync(Direct(hook), {}, HalfASecond, Constraint);
    engine.Run(2);
    // The hook goes when the cup is half way. The move still ends at the place where the hook
    // stood, without an error, and leaves no attachment.
    Host::DestroyNow(hook->Self());
    engine.Finish(move);
    EXPECT_EQ(cup->TargetAttachMode(), Detach);
    EXPECT_TRUE(StandsAt(cup, {4, 0, 0}));
    EXPECT_EQ(engine.log, std::vector<std::string>());
}

TEST(EntityAttachment, FailsForAMissingTargetAndForOneBelowItself) {
    EntityRig engine;
    const auto cup = EntityRig::ShownProp("Cup");
    const auto hook = MakePlace({0, 0, 0});
    cup->AttachParentizeTo({}, hook, true);
    EXPECT_THROW(cup->MoveToAsync({EntityTargetType::PropGlobal, 3}, At({1, 1, 1}), {}, Constraint).Result(),
                 EntityTargetNotExistException);
    // A missing target is noticed before anything changes, so the earlier parent and the pose are
    // kept.
    EXPECT_EQ(cup->Place()->Parent(), hook);
    EXPECT_TRUE(StandsAt(cup, {0, 0, 0}));

    const auto handle = Host::SceneObject::Create("Handle", cup->Place());
    // Attaching the cup to its own child would close a loop in the hierarchy. This failure does
    // let go of the hook, so afterwards the cup has no parent at all.
    EXPECT_THROW(cup->AttachParentizeTo(cup, handle->Place(), true), Host::ArgumentException);
    EXPECT_FALSE(cup->IsAttached() || cup->Place()->Parent());
}

TEST(EntityAttachment, GlobalPropsOutliveTheSceneThatTheyHangIn) {
    EntityRig engine;
    engine.LoadGlobalProps(1, {0, 2});
    const auto crate = VelinManager::Objects()->GetGlobalProp(0);
    const auto cup = VelinManager::Objects()->GetGlobalProp(2);
    // The cup hangs on the crate throughout, to show that things carried by a global prop are
    // rescued together with it.
    cup->AttachParentizeTo(crate, crate->GetPivotTransform(0), false);
    for (const ObjectAttachModeType mode : {Parentize, Constraint, Keep}) {
        SCOPED_TRACE(Host::EnumText(mode));
        const Host::Scene street = engine.Finish(Host::Assets::LoadSceneAsync("Street").Async());
        const Host::Ref hook = street.Roots().at(0)->Place();
        engine.Finish(crate->MoveToAsync(Direct(hook), {}, {}, mode));
        if (mode == Keep) {
            // Parents the crate behind the back of the attachment code, so the rescue cannot rely
            // on a recorded attachment alone.
            crate->Place()->SetParent(hook);
        }
        engine.Finish(Host::Scenes::UnloadAsync(street));
        // Asserted, because the checks below dereference both. The crate keeps the pose it had at
        // the hook.
        ASSERT_TRUE(crate && cup);
        EXPECT_FALSE(crate->IsAttached());
        EXPECT_TRUE(StandsAt(crate, {5, 0, 0}));
        EXPECT_TRUE(cup->Place()->IsBelow(*crate->Place()));
    }
}

TEST(EntityAttachment, PropsOfASceneGoWithItWhoeverCarriesThem) {
    EntityRig engine;
    const auto carrier = EntityRig::ShownProp("Carrier");
    // The carrier must outlast the unloading, so that the cup's end can be put down to its own
    // scene.
    carrier->Self()->Survive();
    for (const bool isReleased : {false, true}) {
        const Host::Scene street = engine.Finish(Host::Assets::LoadSceneAsync("Street").Async());
        const auto cup = EntityRig::ShownProp("Cup");
        cup->Self()->MoveTo(street);
        // The second attachment starts when the cup already hangs below the carrier, outside its
        // own scene. It must not change which scene the cup goes with.
        for (int times = 0; times < 2; ++times) {
            cup->AttachParentizeTo(carrier, carrier->Place(), true);
        }
        if (isReleased) {
            carrier->ResetToInitial();
        }
        engine.Finish(Host::Scenes::UnloadAsync(street));
        EXPECT_TRUE(carrier);
        // The cup goes with the street both while it is carried and after the carrier was reset.
        EXPECT_FALSE(cup);
    }
    EXPECT_TRUE(engine.log.empty());
}

TEST(ParamCoodinate, ReadsPolarPositionsAndEveryFormOfRotation) {
    ParamCoodinate coord;
    coord.PositionSystem = ParamCoodinate::PositionSystemType::Polar;
    coord.PolarRadius = 2;
    // In the polar system the coordinate holds angles that turn a forward vector as long as the
    // radius. Yaw 90 turns (0, 0, 2) to (2, 0, 0), pitch -90 points it up, and roll has no effect
    // because it turns about that vector.
    for (const auto& [angles, position] :
         {std::pair<glm::vec3, glm::vec3>{{0, 90, 0}, {2, 0, 0}}, {{-90, 0, 0}, {0, 2, 0}}, {{0, 0, 70}, {0, 0, 2}}}) {
        coord.Coordinate = angles;
        EXPECT_LT(glm::distance(coord.Position(), position), 1e-5f);
    }
    coord.PositionSystem = static_cast<ParamCoodinate::PositionSystemType>(7);
    EXPECT_EQ(FailureOf([&] { coord.Position(); }), "Invalid PositionSystem value.");

    // The angles are ignored until the rotation mode selects them; then 400 degrees reads as 40.
    coord.EularRotation = {0, 400, 0};
    EXPECT_EQ(coord.CalculateRotation(), Host::NoRotation);
    coord.RotationMode = ParamCoodinate::RotationModeType::EularAngles;
    EXPECT_NEAR(Host::EulerAngles(coord.CalculateRotation()).y, 40, 1e-3);
    coord.SetEularRotation({0, 450, 0});
    // The angles are kept as given, full turns included; only the resulting rotation wraps 450 to
    // 90.
    EXPECT_EQ(coord.CalculateEularRotation().y, 450);
    EXPECT_NEAR(Host::EulerAngles(coord.CalculateRotation()).y, 90, 1e-3);
    EXPECT_EQ(ParamCoodinate::Lerp({}, At({2, 4, 6}), 0.5f).ToText(),
              "pos:(1.00, 2.00, 3.00), rot:(0.00000, 0.00000, 0.00000, 1.00000), sca:(1.00, 1.00, 1.00)");
}

TEST(ParamCoodinate, ScalesToNothingAlongAnAxisOnWhichTheParentIsFlat) {
    TestWorld world;
    const auto parent = MakePlace({0, 0, 0});
    parent->SetLocalScale({2, 2, 0});
    const auto child = Host::SceneObject::Create("Child", parent);
    ParamCoodinate coord;
    coord.IsKeepScale = false;
    coord.ApplyToTransform(*child->Place(), false);
    // Dividing the world scale of 1 by the parent's gives 0.5 on two axes. On the flat axis there
    // is nothing to divide by, so the result is 0 and not infinity.
    EXPECT_EQ(child->Place()->LocalScale(), glm::vec3(0.5f, 0.5f, 0));
}

}  // namespace
}  // namespace Fennic::Velin
