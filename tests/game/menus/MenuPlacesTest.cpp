// Each menu opens in sight, with nothing before it and none of it in the floor.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "game/menus/MenuGame.h"
#include "host/base/Math.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane {
namespace {

// Moves a simulated player or headset through the running game and measures where the menus stand.
// In the headset tests `inRoom` is a reference to the simulated head's pose in the room, so
// assigning to it moves the head, while `head` is the game's own transform, which follows as
// frames run. A test therefore sets a pose, plays a wait, and then compares a named part of the
// menu with the head by angle or with an earlier place by distance. Poses are put back between
// cases, because later cases measure from the same start.
struct Menu {
    const char* key;
    std::vector<const char*> ends;  // parts at its opposite ends
};

// Opens three menus at four angles of the gaze, with a post put close beside each line of sight,
// and checks both ends of each menu, so that a menu that is only half in sight fails too.
TEST(Menus, OpenWhereHeLooksAndBeforeWhatIsInTheWay) {
    MenuGame game;
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();

    // A narrow post, as near to him as the edge of an open door, and low enough not to be stepped back from.
    const auto post = Host::SceneObject::Create("Post")->Add<Host::Collider>();
    post->Self()->SetLayer(Host::Layers::Index("Environment"));
    post->SetSize({0.03f, 0.4f, 0.03f});

    // Positive angles look down and negative ones up: 85 is nearly at his own feet, where the
    // floor leaves the least room, and -60 is well above the horizon.
    for (const float degreesDown : {85.0f, 45.0f, 0.0f, -60.0f}) {
        SCOPED_TRACE(degreesDown);
        const glm::vec3 gaze = Host::AxisRotation(degreesDown, Host::Axis::Right) * Host::Axis::Forward;
        // The post stands 0.4 along the gaze and 0.12 to one side, so it misses the middle of the
        // view but can cover one end of a wide menu.
        post->Place()->SetPosition(head.Position() + 0.4f * gaze + glm::vec3(-0.12f, 0, 0));
        SimulatedPlayer::LookAtAsync(head.Position() + gaze).Forget();
        game.Play("wait: 0.3");
        for (const auto& [key, ends] : {Menu{"M", {"Continue", "ToTitle"}}, Menu{"X", {"EventTab", "Slot6"}},
                                        Menu{"I", {"ProbeLogPanel", "StatusPanel"}}}) {
            SCOPED_TRACE(key);
            // The part is found as soon as the menu is there, but the menu may still be moving, so
            // its place is measured 1.2 s later.
            game.Play(fmt::format("key: {}\nfinds: {}\nwait: 1.2", key, ends.front()));
            for (const char* const end : ends) {
                const glm::vec3 place = FindNamed(end)->Position();
                EXPECT_LT(Host::Angle(head.Forward(), place - head.Position()), 35) << end;
                // The height is the world's, so the limit also holds for the gaze of 85 degrees
                // down.
                EXPECT_GT(place.y, 0.03f) << end;
                EXPECT_FALSE(Host::Physics::IsBlocked(head.Position(), place,
                                                      {Velin::EnvironmentLayers(), Host::Physics::Triggers::Ignore}))
                    << end;
            }
            // The same key closes the menu, so the next one is placed afresh and not beside an
            // open one.
            game.Play(fmt::format("key: {}\nnot finds: {}\nwait: 0.5", key, ends.front()));
        }
    }
}

TEST(Menus, TheFirstOneComesToWhoeverPutsTheHeadsetOnAndStaysWhereHeReadsIt) {
    MenuGame game({}, "start: empty saves\nstart: headset\nscene: PreTitle\nfinds: Next\nwait: 1");
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
    Host::Pose& inRoom = Host::SimulatedHeadset::Current()->head;
    const auto menu = FindNamed("Text/German");  // about its middle
    // This is a copy, unlike `inRoom`, and stays the starting pose of each case below.
    const Host::Pose onTheTable = inRoom;
    struct Stay {
        const char* what;
        glm::vec3 move;
        glm::vec3 turn;  // Euler angles in degrees
        float seconds;
        bool isFollowed = false;
    };
    // Moves and turns are relative to the pose on the table. A case without the last value expects
    // the menu to stay. The 10 s cases show that small changes are not followed even after a long
    // time, and the glance of 90 degrees is not followed because it lasts just 0.7 s.
    for (const auto& [what, move, turn, seconds, isFollowed] : {
             Stay{"puts it on, facing away from the table", {0.3f, 0.8f, -0.5f}, {0, 150, 0}, 1.5f, true},
             Stay{"puts it on, and looks over the menu", {0, 0.8f, 0}, {0, 0, 0}, 1.5f, true},
             Stay{"has walked off with it", {0.5f, 0.3f, -2}, {0, 50, 0}, 1.5f, true},
             Stay{"takes it to the middle of his room", {0, 0.3f, -2.5f}, {0, 0, 0}, 1.5f, true},
             Stay{"looks for it on the floor behind him", {0, 0, 0}, {50, 150, 0}, 1.5f, true},
             Stay{"glances aside", {0, 0, 0}, {0, 90, 0}, 0.7f},
             Stay{"looks at his hands", {0, 0, 0}, {65, 20, 0}, 10},
             Stay{"reads the edge of the menu", {0.1f, 0, 0.2f}, {10, 35, 0}, 10},
             Stay{"steps up to its left side", {-0.4f, 0, 0.8f}, {0, 0, 0}, 10},
             Stay{"sits down", {0, -0.4f, -0.3f}, {0, 10, 0}, 10},
         }) {
        SCOPED_TRACE(what);
        // Going back to the table and recentering undoes what the last case did to the menu. The
        // reference place is taken after that, so that the way back does not count as following.
        inRoom = onTheTable;
        Platform::VRPlatformManager::Instance()->Recenter();
        game.Play("wait: 0.2");
        const glm::vec3 place = menu->Position();
        inRoom = {onTheTable.position + move, Host::EulerRotation(turn)};
        game.Play(fmt::format("wait: {}", seconds));
        // More than 1 cm counts as having moved. The angle below is checked for the followed cases
        // alone, as a menu that stays may be far out of view.
        EXPECT_EQ(glm::distance(menu->Position(), place) > 0.01f, isFollowed);
        EXPECT_TRUE(!isFollowed || Host::Angle(head.Forward(), menu->Position() - head.Position()) < 10);
    }
}

// Lays the headset aside in several ways, for a short and a long time, and expects the pause menu
// at its old place on return, but before the eyes of a player who has settled elsewhere.
TEST(Menus, ThePauseIsThereForWhoeverComesBackFromABreak) {
    MenuGame game({}, InHeadset);
    game.OpenMenu();
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
    Host::Pose& inRoom = Host::SimulatedHeadset::Current()->head;
    const Host::Pose standing = inRoom;
    const auto menu = FindNamed("Continue");
    const glm::vec3 place = menu->Position();
    const auto isBeforeHim = [&] { return Host::Angle(head.Forward(), menu->Position() - head.Position()) < 10; };
    // He lies on his back: a pitch of -100 degrees looks up and slightly past the vertical.
    const Host::Pose sofa{{-1.5f, 0.6f, -1}, Host::EulerRotation({-100, 200, 0})};
    for (const auto& [how, turn] : {std::pair{"speaks to somebody", glm::vec3(0, 110, 0)},
                                    {"has laid it on its front", glm::vec3(90, 0, 0)},
                                    {"has laid it on its back", glm::vec3(-90, 0, 0)},
                                    {"has hung it on a chair", glm::vec3(60, 170, 80)}}) {
        for (const int seconds : {3, 30}) {
            SCOPED_TRACE(fmt::format("{} for {} s", how, seconds));
            inRoom = {standing.position + glm::vec3(0.1f, -0.85f, 0.4f), Host::EulerRotation(turn)};
            game.Play(fmt::format("wait: {}", seconds));
            inRoom = standing;
            game.Play("wait: 0.1");
            // This is checked 0.1 s after he is back, so the menu has to be at its first place
            // almost at once, whatever the headset showed meanwhile.
            EXPECT_LT(glm::distance(menu->Position(), place), 0.01f);

            inRoom = sofa;
            game.Play("wait: 1.2");
            EXPECT_TRUE(isBeforeHim());
            // A value above 0.8 allows about 37 degrees between the two up directions. A menu left
            // upright would give cos(100°), about -0.17, so it has to tilt with the lying head.
            EXPECT_GT(glm::dot(menu->Up(), head.Up()), 0.8f);
            inRoom = standing;
            game.Play("wait: 0.1");
        }
    }

    // He goes on in the next room. The world is as he left it, and not dark.
    const glm::vec3 eyes = head.Position();
    // He has walked 3 m aside and 1 m ahead in his room during the pause. The eyes must still be
    // within 1 cm of their place in the world, so those steps may not carry over into the game.
    inRoom = {standing.position + glm::vec3(3, 0, 1), standing.rotation};
    game.Play("wait: 2\nclick: Continue\nnot finds: Continue\nnot view is: faded");
    EXPECT_LT(glm::distance(head.Position(), eyes), 0.01f);
}

// These two menus ignore a turned head, unlike the pause menu: after 3 s of facing away they have
// not moved, and a push of the stick brings them into view.
TEST(Menus, TheLogAndTheBoxStayAsideUntilHePushesAStick) {
    MenuGame game({}, InHeadset);
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
    Host::Pose& inRoom = Host::SimulatedHeadset::Current()->head;
    const Host::Pose standing = inRoom;
    for (const auto& [button, part] : {std::pair{"info menu:", "ArchivePanel"}, {"button B:", "Slot2"}}) {
        SCOPED_TRACE(part);
        game.Play(fmt::format("{}\nfinds: {}\nwait: 1", button, part));
        const auto menu = FindNamed(part);
        const glm::vec3 place = menu->Position();
        inRoom.rotation = Host::EulerRotation({0, 150, 0});
        game.Play("wait: 3");
        EXPECT_LT(glm::distance(menu->Position(), place), 0.01f);
        // The stick is released again, so the push is a single one and does not last into the
        // closing of the menu.
        game.Play("stick: left 0 1\nwait: 0.2\nstick: left 0 0");
        EXPECT_LT(Host::Angle(head.Forward(), menu->Position() - head.Position()), 35);
        inRoom = standing;
        game.Play(fmt::format("wait: 0.1\n{}\nnot finds: {}\nwait: 0.5", button, part));
    }
}

}  // namespace
}  // namespace Fennic::Solvane
