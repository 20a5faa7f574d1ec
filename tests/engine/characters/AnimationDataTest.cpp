/*
 * Checks how animation clips are found, preloaded and released, and with them the small types that
 * name, cache and number motions. The fixture owns a CharacterRig whose content decides the
 * expected results. A request goes through RequestAsync, has to be finished by stepping the rig,
 * and is then judged by Handles, which counts what the asset store still holds, and by the clips
 * that the container answers with.
 */
#include "engine/characters/CharaAnimMotionParamsHolder.h"
#include "engine/characters/CharacterRig.h"
#include "engine/characters/data/AdditionalMotionDataListManager.h"
#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/text/tables/VelinTextController.h"
#include "host/content/AssetStore.h"

namespace Fennic::Velin {
namespace {

std::string NameOf(const Host::Ref<Host::MotionClip>& clip) {
    return clip ? clip->Name() : "none";
}

class AnimationDataTest : public testing::Test {
protected:
    /// Asks for motions of set 1, and for the lips of lines of table 7.
    Host::Task<> RequestAsync(const std::vector<std::string>& motions, const std::vector<int>& lines = {}) {
        const auto set = std::make_shared<PreloadSet>();
        for (const std::string& name : motions) {
            set->AddPreloadAnimationKey({{1, MotionType::Motion, name}});
        }
        for (const int line : lines) {
            set->AddPreloadScenarioTextKey({{7, line}});
        }
        // Table 7 is in each request, even in an empty one, so it stays loaded from one request to
        // the next.
        set->AddPreload(PreloadDefine::IntType::ScenarioText, {7});
        return rig.RequestAsync(set);
    }

    /// The handles that are held on Wave, Nod, the English lips of 71 and 72, and the Japanese ones of 72.
    static std::string Handles() {
        std::string counts;
        // One digit per address in this order: "10100" means one handle each on Wave and on the
        // English lips of 71.
        for (const char* address :
             {"Wave", "Nod", "Velin/LipSync/English/71", "Velin/LipSync/English/72", "Velin/LipSync/Japanese/72"}) {
            counts += std::to_string(Host::AssetStore::Running().Require(address, typeid(Host::MotionClip)).handles);
        }
        return counts;
    }

    CharacterRig rig;
    CharacterAnimationContainer& animations = rig.Animations();
};

TEST_F(AnimationDataTest, AnswersByNameAndByRole) {
    EXPECT_EQ(NameOf(animations.GetAnimationClip(1, MotionType::Motion)), "Stand");
    EXPECT_EQ(NameOf(animations.GetAnimationClip(1, MotionType::Motion, "Wave")), "none");
    EXPECT_EQ(NameOf(animations.GetAnimationClip(1, MotionType::Facial, "Stand")), "none");
    EXPECT_EQ(NameOf(animations.GetCommonAnimationClip(MotionType::Motion)), "none");
    EXPECT_EQ(NameOf(animations.GetRightTurn45MotionClip(2)), "R45");
    EXPECT_EQ(NameOf(animations.GetLeftTurn90MotionClip(2)), "Stand");
    EXPECT_TRUE(animations.ExistTurn45MotionClip(2) && !animations.ExistTurn90MotionClip(2));
    EXPECT_FALSE(animations.ExistTurn45MotionClip(99));
    EXPECT_EQ(AnimationCharaIDConverter::ConvertCharaID(3), 1);  // the first of its two rows
    EXPECT_EQ(AnimationCharaIDConverter::ConvertCharaID(8), 8);
}

TEST_F(AnimationDataTest, PreloadsLoadAndReleaseOnlyTheDifference) {
    rig.Finish(RequestAsync({"Wave", "Stand", "Unknown", "Gone"}, {71, 73}));
    EXPECT_EQ(Handles(), "10100");
    EXPECT_EQ(NameOf(animations.GetAnimationClip(1, MotionType::Motion, "Wave")), "Wave");
    EXPECT_EQ(NameOf(animations.GetLipSyncClip({7, 71})), "71");
    EXPECT_EQ(rig.log, std::vector<std::string>());

    EXPECT_TRUE(RequestAsync({"Wave", "Stand", "Unknown", "Gone"}, {71, 73}).IsDone());  // nothing to load
    rig.Finish(RequestAsync({"Nod"}, {71}));
    EXPECT_EQ(Handles(), "01100");
    EXPECT_EQ(NameOf(animations.GetAnimationClip(1, MotionType::Motion, "Wave")), "none");
    rig.Finish(RequestAsync({}));
    EXPECT_EQ(Handles(), "00000");
}

TEST_F(AnimationDataTest, OverlappingRequestsReleaseEveryHandleOnce) {
    RequestAsync({"Wave", "Nod"}, {71}).Forget();
    rig.Finish(RequestAsync({"Wave"}, {71}));
    EXPECT_EQ(Handles(), "11100");  // what was under way stays until the next request
    rig.Finish(RequestAsync({"Wave"}));
    EXPECT_EQ(Handles(), "10000");

    // The loads are still under way when the container is disposed of; the steps give them time to
    // arrive, and what arrives late must be released too.
    RequestAsync({"Wave", "Nod"}, {71}).Forget();
    animations.Dispose();
    rig.Step(3);
    EXPECT_EQ(Handles(), "00000");
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST_F(AnimationDataTest, AFailedLoadIsNamedAndTheRequestStillWaitsForTheOthers) {
    // Lost has a path without an asset; the log names that path, and Wave arrives all the same.
    rig.Finish(RequestAsync({"Lost", "Wave"}));
    EXPECT_EQ(Handles(), "10000");
    EXPECT_TRUE(rig.HasLogged("Nowhere"));
}

TEST_F(AnimationDataTest, ASpeakersOwnLipLanguageCountsOnceHisTableIsLoaded) {
    rig.Finish(RequestAsync({}, {72}));
    EXPECT_EQ(Handles(), "00010");
    rig.Finish(RequestAsync({}));
    rig.Finish(RequestAsync({}, {71, 72}));
    EXPECT_EQ(Handles(), "00101");
}

Host::Ref<Host::MotionClip> MakeClip(const std::string& name) {
    return Host::Assets::Create<Host::MotionClip>(name);
}

TEST_F(AnimationDataTest, ASetHoldsOnlyTheClipsOfItsRoles) {
    const auto set = Host::Assets::Create<DataCharacterMotions>("Set");
    EXPECT_EQ(NameOf(set->AddAnimationClip(MakeClip("Sit"))->AnimClip), "Sit");  // the first one is the default
    // Hop has no role in the set: it gets an entry without a clip, and adding it again returns
    // that same entry.
    EXPECT_EQ(NameOf(set->AddAnimationClip(MakeClip("Hop"))->AnimClip), "none");
    EXPECT_EQ(set->AddAnimationClip(MakeClip("Hop")), set->GetMotionParameter("Hop"));
    EXPECT_EQ(set->MotionList.size(), 2u);
    EXPECT_EQ(set->GetIdleMotionParameter(), nullptr);
}

TEST_F(AnimationDataTest, AdditionalListsDropWhatAPassHasNotMarked) {
    AdditionalMotionDataListManager cache;
    const auto first = MakeClip("Added");
    for (const auto& clip : {first, MakeClip("Kept"), MakeClip("Dropped")}) {
        cache.AddMotionData(100, MotionType::Facial, clip);
    }
    cache.SetAllUnloadFlags();
    cache.AddMotionData(100, MotionType::Facial, MakeClip("Added"));
    EXPECT_TRUE(cache.SetKeepMorionData(101, MotionType::Motion, "Kept"));  // the same sum is the same list
    EXPECT_FALSE(cache.SetKeepMorionData(200, MotionType::Facial, "Dropped"));
    cache.DisposeMotionDataList();
    // Adding the name a second time has marked the entry as kept, but the clip is still the one
    // that was added first.
    EXPECT_EQ(cache.GetAnimationClip(100, MotionType::Facial, "Added"), first);
    EXPECT_EQ(NameOf(cache.GetAnimationClip(100, MotionType::Facial, "Kept")), "Kept");
    EXPECT_EQ(NameOf(cache.GetAnimationClip(100, MotionType::Facial, "Dropped")), "none");
}

TEST(MotionNames, AreBuiltFromIdsAndTypes) {
    EXPECT_EQ((AnimationTypeKey{100, MotionType::Motion}).ToString(), "{CID: 100, Type: Motion}");
    // The type is compared before the name, so Motion "b" comes before Facial "a".
    EXPECT_LT((AnimationKey{1, MotionType::Motion, "b"}), (AnimationKey{1, MotionType::Facial, "a"}));
    EXPECT_EQ(MotionConst::GetCharaMotionPath(1000, MotionType::FacialMouth, true),
              "Assets/Solvane/Chapter01/Data/Characters/Lily/Animation/Facial/");
    EXPECT_EQ(MotionConst::GetMotionFbxDataPath(7),
              "/Solvane/Chapter01/Data/Characters/NOTSETCHARA/Animation/Motion/MotionFBX");
}

TEST(CharaAnimMotionParamsHolder, CountsUpToItsMaximum) {
    // With a maximum of 2 the counter goes 1, 0, 1, so it starts again before it reaches the
    // maximum. A maximum of 0 sets no limit, and a negative one keeps the id at 0.
    for (const auto& [max, expected] : {std::pair(2, "101"), {0, "123"}, {-1, "000"}}) {
        CharaAnimMotionParamsHolder holder;
        holder.SetMaxState(max);
        std::string ids;
        for (int i = 0; i < 3; ++i) {
            ids += std::to_string(holder.GetNextId());
        }
        EXPECT_EQ(ids, expected);
    }
}

}  // namespace
}  // namespace Fennic::Velin
