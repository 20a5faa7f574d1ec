/*
 * Tests a lever swung by a simulated hand, and gauge sprites that show a value by their size.
 * LeverRig writes the lever's events into a string of short marks, and Work plays a way of angles
 * and commands, so a case can compare the whole course of a grab as text. The arm angle runs from
 * 0, straight up, to 180, straight down. The gauge test uses no lever and builds sprites of its
 * own.
 */
#include "game/devices/DeviceRig.h"
#include "game/devices/facility/LeverGaugeSprite.h"
#include "game/devices/facility/LeverObject.h"
#include "host/picture/visuals/SpriteVisual.h"

#include <sstream>

namespace Fennic::Solvane::Lever {
namespace {

using enum LeverObject::LeverPosType;
using enum LeverObject::RestModeType;

struct LeverRig : ControlRig {
    LeverRig() : ControlRig(Control("Lever", "Lever", {0, 1.3f, 0.6f}, "LeverObject", R"("m_smoothMode": "Instant")")) {
        for (const auto& [field, name] : {std::pair{"m_eventGrabThreshouldUpEnter", "+up"},
                                          {"m_eventGrabThreshouldUpExit", "-up"},
                                          {"m_eventGrabThreshouldDownEnter", "+down"},
                                          {"m_eventGrabThreshouldDownExit", "-down"},
                                          {"m_eventRestChangedToUp", "Up"},
                                          {"m_eventRestChangedToModdle", "Middle"},
                                          {"m_eventRestChangedToDown", "Down"}}) {
            Field<Host::AuthoredEvent<>>(lever, field)
                .Add([this, name] { events += name + std::string(" "); })
                .AddTo(listening);
        }
    }

    /// Takes the handle, and follows a way of angles and commands. The template's arm swings from above to below.
    void Work(const std::string& way) {
        PutHand(Named("Handle").Position());
        Play("grip: right");
        std::istringstream steps(way);
        for (std::string step; steps >> step; Frames(2)) {
            if (step == "pause" || step == "resume") {
                lever->SetIsPaused(step == "pause");
            } else if (step == "lock") {
                lever->SetInteractable(false);
            } else {
                // At 90 the hand is 0.25 in front of the lever, on the player's side at z 0.35; at
                // 180 it is straight below.
                const float angle = glm::radians(std::stof(step));
                PutHand(lever->Place()->Position() + 0.25f * glm::vec3(0, std::cos(angle), -std::sin(angle)),
                        Host::Hand::Right, 15);
            }
        }
    }

    // The angle has no sign: an arm that followed the hand to -40 would read 40, where the case
    // expects the stop at 0.
    float ArmAngle() const { return Host::Angle(Named("Lever/Arm").LocalRotation(), Host::NoRotation); }

    const Host::Ref<LeverObject> lever = The<LeverObject>();
    std::string events;
    // Declared after events and so destroyed before it, since the handlers write to that string.
    Host::SubscriptionGroup listening;
};

TEST(Lever, FollowsTheHandThroughItsZonesAndComesToRestByItsMode) {
    struct Case {
        LeverObject::RestModeType mode;
        const char* way;
        float heldAngle;
        const char* events;
        float restAngle;
    };
    // Zone marks belong to the held arm: in the first case it returns from 170 to 10 without a
    // second +up. With DropToChange, 167 passes the middle without a Middle, and "90 12" ends at
    // the rest it began with, so no word comes. "170 lock 90" drops the arm at 170 and the hand
    // goes on alone. InstantChange gives Middle during the hold, and after the release from 170 it
    // ends in Middle again.
    const Case cases[] = {
        {Static, "90 170", 170, "+up -up +down -down ", 10},
        {Static, "90 170 200", 180, "+up -up +down -down ", 10},
        {Static, "-40", 0, "+up -up ", 10},
        {Static, "170", 170, "+up -up +down -down ", 10},
        {Static, "60 pause 170", 60, "+up -up ", 10},
        {DropToChange, "167", 167, "+up -up +down Down -down ", 170},
        {DropToChange, "90", 90, "+up -up Middle ", 90},
        {DropToChange, "90 12", 12, "+up -up +up -up ", 10},
        {DropToChange, "170 lock 90", 170, "+up -up +down Down -down ", 170},
        {InstantChange, "90 170", 170, "+up -up Middle +down Down -down Middle ", 90},
    };
    LeverRig rig;
    for (const auto& [mode, way, heldAngle, events, restAngle] : cases) {
        SCOPED_TRACE(way);
        Field<LeverObject::RestModeType>(rig.lever, "m_restMode") = mode;
        // Each case starts from the upper rest, free of an earlier lock. The reset can raise marks
        // itself, so they are cleared after it has had its frames.
        rig.lever->SetRestForEventValue(-1);
        rig.lever->SetInteractable(true);
        rig.Frames(2);
        rig.events.clear();

        rig.Work(way);
        EXPECT_NEAR(rig.ArmAngle(), heldAngle, 0.5f);
        rig.Play("let go: right");
        // The pause has to end before the rest angle is read, or the arm would stay at 60 in that
        // case.
        rig.lever->SetIsPaused(false);
        rig.PutHand(rig.Away);
        EXPECT_EQ(rig.events, events);
        EXPECT_NEAR(rig.ArmAngle(), restAngle, 0.5f);
        rig.Play("lies at: Handle Arm/Tip");
    }
}

TEST(Lever, StaysInOneHandWhenTheOtherLetsGo) {
    LeverRig rig;
    rig.Work("90");
    // The right hand still holds from Work. The left joins and lets go, then joins again while the
    // right lets go, so in the end the left holds alone.
    for (const char* const first : {"left", "right"}) {
        SCOPED_TRACE(first);
        rig.PutHand(rig.Named("Handle").Position(), Host::Hand::Left);
        rig.Play(fmt::format("grip: left\nwait: 0.1\nlet go: {}\nwait: 0.1", first));
        EXPECT_TRUE(rig.lever->IsGrabbed());
        EXPECT_NEAR(rig.ArmAngle(), 90, 5);
    }
    rig.Play("let go: left");
    EXPECT_FALSE(rig.lever->IsGrabbed());
}

TEST(Lever, SlipsOutOfAHandThatWalksOffWithItHoweverLongItsArm) {
    LeverRig rig;
    for (const float arm : {0.22f, 1.6f}) {
        SCOPED_TRACE(arm);
        rig.Named("Arm/Tip").SetLocalPosition({0, arm, 0});
        // Work grips the handle where it lies, so the handle must reach the new tip first.
        rig.Frames(2);
        // The lever is not paused, so this step changes nothing and Work merely grips.
        rig.Work("resume");
        EXPECT_TRUE(rig.lever->IsGrabbed());
        // Four away is out of reach even for the arm of 1.6. The grip is still pressed, so it is
        // the distance that frees the lever.
        rig.PutHand(rig.lever->Place()->Position() - glm::vec3(0, 0, 4));
        EXPECT_FALSE(rig.lever->IsGrabbed());
        rig.Play("let go: right\nlies at: Handle Arm/Tip");
    }
}

TEST(LeverGauge, ShortensItsSpriteInEachMode) {
    const char* const modes[] = {"ScaleX", "ScaleY", "TileWidth", "TileHeight"};
    // Starting with an empty object lets each gauge be added with a comma before it.
    std::string gauges = "{}";
    for (const char* mode : modes) {
        gauges += ", " + Object(mode, fmt::format(R"({{"$type": "SpriteVisual", "m_size": [2, 4]}},
            {{"$type": "LeverGaugeSprite", "m_spriteRenderer": "#{0}", "m_scaleMode": "{0}", "m_defaultValue": 0.5}})",
                                                  mode));
    }
    ControlRig rig(gauges);
    // Scale x, scale y, width and height stand in the order of modes, so a mode's index is also
    // the component it changes. TileWidth, at index 2, halves the width from 2 to 1.
    const glm::vec4 full{1, 1, 2, 4};
    for (int changed = 0; changed < 4; ++changed) {
        const auto sprite = rig.The<Host::SpriteVisual>(modes[changed]);
        const auto extents = [&] { return glm::vec4(glm::vec2(sprite->Place()->LocalScale()), sprite->Size()); };
        glm::vec4 half = full;
        half[changed] /= 2;
        EXPECT_EQ(extents(), half) << modes[changed];
        // A value above 1 is cut to the full size.
        rig.The<BaseLeverGauge>(modes[changed])->SetValue(3);
        EXPECT_EQ(extents(), full) << modes[changed];
    }
}

}  // namespace
}  // namespace Fennic::Solvane::Lever
