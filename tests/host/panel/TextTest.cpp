/*
 * Checks how a TextVisual lays its text out, colours it and draws it. Show puts a text into the
 * fixture's world, and the tests read back its characters with their boxes, colours and places in
 * the string. Sizes and characters can be asked for straight after a setter; notices and new key
 * labels are looked at once the world has run a frame. The pixel test needs a picture in memory
 * and so makes its own world.
 */
#include "TestWorld.h"

#include "host/base/Errors.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/input/InputDevices.h"
#include "host/objects/Destruction.h"
#include "host/panel/TextMarkup.h"
#include "host/panel/TextReveal.h"
#include "host/panel/TextVisual.h"
#include "host/picture/Camera.h"
#include "host/picture/Picture.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

class TextTest : public testing::Test {
protected:
    Ref<TextVisual> Show(const std::string& text, float width = 0) {
        const auto visual = SceneObject::Create("Text")->Add<TextVisual>();
        visual->SetFontSize(0.1f);
        visual->SetWidth(width);
        visual->SetText(text);
        return visual;
    }

    TestWorld m_world;
};

TEST_F(TextTest, TakesAsMuchRoomAsItsCharacters) {
    struct {
        const char* text;
        float width;
        // Width, then height. In the second case 0.05 and 0.1 make 0.15, and the larger character
        // keeps the line at its height. In the last, five characters at two to a line need three
        // lines, 3 * 0.12 = 0.36.
        glm::vec2 size;
    } const cases[] = {
        {"日本", 0, {0.2f, 0.12f}},
        {"<size=50%>日</size>本", 0, {0.15f, 0.12f}},
        {"日本日本", 0.2f, {0.2f, 0.24f}},
        {"日本日本。", 0.2f, {0.2f, 0.36f}},
    };
    for (const auto& [text, width, size] : cases) {
        const auto visual = Show(text, width);
        EXPECT_NEAR(visual->RenderedWidth(), size.x, 1e-4f) << text;
        EXPECT_NEAR(visual->LocalBounds().Size().y, size.y, 1e-4f) << text;
    }
}

TEST_F(TextTest, ListsWhatIsLeftWithoutItsMarks) {
    const auto visual = Show("A<b>B</b> C");
    ASSERT_EQ(visual->Characters().size(), 4u);
    EXPECT_EQ(visual->Characters()[1].character, U'B');
    // The place counts bytes in the marked text: A is at 0, the mark takes 1 to 3, and B follows.
    EXPECT_EQ(visual->Characters()[1].place, 4u);
    EXPECT_TRUE(visual->Characters()[1].isVisible);
    EXPECT_FALSE(visual->Characters()[2].isVisible);

    // An unknown mark, a size that is not a number and a lone bracket stay as text: 8 + 1 + 9 + 1
    // + 1 = 20 characters.
    EXPECT_EQ(Show("<i>a</i> <size=x%> <")->Characters().size(), 20u);
    EXPECT_EQ(Show("\xE6\x97")->Characters()[0].character, MissingCharacter);  // half a character
}

TEST_F(TextTest, NamesWhatThePlayerHasInHisHands) {
    constexpr std::uint16_t W = 26;
    const auto shown = [this](const std::string& text) {
        std::u32string characters;
        for (const TextCharacter& each : Show(text)->Characters()) {
            characters += each.character;
        }
        return characters;
    };
    EXPECT_EQ(shown("<key=w>, <key=leftCtrl>"), U"W, LEFTCTRL");
    const auto sign = Show("<key=w>");
    InputDevices::Running().Receive(KeyLabelEvent{W, "Z"});
    m_world.Run();
    EXPECT_EQ(sign->Characters()[0].character, U'Z');
    EXPECT_EQ(shown("(<key=w>) <key=none>"), U"(Z) <key=none>");
    EXPECT_EQ(shown("Hold <headset>the stick</headset><mouse><key=w></mouse>."), U"Hold Z.");
    EXPECT_EQ(shown("<headset>Unended"), U"");

    SimulatedHeadset headset;
    headset.isRunning = false;  // he has laid it down for a moment
    // Having a headset decides which part is shown, not whether it is running.
    m_world.Run();
    EXPECT_EQ(shown("Hold <headset>the stick</headset><mouse><key=w></mouse>."), U"Hold the stick.");
    EXPECT_TRUE(HasPartForDevice("Hold <headset>the stick</headset>."));
}

TEST_F(TextTest, KnowsNineLanguages) {
    const auto missing = [this](const std::string& text) {
        return std::ranges::count(Show(text)->Characters(), MissingCharacter, &TextCharacter::character);
    };
    for (const auto* text :
         {"記憶の部屋", "Memory’s", "记忆之间", "記憶之間", "기억", "Größe", "cœur ?", "¿Mañana?", "Съешь"}) {
        EXPECT_EQ(missing(text), 0) << text;
    }
    EXPECT_EQ(missing("a\uE000b"), 1);
}

TEST_F(TextTest, BreaksLinesWhereReadersExpectIt) {
    struct {
        const char* text;
        const char* lines;
    } const cases[] = {
        {"two words", "two |words"}, {"unbreakable", "unbre|akabl|e"}, {"ab\n\ncd", "ab\n|\n|cd"},
        {"i mmim", "i |mmi|m"},      {"日本語 !", "日本|語 !"},        {"朝のパン", "朝の|パン"},
        {"魚が帰る", "魚が|帰る"},
    };
    // Three full characters fit into 0.3. Still, 語 goes down with the mark that may not begin a
    // line, and パン and 帰る are kept whole. A word too long for a line of its own is broken where
    // the line is full.
    for (const auto& [text, lines] : cases) {
        const auto visual = Show(text, 0.3f);
        std::string found;
        float top = visual->Characters()[0].box.w;
        for (const TextCharacter& character : visual->Characters()) {
            // A top lower than the one before begins a new line. A newline belongs to the line it
            // ends, so an empty line gets a bar of its own.
            if (std::exchange(top, character.box.w) > character.box.w) {
                found += '|';
            }
            found += std::string_view(text).substr(character.place, character.character < 0x80 ? 1 : 3);
        }
        EXPECT_EQ(found, lines);
    }
}

TEST_F(TextTest, KeepsACharactersColourUntilTheTextGetsAnother) {
    const auto visual = Show("AB");
    const std::uint32_t hidden = ToBytes({1, 1, 1, 0});
    visual->SetCharacterColors(1, {hidden, hidden, hidden, hidden});
    m_world.Run();
    EXPECT_EQ(visual->Characters()[1].colors[2], hidden);
    EXPECT_EQ(visual->Characters()[0].colors[2], 0xFFFFFFFF);

    visual->SetAlpha(1);
    EXPECT_EQ(visual->Characters()[1].colors[2], 0xFFFFFFFF);
    EXPECT_THROW(visual->SetCharacterColors(2, {}), IndexOutOfRangeException);
}

TEST_F(TextTest, TellsOfEachNewLayout) {
    const auto visual = Show("a");
    int count = 0;
    visual->LaidOutAsObservable().Subscribe([&] { ++count; }).AddTo(visual.Get());
    m_world.Run(2);
    // The text was set before anyone subscribed, yet its notice is heard, since the layout waits
    // for the first frame. The second frame has nothing to lay out.
    EXPECT_EQ(count, 1);
    visual->SetFontSize(0.2f);
    EXPECT_GT(visual->RenderedWidth(), 0.1f);
    m_world.Run();
    EXPECT_EQ(count, 2);
}

TEST_F(TextTest, AppearsCharacterByCharacter) {
    const auto text = Show("ABC");
    const auto reveal = text->Self()->Add<TextReveal>();
    reveal->SetCharacterDelay(0.25f);
    reveal->SetDuration(0.5f);
    const auto opacities = [&] {
        std::vector<int> result;
        for (const TextCharacter& character : text->Characters()) {
            result.push_back(static_cast<int>(character.colors[0] >> 24));
        }
        return result;
    };
    reveal->Play(0.25f);
    EXPECT_EQ(opacities(), std::vector({0, 0, 0}));
    m_world.Run(2);
    // Frames of a quarter of a second put this at 0.5 s. A began after the 0.25 s given to Play
    // and is halfway through its fade, which gives 0.75 of 255, cut to 191. B only begins now.
    EXPECT_EQ(opacities(), std::vector({191, 0, 0}));
    m_world.Run(2);
    EXPECT_EQ(opacities(), std::vector({255, 255, 191}));
    EXPECT_TRUE(reveal->IsAnimating());
    m_world.Run();
    EXPECT_FALSE(reveal->IsAnimating());

    reveal->Play();
    reveal->Finish();
    EXPECT_EQ(opacities(), std::vector({255, 255, 255}));
    EXPECT_FALSE(reveal->IsAnimating());
}

TEST_F(TextTest, MayEndWhenItIsLaidOutForACamera) {
    SceneObject::Create("Eye")->Add<Camera>();
    const auto text = Show("first");
    text->SetIsCulled(true);  // its bounds are asked for
    m_world.Run();
    // New text set just before the camera draws makes the request for its bounds lay it out again,
    // and that notice destroys the object in the midst of the picture.
    const auto changing = Picture::BeforeCameraAsObservable().Subscribe([&] { text->SetText("second"); });
    const auto ending = text->LaidOutAsObservable().Subscribe([&] { DestroyNow(text->Self()); });
    m_world.Run();
    EXPECT_FALSE(text);
}

TEST(TextPixelTest, AreLitInsideTheBoxOfTheirCharacterOnly) {
    TestWorld world({.picture = {PictureDevice::Memory, {64, 64}}});
    const auto eye = SceneObject::Create("Eye")->Add<Camera>();
    eye->SetClearColor({0, 0, 0});
    const auto object = SceneObject::Create("Text");
    object->Place()->SetPosition({-0.2f, 0.3f, 1});
    const auto text = object->Add<TextVisual>();
    text->SetFontSize(0.5f);
    text->SetText("日");
    world.Run();

    const glm::vec4 box = text->Characters()[0].box;
    // The box is in the text's own space, with x and y as its low corner. The viewport runs from 0
    // to 1, hence 64 for pixels.
    const glm::vec2 low = eye->ToViewport(object->Place()->PointToWorld({box.x, box.y, 0})) * 64.0f;
    const glm::vec2 high = eye->ToViewport(object->Place()->PointToWorld({box.z, box.w, 0})) * 64.0f;
    const Image image = Picture::Capture();
    int lit = 0;
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 64; ++x) {
            const bool isLit = (image.At(x, y) & 0xFFFFFF) != 0;
            const glm::vec2 centre(x + 0.5f, y + 0.5f);
            const bool isInside = glm::all(glm::greaterThan(centre, low)) && glm::all(glm::lessThan(centre, high));
            EXPECT_TRUE(isInside || !isLit) << x << ", " << y;
            lit += (image.At(x, y) & 0xFF) > 200;
        }
    }
    EXPECT_GT(lit, 50);
}

}  // namespace
}  // namespace Host
