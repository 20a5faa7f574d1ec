/*
 * Plays a chapter from saves made at different points of it. ComingBack starts the chapter, sets
 * switches and the prism's socket, saves, and continues from that save, so the scene is built from
 * stored state. The tests then run scripts of walks, clicks and expected lines through
 * Playthrough. When ComingBack goes, it closes the game and expects an empty error text.
 */
#include "engine/core/hub/ParamStartGame.h"
#include "engine/text/windows/UITextWindow.h"
#include "game/devices/DeviceRig.h"

namespace Fennic::Solvane {
namespace {

/// The chapter, continued from a save in which the player has come so far.
struct ComingBack {
    ComingBack(std::initializer_list<int> switches, int prismSocket) {
        game.Open({.node = 1103});
        // The line shows that the chapter is running before its state is changed.
        player.Play("sees line: The lighthouse is dark. Lay your hand on the great door, and keep it there.");
        for (const int index : switches) {
            States().SetFileSwitch(index, true);
        }
        // PlacementsTest calls this variable LastSocket. With switch 110312 set, the value 2
        // brings the prism back in NearSocket.
        States().SetFileVariable(110311, prismSocket);
        const Host::Task<> saving = States().AutoSaveAsync();
        // Continue loads the save, so the saving must be done first, and it gets the frames it
        // needs from RunUntil.
        game.RunUntil([&] { return saving.IsDone(); });
        Velin::VelinManager::Instance()->StartVelinGame({.Type = Velin::ParamStartGame::GameLoadType::Continue});
    }

    // The members are still alive here, so errors raised by the closing itself count too.
    ~ComingBack() {
        game.Close();
        EXPECT_EQ(game.errors, "");
    }

    ChangedStory game;
    Playthrough player{game};
};

TEST(Lighthouse, CanBeSolvedAfterComingBackHalfwayAndLeftWithTheCapInHand) {
    ComingBack back({110301, 110302, 110304, 110312, 110395}, 2);
    // He rides the lift, is refused the flooded cellar, and works the lever until the second ray
    // appears. Taking the prism out must end that ray, and laying it back must restore it, before
    // the button can turn the prism to show the crack.
    back.player.Play(R"(
        holds: NearSocket Prism
        wait: 3
        walk to: Hall
        walk to: BeforeTheLift
        click: LiftDoorPanel
        finds: LiftDoorPanel/Looks/Face/Unlocked
        wait: 1.5
        walk to: InTheLift
        wait: 0.6
        keep pushed: GroundPanel/CellarButton 1
        sees line: Still flooded. The locker's code opens no sluice.
        not sees line: Still flooded. The locker's code opens no sluice.
        keep pushed: GroundPanel/LandingButton 1
        stands at: UpperLift
        not view is: faded
        walk to: Landing
        walk to: AtTheLock
        walk to: LampRoom
        walk to: AtThePrism
        point at: Lever/Handle
        press: right
        point at: Lever/LowerEnd
        wait: 0.3
        release: right
        finds: SecondRay/Beam

        # He takes the prism out of the ray, and puts it back.
        point at: NearSocket
        press: right
        not finds: SecondRay/Beam
        wait: 1.5
        release: right
        holds: NearSocket Prism
        wait: 0.5
        finds: SecondRay/Beam
        push: TurnButton
        wait: 0.7
        push: TurnButton
        sees line: The ray shows a crack that runs through the lamp from top to bottom. Lay your hand on the glass.

        # While the lamp waits for him, he finds the last page of the log and reads it, and the lift goes.
        walk to: AtTheLamp
        point at: SecondLogPage/Sheet
        press: right
        release: right
        reads: The keeper's log
        wait: 4
        info menu:
        push: ArchivePanel
        paper: 110390
        finds: Detail)");
    // The lamp's request is still open at this point, and its text must be out of sight while he
    // reads. The script is split in two for this check.
    const auto lines = Host::SceneObject::FindAll<Velin::UITextWindow>();
    EXPECT_TRUE(std::ranges::all_of(lines, [](const auto& line) { return line->Alpha() == 0; }));

    // The command that opened the menu closes it here. He rides down and up again, and the lamp
    // must still wait for him. Then he leaves for the title with the cap in hand: the cap must be
    // gone and the hand visible.
    back.player.Play(R"(
        info menu:
        walk to: LampRoom
        walk to: AtTheLock
        walk to: Landing
        walk to: UpperLift
        wait: 0.6
        keep pushed: LandingPanel/GroundButton 1
        stands at: InTheLift
        not view is: faded
        wait: 0.6
        keep pushed: GroundPanel/LandingButton 1
        stands at: UpperLift
        not view is: faded
        walk to: Landing
        walk to: AtTheLock
        walk to: LampRoom
        walk to: AtThePrism
        walk to: AtTheLamp
        point at: HandMark/Ring
        sees line: Cold. It has not burned since dusk. Take its cap off.
        point at: TakeCap
        wait: 0.2
        press: right
        release: right
        sees line: Heavy brass. Lay it on the cloth: <headset>reach there, and press the grip</headset><mouse>point there, and press the right button</mouse>.
        key: M
        reads: Paused
        click: ToTitle
        click: Yes
        title:
        not finds: LampCap
        sees hand: right)");
}

TEST(Lighthouse, IsAsHeLeftItWhenHeComesBackForTheShard) {
    // The temporary lives until the end of the statement, so the game closes after the script has
    // run. Switch 110313, called Solved in PlacementsTest, is set: prism and cap lie in their
    // places and the barrier's bands are gone.
    ComingBack({110301, 110302, 110304, 110312, 110313}, 2).player.Play(R"(
        finds: Crack
        wait: 3
        lies at: Prism NearSocket
        lies at: LampCap Cloth
        walk to: Hall
        walk to: StairFoot
        walk to: StairTop
        walk to: AtTheLock
        walk to: LampRoom
        walk to: AtThePrism
        walk to: AtTheLamp
        not finds: Barrier/Bands
        point at: Shard
        press: right
        holds: RightHand Shard
        release: right
        finds: WayOut)");
}

TEST(Lighthouse, LetsHimInAgainWhenHeComesBackWithTheShard) {
    // Three switches more than in the test before are set: 110380, 110395 and 110396. After the
    // click on GateMark the Tower must no longer be found.
    ComingBack({110301, 110302, 110304, 110312, 110313, 110380, 110395, 110396}, 2).player.Play(R"(
        wait: 3
        walk to: Hall
        walk to: BeforeTheGate
        click: GateMark
        not finds: Tower)");
}

}  // namespace
}  // namespace Fennic::Solvane
