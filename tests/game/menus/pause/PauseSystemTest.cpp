// Which changes the pause system publishes, and who asks it for them.
#include "TestWorld.h"
#include "game/GameTypes.h"
#include "game/menus/pause/PauseReservation.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/base/LogMessage.h"
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane::Pause {
namespace {

/// The project's services without platform, engine or sound, and a scene with these objects.
struct PauseRig {
    // The member order carries this constructor. The content comes first because world takes its
    // folder, and logging is subscribed before the body loads Room, so whatever the objects log
    // while loading is in log when a test begins.
    explicit PauseRig(const std::string& objects = "")
        : content{
              {"project.json", R"({"scenes": ["Room"], "installers": ["Interaction", "Pause", "Focus"]})"},
              {"catalogue.json", R"([
                      {"address": "Interaction", "file": "interaction.json", "type": "XRInteractionToolkitInstaller"},
                      {"address": "Manager", "file": "manager.json", "type": "SceneObject"},
                      {"address": "Pause", "file": "empty.json", "type": "PauseInstaller"},
                      {"address": "Focus", "file": "empty.json", "type": "MetaQuestPauseSystemInstaller"}])"},
              {"interaction.json", R"({"m_interactionManagerPrefab": "Manager"})"},
              {"manager.json", R"({"$components": [{"$type": "InteractionManager"}, {"$type": "ActionSheetSwitch"}]})"},
              {"empty.json", "{}"},
              {"scenes/Room.json", R"({"$objects": [)" + objects + "]}"}} {
        Host::Scenes::LoadAsync("Room").Forget();
        world.Run();
    }

    /// "+Fade -Fade" sets and clears that reason. Returns the categories that were published, in the same form.
    std::string Change(const std::string& steps) {
        std::vector<std::string> changes;
        // The listener lives as long as this call, so a Change() whose result is dropped, as when
        // a test only prepares its reasons, leaves nothing behind for the next one.
        const auto listening = pause.Subscribe([&](const PauseData& change) {
            changes.push_back((change.isPaused ? "+" : "-") + Host::EnumText(change.category));
        });
        std::istringstream list(steps);
        // The first character is the sign and the rest the name, so "-Fade" becomes
        // ChangePauseState(Fade, false). An empty list makes no call and returns "".
        for (std::string step; list >> step;) {
            pause.ChangePauseState(Host::EnumFrom<PauseType>(step.substr(1)).value(), step[0] == '+');
        }
        return fmt::format("{}", fmt::join(changes, " "));
    }

    const TestContent content;
    TestWorld world{{.application = {.contentFolder = content.Folder()}, .types = {RegisterGameTypes}}};
    PauseSystem& pause = *PauseSystem::Instance();
    std::string log;
    // Declared last so that it ends before the log it appends to. It holds this, so a rig must
    // stay where it was built.
    Host::Subscription logging =
        Host::Log::MessagesAsObservable().Subscribe([this](const Host::LogMessage& entry) { log += entry.text; });
};

TEST(PauseSystem, MapsEachReasonToItsCategories) {
    using enum PauseType;
    // The numbers are sums of category bits. TitleMenu is 32784 = 16 + 32768, which the tests
    // below see published as Sound and CharaTimerSequence. Fade and MemoryDiveEffect differ by
    // 63489 - 47105 = 16384, the SystemMenu category. The last row casts a bare number to the
    // enum, and it must pause nothing.
    const std::pair<PauseType, int> cases[] = {
        {None, 0},
        {System, 36895},
        {MainMenu, 32769},
        {InventoryMenu, 32769},
        {SystemMenu, 49128},
        {Fade, 47105},
        {MemoryDiveEffect, 63489},
        {TitleMenu, 32784},
        {MemoryRoomEffect, 14337},
        {ThemeSong, 14337},
        {PauseType(3), 0},
    };
    for (const auto& [reason, categories] : cases) {
        EXPECT_EQ(std::to_underlying(PauseSystem::TypeToCategory(reason)), categories) << Host::EnumText(reason);
    }
}

TEST(PauseSystem, PublishesTheCategoriesThatChange) {
    struct Case {
        std::string before, steps, published;
    };
    // A category is published when the first reason for it comes or the last one goes. In the
    // second row MemoryDiveEffect adds just SystemMenu to what Fade holds, and clearing Fade then
    // changes nothing, because MemoryDiveEffect covers its categories. In the fourth, both reasons
    // stand for the same 14337. The last row shows that reasons are not counted: one clear undoes
    // two sets.
    const Case cases[] = {
        {"", "+SystemMenu",
         "+Video +SoundExceptSystemSE +Animator +Rigidbody +NavMesh +Tween +Stealth +XRTKInteraction "
         "+VelinGrabInteraction +Locomotion +CharaTimerSequence"},
        {"+Fade", "+MemoryDiveEffect -Fade", "+SystemMenu"},
        {"+MemoryDiveEffect", "-MemoryDiveEffect",
         "-Interaction -XRTKInteraction -VelinGrabInteraction -Locomotion -SystemMenu -CharaTimerSequence"},
        {"+MemoryRoomEffect +ThemeSong", "-ThemeSong", ""},
        {"+TitleMenu", "+TitleMenu +None -Fade", ""},
        {"+TitleMenu +TitleMenu", "-TitleMenu", "-Sound -CharaTimerSequence"},
    };
    for (const auto& [before, steps, published] : cases) {
        PauseRig rig;
        rig.Change(before);
        EXPECT_EQ(rig.Change(steps), published) << before << ", then " << steps;
        EXPECT_EQ(rig.log, "");
    }
}

TEST(PauseSystem, LogsASubscribersFailureAndGoesOn) {
    PauseRig rig;
    // Sound is the first of TitleMenu's two categories. The throw must neither keep Sound from the
    // listener in Change() nor stop CharaTimerSequence from being published after it.
    const auto failing = rig.pause.Subscribe([](const PauseData& change) {
        if (change.category == PauseCategory::Sound) {
            throw Host::Exception("Deaf");
        }
    });
    EXPECT_EQ(rig.Change("+TitleMenu"), "+Sound +CharaTimerSequence");
    EXPECT_TRUE(rig.log.contains("Deaf"));
}

TEST(PauseSystem, EndsUnpausedWhenASubscriberClearsTheReason) {
    PauseRig rig;
    // Clears the reason in the middle of its own publication. System has seven categories. The
    // five after TimeScale must then not be published at all, and the two already announced are
    // taken back, so the clock ends at 1 again.
    const auto clearing = rig.pause.Subscribe([&](const PauseData& change) {
        if (change.category == PauseCategory::TimeScale && change.isPaused) {
            rig.pause.DisablePause({}, PauseType::System);
        }
    });
    EXPECT_EQ(rig.Change("+System"), "+Interaction +TimeScale -Interaction -TimeScale");
    EXPECT_EQ(Host::Clock::TimeScale(), 1);
    EXPECT_FALSE(rig.pause.ValidatePauseCategoryEnabled(PauseCategory::Interaction));
}

TEST(FocusPause, LastsUntilBothTheFocusAndTheSystemAreBack) {
    const PauseRig rig;
    Host::Application::SetHasFocus(false);
    EXPECT_EQ(Host::Clock::TimeScale(), 0);
    // This overlaps the lost focus, so when the focus returns one cause is still left. Both causes
    // share the single reason System, which must stay until the second is gone too.
    Host::Application::SetIsPaused(true);
    Host::Application::SetHasFocus(true);
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::System);
    Host::Application::SetIsPaused(false);
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::None);
    EXPECT_EQ(Host::Clock::TimeScale(), 1);
}

using Proxy::AutoDisposablePauseReservationProxy;

TEST(PauseProxy, ClearsOnlyWhatItHasSetAndEndsWithItsObject) {
    // Menu is the first root and the proxy sits on the second, so Menu can be destroyed below
    // while the proxy can still be called.
    PauseRig rig(R"({"$name": "Menu", "$id": "menu", "$active": false},
        {"$components": [{"$type": "AutoDisposablePauseReservationProxy", "m_pauseCommitObject": "#menu",
                          "m_pauseType": "MainMenu"}]})");
    const auto proxy = Host::SceneObject::FindFirst<AutoDisposablePauseReservationProxy>();
    // The reason is set past the proxy here, so DisposePause() has no reservation of its own to
    // end and must leave it alone.
    rig.Change("+MainMenu");
    proxy->DisposePause();
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::MainMenu);
    rig.Change("-MainMenu");

    proxy->ReservePause();
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::MainMenu);
    // No frame runs between this and the check, so the reason has to go together with the object.
    Host::DestroyNow(Host::Scenes::Find("Room").Roots().front());
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::None);
    proxy->ReservePause();
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::None);
}

TEST(PauseProxy, DoesNothingWithoutItsObject) {
    // The reason is given and only the object is left out, so that alone must account for
    // ReservePause() doing nothing. The complaint comes while the scene loads, before the first
    // call to the proxy.
    const PauseRig rig(R"({"$components": [{"$type": "AutoDisposablePauseReservationProxy", "m_pauseType": "Fade"}]})");
    EXPECT_TRUE(rig.log.contains("\"m_pauseCommitObject\"が指定されていません")) << rig.log;
    Host::SceneObject::FindFirst<AutoDisposablePauseReservationProxy>()->ReservePause();
    EXPECT_EQ(rig.pause.CurrentPauseType(), PauseType::None);
}

}  // namespace
}  // namespace Fennic::Solvane::Pause
