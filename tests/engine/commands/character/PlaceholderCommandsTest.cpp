/*
 * Runs short scripts with unimplemented commands through a FlowRig and compares each trace: some
 * commands fail when played, so that b is not reached, while others are left out and the script
 * runs on from a to b.
 */
#include "engine/commands/flow/FlowRig.h"

namespace Fennic::Velin {
namespace {

TEST(CharacterPlaceholders, AreLeftOutOfASequenceOrFailWhenPlayed) {
    const struct {
        const char* script;
        const char* trace;
    } cases[] = {{"a, do CharaAttachPlayer, b", "a ![CommandCharaAttachPlayer] is not implemented."},
                 {"a, do CharaEmotion, b", "a ![CommandCharaEmotion] is not implemented."},
                 {"a, do WaitAudio, b", "a ![CommandWaitAudio] is not implemented."},
                 {"a, do AvatarChangeTexture, do CharacterChangeOutline, do CharacterChangeTexture, b", "a b"},
                 {"a, do CharacterSpawn, do CharacterTransform, b", "a b"},
                 {"a, do CharacterTransformAndAnimation, do PlayerTransform, b", "a b"}};
    FlowRig rig(FlowRig::ScriptsOf(cases), {{"do", R"("Command@")"}});
    for (int index = 0; const auto& [script, trace] : cases) {
        EXPECT_EQ(rig.Trace(++index), trace) << script;
    }
    const auto isLeftOut = [](const std::string& line) { return line.contains("is not implemented"); };
    // The last three scripts hold 3, 2 and 2 such commands, and each one leaves its own line in
    // the log.
    EXPECT_GE(std::ranges::count_if(rig.log, isLeftOut), 7);
}

}  // namespace
}  // namespace Fennic::Velin
