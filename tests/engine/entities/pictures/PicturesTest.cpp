// Emotion icons, sprite atlases and window images.
#include "engine/entities/LookRig.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/entities/pictures/EmotionContainer.h"
#include "engine/entities/pictures/FocusUpTextureContainer.h"
#include "engine/entities/pictures/SpriteContainer.h"
#include "host/panel/PanelImage.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

// The pictures all have the same content, so the tests tell them apart by reference. The last part
// of the address is the name by which an atlas finds them: "Old/Exit" and "New/Exit" are both
// "Exit".
LookRig::Asset Picture(const std::string& address) {
    return {address, "Sprite", R"({"recipe": "color", "size": 1})"};
}

TEST(Emotions, BounceFadeAndComeOutOfThePoolOpaque) {
    LookRig rig({Picture("Icons/Surprise"),
                 {"Velin/Textures/Emotions", "SpriteAtlas", R"({"m_sprites": ["Icons/Surprise"]})"},
                 {"Emotion", "SceneObject", R"({"$id": "it", "$scale": [2, 2, 2], "$components": [
                      {"$type": "SpriteVisual"}, {"$type": "ObjEmotion", "_renderer": "#it", "_scaleEaseType": "Linear"}]})"}});
    EmotionContainer& emotions = *VelinManager::Objects()->Emotions();
    const auto head = Host::SceneObject::Create("Head")->Place();
    head->SetPosition({0, 2, 0});
    // The icons come in the order of the search, not in that of their emission. The first one
    // emitted is the last in this text.
    const auto icons = [] {  // the height and opacity of each, or "-" for one in the pool
        std::string text;
        for (const auto& icon : Host::SceneObject::FindAll<Host::SpriteVisual>()) {
            text += icon->IsEnabled() ? fmt::format("{}/{} ", icon->Place()->LocalScale().y, icon->GetColor().a) : "- ";
        }
        return text;
    };
    EXPECT_EQ(icons(), "- - ");

    emotions.Emit("Surprise", head, {0, 1, 0});
    const auto first = Host::SceneObject::FindAll<Host::SpriteVisual>().back();
    EXPECT_EQ(first->GetSprite(), rig.Get<Host::Sprite>("Icons/Surprise"));
    EXPECT_EQ(first->Place()->Position(), glm::vec3(0, 3, 0));
    // An icon grows by 0.25 in each frame up to its own scale of 2, so it is full after 8 frames.
    // After 12 it has faded to 0.25, and by 16 it is back in the pool. The unknown emotion starts
    // 8 frames later and runs through the same show, at height 1 after its first 4 frames.
    rig.Run(8);
    emotions.Emit("Unknown", head, {0, 0, 0});
    rig.Run(4);
    EXPECT_EQ(icons(), "1/1 2/0.25 ");
    rig.Run(4);
    EXPECT_EQ(icons(), "2/1 - ");

    rig.Run(4);
    // The second icon is at its twelfth frame here, partly faded. It must come out of the pool
    // opaque again, and the show that was cleared must not touch it any more.
    emotions.ClearAll();
    EXPECT_EQ(icons(), "- - ");
    // The pool began with two icons, so the third request has to make another. Six frames of
    // growth bring each of them to 1.5.
    for (int i = 0; i < 3; ++i) {
        emotions.Emit("Surprise", head, {0, 0, 0});
    }
    rig.Run(6);  // past the end of the show that was cleared
    EXPECT_EQ(icons(), "1.5/1 1.5/1 1.5/1 ");

    // The icons go with the manager, and the atlas is released. The frames after it give the
    // interrupted shows time to end, which must not log an error.
    Host::DestroyNow(VelinManager::Instance());
    rig.Run(20);
    EXPECT_EQ(icons(), "");
    EXPECT_EQ(rig.HandlesOf<Host::SpriteAtlas>("Velin/Textures/Emotions"), 0);
    EXPECT_TRUE(rig.log.empty());
}

// ---- Atlases ----

struct Atlases : LookRig {
    // "Torn" holds broken JSON, so its load fails with an exception, unlike that of an address
    // that does not exist. On the board, the first image is inactive, the second has a name that
    // "Signs" lacks, and the third is not a panel image.
    Atlases()
        : LookRig({Picture("Old/Exit"),
                   Picture("Old/Stairs"),
                   Picture("New/Exit"),
                   {"Velin/Textures/Signs", "SpriteAtlas", R"({"m_sprites": ["New/Exit"]})"},
                   {"Velin/Textures/Torn", "SpriteAtlas", "{"},
                   {"Board", "SceneObject", R"({"$components": [{"$type": "SpriteReplacer"}], "$children": [
                        {"$active": false, "$components": [{"$type": "PanelImage", "m_sprite": "Old/Exit"}]},
                        {"$components": [{"$type": "PanelImage", "m_sprite": "Old/Stairs"}]},
                        {"$components": [{"$type": "SpriteVisual", "m_sprite": "Old/Exit"}]}]})"}}) {}

    static int Handles() { return HandlesOf<Host::SpriteAtlas>("Velin/Textures/Signs"); }

    // The base class is built first, so the manager already exists when this reference is taken.
    SpriteContainer& sprites = *VelinManager::Objects()->Sprites();
};

TEST(SpriteAtlases, AreLoadedOnceForEachIdAndReleasedOnce) {
    Atlases rig;
    const auto unknown = rig.sprites.LoadAtlasAsync("Unknown", 1);
    const auto first = rig.sprites.LoadAtlasAsync("Signs", 10);
    // Id 10 is already being loaded, so this call waits for that load and its own name is not
    // used. Until the load is done the id cannot be unloaded either.
    const auto second = rig.sprites.LoadAtlasAsync("Other", 10);
    EXPECT_TRUE(rig.sprites.IsLoading());
    EXPECT_FALSE(second.IsDone() || rig.sprites.UnloadAtlas(10));
    rig.Finish(Host::WhenAll(unknown, first, second));
    EXPECT_FALSE(rig.sprites.IsLoading());
    EXPECT_EQ(rig.Handles(), 1);
    EXPECT_TRUE(rig.sprites.GetSprite(10, "Exit"));
    EXPECT_THROW(rig.sprites.GetAtlas(1), Host::MissingKeyException);

    EXPECT_ANY_THROW(rig.Finish(rig.sprites.LoadAtlasAsync("Torn", 1)));
    // The same atlas may stand under two ids, each with a handle of its own. Unloading id 1
    // therefore leaves the one handle of id 10.
    rig.Finish(rig.sprites.LoadAtlasAsync("Signs", 1));  // failures have left the id free
    EXPECT_TRUE(rig.sprites.UnloadAtlas(1));
    EXPECT_EQ(rig.Handles(), 1);

    rig.sprites.Clear();
    Host::Assets::CleanUp();
    const auto cleared = rig.sprites.LoadAtlasAsync("Signs", 10);
    // The clear falls between two loads of the same id. The first has to give back what it still
    // receives, and the second has to keep the id, so one handle remains.
    rig.sprites.Clear();
    const auto anew = rig.sprites.LoadAtlasAsync("Signs", 10);
    rig.Finish(Host::WhenAll(cleared, anew));
    EXPECT_TRUE(rig.sprites.GetSprite(10, "Exit"));
    EXPECT_EQ(rig.Handles(), 1);
}

TEST(SpriteAtlases, ReplaceTheSpritesOfImagesByName) {
    Atlases rig;
    // The replacer looks for its atlas under id 10 when the board is made. Nothing is loaded there
    // yet, which is logged and not thrown.
    rig.Make<Host::Transform>("Board");
    EXPECT_EQ(rig.log, std::vector<std::string>{"MissingKeyException: No sprite atlas is loaded under the id 10."});

    rig.Finish(rig.sprites.LoadAtlasAsync("Signs", 10));
    const auto board = Host::Clone(rig.Get<Host::SceneObject>("Board"));
    // The inactive image has to be included in the search, since it must have been replaced too.
    // The image without a counterpart in the atlas loses its sprite, and the sprite visual keeps
    // its old one.
    const auto images = board->GetAllBelow<Host::PanelImage>(Host::Inactive::Include);
    EXPECT_EQ(images[0]->GetSprite(), rig.Get<Host::Sprite>("New/Exit"));
    EXPECT_FALSE(images[1]->GetSprite());
    EXPECT_EQ(board->GetBelow<Host::SpriteVisual>()->GetSprite(), rig.Get<Host::Sprite>("Old/Exit"));
}

// ---- Window images ----

struct WindowImages : LookRig {
    WindowImages()
        : LookRig({Picture("Velin/WindowImage/A"), Picture("Velin/WindowImage/B"), Picture("Velin/WindowImage/C")}) {}

    /// The number of handles to A, B and C: "101".
    static std::string Handles() {
        const auto of = [](const std::string& name) { return HandlesOf<Host::Sprite>("Velin/WindowImage/" + name); };
        return fmt::format("{}{}{}", of("A"), of("B"), of("C"));
    }

    FocusUpTextureContainer& images = *VelinManager::Objects()->FocusUpTextures();
};

// Cancelling ends only the wait of the caller who asked for it. The load of A goes on for the
// patient caller, and that of B goes on although nobody waits for it any longer. Two requests for
// A still make one handle.
TEST(WindowImages, ShareALoadThatNoCallerCanCancel) {
    WindowImages rig;
    const Host::CancellationSource impatience;
    const auto cancelled = rig.images.GetSpriteAsync("A", impatience.Token());
    const auto alone = rig.images.GetSpriteAsync("B", impatience.Token());
    const auto patient = rig.images.GetSpriteAsync("A");
    // Asking without waiting gives an empty result while the load is under way.
    EXPECT_FALSE(rig.images.GetSprite("A"));
    impatience.Cancel();
    EXPECT_TRUE(rig.Finish(patient));
    EXPECT_THROW(cancelled.Result(), Host::CancelledException);
    EXPECT_TRUE(rig.WaitFor([&] { return bool(rig.images.GetSprite("B")); }));
    EXPECT_FALSE(rig.Finish(rig.images.GetSpriteAsync("Unknown")));
    EXPECT_EQ(rig.Handles(), "110");
}

TEST(WindowImages, AreExactlyThoseOfTheLastPreload) {
    WindowImages rig;
    const auto kept = rig.Finish(rig.images.GetSpriteAsync("A"));
    // This load is still running when the preload begins. C is not in the new set, so its caller
    // gets nothing and its handle is given back, while A stays the same sprite without a second
    // handle.
    const auto dropped = rig.images.GetSpriteAsync("C");

    const auto set = std::make_shared<PreloadSet>();
    // The unknown name must not keep the rest of the set from loading.
    for (const std::string name : {"A", "B", "Unknown"}) {
        set->AddPreload(PreloadDefine::StringType::Sprite, {name, ReferenceFlag::LoadRequested});
    }
    VelinManager::Preloads()->RegisterPreload(set, nullptr);
    rig.Finish(VelinManager::Preloads()->RequestPreloadAsync({}));
    EXPECT_FALSE(dropped.Result());
    EXPECT_EQ(rig.images.GetSprite("A"), kept);
    EXPECT_TRUE(rig.images.GetSprite("B"));
    EXPECT_EQ(rig.Handles(), "110");

    Host::Assets::CleanUp();
    const auto late = rig.images.GetSpriteAsync("C");
    Host::DestroyNow(VelinManager::Instance());
    EXPECT_FALSE(rig.Finish(late));
    // The load may still have to end before its handle can be returned, so the count is waited for
    // and not read at once.
    EXPECT_TRUE(rig.WaitFor([&] { return rig.Handles() == "000"; }));
    EXPECT_TRUE(rig.log.empty());
}

}  // namespace
}  // namespace Fennic::Velin
