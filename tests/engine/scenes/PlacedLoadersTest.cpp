// Templates and placeholders: what a scene loads for itself while it starts up.
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/scenes/SceneRig.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "engine/scenes/placed/TemplatePrefabLoader.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

// Comes first in the scenes below, followed by a comma and the objects of the case.
const std::string Plain = Descriptor("SceneDescriptorTemplate");

/// The objects by their names, with those below them in brackets: "Shelf(Vase Cup)".
std::string Outline(const Host::Transform& place) {
    std::vector<std::string> children;
    for (const Host::Transform* const child : place.Children()) {
        children.push_back(Outline(*child));
    }
    return children.empty() ? place.ObjectName() : fmt::format("{}({})", place.ObjectName(), fmt::join(children, " "));
}

// Leaves out the descriptor, which these scenes have in common. A scene with nothing else gives an
// empty text.
std::string Outline(const std::string& scene) {
    std::vector<std::string> roots;
    for (const auto& root : Host::Scenes::Find(scene).Roots()) {
        if (root->ObjectName() != "Descriptor") {
            roots.push_back(Outline(*root->Place()));
        }
    }
    return fmt::format("{}", fmt::join(roots, " "));
}

std::string Object(const std::string& name, const std::string& type, const std::string& fields) {
    // Doubled braces are literal ones for the formatter. The object lies at x = 1, so on the shelf
    // of OnShelf it comes to 10 + 2 * 1 = 12 in the world.
    return fmt::format(R"({{"$name": "{}", "$position": [1, 0, 0], "$components": [{{"$type": "{}", {}}}]}})", name,
                       type, fields);
}

/// An object at x = 10 that is twice as large, with a last child "End".
std::string OnShelf(const std::string& child) {
    // "End" shows where a new object is put among its siblings: in the loader's place, or behind
    // all the others.
    return R"({"$name": "Shelf", "$position": [10, 0, 0], "$scale": [2, 2, 2], "$children": [)" + child +
           R"(, {"$name": "End"}]})";
}

// ---- Templates ----

TEST(TemplateLoader, PutsTemplatesInTheirPlace) {
    const auto loader = [](const std::string& fields) { return Object("L", "TemplatePrefabLoader", fields); };
    const auto bulk = [](const std::string& set) {
        return Object("Bulk", "TemplatePrefabBulkLoader", R"("m_dataTemplatePrefabs": )" + set);
    };
    // Used with a parent and without one, as the instance has to become a sibling of its loader in
    // both cases.
    const std::string beside = loader(R"("m_prefabReference": "A", "m_parentizeToThis": false)");
    // "A" lies at x = 3 in its template. Below a loader at 1 that makes 4. Beside a loader on the
    // shelf it is 10 + 2 * 3 = 16, for there the loader's own place does not count. In the nested
    // case the loader's 1, the inner loader's 1 and A's 3 make 5. An unmet condition, an empty
    // address and a null set load nothing.
    const struct {
        std::string objects;
        std::string outline;
        float x = 0;  // of "A" in the world
    } cases[] = {
        {loader(R"("m_prefabReference": "A")"), "L(A)", 4},
        {OnShelf(beside), "Shelf(L A End)", 16},
        {beside + R"(, {"$name": "End"})", "L A End", 3},
        {loader(R"("m_prefabReference": "A", "m_conditionsToLoad": )" + IfSwitch(2)), "L"},
        {loader(R"("m_prefabReference": "")"), "L"},
        {bulk(R"("First")"), "Bulk(Loader [1](A))", 4},
        {bulk(R"("All")"), "Bulk(Loader [1](A) Loader [2](B))", 4},
        {bulk("null"), "Bulk"},
        {loader(R"("m_prefabReference": "Nest")"), "L(Nest(Bulk(Loader [1](A)) L(A)))", 5},
    };
    // Switch 2 is off and switch 1 is on, so the first entry is skipped. "First" stops at the next
    // one that may load, A, whereas "All" goes on to the unconditional B. The numbers in "Loader
    // [1]" and "Loader [2]" are places in this list, counted from 0 with the skipped entry
    // included.
    const std::string entries = fmt::format(
        R"("m_prefabLoads": [{{"m_prefabReference": "B", "m_conditonsToLoad": {}}},
                             {{"m_prefabReference": "A", "m_conditonsToLoad": {}}}, {{"m_prefabReference": "B"}}])",
        IfSwitch(2), IfSwitch(1));
    SceneRigContent content{
        .assets = {{"A", R"({"$name": "A", "$position": [3, 0, 0]})"},
                   {"B", R"({"$name": "B"})"},
                   {"Nest", R"({"$name": "Nest", "$children": [)" + bulk(R"("First")") + "," + cases[0].objects + "]}"},
                   {"First", "{" + entries + "}", "DataTemplatePrefabSet"},
                   {"All", R"({"m_singleOnly": false, )" + entries + "}", "DataTemplatePrefabSet"}}};
    for (const auto& each : cases) {
        // The size before adding is the name, so the scene of case n is called "n".
        content.scenes.emplace_back(std::to_string(content.scenes.size()), Plain + "," + each.objects);
    }
    SceneRig rig(content);
    for (int index = 0; const auto& [objects, outline, x] : cases) {
        const std::string scene = std::to_string(index++);
        rig.Enter(scene);
        EXPECT_EQ(Outline(scene), outline);
        // A case that loads no "A" keeps the default 0, which is also what a failed search gives
        // here.
        EXPECT_EQ(Find("A") ? Find("A")->Place()->Position().x : 0, x) << outline;
    }
    // Loading nothing because of a condition, an empty address or a null set is no error, so it
    // must not be logged.
    EXPECT_EQ(rig.log, std::vector<std::string>());

    rig.Enter("1");
    Host::Destroy(Find("L"));
    // Destroy takes effect with the frame, not at once. Scene "1" is the one whose instance is no
    // child of its loader, so it would not go with it by itself.
    rig.world.Run();
    EXPECT_EQ(Outline("1"), "Shelf(End)") << "an instance goes with its loader, also one beside it";
}

// ---- Placeholders ----

/// "Harbour" has the props 0 "Boat" (at x = 5, three times as large) and 1 "Buoy", which is not spawned.
SceneRigContent WithProps() {
    return {
        .scenes = {{"Harbour", Descriptor("SceneDescriptorTemplate", R"("m_sceneEntities": ["#boat", "#buoy"])") + R"(,
                {"$name": "Boat", "$id": "boat", "$position": [5, 0, 0], "$scale": [3, 3, 3],
                 "$components": [{"$type": "EntityProp", "m_spawnOnStart": true}]},
                {"$name": "Buoy", "$id": "buoy", "$components": [{"$type": "EntityProp"}]})"}},
        .assets = {{"Vase", R"({"$name": "Vase", "$components": [{"$type": "EntityProp"}]})"},
                   {"Stone", R"({"$name": "Stone"})"}}};
}

// Without "m_targetIndex" it means the first prop, the boat.
std::string SceneProp(const std::string& fields) {
    return Object("P", "LoadScenePropComponent", R"("m_targetBackground": "Harbour", )" + fields);
}

std::string GlobalProp(const std::string& address, const std::string& fields = "") {
    return Object("P", "LoadGlobalPropComponent", fmt::format(R"("m_referenceProp": "{}"{})", address, fields));
}

TEST(LoadComponent, StandsForItsEntityAndGoesWithItsScene) {
    // An instance is named after its prefab and its placeholder, as in "Vase (P)", and takes the
    // placeholder's position and size, with P moved below it: 10 + 2 * 1 = 12, twice as large,
    // whether or not it stays on the shelf. Without a copy, P leaves its scene and goes below the
    // boat itself. A prop of a scene keeps its own place, 5 and three times as large, also as a
    // copy on the shelf, unless "m_useOriginalTransform" is false.
    const struct {
        std::string objects;
        std::string outline;
        float x, scale;  // of the entity in the world
    } cases[] = {
        {OnShelf(GlobalProp("Vase")), "Shelf(Vase (P)(P) End)", 12, 2},
        {OnShelf(GlobalProp("Vase", R"(, "m_parentizeOnLoad": false)")), "Shelf(End) Vase (P)(P)", 12, 2},
        {GlobalProp("Vase"), "Vase (P)(P)", 1, 1},
        {SceneProp(R"("m_targetIndex": 0)"), "", 5, 3},
        {OnShelf(SceneProp(R"("m_createInstance": true, "m_parentizeOnLoad": true)")), "Shelf(Boat (P)(P) End)", 5, 3},
        {SceneProp(R"("m_targetIndex": 1, "m_createInstance": true)"), "Buoy (P)(P)", 0, 1},  // its source is off
        {OnShelf(SceneProp(R"("m_useOriginalTransform": false)")), "Shelf(End)", 12, 2},
    };
    SceneRigContent content = WithProps();
    for (const auto& each : cases) {
        content.scenes.emplace_back(std::to_string(content.scenes.size()), Plain + "," + each.objects);
    }
    SceneRig rig(content);
    rig.Enter("Harbour");
    // Counts from 1, since "Harbour" is the scene at 0.
    for (int index = 1; const auto& [objects, outline, x, scale] : cases) {
        SCOPED_TRACE(objects);
        const std::string scene = std::to_string(index++);
        // Loads the scene next to "Harbour", whose props the placeholders refer to and which must
        // remain for the checks after unloading.
        rig.Finish(rig.Scenes().LoadSceneAsync(scene, false));
        rig.WaitUntilReady(scene);
        EXPECT_EQ(Outline(scene), outline);
        // Asking the placeholder must lead to the entity it stands for, so that others can refer
        // to P without knowing what it has loaded.
        const auto entity = ParamEntityTargetHelper::GetVelinEntity(Find("P"));
        ASSERT_TRUE(entity);
        EXPECT_EQ(ParamEntityTargetHelper::ResolveVelinGameObjectReference(Find("P")), entity->Self());
        EXPECT_TRUE(entity->IsSpawned() && entity->LocalAlpha() == 1 && entity->Self()->IsActiveInHierarchy());
        EXPECT_EQ(entity->Place()->Position().x, x);
        EXPECT_EQ(entity->Place()->WorldScale().x, scale);
        EXPECT_EQ(Find("P")->Place()->Position().x, x);
        // The outline names the boat only where a copy was made. The original must then be out of
        // sight, or there would be two.
        if (outline.contains("Boat")) {
            EXPECT_FALSE(Find("Boat")->Get<BaseEntity>()->IsSpawned()) << "only the copy is seen";
        }

        rig.Finish(rig.Scenes().UnloadSceneAsync(scene));
        // P must have left the boat again along with its own scene.
        EXPECT_EQ(Outline("Harbour"), "Boat Buoy");
        // What was made for the placeholder, marked by "(P)", is destroyed with the scene. A prop
        // that belongs to "Harbour" lives on.
        EXPECT_EQ(entity != nullptr, !outline.contains("(P)"));
    }
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(LoadComponent, GivesItsEntityItsOwnScaleBelowAnUnevenParent) {
    SceneRigContent content = WithProps();
    // The quarter turn lays P's z axis along the stretched x axis of the shelf. Its world scale is
    // then about (1, 1, 2), and dividing that by the shelf's (2, 1, 1) would give (0.5, 1, 2)
    // instead of the expected 1.
    content.scenes.emplace_back("Hall", Plain + R"(, {"$name": "Shelf", "$scale": [2, 1, 1], "$children": [
        {"$name": "P", "$rotation": [0, 90, 0],
         "$components": [{"$type": "LoadGlobalPropComponent", "m_referenceProp": "Vase"}]}]})");
    SceneRig rig(content);
    rig.Enter("Hall");
    EXPECT_EQ(Find("Vase (P)")->Place()->LocalScale(), glm::vec3(1));
}

TEST(LoadComponent, ShowsAPropOfAnInactiveSceneForAsLongAsItsOwnIsActive) {
    // Once with the boat left in its own scene, and once with it taken over onto the shelf of the
    // other.
    for (const std::string& objects :
         {SceneProp(R"("m_targetIndex": 0)"), OnShelf(SceneProp(R"("m_targetIndex": 0, "m_parentizeOnLoad": true)"))}) {
        SceneRigContent content = WithProps();
        content.scenes.emplace_back("Hall", Plain + "," + objects);
        SceneRig rig(content);
        // Loaded but inactive, so the boat can be seen only through the placeholder in "Hall".
        rig.Finish(rig.Scenes().LoadSceneAsync("Harbour", false, {false, false}));
        const auto harbour = rig.WaitUntilReady("Harbour");
        EXPECT_FALSE(IsShown("Boat"));
        rig.Finish(rig.Scenes().LoadSceneAsync("Hall", false));
        const auto hall = rig.WaitUntilReady("Hall");
        // Switching takes effect over the next frames, hence the two that are run before looking.
        for (const bool isActive : {true, false, true}) {
            hall->SetSceneDescriptorActive(isActive, false, true, false);
            rig.world.Run(2);
            EXPECT_EQ(IsShown("Boat"), isActive) << objects;
        }
        // "Hall" was left active by the loop above, so the boat has to stay when the harbour is
        // switched off again.
        for (const bool isActive : {true, false}) {  // a visit to the harbour
            harbour->SetSceneDescriptorActive(isActive, false, true, false);
            rig.world.Run(2);
            EXPECT_TRUE(IsShown("Boat")) << objects;
        }
    }
}

TEST(LoadComponent, LoadsNothingButLetsItsSceneStart) {
    // The second text is part of the message expected in the log; an empty one means that nothing
    // may be logged. Just the address without an asset and the asset without an entity are errors.
    const std::pair<std::string, std::string> cases[] = {
        {GlobalProp("Nothing"), "Nothing"},
        {GlobalProp("Stone"), "has no BaseEntityProp"},
        {GlobalProp(""), ""},
        {SceneProp(R"("m_targetIndex": 0)"), ""},  // its scene is not loaded
        {GlobalProp("Vase", R"(, "m_conditionsToLoad": )" + IfSwitch(2)), ""},
    };
    SceneRigContent content = WithProps();
    for (const auto& [objects, error] : cases) {
        content.scenes.emplace_back(std::to_string(content.scenes.size()), Plain + "," + objects);
    }
    SceneRig rig(content);
    // Counted before the first case, so that a handle kept by a failed load shows up as a
    // difference.
    const int handles = rig.Handles();
    for (int index = 1; const auto& [objects, error] : cases) {
        SCOPED_TRACE(objects);
        rig.log.clear();
        rig.Enter(std::to_string(index++));
        // Enter must come back even though nothing was loaded: a placeholder that fails may not
        // hold up the start of its scene.
        EXPECT_FALSE(Find("P")->Get<BaseLoadComponent>()->IsLoaded());
        EXPECT_TRUE(error.empty() ? rig.log.empty() : rig.HasLogged(error));
        EXPECT_EQ(rig.Handles(), handles);
    }

    // Once its condition holds, a new request loads. Another one meanwhile joins it.
    VelinManager::States()->SetFileSwitch(2, true);
    // The last case is still the current scene, and its placeholder waited for switch 2.
    const auto placeholder = Find("P")->Get<LoadGlobalPropComponent>();
    // Has to come before the request, as it decides whether the new instance is spawned.
    placeholder->SetInitialSpawnFlag(false);
    const auto first = placeholder->RequestLoadAssetAsync();
    const auto second = rig.Finish(placeholder->RequestLoadAssetAsync());
    // Both requests yield the same object, and the outline of scene "5" shows a single vase.
    EXPECT_EQ(first.Result(), second);
    EXPECT_EQ(Outline("5"), "Vase (P)(P)");
    EXPECT_FALSE(placeholder->InstanceComponent()->IsSpawned());
}

}  // namespace
}  // namespace Fennic::Velin
