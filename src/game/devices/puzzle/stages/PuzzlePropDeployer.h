// Saves which sockets hold the pieces of a puzzle, and puts the pieces back when their scene loads again. The pieces
// are inventory items. `PuzzlePropDeployer` lists them and their sockets, and each socket reports to a
// `PuzzlePropDeploymentSave`:
//
//     {"$type": "PuzzlePropDeployer",
//      "m_placementInfos": [{"itemHolder": "#prism", "isAlreadyGetFlagId": 110312, "socketPlacementVariableId": 110311,
//                            "clearFlagId": 110313, "clearSocket": "#right"}],
//      "m_socketInfos": [{"socketId": 1, "socket": "#left"}, {"socketId": 2, "socket": "#right"}]}
//     "m_selectEntered": [{"to": "#save", "call": "Set", "pass": true}]
//
// An item's id has to be its index in digits: that file switch is on while the piece is carried.
#pragma once

#include "game/inventory/items/AssetItem.h"
#include "host/interaction/SocketInteractor.h"

namespace Fennic::Solvane::Puzzle {

class PuzzlePropDeployer final : public Host::Component {
    HOST_TYPE(PuzzlePropDeployer, Host::Component, HOST_FIELD(m_placementInfos), HOST_FIELD(m_socketInfos))

public:
    using Socket = Host::Ref<Host::SocketInteractor>;

    /// One piece, with the file switches and the file variable that store where it is.
    struct PlacementInfo {
        HOST_TYPE(PlacementInfo, void, HOST_FIELD(isAlreadyGetFlagId), HOST_FIELD(itemHolder),
                  HOST_FIELD(socketPlacementVariableId), HOST_FIELD(clearFlagId), HOST_FIELD(clearSocket))

    public:
        int isAlreadyGetFlagId = -1;  // content turns it on when the player picks the piece up
        Host::Ref<Item::AssetItemHolder> itemHolder;
        int socketPlacementVariableId = -1;  // holds the id of the last socket that the piece was put into
        int clearFlagId = -1;                // on once the puzzle is solved
        Socket clearSocket;                  // the socket that holds the piece once the puzzle is solved
    };

    struct SocketInfo {
        HOST_TYPE(SocketInfo, void, HOST_FIELD(socketId), HOST_FIELD(socket))

    public:
        int socketId = -1;
        Socket socket;
    };

    const std::vector<PlacementInfo>& PlacementInfos() const { return m_placementInfos; }
    const std::vector<SocketInfo>& SocketInfos() const { return m_socketInfos; }

    /// Activates the object and puts it into the socket, as if a hand had done so. Does nothing without a socket.
    static void Attach(const Host::Ref<Host::SceneObject>& object, const Socket& socket);

protected:
    void OnStarted() override;

private:
    void Restore(const PlacementInfo& piece) const;
    /// Returns the first socket with this id, or the first in the list if there is none.
    Socket SocketWithId(int socketId) const;

    std::vector<PlacementInfo> m_placementInfos;
    std::vector<SocketInfo> m_socketInfos;
};

class PuzzlePropDeploymentSave final : public Host::Component {
    HOST_TYPE(PuzzlePropDeploymentSave, Host::Component, HOST_FIELD(m_placementDataHolder), HOST_OPERATION(Set))

public:
    /// Stores the socket's id in the variable of the piece that enters it, or -1 if the socket is not listed. Does
    /// nothing for a piece that is not listed or has no variable.
    void Set(const Host::SelectEnterArgs& args);

private:
    Host::Ref<PuzzlePropDeployer> m_placementDataHolder;
};

/// Makes the piece in a socket unusable once its puzzle is solved.
class PuzzleChangeParentItem final : public Host::Component {
    HOST_TYPE(PuzzleChangeParentItem, Host::Component, HOST_FIELD(m_targetSocketInteractor), HOST_FIELD(m_solveMask),
              HOST_OPERATION(HiddenItem))

public:
    /// Keeps the piece in its place, as a child of this object with a kinematic body.
    void HiddenItem();

private:
    Host::Ref<Host::SocketInteractor> m_targetSocketInteractor;
    // The piece's new interaction layers. With "Socket" it stays in its socket, and no hand can take it. If empty, the
    // socket loses it, too, and it goes along with this object.
    Host::InteractionLayers m_solveMask;
};

}  // namespace Fennic::Solvane::Puzzle
