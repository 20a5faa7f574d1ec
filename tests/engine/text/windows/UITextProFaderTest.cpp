/*
 * Reveals texts character by character with UITextProFader in a small world and compares which
 * characters are visible after a number of frames. Reveal puts a text and a fader on one object,
 * records the start and end events, and turns the visible state into a string of signs. With
 * frames of 0.03 seconds one character appears per frame once the reveal is running, which makes
 * the expected strings easy to count.
 */
#include "engine/text/windows/UITextProFader.h"

#include "TestWorld.h"
#include "engine/text/TextTypes.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Destruction.h"
#include "host/panel/TextVisual.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

struct Reveal {
    explicit Reveal(const std::string& words) { text->SetText(words); }

    /// One sign for each character: "#" where it is shown, "." where it is not.
    std::string Shown() const {
        std::string signs;
        for (const Host::TextCharacter& character : text->Characters()) {
            // A character that is still half transparent counts as not shown.
            signs += character.colors[0] >> 24 == 255 ? '#' : '.';
        }
        return signs;
    }

    /// Lets frames pass until the reveal has ended, and returns how many.
    int Finish(double frameTime = 0.01) {
        int frames = 0;
        // The limit makes a reveal that does not end fail the test instead of hanging it.
        for (; frames < 1000 && (fader->IsFadePreparing() || fader->IsFading()); ++frames) {
            world.Run(1, frameTime);
        }
        return frames;
    }

    // The order of these members matters: text and fader are created in the world, and the
    // subscriptions use the fader and write to events. Destruction runs the other way, so the
    // subscriptions end first.
    TestWorld world{{.types = {RegisterTextTypes}}};
    Host::Ref<Host::TextVisual> text = Host::SceneObject::Create("Text")->Add<Host::TextVisual>();
    Host::Ref<UITextProFader> fader = text->Self()->Add<UITextProFader>();
    std::string events;
    Host::Subscription starting = fader->OnStartFadeAsObservable().Subscribe([this] { events += "start "; });
    Host::Subscription ending = fader->OnEndFadeAsObservable().Subscribe([this] { events += "end "; });
};

TEST(UITextProFader, TakesEquallyLongAtAnyFrameRateAndInAnyScript) {
    Reveal reveal("");
    for (const char* const twentyCharacters :
         {"Good <b>evening</b>, friend", "こんばんは。ちいさなつきがおちたのです。"}) {
        for (const double frameTime : {1.0 / 20, 1.0 / 72}) {
            reveal.text->SetText(twentyCharacters);
            reveal.fader->StartFade(0.5f, 0, 1);
            EXPECT_EQ(reveal.Shown(), std::string(20, '.'));
            const int frames = reveal.Finish(frameTime) - 2;  // two pass before the delay begins
            // The expected time is 0.5 + 20 * 0.03 = 1.1 seconds, or 22 frames at 20 per second,
            // give or take about one frame.
            EXPECT_NEAR(frames * frameTime, 0.5 + 20 * 0.03, frameTime * 1.01) << twentyCharacters;
            EXPECT_EQ(reveal.Shown(), std::string(20, '#'));
        }
    }
}

TEST(UITextProFader, GoesOnWhenTheTextIsReplaced) {
    Reveal reveal("abcdefgh");
    reveal.fader->StartFade(0, 0, 1);
    reveal.world.Run(5, 0.03);
    EXPECT_EQ(reveal.Shown(), "####....");
    // The four visible characters stay, and the added ones are hidden before any frame is drawn.
    // Six frames later ten are shown.
    reveal.text->SetText("abcdefghijkl");
    EXPECT_EQ(reveal.Shown(), "####........");
    reveal.world.Run(6, 0.03);
    EXPECT_EQ(reveal.Shown(), "##########..");
    // The new text is shorter than what was already revealed, so the reveal has nothing left to do
    // and ends.
    reveal.text->SetText("ab");
    EXPECT_LE(reveal.Finish(0.03), 2);
    EXPECT_EQ(reveal.Shown(), "##");
    EXPECT_EQ(reveal.events, "start end ");
}

TEST(UITextProFader, StandsStillWhileItIsHeld) {
    Reveal reveal("abcdefgh");
    reveal.fader->StartFade(0, 0, 1);
    reveal.world.Run(5, 0.03);
    Host::Subscription hold = Host::HoldPlayTime();
    reveal.world.Run(100, 0.03);
    EXPECT_EQ(reveal.Shown(), "#####...");  // the step that was due
    hold.End();
    reveal.world.Run(2, 0.03);
    EXPECT_EQ(reveal.Shown(), "######..");
}

TEST(UITextProFader, IsReplacedCutShortAndDestroyed) {
    Reveal reveal("abcd");
    reveal.fader->StartFade(0, 0, 1);
    reveal.world.Run(3, 0.03);
    // A new start hides the text again, and it stays hidden because five frames are 0.15 seconds
    // of a one second delay.
    reveal.fader->StartFade(1, 0, 1);
    for (int frame = 0; frame < 5; ++frame) {
        reveal.world.Run(1, 0.03);
        EXPECT_EQ(reveal.Shown(), "....");
    }
    EXPECT_TRUE(reveal.fader->IsFading());

    reveal.fader->ForceEndFade();
    reveal.world.Run(1, 0.03);
    EXPECT_EQ(reveal.Shown(), "####");
    // The first end belongs to the replaced reveal, the second to the forced one. The second
    // reveal has no start, since it was cut short within its delay.
    EXPECT_EQ(reveal.events, "start end end ");

    reveal.fader->StartFade(0, 0, 1);
    reveal.world.Run(2, 0.03);
    // Destroying the fader in the middle of a reveal must leave the whole text visible. From here
    // on the fader may not be used.
    Host::DestroyNow(reveal.fader.Get());
    reveal.world.Run();
    EXPECT_EQ(reveal.Shown(), "####");
}

}  // namespace
}  // namespace Fennic::Velin
