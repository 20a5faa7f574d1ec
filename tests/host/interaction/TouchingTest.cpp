/*
 * Checks which things hands and sockets touch, and what follows from it: hovering, the order of
 * targets, activation and the preview in a socket. The tests place objects, run frames so that
 * touches are noticed, and then ask the interactor or the thing. Moving an object or switching a
 * collider therefore shows its effect only in the expectations after the next Frames call.
 */
#include "host/interaction/SimpleInteractable.h"
#include "host/interaction/SocketInteractor.h"
#include "host/interaction/TouchInteractor.h"

#include "InteractionFixture.h"
#include "host/base/Math.h"
#include "host/physics/Body.h"
#include "host/picture/Camera.h"
#include "host/picture/Picture.h"
#include "host/picture/meshes/MeshShapes.h"
#include "host/picture/visuals/MeshVisual.h"

namespace Host {
namespace {

// Has an attach point that is looked up by name at each call, so a test can add the child "Attach"
// after making the thing. The flag switches between the two ways in which a socket can line the
// thing up.
class Pivoted : public SimpleInteractable, public IUseSocketPivot {
    HOST_TYPE(Pivoted, SimpleInteractable)

public:
    Ref<Transform> GetAttachTransform(const Ref<Interactor>&) override { return Place()->Child("Attach"); }
    bool UseSocketPivot() const override { return usesPivot; }
    bool usesPivot = false;
};

class Touching : public InteractionTest {
protected:
    Touching() { world.Know<Pivoted>(); }

    // Puts the names into one string, each followed by a space, so that one comparison covers both
    // the members and their order.
    std::string Names(const std::vector<Ref<Interactable>>& things) const {
        std::string names;
        for (const auto& thing : things) {
            names += thing->ObjectName() + " ";
        }
        return names;
    }
};

TEST_F(Touching, FindsTheHeldThingFirstAndThenTheNearest) {
    const auto hand = MakeHand();
    const auto far = Make<Interactable>("far", {0.08f, 0, 0});
    Make<Interactable>("near", {0, 0.06f, 0});
    const auto unseen = Make<Interactable>("unseen", {0, 0.01f, 0});
    // Without layers the thing still counts as a valid target, since the list goes by touch and
    // distance. The disabled one at distance 0 is left out.
    unseen->SetInteractionLayers({});
    Make<Interactable>("off", {0, 0, 0})->SetEnabled(false);
    Move(hand, {});
    Frames();
    std::vector<Ref<Interactable>> targets;
    hand->ValidTargets(targets);
    EXPECT_EQ(Names(targets), "unseen near far ");
    manager->Select(hand, far);
    // The same vector is passed again and still ends up with three names, so the call replaces
    // what was in it.
    hand->ValidTargets(targets);
    EXPECT_EQ(Names(targets), "far unseen near ");
}

TEST_F(Touching, ForgetsAColliderUntilItIsTouchedAnew) {
    const auto hand = MakeHand();
    const auto button = Make<SimpleInteractable>("button");
    Move(hand, {});
    Frames();
    ASSERT_TRUE(button->IsHovered());
    // The hand still overlaps the button, yet three more frames do not bring it back. The hand has
    // to leave and return before the collider counts again.
    hand->ForceRemoveCollider(button->Colliders().front());
    Frames(3);
    EXPECT_FALSE(button->IsHovered());
    Move(hand, Away);
    Frames();
    Move(hand, {});
    Frames();
    EXPECT_TRUE(button->IsHovered());
}

TEST_F(Touching, CountsOnlyCollidersThatAreOn) {
    const auto zone = Make<SocketInteractor>("zone");
    const auto thing = Make<Interactable>("thing");
    const Ref<Collider> collider = thing->Colliders().front();
    Frames();
    ASSERT_TRUE(thing->IsHovered());
    collider->SetEnabled(false);
    Frames();
    EXPECT_FALSE(thing->IsHovered());
    // The thing moves away while its collider is off, so switching it on again must not revive the
    // earlier touch.
    thing->Place()->SetPosition({1, 0, 0});
    collider->SetEnabled(true);
    Frames();
    EXPECT_FALSE(thing->IsHovered());

    const auto own = zone->Self()->Get<Collider>();
    own->SetEnabled(false);
    // Now the thing arrives while the zone's own collider is off. No movement follows the
    // switching on, so the zone has to find what already lies inside it.
    thing->Place()->SetPosition({0, 0, 0});
    Frames();
    EXPECT_FALSE(thing->IsHovered());
    own->SetEnabled(true);
    Frames();
    EXPECT_TRUE(thing->IsHovered()) << "finds what is inside already";
}

TEST_F(Touching, WorksOnWhatMovesAsOne) {
    const auto lift = Make<Interactable>("lift");
    lift->Self()->Add<Body>()->SetIsKinematic(true);
    const auto button = Make<Interactable>("button");
    const auto zone = Make<SocketInteractor>("zone");
    // Button and zone both hang below the lift's body and never move against each other. The zone
    // must find the button all the same, but not the lift that carries it.
    button->Place()->SetParent(lift->Place());
    zone->Place()->SetParent(lift->Place());
    Frames();
    EXPECT_EQ(zone->Hovered(), std::vector{button}) << "but not the lift itself";
}

TEST_F(Touching, KnowsWhoseColliderItIs) {
    const auto box = Make<Interactable>("box");
    const auto part = SceneObject::Create("part", box->Place());
    const Ref<Collider> onPart = Ball(part);
    const auto lid = SceneObject::Create("lid", box->Place());
    const Ref<Collider> onLid = Ball(lid);
    // The ball on the lid was below the box first. Once the lid is an Interactable itself, the
    // collider belongs to it, as the nearest one above, and the box keeps only its own and the
    // part's.
    const auto lidThing = lid->Add<Interactable>();
    EXPECT_EQ(box->Colliders(), (std::vector{box->Self()->Get<Collider>(), onPart}));
    EXPECT_EQ(lidThing->Colliders(), std::vector{onLid});

    const auto elsewhere = SceneObject::Create("elsewhere");
    elsewhere->SetActive(false);
    const auto claimant = elsewhere->Add<Interactable>();
    // The list is filled in while the object is inactive, so that it is there when the claimant
    // starts up. A collider listed explicitly goes to the claimant, though it lies below the box,
    // whose count falls from two to one.
    FieldOf<std::vector<Ref<Collider>>>(claimant, "m_Colliders") = {onPart};
    elsewhere->SetActive(true);
    EXPECT_EQ(Interactable::Of(*onPart), claimant);
    EXPECT_EQ(box->Colliders().size(), 1u);
}

TEST_F(Touching, UsesWhatAHandHolds) {
    const auto hand = MakeHand();
    const auto lamp = Make<Interactable>("lamp");
    std::string told;
    const auto on = lamp->Activated().Add([&] { told += "on "; });
    const auto off = lamp->Deactivated().Add([&] { told += "off "; });
    const auto letGo = lamp->SelectExited().Add([&] { told += "let go "; });
    Move(hand, {});
    // The trigger is down before the hand closes. Only a press made while holding counts, so
    // nothing is told until it has been released and pressed again.
    headset.left.trigger = 1;
    Frames();
    Close();
    Frames();
    EXPECT_EQ(told, "") << "pressed before";
    for (int i = 0; i < 2; ++i) {
        headset.left.trigger = 0;
        Frames();
        headset.left.trigger = 1;
        Frames();
    }
    // The trigger is still down after the second press, so the last "off" comes from letting go,
    // and it comes before "let go".
    Open();
    Frames();
    EXPECT_EQ(told, "on off on off let go ");
}

TEST_F(Touching, ShowsHowAThingWouldSitInASocket) {
    const auto camera = SceneObject::Create("Camera")->Add<Camera>();
    const auto socket = Make<SocketInteractor>("socket");
    socket->Place()->SetEulerAngles({0, 90, 0});
    const auto thing = Make<Pivoted>("thing", {0.05f, 0, 0});
    const auto attach = SceneObject::Create("Attach", thing->Place());
    attach->Place()->SetLocalPose({{0, 1, 0}, EulerRotation({0, 30, 0})});
    const auto visual = thing->Self()->Add<MeshVisual>();
    const auto mesh = std::make_shared<Mesh>();
    const ShapeVertices box = MakeShape("box", glm::vec3(0.1f));
    mesh->SetVertices(box.positions);
    mesh->SetTriangles(0, box.triangles);
    visual->SetMesh(mesh);
    const auto hidden = thing->Self()->Add<MeshVisual>();
    hidden->SetMesh(mesh);
    hidden->SetEnabled(false);

    const auto shown = [&] {
        // The last column of the matrix holds the position. Nothing here is scaled, so the upper 3
        // by 3 part is a pure rotation and can be turned into a quaternion.
        const glm::mat4 matrix = socket->GetHoverMeshMatrix(thing, *visual->Place());
        const float yaw = AngleDifference(0, EulerAngles(glm::quat_cast(glm::mat3(matrix))).y);
        return fmt::format("height {:.1f}, yaw {:.0f}", matrix[3].y, yaw);
    };
    const auto hand = MakeHand();
    manager->Select(hand, thing);
    hand->SetController(nullptr);
    // The attach point has to meet the socket: it sits 1 above the thing, which gives height 0 - 1
    // = -1, and is turned by 30 degrees, which gives yaw 90 - 30 = 60.
    EXPECT_EQ(shown(), "height -1.0, yaw 60");
    attach->Place()->SetLocalPosition({0, 2, 0});
    EXPECT_EQ(shown(), "height -1.0, yaw 60") << "as it was taken";
    // With the pivot in use, the attach point's present height of 2 counts, and its turn is added
    // to the socket's instead of taken away: 90 + 30 = 120.
    thing->usesPivot = true;
    EXPECT_EQ(shown(), "height -2.0, yaw 120");

    const auto drawn = [&] {
        return std::ranges::count_if(Picture::LastFrame().at(0).things,
                                     [](const DrawnThing& each) { return each.many != nullptr; });
    };
    Frames();
    // The thing has two visuals with the same mesh, but the disabled one gets no preview.
    EXPECT_EQ(drawn(), 1);
    manager->CancelSelection(hand);
    // Once the hand lets go, the socket takes the thing, and the preview must vanish.
    Frames(2);
    EXPECT_TRUE(socket->HasSelection());
    EXPECT_EQ(drawn(), 0);
}

}  // namespace
}  // namespace Host
