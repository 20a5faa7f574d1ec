/*
 * Tests helper functions around scene objects, pointers, text, sound and sprites, together with
 * enum listing and the shared settings asset. Most cases build a small scene in a TestWorld, call
 * one helper and look at the component it worked on. The last one loads the content that ships
 * with the game instead.
 */
#include "TestWorld.h"
#include "foundation/FoundationTypes.h"
#include "foundation/core/CommonSetting.h"
#include "foundation/data/AudioSourceExtension.h"
#include "foundation/data/EnumHelper.h"
#include "foundation/data/GameObjectExtension.h"
#include "foundation/data/SpriteSwitcher.h"
#include "foundation/data/StringExtension.h"
#include "foundation/data/TextComponentExtensions.h"
#include "game/GameTypes.h"
#include "host/objects/Destruction.h"
#include "host/panel/TextVisual.h"
#include "host/pointer/InterfaceEvents.h"
#include "host/pointer/PointerSource.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(GameObjectExtension, AddsAComponentOnce) {
    TestWorld world;
    const auto object = Host::SceneObject::Create("Lamp");
    EXPECT_FALSE(GameObjectExtension::HasComponent<Host::SpriteVisual>(object));
    const auto visual = GameObjectExtension::GetOrAddComponent<Host::SpriteVisual>(object);
    // A second request returns the component that is already there.
    EXPECT_EQ(GameObjectExtension::GetOrAddComponent<Host::SpriteVisual>(object), visual);
    ComponentExtension::DestroyImmediateSelf(visual);
    EXPECT_FALSE(GameObjectExtension::HasComponent<Host::SpriteVisual>(object));

    // Unlike DestroyImmediateSelf above, this takes effect with the next frame.
    GameObjectExtension::DestroySelf(object);
    world.Run();
    // A reference to a destroyed object is false when tested, yet IsNull denies that it is null:
    // it tells "never set" from "already destroyed".
    EXPECT_FALSE(object || GameObjectExtension::IsNull(object));
    EXPECT_TRUE(GameObjectExtension::IsNull(nullptr));
}

TEST(ComponentExtension, TellsWhatPointersDo) {
    TestWorld world;
    const auto button = Host::SceneObject::Create("Button");
    const auto visual = button->Add<Host::SpriteVisual>();
    int clicks = 0;
    int ends = 0;
    const auto clicking =
        ComponentExtension::OnPointerClickAsObservable(visual).Subscribe([&] { ++clicks; }, [&] { ++ends; });
    const auto exiting = ComponentExtension::OnPointerExitAsObservable(visual).Subscribe([] { FAIL(); });
    // Both observables share one PointerSource on the button, which the helper adds when needed.
    EXPECT_EQ(button->GetAll<Host::PointerSource>().size(), 1u);
    const auto record = std::make_shared<Host::PointerRecord>();
    // Only the click is sent, so the exit handler, which fails the test, must stay silent.
    Host::InterfaceEvents::Send<Host::PointerClickReceiver>(button, *record);
    EXPECT_EQ(clicks, 1);

    Host::DestroyNow(button);
    const auto late = ComponentExtension::OnPointerClickAsObservable(visual).Subscribe([] {}, [&] { ++ends; });
    // The one end belongs to the first subscription, completed by the destruction. Subscribing
    // through a visual that is already destroyed brings neither an error nor an end.
    EXPECT_EQ(ends, 1);
}

TEST(StringExtension, ComparesBothWays) {
    // Only the length of the shorter text is compared, so either argument may be the prefix, and
    // an empty text matches anything. Callers who need a true prefix test must check the lengths
    // themselves.
    EXPECT_TRUE(StringExtension::FastStartsWith("abc", "ab") && StringExtension::FastStartsWith("ab", "abc"));
    EXPECT_TRUE(StringExtension::FastEndsWith("abc", "bc") && StringExtension::FastEndsWith("", "abc"));
    EXPECT_FALSE(StringExtension::FastStartsWith("abc", "abd") || StringExtension::FastEndsWith("abc", "ac"));
}

TEST(AudioSourceExtension, NeedsAClipAndAVolume) {
    TestWorld world;
    const auto source = Host::SceneObject::Create("Radio")->Add<Host::ClipSource>();
    const auto clip = std::make_shared<Host::SoundClip>();
    EXPECT_FALSE(AudioSourceExtension::Play(source, clip, 0));
    EXPECT_FALSE(AudioSourceExtension::Play(source));
    // Neither refused call leaves a trace: the clip offered at volume 0 is not stored in the
    // source.
    EXPECT_FALSE(source->Clip());
    EXPECT_TRUE(AudioSourceExtension::Play(source, clip, 0.5f));
    EXPECT_EQ(source->Clip(), clip.get());
    EXPECT_EQ(source->Volume(), 0.5f);
}

TEST(SpriteSwitcher, ShowsOneOfItsSprites) {
    TestWorld world({.types = {RegisterFoundationTypes}});
    const auto sprite = std::make_shared<Host::Sprite>();
    // Runs the same steps for both switchers. The sprite list gets a sprite at 0 and an empty
    // entry at 1, so index 2 lies beyond its end.
    const auto check = [&]<class Switcher, class TVisual>(const char* expected) {
        const auto object = Host::SceneObject::Create("Icon");
        const auto switcher = object->Add<Switcher>();
        using Sprites = std::vector<Host::Ref<Host::Sprite>>;
        *static_cast<Sprites*>(Host::TypeOf<Switcher>().FindField(switcher.Get(), "_sprites").value) = {sprite, {}};
        switcher->ChangeSprite(0);  // nothing to show it on yet

        const auto visual = object->Add<TVisual>();
        std::string log;
        // Writes one word for each step: whether a sprite is shown, with "(off)" if the visual is
        // disabled.
        const auto note = [&] {
            log += visual->GetSprite() ? "sprite" : "none";
            log += visual->IsEnabled() ? " " : "(off) ";
        };
        for (const int index : {0, 2}) {
            // Index 2 is out of range, and ChangeSprite then keeps the sprite that is shown.
            switcher->ChangeSprite(index);
            note();
        }
        for (const int index : {-1, 0, 1, 2}) {
            // Here an index without a sprite clears the visual, and a valid one enables it again,
            // as the step from -1 to 0 shows for images.
            switcher->ChangeSpriteOrNull(index);
            note();
        }
        EXPECT_EQ(log, expected);
    };
    // The two differ only at -1: the sprite visual stays enabled without a sprite, while the panel
    // image is switched off. An empty entry and an index past the end disable both.
    check.operator()<SpriteSwitcher, Host::SpriteVisual>("sprite sprite none sprite none(off) none(off) ");
    check.operator()<ImageSwitcher, Host::PanelImage>("sprite sprite none(off) sprite none(off) none(off) ");
}

TEST(TextComponentExtensions, CountsWhatTheFontLacks) {
    using namespace Module::TextRendering::Extension::TextComponentExtensions;
    TestWorld world;
    const auto text = Host::SceneObject::Create("Text")->Add<Host::TextVisual>();
    // The sequences beginning with \xEE are the ones the font lacks. The tags, the line break and
    // the character beginning with \xE6 are not counted.
    text->SetText("A \xEE\x80\x80<b>\xEE\x80\x81</b>\n\xE6\x97\xA5\xEE\x80\x80");
    std::string missing;
    EXPECT_EQ(GetMissingCharacterCount(text, missing), 3);
    // Missing characters are collected in reading order, and a repeated one is counted again.
    EXPECT_EQ(missing, "\xEE\x80\x80\xEE\x80\x81\xEE\x80\x80");
    text->SetText("A");
    EXPECT_EQ(GetMissingCharacterCount(text, missing), 0);
    // The output text is reset by each call, so nothing of the earlier result is left.
    EXPECT_EQ(missing, "");
}

// One follows Stay and so has the value 1. The members are deliberately out of order.
HOST_ENUM(Step, Back = -1, Two = 2, Stay = 0, One)

TEST(EnumHelper, ListsMembersByValue) {
    // Sorted by value with the negative one last, as if the values were unsigned: 0, 1, 2, then
    // -1.
    EXPECT_EQ(EnumHelper<Step>::Names(), (std::vector<std::string>{"Stay", "One", "Two", "Back"}));
    EXPECT_EQ(EnumHelper<Step>::Values().back(), Step::Back);
}

TEST(CommonSetting, NamesThePermanentScene) {
    TestWorld world(
        {.application = {.contentFolder = ShippedContent()}, .types = {Fennic::Solvane::RegisterGameTypes}});
    // The asset is requested by its interface; its value is read only after a frame has let the
    // loading finish.
    const auto handle = Host::Assets::LoadAsync<ICommonSetting>(std::string(CommonSetting::AssetName));
    world.Run();
    const IPermanentSetting& permanent = handle.Value()->Permanent();
    EXPECT_EQ(permanent.PermanentScene().Name(), "Permanent");
    EXPECT_EQ(permanent.IgnorePermanentScenePath(), std::vector<std::string>{"Prototype"});
}

}  // namespace
}  // namespace Fennic
