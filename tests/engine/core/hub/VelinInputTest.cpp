/*
 * Checks how the state of the controllers becomes the state of buttons, which can be asked for by
 * hand. The first test moves a simulated headset and runs frames so that the change is taken over,
 * while the others set buttons from code. The last one tells short presses from long ones by
 * running frames of a fixed length.
 */
#include "engine/core/hub/VelinInput.h"

#include "engine/EngineRig.h"
#include "host/frame/Clock.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using enum UInput::TargetHandType;
using UInput::ButtonType;

/// The ways to name a hand by which the button is pressed.
std::string Pressed(ButtonType button) {
    // The names come in the order of the list below, each with a space after it, and the expected
    // strings rely on that.
    std::string hands;
    for (const auto hand : {Any, Left, Right, Primary, Secondary}) {
        if (VelinManager::Inputs()->ButtonStatus(hand, button).IsActive()) {
            hands += Host::EnumText(hand) + " ";
        }
    }
    return hands;
}

TEST(VelinInput, FollowsTheDevice) {
    EngineRig engine({.device = "oculus"});
    engine.world.Run();
    engine.headset->right.trigger = 1;
    engine.world.Run(2);
    // The right hand also counts as Primary. The left one, further down, is not reported as
    // Secondary.
    EXPECT_EQ(Pressed(ButtonType::Trigger), "Any Right Primary ");
    engine.headset->right.trigger = 0;
    engine.headset->left.trigger = 1;
    engine.world.Run(2);
    EXPECT_EQ(Pressed(ButtonType::Trigger), "Any Left ");

    engine.headset->left.gripValue = 1;
    engine.world.Run(2);
    EXPECT_EQ(Pressed(ButtonType::Grab), "Any Left ");
    // From here on changes of the grip are not taken over, so the left hand still counts as closed
    // although it opens and the right one closes.
    VelinManager::Inputs()->SetIsTakeGrabInput(false);
    engine.headset->left.gripValue = 0;
    engine.headset->right.gripValue = 1;
    engine.world.Run(2);
    EXPECT_EQ(Pressed(ButtonType::Grab), "Any Left ");
    VelinManager::Inputs()->SetIsTakeGrabInput(true);
    // The left hand's release is made up for at once, without a frame. The right hand closed in
    // the meantime, which is not taken as a press of that hand, but Any stays active.
    EXPECT_EQ(Pressed(ButtonType::Grab), "Any ");

    // A hand that is closed again at the end has not let go.
    engine.headset->right.gripValue = 0;
    engine.world.Run(2);
    engine.headset->right.gripValue = 1;
    engine.world.Run(2);
    VelinManager::Inputs()->SetIsTakeGrabInput(false);
    // The hand opens and closes again while the input is off, so it ends as it began and its grab
    // must survive.
    for (const float grip : {0.0f, 1.0f}) {
        engine.headset->right.gripValue = grip;
        engine.world.Run(2);
    }
    VelinManager::Inputs()->SetIsTakeGrabInput(true);
    EXPECT_EQ(Pressed(ButtonType::Grab), "Any Right Primary ");
}

TEST(VelinInput, CanBePressedByCode) {
    EngineRig engine;
    const auto& inputs = VelinManager::Inputs();
    inputs->SetButtonActive(Left, ButtonType::Cancel, true);
    // Pressing one hand from code does not press Any.
    EXPECT_EQ(Pressed(ButtonType::Cancel), "Left ");
    std::string log;
    const auto pressing =
        inputs->ButtonStatus(ButtonType::Cancel).ActivatedAsObservable().Subscribe([&] { log += "down "; });
    const auto releasing =
        inputs->ButtonStatus(ButtonType::Cancel).DeactivatedAsObservable().Subscribe([&] { log += "up "; });
    // Any sets all five ways to name a hand. The second call changes nothing, so the log has a
    // single "down".
    inputs->SetButtonActive(Any, ButtonType::Cancel, true);
    inputs->SetButtonActive(Any, ButtonType::Cancel, true);
    EXPECT_EQ(Pressed(ButtonType::Cancel), "Any Left Right Primary Secondary ");
    inputs->SetButtonActive(Any, ButtonType::Cancel, false);
    EXPECT_EQ(log, "down up ");
}

TEST(VelinInput, TellsShortPressesFromLongOnes) {
    EngineRig engine;
    const auto& inputs = VelinManager::Inputs();
    std::string log;
    auto detecting = inputs->ButtonShortOrLongAsObservable(Any, ButtonType::SoftSkip, 0.5f).Subscribe([&](bool isLong) {
        log += isLong ? "long " : "short ";
    });
    // Eight frames make a second, so 0.375 is three frames. The button stays down afterwards, so a
    // second call goes on with the same press.
    const auto hold = [&](double seconds) {
        inputs->SetButtonActive(Any, ButtonType::SoftSkip, true);
        engine.world.Run(static_cast<int>(seconds * 8), 0.125);
    };
    const auto release = [&] {
        inputs->SetButtonActive(Any, ButtonType::SoftSkip, false);
        engine.world.Run(2, 0.125);
    };
    // With this scale a second of holding is only 0.1 seconds of game time. The long press below
    // is still found, so the limit of 0.5 is measured in unscaled time.
    Host::Clock::SetTimeScale(0.1f);
    engine.world.Run();
    hold(0.375);
    // Below the limit nothing is known until the button is released.
    EXPECT_EQ(log, "");
    release();
    EXPECT_EQ(log, "short ");
    hold(1);
    // A long press is reported while the button is still down.
    EXPECT_EQ(log, "short long ");
    // Goes on with the same press, which is neither reported again nor called short at its
    // release.
    hold(2);
    release();
    EXPECT_EQ(log, "short long ");

    hold(0.25);
    // Ends the subscription in the middle of a press, which must then be reported neither as long
    // nor as short.
    detecting.End();
    hold(1);
    release();
    EXPECT_EQ(log, "short long ");
}

}  // namespace
}  // namespace Fennic::Velin
