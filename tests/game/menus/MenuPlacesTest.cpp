// Each menu opens in sight, with nothing before it and none of it in the floor.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "game/menus/MenuGame.h"
#include "host/base/Math.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane {
namespace {

struct Menu {
    const char* key;
    std::vector<const char*> ends;  // parts at its opposite ends
};

TEST(Menus, OpenWhereHeLooksAndBeforeWhatIsInTheWay) {
    MenuGame game;
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();

    // A narrow post, as near to him as the edge of an open door, and low enough not to be stepped back from.
    const auto post = Host::SceneObject::Create("Post")->Add<Host::Collider>();
    post->Self()->SetLayer(Host::Layers::Index("Environment"));
    post->SetSize({0.03f, 0.4f, 0.03f});

    for (const float degreesDown : {85.0f, 45.0f, 0.0f, -60.0f}) {
        SCOPED_TRACE(degreesDown);
        const glm::vec3 gaze = Host::AxisRotation(degreesDown, Host::Axis::Right) * Host::Axis::Forward;
        post->Place()->SetPosition(head.Position() + 0.4f * gaze + glm::vec3(-0.12f, 0, 0));
        SimulatedPlayer::LookAtAsync(head.Position() + gaze).Forget();
        game.Play("wait: 0.3");
        for (const auto& [key, ends] : {Menu{"M", {"Continue", "ToTitle"}}, Menu{"X", {"EventTab", "Slot6"}},
                                        Menu{"I", {"ProbeLogPanel", "StatusPanel"}}}) {
            SCOPED_TRACE(key);
            game.Play(fmt::format("key: {}\nfinds: {}\nwait: 1.2", key, ends.front()));
            for (const char* const end : ends) {
                const glm::vec3 place = FindNamed(end)->Position();
                EXPECT_LT(Host::Angle(head.Forward(), place - head.Position()), 35) << end;
                EXPECT_GT(place.y, 0.03f) << end;
                EXPECT_FALSE(Host::Physics::IsBlocked(head.Position(), place,
                                                      {Velin::EnvironmentLayers(), Host::Physics::Triggers::Ignore}))
                    << end;
            }
            game.Play(fmt::format("key: {}\nnot finds: {}\nwait: 0.5", key, ends.front()));
        }
    }
}

}  // namespace
}  // namespace Fennic::Solvane
