/*
 * Starts the platform hub in the rig's small scene and checks how it picks a platform, reports
 * failure, stays single and tracks recentring and hands. The later tests cover the states it hands
 * out, in which reservations are stacked and taken back. Most checks read an effect outside the
 * hub, such as the camera's mask or the headset's picture settings. Effects that pass through the
 * headset need a frame before they can be read.
 */
#include "platform/VRPlatformManager.h"

#include "foundation/core/Singleton.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/interaction/SimpleInteractable.h"
#include "host/picture/Camera.h"
#include "platform/CameraStateController.h"
#include "platform/PlayerRig.h"
#include "platform/SpecialStateController.h"
#include "platform/devices/BaseVRPlatform.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

using VRDefine::HandType;
using VRDefine::LayerMode;

/// Has nothing to prepare.
class PlainPlatform : public BaseVRPlatform {
    HOST_TYPE(PlainPlatform, BaseVRPlatform)
};

// Throws while it is being prepared, which makes the hub's own start fail.
class BrokenPlatform : public BaseVRPlatform {
    HOST_TYPE(BrokenPlatform, BaseVRPlatform)
    void OnInitialize() override { throw Host::TimeoutException("No answer."); }
};

// Starts a whole rig for one device and sums up the outcome in a line: the recognised kind, the
// class of the platform and whether the hub is ready. The text is complete before the rig is
// destroyed on return.
std::string PlatformFor(const std::optional<std::string>& device, const std::string& templates) {
    Host::Types().Add<PlainPlatform>();
    const PlayerRig rig({.device = device, .templates = templates});
    // May be null, when no template could be used.
    const auto platform = VRPlatformManager::Platform();
    return fmt::format("{} {} {}", Host::EnumText(rig.Hub()->LoadedVR()),
                       platform ? Host::TypeOf(*platform).Name() : "nothing",
                       rig.Hub()->IsInitialized() ? "ready" : "failed");
}

// The device name is searched for a known word, whatever its case, and Oculus goes before OpenVR
// when both occur. An unknown device gets the first template, and so does one whose own place is
// null. If the first is null too, or the list is too short to have the device's place, there is no
// platform and the hub fails.
TEST(Hub, MakesThePlatformOfTheDevice) {
    const std::string all = R"("Desktop", null, "Plain", "Headset")";
    EXPECT_EQ(PlatformFor(std::nullopt, all), "Disabled VRPlatformNone ready");
    EXPECT_EQ(PlatformFor("Oculus Headset", all), "Oculus VRPlatformOculus ready");
    EXPECT_EQ(PlatformFor("OpenVR by OCULUS", all), "Oculus VRPlatformOculus ready");
    EXPECT_EQ(PlatformFor("an openvr display", all), "OpenVR PlainPlatform ready");
    EXPECT_EQ(PlatformFor("Glasses", all), "Unsupported VRPlatformNone ready");
    EXPECT_EQ(PlatformFor("oculus", R"("Desktop", null, null, null)"), "Oculus VRPlatformNone ready");
    EXPECT_EQ(PlatformFor("oculus", R"(null, null, null, null)"), "Oculus nothing failed");
    EXPECT_EQ(PlatformFor("oculus", R"("Desktop")"), "Oculus nothing failed");
}

TEST(Hub, SaysWhyItHasFailed) {
    Host::Types().Add<BrokenPlatform>();
    // No device is given, so the first template is used.
    const PlayerRig rig({.templates = R"("Broken")"});
    EXPECT_FALSE(rig.Hub()->IsInitialized());
    EXPECT_THROW(std::rethrow_exception(rig.Hub()->ActivationFailure()), Host::TimeoutException);
    // Exactly one message: the failure is logged once and kept for ActivationFailure.
    ASSERT_EQ(rig.log.size(), 1u);
    EXPECT_NE(rig.log[0].find("No answer."), std::string::npos) << rig.log[0];
    EXPECT_FALSE(VRPlatformManager::Trackers());
}

TEST(Hub, IsOne) {
    const PlayerRig rig;
    const auto first = VRPlatformManager::Instance();
    // Adding a second hub is allowed; it is Construct that refuses it and leaves the first as the
    // instance.
    const auto second = Host::SceneObject::Create("Second")->Add<VRPlatformManager>();
    EXPECT_THROW(second->Construct(nullptr, nullptr, nullptr), SingletonDuplicationException);
    EXPECT_EQ(VRPlatformManager::Instance(), first);
}

TEST(Hub, TellsOfEveryRecentring) {
    PlayerRig rig({.device = "oculus"});
    rig.headset->head.position.x = 1;
    rig.world.Run();
    int count = 0;
    const auto listening = rig.Hub()->PositionRecenteredObservable().Subscribe([&] { ++count; });
    rig.Hub()->Recenter();
    // Told inside the call. The frame that then moves the head to 0 must not count the same
    // recentring again.
    EXPECT_EQ(count, 1);
    rig.world.Run();
    EXPECT_EQ(Host::Headset::Head().position.x, 0);
    EXPECT_EQ(count, 1);
    // A recentring from the headset's side reaches the hub with the next frame.
    rig.headset->RecentreByUser();
    rig.world.Run();
    EXPECT_EQ(count, 2);
}

TEST(Hub, KnowsWhoseHandHoldsSomething) {
    PlayerRig rig;
    const auto& hub = *rig.Hub();
    const auto thing = Host::SceneObject::Create("Thing")->Add<Host::SimpleInteractable>();
    // Lets the socket and both hands hold the thing at the same time.
    thing->SetSelectMode(Host::SelectMode::Several);
    const auto manager = hub.XRInteractionManager();
    const auto other = Host::SceneObject::Create("Socket")->Add<Host::Interactor>();
    const auto hands = [&] { return Host::EnumText(hub.CheckInteractorHandType(thing)); };
    EXPECT_EQ(hands(), "None");
    manager->Select(other, thing);
    // The socket holds it but is no hand, so it does not count.
    EXPECT_EQ(hands(), "None");
    manager->Select(hub.LeftHandGrabInteractor(), thing);
    EXPECT_EQ(hands(), "Left");
    manager->Select(hub.RightHandGrabInteractor(), thing);
    EXPECT_EQ(hands(), "Both");
    EXPECT_TRUE(hub.CheckGrabbableInteractor(HandType::Left));
    rig.Hub()->ForceGrabCancel(HandType::Left);
    EXPECT_EQ(hands(), "Right");
    EXPECT_FALSE(hub.CheckGrabbableInteractor(HandType::Left));
    // Both asks whether either hand holds something: the right one alone is enough.
    EXPECT_TRUE(hub.CheckGrabbableInteractor(HandType::Both));
    EXPECT_EQ(hub.CheckInteractorHandType(Host::Ref<Host::Interactor>()), HandType::None);
}

TEST(CameraState, ShowsTheLayersOfTheHighestMode) {
    const PlayerRig rig;
    const auto eye = rig.Hub()->EyeCamera();
    const auto options = eye->Self()->Get<Host::CameraOptions>();
    const auto state = VRPlatformManager::CameraState();
    std::string changes;
    const auto listening =
        state->LayerModeChangedAsObservable().Subscribe([&](LayerMode mode) { changes += Host::EnumText(mode) + " "; });
    // The mask stays untouched until a mode is first reserved; going back to Normal later gives 1,
    // not this value.
    EXPECT_EQ(eye->Mask(), Host::Layers::Everything);

    const auto menu = std::make_shared<int>();
    state->ReserveLayerMode(LayerMode::InGameMenu, menu);
    EXPECT_EQ(eye->Mask(), 16u);
    // Busy mode outranks the menu. Its end uncovers the menu's reservation again, although both
    // were made with the same key.
    VRPlatformManager::SpecialState()->ReserveBusyMode(menu);
    EXPECT_EQ(eye->Mask(), 32u);
    EXPECT_FALSE(options->HasScreenEffects());
    VRPlatformManager::SpecialState()->DisposeBusyMode(menu);
    EXPECT_TRUE(options->HasScreenEffects());
    state->DisposeLayerMode(menu);
    EXPECT_EQ(eye->Mask(), 1u);
    EXPECT_EQ(changes, "InGameMenu Minimum InGameMenu Normal ");
}

TEST(FFRState, GoesBackLevelByLevel) {
    const PlayerRig rig;
    const auto state = VRPlatformManager::FFRState();
    // Counts fixed foveation as 0, so that the checks need only one number.
    const auto level = [] {
        const auto& picture = Host::Headset::Picture();
        return picture.isFoveationDynamic ? picture.foveationLevel : 0;
    };
    EXPECT_EQ(level(), 4);
    state->Reserve(FFRStateController::Mode::Low, {});
    EXPECT_EQ(level(), 1);
    state->Reserve(FFRStateController::Mode::Off, {});
    EXPECT_EQ(level(), 0);
    // Both reservations share the empty key, and each Dispose takes back one: first Off, which
    // leaves Low.
    state->Dispose({});
    EXPECT_EQ(level(), 1);
    // The first round takes back Low and restores level 4. The other two find nothing left and
    // must change nothing.
    for (int i = 0; i < 3; ++i) {
        state->Dispose({});
        EXPECT_EQ(level(), 4);
    }
}

}  // namespace
}  // namespace Fennic::Platform
