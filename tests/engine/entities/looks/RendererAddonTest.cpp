/*
 * Builds props, characters and windows from small JSON assets, runs frames by hand and checks what
 * their renderers then wear. Each test makes its rig first, because the rig holds the assets and
 * the error log, and then takes looks from it by address. Alpha follows the entity only when a
 * frame runs, so the asserts on it stand after a Run. The fades here move by a quarter in each
 * frame, which is where values such as 0.25 and 0.75 come from.
 */
#include "CountAllocations.h"
#include "engine/characters/CharacterController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/EntityWindow.h"
#include "engine/entities/LookRig.h"
#include "engine/entities/looks/BaseEntityAddonDitherOutlineRenderer.h"
#include "engine/entities/looks/EntityAddonRendererChara.h"
#include "engine/entities/looks/EntityAddonRendererWindow.h"
#include "engine/scenes/ObjBackground.h"
#include "host/frame/Waits.h"
#include "host/physics/Collider.h"
#include "host/picture/Camera.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

using Look = Host::Ref<BaseEntityAddonRenderer>;

/// A prop with two red boxes, the second of which is also blue.
LookRig::Asset Crate(const std::string& fields = "", const std::string& address = "Crate") {
    // The fields are spliced into the JSON as they are, so they must start with a comma. If they
    // bring their own "_targetRederers", the usual list is left out and the key appears once. That
    // usual list has a null between the two boxes, which the addon has to pass over.
    return {address, "SceneObject",
            R"({"$position": [0, 0, 5], "$components": [{"$type": "EntityProp", "m_spawnOnStart": true},
                                {"$type": "EntityAddonRendererGeneral")" +
                (fields.contains("_targetRederers") ? "" : std::string(R"(, "_targetRederers": ["#a", null, "#b"])")) +
                fields + R"(}], "$children": [)" + LookRig::Box("a", R"("Red")") + "," +
                LookRig::Box("b", R"("Blue", "Red")") + "]}"};
}

// Both lookups are dereferenced unchecked, so the name must be a direct child of the look's object
// that carries a visual.
Host::Visual& Part(const Look& look, std::string_view name) {
    return *look->Place()->Child(name)->Self()->Get<Host::Visual>();
}

// Red is worn by both boxes but copied once: copies[0] is the whole of "a" and the second material
// of "b". The copies stand in the order in which the renderers first name their originals, Red
// from "a" and then Blue from "b".
TEST(RendererAddon, GivesEachEntityOneCopyOfEachMaterial) {
    LookRig rig({Crate(R"(, "m_renderQueue": "Chara", "m_additionalMaterials": [{"m_materials": ["Blue", null]}])")});
    const auto one = rig.Make<BaseEntityAddonRenderer>("Crate");
    const auto other = rig.Make<BaseEntityAddonRenderer>("Crate");
    const auto red = rig.Get<Host::Material>("Red");
    ASSERT_EQ(one->OriginalMaterials(), (Materials{red, rig.Get<Host::Material>("Blue")}));
    const Materials copies = one->ManagedMaterials();
    EXPECT_EQ(Part(one, "a").SharedMaterials(), Materials{copies[0]});
    EXPECT_EQ(Part(one, "b").SharedMaterials(), (Materials{copies[1], copies[0]}));
    EXPECT_EQ(copies[1]->Queue(), 2250);

    // The second crate jumps to full alpha in the same frame in which the first takes its first
    // step to 0.25. If the two shared a copy, or wrote to the asset, one of the next values would
    // be wrong. The clean-up comes before the reads, so the copies must also survive it while they
    // are worn.
    other->Entity()->ForceSetVisible(true);
    rig.Run();
    Host::Assets::CleanUp();
    EXPECT_EQ(copies[0]->GetFloat("_Alpha"), 0.25f);
    EXPECT_EQ(Part(other, "a").SharedMaterial()->GetFloat("_Alpha"), 1);
    EXPECT_EQ(red->GetFloat("_Alpha"), 1);
    EXPECT_EQ(red->Queue(), 2000);

    // There is one additional set, so index 1 is past the end and leaves the renderers in their
    // own copies, while a negative index throws. Index 0 puts on the set, with the existing copy
    // of Blue instead of a new one and with its null kept in place.
    EXPECT_THROW(one->ChangeMaterialsToAddtional(-1), Host::ArgumentOutOfRangeException);
    one->ChangeMaterialsToAddtional(1);
    EXPECT_EQ(Part(one, "a").SharedMaterials(), Materials{copies[0]});
    one->ChangeMaterialsToAddtional(0);
    EXPECT_EQ(Part(one, "a").SharedMaterials(), (Materials{copies[1], nullptr}));
}

// Each notification adds one entry: the alpha, "d" while the dither keyword is on, and "off" once
// the renderer is disabled. The keyword goes away only at alpha 1, so the entry at 0 still has its
// "d". A requested hide passes through the quarters, while the forced show goes from 0 to 1 in one
// entry.
TEST(RendererAddon, WritesTheAlphaOnceInEachFrameInWhichItChanges) {
    LookRig rig({Crate()});
    const auto look = rig.Make<BaseEntityAddonRenderer>("Crate");
    std::string written;
    const auto watching = look->ThrottledAlphaAsObservable().Subscribe([&] {
        const auto material = Part(look, "b").SharedMaterial();
        written += fmt::format("{}{}{} ", material->GetFloat("_Alpha"),
                               material->IsKeywordOn("_ENABLE_DITHER_ALPHA") ? "d" : "",
                               Part(look, "b").IsEnabled() ? "" : " off");
    });
    rig.Run(8);  // the first frame has two values: the 0 of creation, and its own
    // The fade took four of the eight frames, so the look is at rest here, and a frame at rest
    // must neither allocate nor write.
    EXPECT_EQ(AllocationsOf([&] { rig.Run(); }), 0);
    look->Entity()->SetIsShowRequested(false);
    rig.Run(6);
    look->Entity()->ForceSetVisible(true);
    rig.Run(2);
    EXPECT_EQ(written, "0.25d 0.5d 0.75d 1 0.75d 0.5d 0.25d 0d off 1 ");
}

// Sequences and loaders do their work after the update hooks of a frame.
TEST(RendererAddon, IsNotDrawnBeforeItsFadeBegins) {
    LookRig rig({Crate()});
    Host::SceneObject::Create("Eye")->Add<Host::Camera>();
    Look look;
    // Waits inside a coroutine for the next frame and does the work there, then returns as soon as
    // that frame has run. The work thus falls behind that frame's update hooks but before the
    // asserts, which is the moment a new look could be drawn too early.
    const auto inTheNextFrame = [&](auto work) {
        const auto task = Host::Start([&]() -> Host::Task<> {
            co_await Host::NextFrame();
            work();
        });
        while (!task.IsDone()) {
            rig.Run();
        }
    };
    inTheNextFrame([&] { look = rig.Make<BaseEntityAddonRenderer>("Crate"); });
    EXPECT_FALSE(Part(look, "a").IsVisible());
    rig.Run(8);
    EXPECT_TRUE(Part(look, "a").IsVisible());

    // Hiding, moving and asking to be shown all happen in one late step. The move leads to the
    // crate's own place, so only the visibility is at stake: the box must stay unseen until the
    // next frame starts the fade at 0.25.
    inTheNextFrame([&] {
        look->Entity()->ForceSetVisible(false);
        look->Entity()->MoveToAsync({EntityTargetType::World}, ParamCoodinate(*look->Place(), false)).Forget();
        look->Entity()->SetIsShowRequested(true);
    });
    EXPECT_FALSE(Part(look, "a").IsVisible());
    rig.Run();
    EXPECT_EQ(Part(look, "a").SharedMaterial()->GetFloat("_Alpha"), 0.25f);
}

TEST(RendererAddon, WritesTheAlphaAsItsModeSays) {
    struct Case {
        std::string data;
        std::string property;
        float value;
    };
    // After one frame the look is a quarter shown. With an invisible value of 1 the property runs
    // downwards, so it has gone from 1 to 0.75. A property name that is not known falls back to
    // "_DitherAlpha", which rises from 0 to 0.25.
    const Case cases[] = {
        {R"({"m_propertyAlpha": "_DisolveParam", "m_alphaInvisibleValue": 1})", "_DisolveParam", 0.75f},
        {R"({"m_propertyAlpha": "_Unknown"})", "_DitherAlpha", 0.25f}};
    for (const auto& [data, property, value] : cases) {
        LookRig rig(
            {{"Data", "DataMaterialRenderer", data}, Crate(R"(, "m_addtionalComponents": [{"Data": "Data"}])")});
        const auto material = rig.Make<BaseEntityAddonRenderer>("Crate")->ManagedMaterials().at(0);
        rig.Run();
        EXPECT_EQ(material->GetFloat(property), value) << data;
        // The mode writes its own property in place of "_Alpha", not beside it, so this one keeps
        // its full value.
        EXPECT_EQ(material->GetFloat("_Alpha"), 1) << data;
    }
}

TEST(RendererAddon, ShowsInEachModeWhatWasHiddenInAnother) {
    LookRig rig({{"Ghost", "Material", R"({"m_look": "Dissolve", "m_floats": {"_Alpha": 0}})"},  // written over
                 {"Data", "DataMaterialRendererMonochromeHolo",
                  R"({"Materials": ["Ghost"], "m_propertyAlpha": "_DissolveAlpha"})"},
                 Crate(R"(, "m_addtionalComponents": [{"ComponentType": "Dither"},
                                                      {"ComponentType": "MonochromeHolo", "Data": "Data"}])")});
    const auto look = rig.Make<BaseEntityAddonRenderer>("Crate");
    // The look is hidden in one mode and shown in the next, first on the way to MonochromeHolo and
    // then on the way back to Dither. Hiding can leave a 0 in the material that is taken off, so
    // the mode being entered has to write its alpha anew.
    for (const auto mode : {ObjectRenderMode::MonochromeHolo, ObjectRenderMode::Dither}) {
        look->Entity()->ForceSetVisible(false);
        rig.Run();
        look->ChangeComponent(mode);
        look->Entity()->ForceSetVisible(true);
        rig.Run();
        const auto worn = Part(look, "a").SharedMaterial();
        // The modes wear different materials with different properties, so only those that the
        // worn material has are compared. A leftover 0 in one of them would keep the box
        // invisible.
        for (const char* const property : {"_Alpha", "_DitherAlpha", "_DissolveAlpha"}) {
            EXPECT_TRUE(!worn->Has(property) || worn->GetFloat(property) == 1) << worn->ObjectName() << property;
        }
    }
}

// Without copies the boxes wear the asset itself, and an alpha written there would show on
// everything else that uses Red. The look therefore leaves the material alone, refuses to register
// one, and hides by disabling the renderer.
TEST(RendererAddon, OnlySwitchesItsRenderersWithoutCopies) {
    LookRig rig({Crate(R"(, "_isCloneMaterials": false)")});
    const auto look = rig.Make<BaseEntityAddonRenderer>("Crate");
    const auto red = rig.Get<Host::Material>("Red");
    rig.Run();
    EXPECT_EQ(Part(look, "a").SharedMaterial(), red);
    EXPECT_EQ(red->GetFloat("_Alpha"), 1);
    EXPECT_THROW(look->RegisterMaterial(red), Host::InvalidOperationException);
    look->Entity()->ForceSetVisible(false);
    rig.Run();
    EXPECT_FALSE(Part(look, "a").IsEnabled());
}

TEST(RendererAddon, TellsWhenItsFirstRendererIsSeenAndItsLastIsNot) {
    LookRig rig({Crate()});
    Host::SceneObject::Create("Eye")->Add<Host::Camera>();
    const auto look = rig.Make<BaseEntityAddonRenderer>("Crate");
    std::string news;
    look->OnBecameAnyVisibleAsObservable().Subscribe([&] { news += "seen "; }).AddTo(look.Get());
    look->OnBecameAllInvisibleAsObservable().Subscribe([&] { news += "unseen "; }).AddTo(look.Get());
    rig.Run(2);
    // Only "a" goes behind the camera here. "b" is still seen, so there must be no news until it
    // follows.
    Part(look, "a").Place()->SetPosition({0, 0, -9});
    rig.Run(2);
    EXPECT_EQ(news, "seen ");
    // The boxes are one unit wide and stand at z = -9 and z = 5, so the bounds reach from -9.5 to
    // 5.5, which is 15.
    EXPECT_EQ(look->GetCombinedBounds().Size(), glm::vec3(1, 1, 15));
    Part(look, "b").Place()->SetPosition({0, 0, -9});
    rig.Run(2);
    EXPECT_EQ(news, "seen unseen ");
    // The subscriptions write into the local string, which is gone before the rig is. Destroying
    // the crate they are tied to ends them while the string still exists.
    Host::DestroyNow(look->Self());
}

TEST(RendererAddon, ReportsBadContentAndStaysHarmless) {
    struct Case {
        std::string fields;
        std::string error;
        bool hasMode;
    };
    // A renderer or mode listed twice ends the set-up, and the look has no current mode. An
    // unknown mode number is only reported and passed over: the Holo after the 9 still works, and
    // a list with nothing but -1 still leaves the look with a mode.
    const Case cases[] = {
        {R"(, "_targetRederers": ["#a", "#a"])", "DuplicateKeyException: The renderer \"a\" is listed twice.", false},
        {R"(, "m_addtionalComponents": [{"ComponentType": "Holo"}, {"ComponentType": "Holo"}])",
         "DuplicateKeyException: The render mode Holo is listed twice.", false},
        {R"(, "m_addtionalComponents": [{"ComponentType": 9}, {"ComponentType": "Holo"}])",
         "There is no render mode 9.", true},
        {R"(, "m_addtionalComponents": [{"ComponentType": -1}])", "There is no render mode -1.", true}};
    for (const auto& [fields, error, hasMode] : cases) {
        LookRig rig({Crate(fields)});
        const auto look = rig.Make<BaseEntityAddonRenderer>("Crate");
        rig.Run(2);
        // These calls, and the Dispose below, reach a look whose set-up may have failed. They must
        // do nothing harmful and report nothing more, which is why the log is compared as a whole
        // with its single error.
        look->ChangeComponent(ObjectRenderMode::Holo);
        look->PlayTransitionEffect({});
        look->Entity()->ResetToInitial();
        EXPECT_EQ(look->CurrentComponent() != nullptr, hasMode) << fields;
        EXPECT_THROW(look->GetRendererComponent<BaseAddonRendererComponent>(ObjectRenderMode::Transition),
                     Host::MissingKeyException);
        look->Entity()->Dispose();
        rig.Run();
        EXPECT_EQ(rig.log, std::vector{error});
    }
}

TEST(RendererAddon, OfACharacterFollowsTheBackgroundWithItsSubAddons) {
    LookRig rig({{"Usual", "Texture", R"({"recipe": "color", "size": 1})"},
                 {"Day", "Texture", R"({"recipe": "color", "size": 1})"},
                 {"Character", "SceneObject",
                  R"({"$components": [{"$type": "EntityCharacter"}, {"$type": "EntityAddonRendererChara",
                          "_targetRederers": ["#a"], "_subAddons": ["#hat"], "m_textures": ["Usual", "Day"]}],
                      "$children": [{"$id": "hat", "$components": [{"$type": "EntityAddonRendererChara",
                          "_targetRederers": ["#b"], "m_textures": ["Usual", "Day"]}]},)" +
                      LookRig::Box("a", R"("Red")") + "," + LookRig::Box("b", R"("Red")") + "]}"},
                 {"Noon", "SceneObject", R"({"$components": [{"$type": "ObjBackground", "m_charaTextureType": "Day",
                                             "m_isChangeCharaColor": true, "m_charaColor": [1, 0.5, 0]}]})"}});
    VelinObjectController& objects = *VelinManager::Objects();
    const auto noon = rig.Make<ObjBackground>("Noon");
    // The background is set before the character is loaded, so the new character has to take over
    // its texture and colour while it is being made.
    objects.SetCurrentBackground(noon);
    const auto guide = rig.Finish(objects.Characters()->GetOrLoadCharacterAsync(1));
    const auto look = guide->GetAddon<EntityAddonRendererChara>();
    // Reads box "a" of the character and box "b" of the hat's addon, so a change that does not
    // reach the sub-addon shows up. Green is the channel to watch, being 0.5 in the background's
    // colour and 1 without it.
    const auto worn = [&] {
        std::string text;
        for (const auto& material : {Part(look, "a").SharedMaterial(), Part(look, "b").SharedMaterial()}) {
            text += fmt::format("{} {} ", material->MainTexture()->ObjectName(), material->GetColor("_TintColor").g);
        }
        return text;
    };
    EXPECT_EQ(worn(), "Day 0.5 Day 0.5 ");
    objects.SetCurrentBackground(nullptr);
    EXPECT_EQ(worn(), "Usual 1 Usual 1 ");

    objects.Characters()->SetCharaTextureAll(ObjectTextureType::Day);
    // The list of textures has only Usual and Day. A type without an entry keeps the texture that
    // is worn, so Day must still be there.
    look->SetTexture(ObjectTextureType::Night);  // it has none
    look->SetColor({0, 0, 0});
    EXPECT_EQ(worn(), "Day 0 Day 0 ");
    guide->ResetToInitial();
    EXPECT_EQ(worn(), "Usual 1 Usual 1 ");
}

TEST(RendererAddon, OfAWindowFitsItsColliderToTheSpriteAndDropsThatAtAReset) {
    LookRig rig({{"Letter", "Sprite", R"({"recipe": "color", "size": [200, 50]})"},
                 {"Window", "SceneObject", R"({"$id": "it", "$components": [{"$type": "EntityWindow"},
                      {"$type": "SpriteVisual"}, {"$type": "Collider"}, {"$type": "EntityAddonRendererWindow",
                       "_spriteRenderer": "#it", "_interactCollider": "#it"}]})"}});
    const auto look = rig.Make<EntityAddonRendererWindow>("Window");
    look->SetSprite(rig.Get<Host::Sprite>("Letter"));
    EXPECT_TRUE(look->Self()->Get<Host::SpriteVisual>()->GetSprite());
    look->Entity()->ResetToInitial();
    EXPECT_FALSE(look->Self()->Get<Host::SpriteVisual>()->GetSprite());
    // The reset takes the sprite away but leaves the collider as the sprite had shaped it: 200 by
    // 50 pixels, at 100 pixels to a unit, give 2 by 0.5.
    EXPECT_EQ(glm::vec2(look->Self()->Get<Host::Collider>()->Size()), glm::vec2(2, 0.5f));
}

// Adds nothing to its base but a type name, by which the JSON of an asset can ask for it.
class OutlinedLook final : public BaseEntityAddonDitherOutlineRenderer {
    HOST_TYPE(OutlinedLook, BaseEntityAddonDitherOutlineRenderer)
};

// Supplies just the overrides a look for windows needs in order to exist. The renderers are
// returned by reference, so the empty list has to be a member and not a temporary.
class WindowLook final : public BaseEntityAddonRendererOf<EntityWindow> {
    HOST_TYPE(WindowLook, BaseEntityAddonRendererOf<EntityWindow>)

public:
    bool IsCloneMaterials() const override { return true; }
    bool IsUseDither() const override { return true; }
    const Renderers& TargetRenderers() const override { return m_none; }

private:
    Renderers m_none;
};

TEST(RendererAddon, BasesForOtherKindsKeepTheOutlineAndCheckTheEntity) {
    LookRig rig({{"Sign", "SceneObject",
                  R"({"$components": [{"$type": "EntityProp"}, {"$type": "OutlinedLook", "_targetRederers": ["#a"]}],
                      "$children": [)" +
                      LookRig::Box("a", R"("Red")") + "]}"}});
    // Both types must be known before the asset is made, because "Sign" names OutlinedLook in its
    // components.
    rig.world.Know<OutlinedLook, WindowLook>();
    const auto look = rig.Make<OutlinedLook>("Sign");
    look->SetOutline({0, 1, 0}, 2);
    EXPECT_EQ(Part(look, "a").SharedMaterial()->GetFloat("_Outline"), 2);
    look->Entity()->ResetToInitial();
    EXPECT_EQ(Part(look, "a").SharedMaterial()->GetFloat("_Outline"), 0.5f);
    EXPECT_FALSE(look->IsMaterialDirty());

    // The look wants a window but sits on a prop. The mismatch is logged instead of thrown out of
    // Add, and the look is left without a mode.
    EXPECT_FALSE(look->Self()->Add<WindowLook>()->CurrentComponent());
    EXPECT_EQ(rig.log, std::vector<std::string>{"InvalidCastException: EntityType is mismatched "
                                                "(expect: Fennic.Velin.EntityWindow, got: Fennic.Velin.EntityProp)"});
}

}  // namespace
}  // namespace Fennic::Velin
