// Remembers in which sockets the pieces of a puzzle lie, and puts them back when their scene loads again. The pieces
// are inventory items. The deployer lists them and their sockets, and each socket reports to the save component:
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

    /// One piece, and the file switches and the file variable that tell where it is.
    struct PlacementInfo {
        HOST_TYPE(PlacementInfo, void, HOST_FIELD(isAlreadyGetFlagId), HOST_FIELD(itemHolder),
                  HOST_FIELD(socketPlacementVariableId), HOST_FIELD(clearFlagId), HOST_FIELD(clearSocket))

    public:
        int isAlreadyGetFlagId = -1;  // on once the player has picked the piece up
        Host::Ref<Item::AssetItemHolder> itemHolder;
        int socketPlacementVariableId = -1;  // holds the id of the last socket that the piece was put into
        int clearFlagId = -1;                // on once the puzzle is solved
        Socket clearSocket;                  // where the piece sits from then on
    };

    struct SocketInfo {
        HOST_TYPE(SocketInfo, void, HOST_FIELD(socketId), HOST_FIELD(socket))

    public:
        int socketId = -1;
        Socket socket;
    };

    const std::vector<PlacementInfo>& PlacementInfos() const { return m_placementInfos; }
    const std::vector<SocketInfo>& SocketInfos() const { return m_socketInfos; }

    /// Activates the object, and lets the socket hold it as if a hand had put it there. Does nothing without a socket.
    static void Attach(const Host::Ref<Host::SceneObject>& object, const Socket& socket);

protected:
    void OnStarted() override;

private:
    void Restore(const PlacementInfo& piece) const;
    /// The first socket with that id, or else the first of all.
    Socket SocketWithId(int socketId) const;

    std::vector<PlacementInfo> m_placementInfos;
    std::vector<SocketInfo> m_socketInfos;
};

class PuzzlePropDeploymentSave final : public Host::Component {
    HOST_TYPE(PuzzlePropDeploymentSave, Host::Component, HOST_FIELD(m_placementDataHolder), HOST_OPERATION(Set))

public:
    /// Writes the socket's id into the variable of the piece that enters it; -1 for a socket that is not listed. A
    /// piece that is not listed, or has no variable, writes nothing.
    void Set(const Host::SelectEnterArgs& args);

private:
    Host::Ref<PuzzlePropDeployer> m_placementDataHolder;
};

/// Takes the piece in a socket out of play, once its puzzle is solved.
class PuzzleChangeParentItem final : public Host::Component {
    HOST_TYPE(PuzzleChangeParentItem, Host::Component, HOST_FIELD(m_targetSocketInteractor), HOST_FIELD(m_solveMask),
              HOST_OPERATION(HiddenItem))

public:
    /// The piece stays where it sits, as a child of this object with a kinematic body.
    void HiddenItem();

private:
    Host::Ref<Host::SocketInteractor> m_targetSocketInteractor;
    Host::InteractionLayers m_solveMask;  // the piece's layers from then on; with none, nothing can take it
};

}  // namespace Fennic::Solvane::Puzzle
