// The three dialogs of the permanent scene, and the buttons that answer them.
#include "game/menus/DialogFacade.h"
#include "game/menus/MenuButton.h"
#include "game/menus/MenuGame.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/input/InputDevices.h"
#include "host/objects/Destruction.h"
#include "host/picture/visuals/MeshVisual.h"

namespace Fennic::Solvane::UI::Dialog {
namespace {

using enum DialogResponseType;
using Answer = Host::Task<DialogResponseType>;

// Shows as "Delete all saves?", which is the text the scripts read. The other question reads "Put
// the options back to their defaults?".
const Host::TextRef Question{"Menus", "ASK_DELETE"};
const Host::TextRef OtherQuestion{"Menus", "ASK_RESET"};

// Every type is given the two seconds, but only a message ends by them. The others wait for an
// answer.
Answer Ask(DialogType type, const DialogMessage& text = Question, Host::CancellationToken token = {}) {
    constexpr float MessageSeconds = 2;
    return DialogFacade::Instance()->OpenAsync(type, MessageSeconds, text, true, token);
}

// Tells two endings apart: "Cancel" is an answer that the dialog gave, "cancelled" means that the
// caller withdrew and the task threw.
std::string Outcome(const Answer& answer) {
    try {
        return answer.IsDone() ? Host::EnumText(answer.Result()) : "waits";
    } catch (const Host::CancelledException&) {
        return "cancelled";
    }
}

// However a dialog ends, the player has to be held until then and set free afterwards. The case
// that destroys the question must stay last, since no case after it could open that dialog.
TEST(Dialogs, HoldThePlayerUntilTheyAreAnswered) {
    MenuGame game;
    Host::CancellationSource caller;
    // Each deed is only built here and runs later, once its dialog is open. The script is kept as
    // a pointer, which holds because all of them are string literals.
    const auto play = [&](const char* script) { return [&game, script] { game.Play(script); }; };
    const auto destroy = [](const char* name) { return [name] { Host::Destroy(FindNamed(name)->Self()); }; };
    const struct {
        DialogType type;
        std::function<void()> deed;
        std::string outcome;
    } cases[] = {
        {DialogType::Dialog, play("click: Yes"), "Yes"},
        {DialogType::Dialog, play("click: No"), "No"},
        {DialogType::Modal, play("not finds: No\nclick: OK"), "Yes"},
        {DialogType::Message, play("not finds: Yes\nwait: 1.6"), "Yes"},
        {DialogType::Dialog, [] { DialogFacade::Instance()->Cancel(DialogType::Dialog); }, "Cancel"},
        {DialogType::Modal, [] { DialogFacade::Instance()->Respond(DialogType::Modal, No); }, "No"},
        {DialogType::Dialog, [&] { caller.Cancel(); }, "cancelled"},
        {DialogType::Message, [&] { caller.Cancel(); }, "cancelled"},
        {DialogType::Dialog, destroy("Dialogs/Question"), "Cancel"},
    };
    for (const auto& [type, deed, outcome] : cases) {
        SCOPED_TRACE(Host::EnumText(type) + " " + outcome);
        // A cancelled source stays cancelled, so each case needs a new one. The deeds hold the
        // variable by reference and thus cancel the new source.
        caller = {};
        const Answer answer = Ask(type, Question, caller.Token());
        // This half second counts towards a message's time: with the 1.6 of its case and 2 seconds
        // to show, it is over at 2.1.
        game.Play("reads: Delete all saves?\nwait: 0.5");
        EXPECT_EQ(Outcome(answer), "waits");
        EXPECT_TRUE(IsHeldStill() && DialogFacade::Instance()->IsOpened());
        deed();
        game.Play("wait: 0.1");
        EXPECT_EQ(Outcome(answer), outcome);
        EXPECT_FALSE(IsHeldStill() || DialogFacade::Instance()->IsOpened());
        game.Play("not reads: Delete all saves?");
    }
    // The last case destroyed the question. Asking again must be answered at once instead of
    // waiting for a dialog that cannot appear, and so must a type that does not exist.
    EXPECT_EQ(Outcome(Ask(DialogType::Dialog)), "Cancel") << "a dialog that is gone";
    EXPECT_EQ(Outcome(Ask(static_cast<DialogType>(7))), "Cancel");
}

// The player has turned his back to the menu when the question appears. Clicking Continue behind
// it must not close the menu, and the question still takes its own click.
TEST(Dialogs, TakeAllPointingWhereverHeLooks) {
    MenuGame game;
    game.OpenMenu();
    game.Play("turn: 150 0");
    const Answer answer = Ask(DialogType::Dialog);
    game.Play("finds: Yes\nwait: 0.5\nclick: Continue\nwait: 0.5\nfinds: Continue\nclick: No");
    EXPECT_EQ(Outcome(answer), "No");
}

TEST(Dialogs, TakeNoClickOfSomebodyWhoClicksAgainAndAgain) {
    MenuGame game({}, InHeadset);
    game.OpenMenu();
    game.Play("point at: ToTitle\nlook at: ToHelp\nmove: right -0.12 -0.01 0\nwait: 0.2");  // "Yes" will be here, too
    // The first pull opens the question, and the next two fall on the place of its answer too
    // early to count.
    game.Play("trigger: right\ntrigger: right\nwait: 0.2\ntrigger: right\nwait: 0.1");
    EXPECT_TRUE(DialogFacade::Instance()->IsAwaitingAnswer());
    // After a further 0.4 seconds the same pull is taken as an answer, so the delay ends by
    // itself.
    game.Play("wait: 0.4\ntrigger: right\nwait: 0.1");
    EXPECT_FALSE(DialogFacade::Instance()->IsAwaitingAnswer());
}

TEST(Dialogs, AMessageGoesInTheSystemMenuButWaitsWhileTimeStandsStill) {
    MenuGame game;
    const Answer answer = Ask(DialogType::Message);
    game.Play("wait: 0.5");
    // The clock's scale is global. It is set back to 1 below, or the rest of this test would stand
    // still as well.
    Host::Clock::SetTimeScale(0);  // as while the headset lies on the table
    // Three seconds are more than the message's two, so it can still be waiting only because its
    // time follows the scaled clock.
    game.Play("wait: 3");
    EXPECT_EQ(Outcome(answer), "waits");
    Host::Clock::SetTimeScale(1);
    game.OpenMenu();
    // The open menu does not stop the message: 0.5 seconds from before and 2 now exceed its time.
    // Afterwards the menu must take clicks again.
    game.Play("wait: 2\nclick: Continue\nnot finds: Continue");
    EXPECT_EQ(Outcome(answer), "Yes");
}

TEST(Dialogs, StandInTheirPlaceFromTheFirstFrameAlsoIfHeTurnsToAnAnswer) {
    MenuGame game;
    const Answer answer = Ask(DialogType::Dialog);
    // Stops at the first frame in which the button exists, so the position read next is the very
    // first one.
    game.RunUntil([] { return static_cast<bool>(FindNamed("Yes")); });
    const Host::Ref<Host::Transform> yes = FindNamed("Yes");
    const glm::vec3 place = yes->Position();
    EXPECT_NEAR(glm::distance(place, {0, 1.6f, 0}), 1, 0.1);
    Host::InputDevices::Running().Receive(Host::MouseMoveEvent{.delta = {100, 0}});
    // Two frames give the turn of the head time to take effect and a dialog that follows the view
    // time to move.
    game.RunFrame();
    game.RunFrame();
    EXPECT_LT(glm::distance(yes->Position(), place), 0.01f);  // the card grows a little
    DialogFacade::Instance()->Cancel(DialogType::Dialog);
}

// Asking the same text again joins the open dialog, and both callers get its answer. Another text
// for the same type is answered with Cancel at once, but a message may stand beside a question.
TEST(Dialogs, ShareAnAnswerOnlyForTheSameTextAndHoldThePlayerToTheLast) {
    MenuGame game;
    const Answer first = Ask(DialogType::Dialog);
    const Answer same = Ask(DialogType::Dialog);
    EXPECT_EQ(Outcome(Ask(DialogType::Dialog, OtherQuestion)), "Cancel");
    const Answer message = Ask(DialogType::Message, OtherQuestion);
    game.RunUntil([&] { return message.IsDone(); });
    // The message has ended, but the question is still open and alone has to keep the player held.
    EXPECT_TRUE(IsHeldStill());

    game.Play("reads: Delete all saves?\nwait: 0.3\nclick: Yes");
    EXPECT_EQ(Outcome(first) + Outcome(same), "YesYes");
    EXPECT_FALSE(IsHeldStill());

    // Opening without waiting for an answer has to hold the player in the same way, although there
    // is no task that could set him free.
    DialogFacade::Instance()->Open(DialogType::Dialog, 0, Question, true);
    EXPECT_TRUE(IsHeldStill());
    game.Play("wait: 0.3\nclick: No");
    EXPECT_FALSE(IsHeldStill());
}

TEST(Dialogs, KeepAnOpeningApartFromTheNext) {
    MenuGame game;
    const auto& dialogs = DialogFacade::Instance();
    std::string insideAnswer;
    // The listener runs inside Respond, while the answer is still being handed out. Cancelling
    // there must not change the answer, and asking there gets Cancel instead of a new dialog.
    const auto listening = dialogs->Subscribe(DialogType::Dialog, [&](DialogResponseType) {
        dialogs->Cancel(DialogType::Dialog);
        insideAnswer = Outcome(Ask(DialogType::Dialog));
    });
    const Host::CancellationSource caller;
    const Answer first = Ask(DialogType::Dialog, Question, caller.Token());
    dialogs->Respond(DialogType::Dialog, Yes);
    EXPECT_EQ(insideAnswer, "Cancel");

    // The first caller gives up in the frame of his answer. That must not close the next question.
    caller.Cancel();
    // The second question follows in the same frame, with the first caller's token already
    // cancelled. It has to go on waiting, because that token belongs to the first opening alone.
    const Answer next = Ask(DialogType::Dialog, OtherQuestion);
    game.Play("wait: 0.3\nreads: Put the options back to their defaults?");
    EXPECT_EQ(Outcome(next), "waits");
    dialogs->Cancel(DialogType::Dialog);
}

TEST(Dialogs, RaiseTheirAuthoredEvents) {
    // Doubled braces are plain braces to the formatter. For "open" and true the result is a list
    // with one call: SetActive on #open with true.
    const auto show = [](const char* name, bool isActive) {
        return fmt::format(R"([{{"to": "#{}", "call": "SetActive", "with": {}}}])", name, isActive);
    };
    // Two inactive children serve as lamps for the events: one is lit while the dialog is open,
    // the other after a Yes and until a No.
    MenuGame game(
        {{"menus/dialogs.json", R"("$id": "question")",
          fmt::format(R"("$id": "question", "$components": [
        {{"$type": "SwitchEventDialogPresenter", "m_openEvent": {}, "m_closeEvent": {}}},
        {{"$type": "DialogEvent", "m_dialog": "#question", "m_yesEvent": {}, "m_noEvent": {}}}],
        "$children": [{{"$name": "IsOpen", "$id": "open", "$active": false}},
                      {{"$name": "Agreed", "$id": "agreed", "$active": false}}])",
                      show("open", true), show("open", false), show("agreed", true), show("agreed", false))}});
    // The order matters. Each Cancel follows another answer and must leave the Agreed object as
    // that answer set it, first on and then off, which shows that it raises neither event.
    for (const auto& [response, isAgreed] : {std::pair{Yes, true}, {Cancel, true}, {No, false}, {Cancel, false}}) {
        DialogFacade::Instance()->Open(DialogType::Dialog, 0, Question, true);
        // An inactive object is not found, so finding it by name means that the event has switched
        // it on.
        EXPECT_TRUE(FindNamed("IsOpen"));
        DialogFacade::Instance()->Respond(DialogType::Dialog, response);
        EXPECT_FALSE(FindNamed("IsOpen"));
        EXPECT_EQ(static_cast<bool>(FindNamed("Agreed")), isAgreed);
    }
}

// Removes the reference to one button from the dialog's template. The game has to open all the
// same and log which field is empty.
TEST(Dialogs, SayWhichButtonIsMissing) {
    ChangedStory game({{"menus/dialog.json", R"(, "m_noButton": "#no")", ""}});
    game.Open({.scene = "ShowroomFloor"});
    game.RunUntil([&] { return game.errors.contains("noButtonが指定されていません"); });
}

TEST(MenuButton, TicksUnderTheLaserAndIgnoresClicksForAWhile) {
    MenuGame game({{"showroom/floor/ShowroomFloor.json", R"("$objects": [)", R"("$objects": [
        {"$template": "Menus/Button", "$name": "Probe", "$id": "probe", "$position": [0.5, 1.6, 1.2], "$components": [
            {"$type": "Panel"}, {"$type": "LaserTargetCanvas"},
            {"$type": "OutGameTopButton", "m_eventWrapper": "#probe", "m_meshRenderer": "#plate", "m_animator": "#plate",
             "m_hoverStateName": "OPT_Panel_Description_FrameOut", "m_normalStateName": "OPT_Panel_Description_FrameIn"}],
         "$children": [{"$name": "Glow", "$id": "plate", "$components": [
            {"$type": "MeshVisual", "m_materials": ["Pictures/Glow"]}, {"$type": "PanelGroup"},
            {"$type": "StateAnimator", "m_chart": "Menus/DescriptionStates"}]}]},)"}},
                  "start: headset\nstart: scene ShowroomFloor\nfinds: Probe\nwait: 1");
    const auto plate = FindNamed("Probe/Glow")->Self();
    // The hover state is set to the FrameOut name in the edit above, and the normal state to
    // FrameIn, so FrameOut is the one that means hovered here.
    const auto isHovered = [&] {
        return plate->Get<Host::StateAnimator>()->Current().Is("OPT_Panel_Description_FrameOut");
    };
    int clicks = 0;
    const auto button = FindNamed("Probe")->Self()->Get<SystemMenu::UIView::MenuButton>();
    const auto counting = button->OnClickedAsObservable().Subscribe([&] { ++clicks; });

    // The log may already hold earlier vibrations, so only its growth after pointing shows that
    // the button ticked.
    const std::size_t vibrations = Host::SimulatedHeadset::Current()->VibrationLog().size();
    game.Play("point at: Probe");
    EXPECT_GT(Host::SimulatedHeadset::Current()->VibrationLog().size(), vibrations);
    EXPECT_TRUE(isHovered());
    EXPECT_TRUE(plate->Get<Host::MeshVisual>()->SharedMaterial()->IsKeywordOn("_ENABLE_EMISSION"));

    // One click and two quick presses come to a single count. After the pause of 1.5 seconds the
    // next click counts again, which makes two.
    game.Play("click: Probe\npress: left\nrelease: left\npress: left\nrelease: left");
    EXPECT_EQ(clicks, 1);
    game.Play("wait: 1.5\nclick: Probe\npoint at: FloorLamp");
    EXPECT_EQ(clicks, 2);
    // The pointer has moved on to the lamp, so the button has to leave its hover state even though
    // it was clicked just before.
    EXPECT_FALSE(isHovered());
}

}  // namespace
}  // namespace Fennic::Solvane::UI::Dialog
