// What a chapter shows, against the list of the shader programs that are compiled before the story begins.
#include "game/story/StoryRig.h"
#include "host/picture/Picture.h"

namespace Fennic::Solvane {
namespace {

/// The program with a small picture that is drawn twice a second, since the processor has to draw it.
class SeenNowAndThen : public OwnSaves, public Program {
public:
    SeenNowAndThen()
        : Program({.application = {.userFolder = saves, .contentFolder = ShippedContent()},
                   .device = Host::PictureDevice::Memory,
                   .pictureSize = {128, 72},
                   .keepsAchievements = true,
                   .isExact = true}) {}

    void RunFrame() override {
        Host::Picture::SetDrawing(++m_frame % 30 == 0);
        Program::RunFrame();
    }

private:
    int m_frame = 0;
};

class Programs : public testing::TestWithParam<Chapter> {};

TEST_P(Programs, AreListedBeforeAPlayerNeedsThem) {
    SeenNowAndThen game;
    Playthrough(game).Play(TestGame::Shipped(fmt::format("chapters/{}/playthrough.txt", GetParam().name)));
    const std::string compiledLate = game.saves + "/programs.list";
    EXPECT_FALSE(std::filesystem::exists(compiledLate)) << "Add these lines to content/programs.list:\n"
                                                        << Host::ReadText(compiledLate);
}

INSTANTIATE_TEST_SUITE_P(Story, Programs, testing::ValuesIn(Chapters), testing::PrintToStringParamName());

}  // namespace
}  // namespace Fennic::Solvane
