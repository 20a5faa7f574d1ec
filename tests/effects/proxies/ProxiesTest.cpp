/*
 * Checks the components that write values into the materials of a renderer, and that these writes
 * stay on the object and do not reach the shared assets. EffectRig::Thing builds an object from
 * its material slots and components; the tests drive it by a clip or by direct calls, then compare
 * its slots with the assets "Red" and "Blue".
 */
#include "effects/EffectRig.h"
#include "effects/proxies/MaterialFill.h"
#include "effects/proxies/MaterialProxies.h"
#include "host/animation/clips/ClipPlayer.h"
#include "host/base/Log.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

using namespace Solvane::MaterialProxy;

TEST(MaterialProxies, AreDrivenByAClipAndPutTheColoursBack) {
    EffectRig rig(EffectRig::Thing("Box", R"("Red", "Blue")", R"(
        {"$type": "RendererMaterialFloatPropertyProxy", "m_renderer": "#Box", "m_materialIndex": 1,
         "m_property": "_Outline", "m_range": [0, 10]},
        {"$type": "RendererMultiMaterialFloatPropertyProxy", "m_renderer": ["#Box"], "m_property": "_Alpha"},
        {"$type": "RendererMultiMaterialColorPropertyProxy", "m_renderer": ["#Box"], "m_property": "_Color",
         "m_color": "#00FF00"},
        {"$type": "ClipPlayer", "m_clips": [{"name": "own", "clip": "Own"}]})"),
                  "MotionClip", R"({"length": 4, "tracks": [
        {"of": "", "set": "RendererMaterialFloatPropertyProxy.SetValue", "keys": [[0, 0.5]]},
        {"of": "", "set": "RendererMultiMaterialFloatPropertyProxy.SetFloat", "keys": [[0, 0.25]]},
        {"of": "", "field": "RendererMultiMaterialColorPropertyProxy.m_blend", "keys": [[0, 0.5]]},
        {"of": "", "field": "RendererMultiMaterialColorPropertyProxy.m_isDirty", "keys": [[0, 1]]}]})");
    const auto box = rig.Find("Box");
    // Nothing has been set yet: 4 is the outline that "Blue" brings along in slot 1.
    EXPECT_EQ(rig.Find<RendererMaterialFloatPropertyProxy>("Box")->Value(), 4);

    rig.Find<Host::ClipPlayer>("Box")->SetClip("own");
    rig.Find<Host::ClipPlayer>("Box")->Play();
    rig.Frames(2);
    EXPECT_EQ(box->SharedMaterial(0)->GetFloat("_Outline"), 2);
    // The clip sets 0.5, which the range of 0 to 10 turns into an outline of 5. Slot 0 keeps its
    // 2, because this proxy is bound to index 1.
    EXPECT_EQ(box->SharedMaterial(1)->GetFloat("_Outline"), 5);
    // Halfway from the blue of the material to the green of the proxy. The clip also keys
    // m_isDirty for this proxy, but not for the one that writes _Alpha.
    EXPECT_EQ(box->SharedMaterial(1)->MainColor(), Host::Color(0, 0.5f, 0.5f));
    EXPECT_EQ(box->SharedMaterial(1)->GetFloat("_Alpha"), 1) << "a proxy that is not dirty writes nothing";
    EXPECT_EQ(rig.Asset("Blue")->GetFloat("_Outline"), 4);

    // Destroying the colour proxy must give each slot its own former colour, not one colour for
    // both.
    Host::DestroyNow(rig.Find<RendererMultiMaterialColorPropertyProxy>("Box"));
    EXPECT_EQ(box->SharedMaterial(0)->MainColor(), Host::Color(1, 0, 0));
    EXPECT_EQ(box->SharedMaterial(1)->MainColor(), Host::Color(0, 0, 1));
}

// Index 3 lies beyond the single slot, and one list also holds a null renderer. Neither a direct
// call nor a dirty proxy may add a slot or fall back to slot 0.
TEST(MaterialProxies, ASlotThatIsNotThereChangesNothing) {
    EffectRig rig(EffectRig::Thing("Box", R"("Red")", R"(
        {"$type": "RendererMaterialColorPropertyProxy", "m_renderer": "#Box", "m_materialIndex": 3, "m_property": "_Color"},
        {"$type": "RendererMultiMaterialFloatPropertyProxy", "m_renderer": ["#Box", null], "m_materialIndex": 3,
         "m_property": "_Outline", "m_isDirty": true})"));
    rig.Find<RendererMaterialColorPropertyProxy>("Box")->SetValue({0, 1, 0});
    rig.Frames(1);
    ASSERT_EQ(rig.Find("Box")->SharedMaterials().size(), 1u);
    EXPECT_EQ(rig.Find("Box")->SharedMaterial()->MainColor(), Host::Color(1, 0, 0));
    EXPECT_EQ(rig.Find("Box")->SharedMaterial()->GetFloat("_Outline"), 2);
}

TEST(SharedMaterialInstantiater, KeepsKeywordsAndGaugesToItsOwnObject) {
    EffectRig rig(EffectRig::Thing("Box", R"("Red", null, "Blue", "Red")", R"(
        {"$type": "SharedMaterialInstantiater"}, {"$type": "DitherActivator", "m_renderer": "#Box"},
        {"$type": "MeshMaterialFill", "m_renderer": "#Box"})"));
    rig.Find<Solvane::Materials::MeshMaterialFill>("Box")->SetFillAmount(0.25f);
    const auto& materials = rig.Find("Box")->SharedMaterials();
    // The slots were Red, null, Blue, Red. The empty one has moved to the end, so the others are
    // now Red, Blue, Red, and both uses of Red share one instance.
    EXPECT_EQ(materials[0], materials[2]);
    EXPECT_FALSE(materials[3]);
    EXPECT_TRUE(materials[1]->IsKeywordOn("_ENABLE_DITHER_ALPHA"));
    EXPECT_EQ(materials[0]->GetFloat("_FillAmount"), 0.25f);
    EXPECT_FALSE(rig.Asset("Blue")->IsKeywordOn("_ENABLE_DITHER_ALPHA"));
    // The fill went to the instance alone; the asset keeps its full amount.
    EXPECT_EQ(rig.Asset("Red")->GetFloat("_FillAmount"), 1);
}

}  // namespace
}  // namespace Fennic
