/*
 * Checks how objects find each other by key and how resolvers find entities that are loaded later.
 * In the first half, components register under the key "Lamp" with ReferenceResolver, which tells
 * listeners when a holder appears or goes; the tests compare the trace these callbacks write. In
 * the second half, resolvers placed in a scene are asked before and after their scene, prefab,
 * character or avatar is loaded. The answers depend on the order of making, listening and
 * destroying, so the steps cannot be swapped freely.
 */
#include "engine/characters/CharacterController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/player/InteractionRig.h"
#include "engine/player/avatar/AvatarRig.h"
#include "engine/scenes/SceneRig.h"
#include "engine/scenes/placed/TemplatePrefabLoader.h"
#include "engine/scenes/wiring/BaseObjectReferenceResolver.h"
#include "engine/scenes/wiring/ReferenceResolver.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

using namespace Reference;
using Host::SceneObject;

// A, B and Hidden all claim the key "Lamp", so two of them at once compete for it. Hidden also
// turns its own object off on waking, and Observer turns off the object it finds under the key.
struct KeyRig : SceneRig {
    KeyRig()
        : SceneRig(
              {.assets = {Keyed("A"),
                          Keyed("B"),
                          Keyed("Hidden", true),
                          {"Observer", R"({"$components": [{"$type": "ReferencedComponentObserver", "m_Key": "Lamp",
                                                "m_Operation": "DisableReferencedComponentObject"}]})"}}}) {}

    static SceneRigContent::Asset Keyed(const std::string& name, bool isHidden = false) {
        // Doubled braces are fmt's way to write a single one. The bare pair takes isHidden, which
        // prints as true or false and so stays valid JSON.
        return {name, fmt::format(R"({{"$components": [{{"$type": "ReferencedComponent", "m_Key": "Lamp",
                                                        "m_DisableOnAwake": {}}}]}})",
                                  isHidden)};
    }

    // Cloning wakes the components, so the key is already registered when this returns.
    static Host::Ref<SceneObject> Make(const std::string& address) {
        return Host::Clone(Host::Assets::BuiltIn<SceneObject>(address));
    }

    /// Returns the owner of listeners that note "+name" and "-name".
    static Host::Ref<SceneObject> Listen(const std::string& name,
                                         Host::Ref<SceneObject> owner = SceneObject::Create("")) {
        // The name is captured by value because the callbacks outlive this call.
        ReferenceResolver::AddListener(
            "Lamp", owner, [name](auto) { trace += "+" + name + " "; }, [name](auto) { trace += "-" + name + " "; });
        return owner;
    }

    // Compares by object and not by component, and gives null when nobody holds the key.
    static Host::Ref<SceneObject> Found() {
        const auto found = ReferenceResolver::Find("Lamp");
        return found ? found->Self() : nullptr;
    }
};

TEST(ReferenceResolver, TellsListenersOfTheComponentThatHoldsTheKey) {
    KeyRig rig;
    const auto early = rig.Listen("early");
    // A listener whose owner is destroyed is not called any more, and nobody has to remove it.
    Host::DestroyNow(rig.Listen("dead"));
    // "early" and "removed" share one owner here. Removing takes away the one added last, and
    // "early" is still heard below.
    ReferenceResolver::RemoveListener("Lamp", rig.Listen("removed", early));
    const auto first = rig.Make("A");
    // The key already has a holder, so this listener is told at once and need not wait for the
    // next one.
    rig.Listen("late");
    EXPECT_EQ(TakeTrace(), "+early +late");
    // Keys are compared with regard to upper and lower case.
    EXPECT_FALSE(ReferenceResolver::Find("lamp"));

    const auto second = rig.Make("Hidden");
    Host::DestroyNow(first);
    // The key changes hands while both objects exist, so listeners hear one "+" for the new holder
    // and no "-" for the old one.
    EXPECT_EQ(TakeTrace(), "+early +late");
    EXPECT_EQ(rig.Found(), second);
    // The component is found although its object is inactive.
    EXPECT_FALSE(second->IsActiveSelf());

    Host::DestroyNow(second);
    EXPECT_FALSE(rig.Found());
    // Making another holder after the last one has gone is heard by nobody: no "+" follows in the
    // trace.
    rig.Make("A");
    EXPECT_EQ(TakeTrace(), "-early -late") << "the listeners have gone with the entry";
}

TEST(ReferenceResolver, KeepsWhatAListenerRegistersOrAdds) {
    KeyRig rig;
    const auto first = rig.Make("A");
    Host::Ref<SceneObject> successor;
    const auto owner = SceneObject::Create("");
    // The first callback is empty, which AddListener must accept. The second changes the
    // resolver's lists while they are being gone through, and what it adds must survive the
    // removal that is under way.
    ReferenceResolver::AddListener("Lamp", owner, {}, [&](auto) {
        // Keeps a further call from making yet another object.
        if (!successor) {
            rig.Listen("new");
            successor = rig.Make("B");
        }
    });
    Host::DestroyNow(first);
    EXPECT_TRUE(successor);
    EXPECT_EQ(rig.Found(), successor);
    EXPECT_EQ(TakeTrace(), "+new +new");
    ReferenceResolver::RemoveListener("Lamp", owner);  // The listener must not outlive `successor`.
}

TEST(ReferencedComponentObserver, KeepsTheObjectOffWhileItLives) {
    KeyRig rig;
    const auto observer = rig.Make("Observer");
    const auto lamp = rig.Make("A");
    // The observer was there first, so the order does not matter to it: an object that registers
    // later is turned off as well.
    EXPECT_FALSE(lamp->IsActiveSelf());
    Host::DestroyNow(observer);
    EXPECT_TRUE(lamp->IsActiveSelf());
    // The observer no longer acts on new holders of the key.
    EXPECT_TRUE(rig.Make("B")->IsActiveSelf());
}

TEST(ObjectReferenceResolvers, FindTheirEntityOnlyOnceItIsLoaded) {
    // "Listed" gives no index and gets the loader's first object. "Beyond" asks for index 1 in a
    // list of one and must stay empty.
    WalkingOptions options{.rig = {.objects = R"(,
        {"$name": "Avatar", "$components": [{"$type": "ObjectReferenceResolverAvatar"}]},
        {"$name": "Character", "$components": [{"$type": "ObjectReferenceResolverCharacter", "m_targetIndex": 9}]},
        {"$name": "Prop", "$components": [{"$type": "ObjectReferenceResolverSceneProp", "m_targetBackground": "Yard"}]},
        {"$id": "loader", "$components": [{"$type": "TemplatePrefabLoader", "m_prefabReference": "Shed"}]},
        {"$name": "Listed", "$components": [{"$type": "ObjectReferenceResolverTemplatePrefab", "m_targetLoader": "#loader"}]},
        {"$name": "Beyond", "$components": [{"$type": "ObjectReferenceResolverTemplatePrefab", "m_targetLoader": "#loader",
                                             "m_targetReferenceIndex": 1}]})"}};
    AddAsset(options.rig, "Velin/Scenes/Yard", "Scene", R"({"$objects": [
        {"$components": [{"$type": "SceneDescriptorEvent", "m_sceneEntities": ["#well"]}]},
        {"$name": "Well", "$id": "well", "$components": [{"$type": "EntityProp"}]}]})");
    AddAsset(options.rig, "Shed", "SceneObject",
             R"({"$components": [{"$type": "TemplatePrefabObject", "m_objectReferences": ["#rake"]}],
        "$children": [{"$name": "Rake", "$id": "rake", "$components": [{"$type": "EntityProp"}]}]})");
    AvatarRig rig(options);
    std::map<std::string, Host::Ref<BaseObjectReferenceResolver>> resolvers;
    for (const auto& resolver : SceneObject::FindAll<BaseObjectReferenceResolver>()) {
        resolvers[resolver->ObjectName()] = resolver;
        // Nothing is loaded yet. An empty answer must not be kept, or the same resolvers could not
        // succeed further down.
        EXPECT_FALSE(resolver->GetEntity()) << resolver->ObjectName();
    }
    const auto target = [&](const char* name) {
        return ParamEntityTargetHelper::GetVelinEntity(resolvers[name]->Self());
    };

    // The scene comes first, because the prefab loader is handed its descriptor.
    rig.Finish(VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Yard", {}));
    const auto descriptor = VelinManager::Scenes()->GetManagedScene("Yard")->Descriptor();
    rig.Finish(rig.The<Components::TemplatePrefabLoader>()->RequestLoadAsync(descriptor, {}));
    EXPECT_EQ(target("Prop"), Find("Well")->Get<BaseEntity>());
    EXPECT_EQ(target("Listed"), Find("Rake")->Get<BaseEntity>());
    EXPECT_FALSE(target("Beyond"));

    const Host::Ref<BaseEntity> character =
        rig.Finish(VelinManager::Objects()->Characters()->GetOrLoadCharacterAsync(9));
    EXPECT_TRUE(character);
    EXPECT_EQ(target("Character"), character);

    const Host::Ref<BaseEntity> permanent = rig.Wear(3);
    EXPECT_EQ(target("Avatar"), permanent);
    const Host::Ref<BaseEntity> next = rig.Wear(1);
    EXPECT_EQ(target("Avatar"), permanent) << "the first answer is kept";
    // Asking with this method looks the avatar up again and replaces the kept answer, so the next
    // GetVelinEntity gives the new one.
    resolvers["Avatar"]->GetReferencedObjectWithCache();
    EXPECT_EQ(target("Avatar"), next);
}

}  // namespace
}  // namespace Fennic::Velin
