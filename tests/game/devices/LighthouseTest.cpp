#include "engine/core/hub/ParamStartGame.h"
#include "game/devices/DeviceRig.h"

namespace Fennic::Solvane {
namespace {

TEST(Lighthouse, IsAsHeLeftItWhenHeComesBackForTheShard) {
    ChangedStory game;
    Playthrough player(game);
    game.Open({.node = 1103});
    player.Play("line: The lighthouse is dark. Lay your hand on the great door, and keep it there.");
    for (const int index : {110301, 110302, 110304, 110312, 110313}) {
        States().SetFileSwitch(index, true);
    }
    const Host::Task<> saving = States().AutoSaveAsync();
    game.RunUntil([&] { return saving.IsDone(); });
    Velin::VelinManager::Instance()->StartVelinGame({.Type = Velin::ParamStartGame::GameLoadType::Continue});

    player.Play(R"(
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
    game.Close();
    EXPECT_EQ(game.errors, "");
}

}  // namespace
}  // namespace Fennic::Solvane
