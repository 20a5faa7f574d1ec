/*
 * Checks the cipher of wave banks, the refusal of damaged sheets and banks, the streaming of long
 * waves and the reading of keys. SoundStudio writes the files and steps the sound system frame by
 * frame, 20 ms each, while SoundCapture records what the mixer puts out. Failures show up as a
 * null sheet, a player in the error state or an entry in the list of errors; only the key file
 * throws.
 */
#include "SoundStudio.h"

#include "host/base/Errors.h"
#include "host/sound/banks/SoundKeys.h"

#include <gtest/gtest.h>

#include <fstream>

namespace Host {
namespace {

constexpr const char* Tone = R"({ "name": "Tone", "tracks": [ { "wave": "440:300" } ] })";

TEST(WaveBank, CiphersWithAKnownRow) {
    std::array<std::byte, 8> bytes{};
    Cipher({1, 0}, 0, bytes);
    // Fixed numbers pin the output itself. Comparing the cipher only with its own results would
    // not notice if it changed.
    const std::array expected{0xc1, 0x5c, 0x02, 0x89, 0xec, 0x2d, 0x0a, 0x91};
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        EXPECT_EQ(std::to_integer<int>(bytes[i]), expected[i]);
    }
    std::array<std::byte, 20> whole{};
    auto parts = whole;
    // The same 20 bytes are done in one go and as 3 plus 17, the second part starting at position
    // 103. Equal results mean that a piece can be read from the middle of a bank, as long as its
    // position is passed along.
    Cipher({7, 3}, 100, whole);
    Cipher({7, 3}, 100, std::span(parts).first(3));
    Cipher({7, 3}, 103, std::span(parts).subspan(3));
    EXPECT_EQ(whole, parts);
}

TEST(CueSheet, NeedsTheRightKeyForAnEncipheredBank) {
    SoundStudio studio;
    // Uses a new player each time and starts the capture just before the start, so that two
    // recordings can be compared sample by sample.
    const auto hear = [&](const std::shared_ptr<CueSheet>& sheet) {
        SoundPlayer player;
        player.SetCue(sheet, "Tone");
        EXPECT_EQ(player.Status(), PlayerStatus::Stop);
        SoundCapture heard;
        player.Start();
        studio.RunFrames(15);
        return heard.Samples();
    };
    const auto plain = studio.Sheet("plain", {Tone});
    const auto enciphered = studio.Sheet("enciphered", {Tone}, {42, 7});
    SoundPlayer player;
    // A key of 0 and one that is off by one both fail when the cue is set. The start then gives no
    // playback and adds no second error.
    for (const std::uint64_t key : {0, 41}) {
        enciphered->Decipher(key, 7);
        player.SetCue(enciphered, "Tone");
        EXPECT_EQ(player.Status(), PlayerStatus::Error);
        EXPECT_EQ(player.Start().Id(), NoPlayback);
        const auto errors = studio.TakeErrors();
        ASSERT_EQ(errors.size(), 1u);
        EXPECT_NE(errors[0].find("enciphered"), std::string::npos);
        // These 60 frames are 1200 ms. Repeated errors are held back for a second, so this lets
        // the next key's error through.
        studio.RunFrames(60);
    }
    enciphered->Decipher(42, 7);
    // A key given to a plain bank must change nothing.
    plain->Decipher(42, 7);
    EXPECT_EQ(hear(enciphered), hear(plain));
    EXPECT_TRUE(studio.TakeErrors().empty());
}

TEST(CueSheet, RefusesDamagedFiles) {
    SoundStudio studio;
    studio.Sheet("good", {Tone});
    const auto sheet = studio.folder / "good.acb";
    const auto waves = studio.folder / "good.awb";
    const auto size = std::filesystem::file_size(waves);
    const auto bad = studio.folder / "bad";
    const auto write = [&](const std::string& text) { std::ofstream(bad, std::ios::binary) << text; };

    EXPECT_EQ(studio.system.RegisterSheet("a", studio.folder / "none", waves), nullptr);
    for (const char* text : {"", "{", "[]", R"({ "waves": [], "groups": [ { "cues": [ { "tracks": 3 } ] } ] })"}) {
        write(text);
        EXPECT_EQ(studio.system.RegisterSheet("a", bad, waves), nullptr) << text;
    }
    write("FNWB\x01");
    EXPECT_EQ(studio.system.RegisterSheet("a", sheet, bad), nullptr);
    // The length is passed because the text contains zero bytes, at which a plain literal would
    // end.
    write(std::string("FNWB\1\0\0\0\xff\xff\xff\xff", 12));
    EXPECT_EQ(studio.system.RegisterSheet("a", sheet, bad), nullptr);
    // One missing byte at the end is enough for the whole bank to be refused.
    std::filesystem::resize_file(waves, size - 1);
    EXPECT_EQ(studio.system.RegisterSheet("a", sheet, waves), nullptr);
    EXPECT_EQ(studio.system.FindSheet("a"), nullptr);
}

TEST(CueSheet, ReadsLongWavesPieceByPiece) {
    SoundStudio studio;
    const auto sheet =
        studio.Sheet("bgm", {R"({ "name": "Long", "loop": true, "tracks": [ { "wave": "441:7000" } ] })"});
    SoundPlayer player;
    player.SetCue(sheet, "Long");
    // Starts 1000 ms before the end, so the 2000 ms heard run across the loop point. 441 Hz for 7
    // s is 3087 whole periods, so a clean loop leaves the frequency exact, and a gap would shift
    // it.
    player.SetStartTime(6000);
    player.Start();
    SoundCapture heard;
    studio.RunFrames(100);
    EXPECT_NEAR(heard.Rms(0, 10, 2000), 0.25, 0.0025);
    EXPECT_NEAR(heard.Frequency(0, 10, 2000), 441, 0.1) << "the loop has no gap";
}

TEST(SoundKeys, BelongToKindsOfSheets) {
    const SoundStudio studio;
    const auto file = studio.folder / "keys.json";
    // The first key is the largest 64-bit number, which would lose digits if it went through a
    // double. The part of a sheet's name before the underscore picks the key, and 0 stands for
    // none.
    std::ofstream(file) << R"({ "se": 18446744073709551615, "voice": 3 })";
    const SoundKeys keys = SoundKeys::Read(file);
    EXPECT_EQ(keys.For("se_sample"), ~std::uint64_t{0});
    EXPECT_EQ(keys.For("voice_sample"), 3u);
    EXPECT_EQ(keys.For("bgm_sample"), 0u);
    std::ofstream(file) << R"({ "se": "topsecret" })";
    try {
        SoundKeys::Read(file);
        FAIL();
    } catch (const Exception& error) {
        // The message may say that the file is wrong but must not repeat the key.
        EXPECT_FALSE(error.Message().contains("topsecret"));
    }
}

}  // namespace
}  // namespace Host
