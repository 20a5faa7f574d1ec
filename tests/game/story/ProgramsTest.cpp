// What the story shows, against the list of the shader programs that are compiled before the story begins.
#include "effects/shading/MonochromeController.h"
#include "game/menus/MenuStopper.h"
#include "game/story/StoryRig.h"
#include "host/picture/Picture.h"

namespace Fennic::Solvane {
namespace {

/// The program with a small picture that is drawn only twice a second, since the processor has to draw it. Wherever the
/// system menu could open, the next picture is tinted like the world behind that menu.
class SeenNowAndThen : public OwnSaves, public Program {
public:
    SeenNowAndThen()
        : Program({.application = {.userFolder = saves, .contentFolder = ShippedContent()},
                   .device = Host::PictureDevice::Memory,
                   .pictureSize = {128, 72},
                   .keepsAchievements = true,
                   .isExact = true}) {}

    void RunFrame() override {
        const int frame = ++m_frame % 30;
        const auto tint = frame == 1 && CanOpenSystemMenu() ? Tint() : nullptr;
        Host::Picture::SetDrawing(frame == 0 || tint);
        Program::RunFrame();
        if (tint) {
            tint->Dispose();
        }
    }

private:
    static bool CanOpenSystemMenu() {
        const auto stopper = Host::SceneObject::FindFirst<MenuStopper>();
        return stopper && !stopper->CheckIsSystemMenuNotAvailable();
    }

    static std::shared_ptr<MonochromeController::Handle> Tint() {
        return MonochromeController::Instance()->CreateHandle(MonochromeMode::SystemMenu, {1, 1, 1}, 1);
    }

    int m_frame = 0;
};

/// Scripts that show all that the story draws.
std::vector<std::string> Scripts() {
    std::vector<std::string> scripts{"memory_room/by_the_watch"};
    for (const Chapter& chapter : Chapters) {
        scripts.push_back(fmt::format("chapters/{}/playthrough", chapter.name));
    }
    return scripts;
}

class Programs : public testing::TestWithParam<std::string> {};

TEST_P(Programs, AreListedBeforeAPlayerNeedsThem) {
    SeenNowAndThen game;
    Playthrough(game).Play(TestGame::Shipped(GetParam() + ".txt"));
    const std::string compiledLate = game.saves + "/programs.list";
    EXPECT_FALSE(std::filesystem::exists(compiledLate)) << "Add these lines to content/programs.list:\n"
                                                        << Host::ReadText(compiledLate);
}

INSTANTIATE_TEST_SUITE_P(Story, Programs, testing::ValuesIn(Scripts()), [](const auto& script) {
    std::string name = script.param;
    std::ranges::replace(name, '/', '_');
    return name;
});

}  // namespace
}  // namespace Fennic::Solvane
