/*
 * Tests where a puzzle piece ends up after a load and after a hand has moved it. PlacementRig puts
 * a prism, a key and three sockets beside the components that deploy pieces, note their sockets
 * and keep a solved piece in place. The first test writes the state and reloads to see the prism
 * put back; the second moves things by hand and reads the state that was noted.
 */
#include "game/devices/DeviceRig.h"
#include "game/devices/puzzle/stages/PuzzlePropDeployer.h"

namespace Fennic::Solvane::Puzzle {
namespace {

// The last three numbers also stand in PlacementRig's text and must change together with it.
constexpr int Carried = 110310, LastSocket = 110311, Taken = 110312, Solved = 110313;

// The name serves as $id too, so #First finds its socket. With the tag limit off, a socket takes
// the key as well as the prism.
std::string Socket(std::string_view name, const glm::vec3& place) {
    return fmt::format(R"({{"$template": "Controls/Socket", "$name": "{0}", "$id": "{0}", "$position": [{1}, {2}, {3}],
        "$components": [{{"$type": "InteractionTagFilteredSocketInteractor", "$part": true, "m_tagLimited": false,
                          "m_selectEntered": [{{"to": "#Placements", "call": "Set", "pass": true}}]}}]}})",
                       name, place.x, place.y, place.z);
}

/// The prism and a key on a table, two sockets that the deployer lists, and a third that it does not.
struct PlacementRig : ControlRig {
    PlacementRig()
        : ControlRig(Listed(Object("Placements", R"({"$type": "InventoryItemCollector"},
              {"$type": "PuzzlePropDeployer",
               "m_placementInfos": [{"itemHolder": "#prism", "isAlreadyGetFlagId": 110312, "clearFlagId": 110313,
                                     "socketPlacementVariableId": 110311, "clearSocket": "#Second"}],
               "m_socketInfos": [{"socketId": 1, "socket": "#First"}, {"socketId": 2, "socket": "#Second"}]},
              {"$type": "PuzzlePropDeploymentSave", "m_placementDataHolder": "#Placements"},
              {"$type": "PuzzleChangeParentItem", "m_targetSocketInteractor": "#Second"})"),
                            R"({"$name": "Table", "$position": [0, 1.1, 0.3], "$children": [
              {"$template": "Lighthouse/Prism", "$id": "prism"},
              {"$template": "Case/LampRoomKey", "$position": [0.3, 0, 0]}]})",
                            Socket("First", {-0.4f, 1.4f, 0.4f}), Socket("Second", {0, 1.4f, 0.4f}),
                            Socket("Unlisted", {0.4f, 1.4f, 0.4f}))) {}

    // The hand grips at the place of the named object, so a socket's name takes whatever lies in
    // it.
    void Carry(std::string_view thing, std::string_view socket) {
        PutHand(Named(thing).Position());
        Play("grip: right");
        PutHand(Named(socket).Position(), Host::Hand::Right, 20);
        Play("let go: right");
        PutHand(Away, Host::Hand::Right, 20);
    }

    // Lying within 0.03 of a place counts as being there. An inactive prism is "off", and an
    // active one elsewhere is "loose".
    static std::string PlaceOfThePrism() {
        const Host::SceneObject& prism = *The<PuzzlePropDeployer>()->PlacementInfos().front().itemHolder->Self();
        for (const char* const place : {"Table", "First", "Second", "Unlisted"}) {
            if (prism.IsActiveSelf() && glm::distance(prism.Place()->Position(), Named(place).Position()) < 0.03f) {
                return place;
            }
        }
        return prism.IsActiveSelf() ? "loose" : "off";
    }
};

TEST(PuzzlePropDeployer, PutsAPieceBackWhereTheSavedStateSays) {
    struct Case {
        bool isTaken, isCarried, isSolved;
        int socket;
        std::string_view place;
    };
    // An untaken prism stays on the table although socket 2 is noted. Socket 7 is not listed, so
    // the first listed one is used. A solved puzzle goes by its clearSocket, Second, and not by
    // the noted 1.
    const Case cases[] = {{false, false, false, 2, "Table"},
                          {true, true, false, 2, "off"},
                          {true, false, false, 2, "Second"},
                          {true, false, false, 7, "First"},
                          {true, false, true, 1, "Second"}};
    PlacementRig rig;
    for (const auto& [isTaken, isCarried, isSolved, socket, place] : cases) {
        States().SetFileSwitch(Taken, isTaken);
        States().SetFileSwitch(Carried, isCarried);
        States().SetFileSwitch(Solved, isSolved);
        States().SetFileVariable(LastSocket, socket);
        // The deployer works from the saved state when the scene loads, so the state is set before
        // the reload.
        Reload(rig);
        EXPECT_EQ(rig.PlaceOfThePrism(), place) << isTaken << isCarried << isSolved << socket;
    }

    // The last case has left the puzzle solved, so the prism must stay in Second when the hand
    // tries to carry it off.
    rig.Carry("Second", "First");
    rig.Wait(3);
    EXPECT_EQ(rig.PlaceOfThePrism(), "Second");
}

TEST(PuzzlePropDeploymentSave, NotesTheSocketOfItsOwnPiecesUntilOneIsTakenOutOfPlay) {
    PlacementRig rig;
    rig.Carry("Table/Prism", "Unlisted");
    // Unlisted has no socketId, so the variable reads -1.
    EXPECT_EQ(States().GetFileVariable(LastSocket), -1);
    rig.Carry("Unlisted", "Second");
    EXPECT_EQ(States().GetFileVariable(LastSocket), 2);
    // The key is in no placement info, so laying it down must not overwrite the prism's 2.
    rig.Carry("Table/LampRoomKey", "First");
    rig.Play("holds: First LampRoomKey");
    EXPECT_EQ(States().GetFileVariable(LastSocket), 2);

    // After this call the prism stays in Second, though the puzzle's switch was not set here.
    rig.The<PuzzleChangeParentItem>()->HiddenItem();
    rig.Carry("Second", "Unlisted");
    rig.Wait(3);
    EXPECT_EQ(rig.PlaceOfThePrism(), "Second");
}

TEST(PuzzleChangeParentItem, KeepsAPieceThatSolvesItsPuzzleTheMomentItIsLaidDown) {
    PlacementRig rig;
    const auto socket = rig.The<Host::SocketInteractor>("Second");
    // The handler runs inside the socket's own event, at the moment the prism is taken in, so the
    // piece must be kept although its socket is switched off at once.
    const auto solving = socket->SelectEntered().Add([&] {
        rig.The<PuzzleChangeParentItem>()->HiddenItem();
        socket->SetEnabled(false);  // as when a solved puzzle is loaded
    });
    rig.Carry("Table/Prism", "Second");
    rig.Wait(3);
    EXPECT_EQ(rig.PlaceOfThePrism(), "Second");
    // The prism now hangs below Placements, the object that carries PuzzleChangeParentItem.
    EXPECT_TRUE(FindNamed("Placements/Prism"));
    EXPECT_FALSE(States().GetFileSwitch(Carried));
}

}  // namespace
}  // namespace Fennic::Solvane::Puzzle
