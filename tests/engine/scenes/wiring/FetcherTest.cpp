/*
 * Checks the components that place their own object by another one: the eyes, the tracking origin,
 * the player's origin, a hand or a named transform. The tests describe the objects as JSON, change
 * the headset, the player or the target, and then run frames, because the expected places are
 * reached in a frame and not in the setter. Fetchers are picked by index from FindAll, so the
 * expectations rely on it keeping the order of the JSON. Plain fetchers follow while enabled;
 * those with an offset either follow or are pinned once.
 */
#include "engine/player/TrackingSpace.h"
#include "engine/player/WalkingRig.h"
#include "engine/scenes/wiring/BaseFetcher.h"
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {
namespace {

TEST(Fetcher, FollowsItsTargetWhileItIsOn) {
    // The text begins with a comma because it is joined to the objects that the rig lists itself.
    WalkingRig rig({.rig = {.objects = R"(,
        {"$components": [{"$type": "FetcherPlatformEyeCamera"}]},
        {"$components": [{"$type": "FetcherPlatformSpaceOrigin", "m_timing": 13, "m_applyTargetScale": false}]},
        {"$components": [{"$type": "FetcherPlayerOrigin"}]},
        {"$position": [7, 7, 7], "$components": [{"$type": "FetcherUIRotate"}]})"}});
    const auto fetchers = Host::SceneObject::FindAll<BaseFetcher>();
    rig.Player().SetEyeScale(2);
    rig.headset->head.position.x = 0.25f;
    rig.Frames(1);
    // The head is 0.25 to the side and the eye scale is 2, which makes 0.5 in the world. The
    // fetcher also takes over the scale of 2.
    EXPECT_TRUE(IsNear(fetchers[0]->Place()->Position(), {0.5f, 1.6f, 0}));
    EXPECT_TRUE(IsNear(fetchers[0]->Place()->LocalScale(), {2, 2, 2}));
    EXPECT_TRUE(IsNear(fetchers[1]->Place()->Position(), {0, 1.6f, 0}));
    // With m_applyTargetScale off the object keeps its own scale of 1, although the player is
    // scaled by 2.
    EXPECT_TRUE(IsNear(fetchers[1]->Place()->LocalScale(), {1, 1, 1}));
    // The player's origin shares the head's x of 0.5 but has height 0.
    EXPECT_TRUE(IsNear(fetchers[2]->Place()->Position(), {0.5f, 0, 0}));
    EXPECT_TRUE(IsNear(fetchers[3]->Place()->Position(), {7, 7, 7})) << "this engine has no interface";

    // Off, on and off again with no frame between: the short time on must leave nothing behind
    // that still follows. The move to 3 below would show it.
    for (const bool isOn : {false, true, false}) {
        fetchers[2]->SetEnabled(isOn);
    }
    rig.Player().ForceMove({3, 0, 0});
    rig.Frames(2);
    EXPECT_TRUE(IsNear(fetchers[2]->Place()->Position(), {0.5f, 0, 0}));
    fetchers[2]->SetEnabled(true);
    rig.Frames(1);
    // One frame is enough to catch up. ForceMove puts the origin itself at x = 3; the head's 0.5
    // is not added to it.
    EXPECT_TRUE(IsNear(fetchers[2]->Place()->Position(), {3, 0, 0}));
}

TEST(FetcherWithOffset, FollowsOrIsPinnedAndOutlivesItsTarget) {
    // The first fetcher has m_isApplyOnce off and follows. The others leave it at its default,
    // which pins them at the place found in the first run.
    EngineRig rig({.objects = R"(,
        {"$id": "target", "$tag": "Target", "$rotation": [30, 90, 10], "$scale": [2, 0, 2]},
        {"$components": [{"$type": "FetcherWithOffset", "m_targetTransform": "#target", "m_isApplyOnce": false,
                          "m_positionOffset": [0, 0, 1], "m_scaleOffset": [3, 3, 3],
                          "m_isIgnoreXRotate": true, "m_isIgnoreZRotate": true}]},
        {"$components": [{"$type": "FetcherWithOffset", "m_targetTransform": "#target", "m_rotationOffset": [0, 90, 0]}]},
        {"$position": [7, 7, 7], "$components": [{"$type": "FetcherWithOffset"}]},
        {"$id": "lift", "$components": [{"$type": "FetcherWithOffset", "m_targetTransform": "#lift",
                                         "m_positionOffset": [0, 1, 0]}]})"});
    const auto target = Host::SceneObject::FindTagged("Target");
    const auto fetchers = Host::SceneObject::FindAll<BaseFetcherWithOffset>();
    const Host::Transform& following = *fetchers[0]->Place();
    const Host::Transform& pinned = *fetchers[1]->Place();
    rig.world.Run();
    // Moving the target between two runs tells the two kinds apart: the follower goes along, the
    // pinned object stays at height 0.
    target->Place()->SetPosition({0, 5, 0});
    rig.world.Run();
    // The offset is turned by the target's whole rotation, even the pitch that the object itself
    // ignores: forward at pitch 30 and yaw 90 is (0.866, -0.5, 0), added to height 5. It is not
    // multiplied by the target's scale of 2.
    EXPECT_TRUE(IsNear(following.Position(), {0.866f, 4.5f, 0}));
    EXPECT_TRUE(IsNear(following.EulerAngles(), {0, 90, 0}));
    // Scales multiply axis by axis: 2 * 3 = 6, and 0 * 3 stays 0.
    EXPECT_TRUE(IsNear(following.LocalScale(), {6, 0, 6}));
    EXPECT_TRUE(IsNear(pinned.Position(), {0, 0, 0}));
    // The yaw offset of 90 turns about the target's own axes, so forward becomes the target's
    // right although the target is pitched and rolled too.
    EXPECT_TRUE(IsNear(pinned.Forward(), target->Place()->Right()));
    EXPECT_TRUE(IsNear(fetchers[2]->Place()->Position(), {7, 7, 7})) << "it never had a target";
    // Being applied once is what keeps it at 1 after two runs; a follower would climb by its own
    // offset in each.
    EXPECT_TRUE(IsNear(fetchers[3]->Place()->Position(), {0, 1, 0})) << "it is its own target";

    // Switching a pinned fetcher off and on lets it take its place anew in the next run, here at
    // height 5.
    fetchers[1]->SetEnabled(false);
    fetchers[1]->SetEnabled(true);
    rig.world.Run();
    Host::DestroyNow(target.Get());
    // The target is gone by now. A pinned object that is pushed away still returns to the place it
    // remembers, while the follower keeps its last one.
    fetchers[1]->Place()->SetPosition({1, 1, 1});
    rig.world.Run();
    EXPECT_TRUE(IsNear(pinned.Position(), {0, 5, 0}));
    EXPECT_TRUE(IsNear(following.Position(), {0.866f, 4.5f, 0}));
}

TEST(FetcherWithOffset, OfACopyIsPinnedWhereTheCopyIsPut) {
    WalkingRig rig({.rig = {.objects = R"(, {"$tag": "Boat", "$children": [{"$id": "mast", "$position": [0, 3, 0]},
        {"$components": [{"$type": "FetcherWithOffset", "m_targetTransform": "#mast"}]}]})"}});
    // The copy's fetcher must point to the copy's own mast. The boat is moved before the first
    // frame, so the pin is taken at 5 + 0 across and 3 up; the first mast would give x = 0.
    const auto boat = Host::Clone(Host::SceneObject::FindTagged("Boat"));
    boat->Place()->SetPosition({5, 0, 0});
    rig.Frames(1);
    const Host::Transform& flag = *boat->GetBelow<BaseFetcherWithOffset>()->Place();
    EXPECT_TRUE(IsNear(flag.Position(), {5, 3, 0}));
}

TEST(FetcherWithOffset, ComesBeforeTheEyesAgainAfterRecentring) {
    WalkingRig rig({.rig = {.objects = R"(,
        {"$components": [{"$type": "FetcherWithOffsetPlatformEyeCamera", "m_positionOffset": [0, 0, 1]}]})"}});
    const Host::Transform& menu = *Host::SceneObject::FindFirst<BaseFetcherWithOffset>()->Place();
    rig.headset->head.rotation = Host::EulerRotation({0, 120, 0});
    rig.Frames(2);
    // The headset is turned by 120 degrees, yet the menu stands straight along z, so the starting
    // direction has been taken out of the head's rotation.
    EXPECT_TRUE(IsNear(menu.Position(), {0, 1.6f, 1}));
    // Both ways of recentring, by the headset and by the platform manager, must release the pin.
    // Without that the menu would stay where it was before the turn of 50 degrees.
    for (const bool isByHeadset : {true, false}) {
        rig.Player().RotateAngle(50);
        isByHeadset ? rig.headset->RecentreByUser() : Platform::VRPlatformManager::Instance()->Recenter();
        rig.Frames(3);
        const Host::Transform& head = TrackingSpace::Head();
        EXPECT_TRUE(IsNear(menu.Position(), head.Position() + head.Forward())) << isByHeadset;
    }
}

TEST(FetcherWithOffset, FindsHeadAndHands) {
    WalkingRig rig({.rig = {.objects = R"(,
        {"$components": [{"$type": "FetcherWithOffsetPlatformEyeCamera", "m_isApplyOnce": false}]},
        {"$components": [{"$type": "FetcherWithOffsetPlatformHand", "m_isApplyOnce": false}]},
        {"$components": [{"$type": "FetcherWithOffsetPlatformHand", "m_isApplyOnce": false, "m_targetHand": "Right"}]})"}});
    rig.headset->left.grip.position = {-0.3f, 1, 0};
    rig.headset->right.grip.position = {0.3f, 1, 0};
    rig.Frames(1);
    const auto fetchers = Host::SceneObject::FindAll<BaseFetcherWithOffset>();
    EXPECT_TRUE(IsNear(fetchers[0]->Place()->Position(), {0, 1.6f, 0}));
    // No hand is named for this fetcher, and the default is the left one.
    EXPECT_TRUE(IsNear(fetchers[1]->Place()->Position(), {-0.3f, 1, 0}));
    EXPECT_TRUE(IsNear(fetchers[2]->Place()->Position(), {0.3f, 1, 0}));
}

}  // namespace
}  // namespace Fennic::Velin
