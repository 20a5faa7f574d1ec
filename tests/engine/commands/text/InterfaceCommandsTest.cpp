/*
 * Plays commands that change how text looks and where it hangs, then reads the result from the
 * bodies that are drawn and from angles around the player. Such a command affects the line that
 * comes after it, so its place in the list matters, and its effect lasts until a new game starts.
 * The last test covers window commands, which are refused when they are loaded or when they are
 * played.
 */
#include "engine/commands/text/InterfaceCommands.h"

#include "engine/commands/text/WindowCommands.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/state/StorylineController.h"
#include "engine/text/TextRig.h"
#include "host/content/Scenes.h"

namespace Fennic::Velin {
namespace {

/// The bodies and waves that are drawn, and where the lines hang for a player who looks 60 degrees to the right.
std::string Look() {
    std::string look;
    for (const char* name : {"Plain", "Lively", "Wave"}) {
        look += TextRig::Drawn().contains(name) ? std::string(name) + " " : "";
    }
    // The difference to 0 is signed, so an angle of 340 degrees counts as -20.
    const float yaw = Host::AngleDifference(0, TextRig::Interface().TransformRotator()->EulerAngles().y);
    // With the head at 60 degrees, more than 40 means that the text has come along; "fixed" is
    // within one degree of -20.
    return look + (std::abs(yaw + 20) < 1 ? "fixed" : yaw > 40 ? "following" : "elsewhere");
}

TEST(InterfaceCommands, ChangeTheNextLineButNoLineOfTheNextGame) {
    Platform::RigOptions story;
    // An empty sequence is enough to give the new game something to load.
    story.catalogue = R"(, {"address": "Velin/Sequences/100", "file": "100.json", "type": "DataSequence"})";
    story.files.emplace_back("100.json", "{}");
    TextRig rig({.rig = story});
    rig.headset->head.rotation = Host::AxisRotation(60, Host::Axis::Up);
    const auto skin = std::make_shared<CommandInterfaceText>();
    skin->TargetSkinIndex = 1;
    const auto tracking = std::make_shared<CommandInterfaceTracking>();
    tracking->IsYawAngleFixed = true;
    tracking->YawAngleOnFix = -20;
    const auto lookAfter = [&](ListOfCommands commands) {
        rig.Finish(rig.Play(std::move(commands)));
        // Gives the text time to turn to where it will stay before it is measured.
        rig.Wait(5);
        return Look();
    };

    // The skin and the wave come after the line, so it still has its old look.
    EXPECT_EQ(lookAfter({Line(1, true), skin, std::make_shared<CommandInterfaceTextWaveEnable>()}),
              "Plain Wave following");
    // The player looks straight ahead now, so text that followed him would not be found at -20.
    rig.headset->head.rotation = Host::NoRotation;
    EXPECT_EQ(lookAfter({tracking, Line(1, true)}), "Lively fixed");

    VelinManager::Instance()->StartVelinGame({ParamStartGame::GameLoadType::LoadSequence, 100});
    // The new game has to get as far as the title scene before a line is played in it.
    EXPECT_TRUE(rig.WaitFor([] { return Host::Scenes::Active().Name() == "Title"; }));
    rig.headset->head.rotation = Host::AxisRotation(60, Host::Axis::Up);
    EXPECT_EQ(lookAfter({Line(1, true)}), "Plain Wave following");
}

TEST(InterfaceCommands, KeepATextClearOfAHeadThatIsLowerThanTheEyes) {
    TextRig rig;
    const auto head = Host::SceneObject::Create("Head")->Place();
    const auto tracking = std::make_shared<CommandInterfaceTracking>();
    tracking->IsPitchAngleFixed = true;
    tracking->HeadOnFix = {EntityTargetType::Direct, 0, -1, head};
    // Degrees below the horizon of the eyes: a point straight ahead is 90 from the upward axis and
    // gives 0, a lower one gives more.
    const auto degreesDown = [&](const glm::vec3& point) {
        return Host::Angle(Host::Axis::Up, point - rig.Eye()) - 90;
    };
    for (const auto& [what, toHead, isBelow] : {
             std::tuple{"a child at arm's length", glm::vec3(0, -0.55f, 0.7f), true},
             std::tuple{"a cat at his feet", glm::vec3(0, -1.25f, 0.8f), false},
         }) {
        SCOPED_TRACE(what);
        head->SetPosition(rig.Eye() + toHead);
        rig.Finish(rig.Play({tracking}));
        rig.Frames(2);
        const float clearance = degreesDown(TextRig::Windows().Place()->Position()) - degreesDown(head->Position());
        // The child's head is 38.2 degrees down, so the text hangs below it at about 49.5. The cat
        // is 57.4 degrees down, and the text stays above it at about 46.1.
        EXPECT_NEAR(clearance, isBelow ? 11.3f : -11.3f, 0.5f);  // as below a face at eye level
    }
}

TEST(WindowCommands, AreReadButFailWhenPlayedOrCopied) {
    SequenceRig rig({{1, R"("m_commandList": [{"$type": "CommandWindowTransform"},
        {"$type": "CommandWindowTexture", "TextureName": "Map"}, {"$type": "CommandWindowTransformSpawn"},
        {"$type": "CommandWindowTextSet", "WindowTextIndex": 3}])"}});
    rig.Finish(VelinManager::Sequence()->LoadPrimarySequenceAsync(1));
    // Only the first of the four commands is dropped on loading. The other three are read and fail
    // later.
    EXPECT_EQ(std::ranges::count_if(rig.log, [](const std::string& line) { return line.contains("is left out"); }), 1);
    EXPECT_TRUE(rig.log.at(0).contains("[CommandWindowTransform] is not implemented."));

    for (const auto& command :
         ListOfCommands{std::make_shared<CommandWindowTexture>(), std::make_shared<CommandWindowTransformSpawn>(),
                        std::make_shared<CommandWindowTextSet>()}) {
        // A script for each command, so that the exception of one cannot hide the next.
        Script script("");
        script.list = {command};
        EXPECT_THROW(rig.Finish(VelinManager::Sequence()->PlaySequenceAsync(script.Load(rig), {})),
                     Host::NotImplementedException);
    }
}

}  // namespace
}  // namespace Fennic::Velin
