/*
 * Checks when the interaction manager lets hands and sockets touch, take, share and lose things,
 * and in which order it tells them. Hooks and events append to one shared text, and a test runs
 * some frames, fetches the text and compares it with the full sequence it expects. Sequences
 * therefore matter down to the order of single calls. Where a change has to be told at once, the
 * text is fetched without running a frame.
 */
#include "host/interaction/InteractionManager.h"

#include "InteractionFixture.h"

#include <algorithm>

namespace Host {
namespace {

// Shared by the tests of this file and alive from one to the next, so the fixture clears it before
// each test.
std::string told;

bool IsIn(const auto& list, const auto& item) {
    return std::ranges::find(list, item) != list.end();
}

// The first digit stands for the interactor's list, the second for the thing's. "10" means that
// the interactor already lists the thing, but the thing does not list the interactor yet.
void Note(const std::string& who, std::string_view what, const auto& args, bool isHover) {
    const auto& one = isHover ? args.interactor->Hovered() : args.interactor->Selected();
    const auto& other = isHover ? args.interactable->Hovering() : args.interactable->Selecting();
    told += fmt::format("{} {} {:d}{:d}\n", who, what, IsIn(one, args.interactable), IsIn(other, args.interactor));
}

/// Writes down its hooks and events, and behind each whether the interactor's and the thing's list know of the pair.
template <class Base>
class Logged : public Base {
public:
    // The events are written down as well as the hooks, to show that they come after both lists
    // have been changed.
    Logged() {
        Listen(this->HoverEntered(), "event: hover entered", true);
        Listen(this->HoverExited(), "event: hover exited", true);
        Listen(this->SelectEntered(), "event: select entered", false);
        Listen(this->SelectExited(), "event: select exited", false);
    }

protected:
    void OnHoverEntering(const HoverEnterArgs& args) override {
        // The base goes first, so that the note shows the lists as the base has left them. All
        // four hooks keep this order.
        Base::OnHoverEntering(args);
        Note(this->ObjectName(), "hover entering", args, true);
    }
    void OnHoverExiting(const HoverExitArgs& args) override {
        Base::OnHoverExiting(args);
        Note(this->ObjectName(), "hover exiting", args, true);
    }
    void OnSelectEntering(const SelectEnterArgs& args) override {
        Base::OnSelectEntering(args);
        Note(this->ObjectName(), "select entering", args, false);
    }
    void OnSelectExiting(const SelectExitArgs& args) override {
        Base::OnSelectExiting(args);
        Note(this->ObjectName(), args.isCancelled ? "select cancelled" : "select exiting", args, false);
    }

private:
    void Listen(auto& event, std::string_view what, bool isHover) {
        // The handler uses this, so the subscription is tied to the component.
        event.Add([this, what, isHover](const auto& args) { Note(this->ObjectName(), what, args, isHover); })
            .AddTo(this);
    }
};

class LoggedHand : public Logged<TouchInteractor> {
    HOST_TYPE(LoggedHand, TouchInteractor)
};
class LoggedSocket : public Logged<SocketInteractor> {
    HOST_TYPE(LoggedSocket, SocketInteractor)
};
class LoggedThing : public Logged<Interactable> {
    HOST_TYPE(LoggedThing, Interactable)
};

class Interaction : public InteractionTest {
protected:
    Interaction() {
        world.Know<LoggedHand, LoggedSocket, LoggedThing>();
        told.clear();
    }

    /// What was told since the last call and in the next frames.
    std::string Told(int frames = 1) {
        Frames(frames);
        return std::exchange(told, {});
    }
};

TEST_F(Interaction, GoesFromHandToSocketAndBack) {
    const auto hand = MakeHand<LoggedHand>();
    const auto cup = Make<LoggedThing>("cup");
    EXPECT_EQ(Told(2), "");

    // At 0.09 the balls of 5 cm radius just touch. Both hooks run before the first event, and the
    // hand is told before the cup.
    Move(hand, {0.09f, 0, 0});
    EXPECT_EQ(Told(),
              "Left hand hover entering 10\n"
              "cup hover entering 11\n"
              "Left hand event: hover entered 11\n"
              "cup event: hover entered 11\n");
    Close();
    EXPECT_EQ(Told(),
              "Left hand select entering 10\n"
              "cup select entering 11\n"
              "Left hand event: select entered 11\n"
              "cup event: select entered 11\n");

    // A socket touches a thing that a hand holds, but does not take it.
    const auto socket = Make<LoggedSocket>("socket");
    EXPECT_EQ(Told(),
              "socket hover entering 10\n"
              "cup hover entering 11\n"
              "socket event: hover entered 11\n"
              "cup event: hover entered 11\n");
    Open();
    // Release and the socket's taking fall into one frame. The old pair is fully taken apart, down
    // to 00, before the new one begins.
    EXPECT_EQ(Told(),
              "Left hand select exiting 01\n"
              "cup select exiting 00\n"
              "Left hand event: select exited 00\n"
              "cup event: select exited 00\n"
              "socket select entering 10\n"
              "cup select entering 11\n"
              "socket event: select entered 11\n"
              "cup event: select entered 11\n");

    Close();
    // The first 24 characters are exactly the socket's exit, which has to come before the hand
    // takes the cup.
    EXPECT_EQ(Told().substr(0, 24), "socket select exiting 01");
    EXPECT_EQ(cup->FirstSelecting(), hand);
    Open();
    Frames();
    EXPECT_FALSE(socket->HasHover());
    // A socket robbed of its thing waits before it touches again: 49 frames, or 0.98 s, after the
    // loss it has not taken the cup, and after 51, or 1.02 s, it has.
    Frames(48);
    EXPECT_FALSE(cup->IsSelected());
    Frames(2);
    EXPECT_EQ(cup->FirstSelecting(), socket);
}

/// Hands and one cup in reach of both, which writes down its events.
class Holding : public Interaction {
protected:
    Holding() {
        cup = Make<Interactable>("cup");
        Listen(cup->HoverEntered(), "touched");
        Listen(cup->HoverExited(), "left");
        Listen(cup->SelectEntered(), "taken");
        Listen(cup->SelectExited(), "let go");
        left = MakeHand(Hand::Left);
        right = MakeHand(Hand::Right);
        Frames();
    }

    void Listen(auto& event, std::string_view what) {
        const auto note = [what](const auto& args) {
            told += fmt::format("{} by {}", what, args.interactor->ObjectName().substr(0, 1));
            // Only the arguments of ending events have this field, so the question is settled at
            // compile time for each of the four events.
            if constexpr (requires { args.isCancelled; }) {
                told += args.isCancelled ? " (cancelled)" : "";
            }
            told += "; ";
        };
        event.Add(note).AddTo(cup.HostObject());
    }

    // The left hand touches first and closes a frame later, as taking requires. What this told is
    // thrown away, so that a test starts with a held cup and an empty text.
    void Hold() {
        Move(left, {});
        Frames();
        Close();
        Frames();
        told.clear();
    }

    Ref<Interactable> cup;
    Ref<TouchInteractor> left;
    Ref<TouchInteractor> right;
};

TEST_F(Holding, NeedsAHandThatClosesOnTheThing) {
    // The hand closes before it arrives, so it only touches the cup. It has to open and close
    // again there to take it.
    Close();
    Frames();
    Move(left, {});
    EXPECT_EQ(Told(), "touched by L; ");
    EXPECT_EQ(Told(), "");
    Open();
    Frames();
    Close();
    EXPECT_EQ(Told(), "taken by L; ");
    Move(left, Away);
    EXPECT_EQ(Told(), "left by L; ") << "held all the same";
    EXPECT_TRUE(cup->IsSelected());
}

TEST_F(Holding, NeedsALayerInCommon) {
    left->SetInteractionLayers({"Default", "LeftHand"});
    cup->SetInteractionLayers({"RightHand"});
    Move(left, {});
    Frames();
    Close();
    EXPECT_EQ(Told(), "");
    // Even an explicit call does not select across layers.
    manager->Select(left, cup);
    EXPECT_EQ(Told(), "");

    Open();
    Frames();
    cup->SetInteractionLayers({"LeftHand"});
    EXPECT_EQ(Told(), "touched by L; ");
    Close();
    Frames();
    told.clear();
    // Without layers nothing is in common any longer, so the hold ends before the touch, and
    // neither counts as cancelled.
    cup->SetInteractionLayers({});
    EXPECT_EQ(Told(), "let go by L; left by L; ");
}

TEST_F(Holding, BeginsOnceAThingMayBeTakenAroundWhichTheHandHasStayedClosed) {
    left->SetInteractionLayers({"LeftHand"});
    for (const bool movesAway : {false, true}) {
        cup->SetInteractionLayers({"RightHand"});
        Move(left, {});
        Frames();
        Close();
        Frames(10);
        // A hand that closed around the cup and stayed there takes it as soon as the layers allow
        // it. One that left in between has lost that claim and merely touches.
        Move(left, movesAway ? Away : glm::vec3(0));
        Frames(2);
        Move(left, {});
        Frames(2);
        told.clear();
        cup->SetInteractionLayers({"LeftHand"});
        Frames(2);
        EXPECT_EQ(told, movesAway ? "touched by L; " : "touched by L; taken by L; ");
        Open();
        Frames(2);
    }
}

TEST_F(Holding, EndsWithTheThing) {
    Hold();
    cup->SetEnabled(false);
    // The cancellations are told within SetEnabled, so no frame is run before the text is
    // compared.
    EXPECT_EQ(std::exchange(told, {}), "let go by L (cancelled); left by L (cancelled); ");
    EXPECT_FALSE(left->HasSelection() || left->HasHover());
    cup->SetEnabled(true);
    EXPECT_EQ(Told(), "touched by L; ") << "still under the finger";
}

TEST_F(Holding, EndsWithTheHand) {
    Hold();
    left->SetEnabled(false);
    EXPECT_EQ(std::exchange(told, {}), "let go by L (cancelled); left by L (cancelled); ");
    // Unlike a thing that is enabled again, a hand does not pick up what already lies under it. It
    // has to leave and return.
    left->SetEnabled(true);
    EXPECT_EQ(Told(), "") << "touches nothing until it touches anew";
    Move(left, Away);
    Frames();
    Move(left, {});
    EXPECT_EQ(Told(), "touched by L; ");
}

TEST_F(Holding, StaysCancelledUntilTheHandClosesAgain) {
    Hold();
    // The hand is still closed after this and must not take the cup straight back.
    manager->CancelSelection(left);
    EXPECT_EQ(std::exchange(told, {}), "let go by L (cancelled); ");
    EXPECT_EQ(Told(), "");
    Open();
    Frames();
    Close();
    EXPECT_EQ(Told(), "taken by L; ");
}

TEST_F(Holding, GoesOverToASecondHandOrIsShared) {
    for (const SelectMode mode : {SelectMode::One, SelectMode::Several}) {
        cup->SetSelectMode(mode);
        Hold();
        Move(right, {});
        Frames();
        Close(Hand::Right);
        // In the second round the right hand has been at the cup since the first, so no new touch
        // is told.
        EXPECT_EQ(Told(), mode == SelectMode::One ? "touched by R; let go by L; taken by R; " : "taken by R; ");
        EXPECT_EQ(cup->FirstSelecting(), mode == SelectMode::One ? right : left);
        Open(Hand::Left);
        Open(Hand::Right);
        Frames();
        EXPECT_FALSE(cup->IsSelected());
    }
}

TEST_F(Holding, StaysInTheHandThatDoesNotOpen) {
    const auto takeWithBoth = [&](bool atOnce) {
        Move(left, {});
        Move(right, {});
        Frames();
        Close(Hand::Left);
        // With 0 frames both hands close in the same frame; otherwise the left one holds the cup
        // first. The right hand ends up with it either way.
        Frames(atOnce ? 0 : 5);
        Close(Hand::Right);
        Frames(5);
        EXPECT_EQ(cup->Selecting(), std::vector<Ref<Interactor>>{right});
        told.clear();
    };
    for (const bool atOnce : {false, true}) {
        takeWithBoth(atOnce);
        // The left hand has stayed closed at the cup, so it takes the cup back in the very frame
        // in which the right one lets go.
        Open(Hand::Right);
        EXPECT_EQ(Told(), "let go by R; taken by L; ");
        Open(Hand::Left);
        EXPECT_EQ(Told(5), "let go by L; ");
    }
    takeWithBoth(false);
    // Leaving the cup gives up the left hand's claim, and coming back closed does not renew it.
    Move(left, Away);
    Frames();
    Move(left, {});
    Frames();
    Open(Hand::Right);
    EXPECT_EQ(Told(5), "left by L; touched by L; let go by R; ") << "it has left the cup to the other hand";
    Open();
    Frames();

    takeWithBoth(false);
    manager->CancelSelection(right);
    EXPECT_EQ(Told(5), "let go by R (cancelled); ") << "whoever takes it from him takes it from both hands";
    Open(Hand::Right);
    EXPECT_EQ(Told(5), "");
}

TEST_F(Holding, TakesNothingElseWhenTheOtherHandsThingIsGone) {
    // At 6 cm the bowl is within reach of both hands, so the waiting left hand could take it in
    // place of the cup.
    const auto bowl = Make<Interactable>("bowl", {0.06f, 0, 0});
    bowl->SelectEntered().Add([] { told += "bowl taken; "; }).AddTo(bowl.HostObject());
    Hold();
    Move(right, {});
    Frames();
    Close(Hand::Right);
    Frames(5);
    told.clear();
    // Added only after the cup has changed hands, since that change ends a selection, too, and
    // would have disabled the cup too early.
    cup->SelectExited().Add([&] { cup->SetEnabled(false); }).AddTo(cup.HostObject());
    Open(Hand::Right);
    EXPECT_EQ(Told(5).find("bowl"), std::string::npos);
}

TEST_F(Holding, SurvivesWhatHandlersDo) {
    const auto bubble = Make<Interactable>("bubble");
    // One thing destroys itself and another switches itself off while the manager is telling of
    // their touch. The cup still has to be touched once by each hand and be the only thing left in
    // the list.
    bubble->HoverEntered().Add([&] { DestroyNow(bubble->Self()); }).AddTo(bubble.HostObject());
    const auto ghost = Make<Interactable>("ghost");
    ghost->HoverEntered().Add([&] { ghost->SetEnabled(false); }).AddTo(ghost.HostObject());
    Move(left, {});
    Move(right, {});
    EXPECT_EQ(Told(), "touched by L; touched by R; ");
    EXPECT_FALSE(bubble);
    EXPECT_EQ(left->Hovered(), std::vector{cup});

    // The handler enables the cup again in the middle of its being disabled, at the first of two
    // exits. The second hand must still be told of its exit before both touch the cup anew.
    const Subscription again = cup->HoverExited().Add([&] { cup->SetEnabled(true); });
    cup->SetEnabled(false);
    EXPECT_EQ(Told(), "left by L (cancelled); left by R (cancelled); touched by L; touched by R; ");
}

}  // namespace
}  // namespace Host
