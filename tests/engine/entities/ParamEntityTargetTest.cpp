/*
 * Checks how a target, made of a type, an index, a pivot and perhaps a transform, is resolved to
 * an entity, an object or a transform. One test loads a character, a scene and global props, gives
 * a processor its references, and destroys one prop to get dead ones. A table then holds the three
 * answers for each target. They differ on failure: a missing entity or object is an empty result,
 * while a missing transform is mostly an exception.
 */
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/EntityRig.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

using enum EntityTargetType;
namespace Helper = ParamEntityTargetHelper;

/// Stands for another object, and for the entity on that.
class StandIn final : public Host::Component, public IEntityTargetable {
    HOST_TYPE(StandIn, Host::Component)

public:
    // Assigns first and then tests, so the result is false and the reference empty when there is
    // no other object.
    bool TryGetReferencedObject(Host::Ref<Host::Object>& object) override { return bool(object = other); }
    bool TryGetEntity(Host::Ref<BaseEntity>& entity) override { return bool(entity = other.As<BaseEntity>()); }

    Host::Ref<Host::Object> other;
};

/// The name of what `find` gives, "-" for nothing, or its failure.
template <class Find>
std::string Answer(Find find) {
    std::string name;
    const std::string failure = FailureOf([&] {
        const auto found = find();
        name = found ? found->ObjectName() : "-";
    });
    // Cuts off what follows the template's name in a copy's name. The name stays empty if the
    // search throws, so the answer is either a name or a failure.
    return name.substr(0, name.find('(')) + failure;
}

TEST(EntityTargets, ResolveOrNameWhatIsMissing) {
    EntityRig engine;
    engine.world.Know<StandIn>();
    const auto cast = std::make_shared<PreloadSet>();
    // Only character 5 is preloaded. Character 2 has a template too, but is missing in the table
    // because nothing loads it.
    cast->AddPreloadFromEntityTarget({Character, 5}, ReferenceFlag::LoadRequested);
    VelinManager::Preloads()->RegisterPreload(cast, nullptr);
    engine.Finish(VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Yard", {}));
    engine.LoadGlobalProps(1, {0, 2});
    const auto crate = VelinManager::Objects()->GetGlobalProp(0);
    const auto cup = VelinManager::Objects()->GetGlobalProp(2);
    const auto rock = Host::SceneObject::Create("Rock");
    const auto sign = Host::SceneObject::Create("Sign");
    // Makes the sign lead to the crate: the target Processor 0 with pivot 0 goes from the sign to
    // the crate and on to its lid.
    sign->Add<StandIn>()->other = crate;
    const auto processor = std::make_shared<SequenceProcessor>();
    processor->SetGameObjectReference({sign, rock, cup->Self()});
    // Must be taken before the cup is destroyed, to have a reference to something that is gone.
    const Host::Ref gone = cup->Place();
    Host::DestroyNow(cup->Self());

    // Marks rows whose transform fails with the usual message, which the loop builds from the
    // target's own text.
    const char* const Missing = nullptr;
    const struct {
        ParamEntityTarget target;
        const char* entity;
        const char* object;
        const char* transform;
    } cases[] = {
        {{Invalid}, "-", "-", "-"},
        {{World}, "-", "-", "-"},
        {{Self}, "-", "-", "-"},
        {{Player}, "-", "-", Missing},
        {{Avatar, 1}, "-", "-", Missing},
        {{Character, 2}, "-", "-", Missing},
        {{Character, 5, 2}, "Figure", "Figure", "Palm"},
        {{PropScene, 0}, "Well", "Well", "Well"},
        {{PropScene, 1}, "-", "-", Missing},
        {{PropScene, -1}, "-", "-", Missing},
        {{PropGlobal, 0}, "Crate", "Crate", "Crate"},
        {{PropGlobal, 0, 0}, "Crate", "Crate", "Lid"},
        {{PropGlobal, 1}, "-", "-", Missing},
        {{PropGlobal, 2}, "-", "-", Missing},  // destroyed
        {{Processor, 0, 0}, "Crate", "Crate", "Lid"},
        {{Processor, 1}, "-", "Rock", "Rock"},
        {{Processor, 1, 0}, "-", "Rock", Missing},
        {{Processor, 2}, "-", "-", Missing},  // destroyed
        {{Processor, 9}, "-", "-", Missing},
        {{Direct, 0, -1, sign->Place()}, "Crate", "Sign", "Sign"},
        {{Direct, 0, 0, sign->Place()}, "Crate", "Sign", "Lid"},
        {{Direct, 0, 0, rock->Place()}, "-", "Rock", "-"},
        {{Direct, 0, -1, gone}, "-", "-", "-"},
        {{Direct, 0, 0, gone}, "-", "-", Missing},
        {{EntityTargetType{42}}, "-", "-", "TargetType '42' is not implemented."},
    };
    for (const auto& [target, entity, object, transform] : cases) {
        SCOPED_TRACE(target.ToText());
        EXPECT_EQ(Answer([&] { return Helper::GetEntity(target, processor.get()); }), entity);
        EXPECT_EQ(Answer([&] { return Helper::GetGameObject(target, processor.get()); }), object);
        EXPECT_EQ(Answer([&] { return Helper::GetTransform(target, processor.get()); }),
                  transform ? transform : "Entity " + target.ToText() + " is not existed.");
    }

    // The first target is destroyed and the second has no processor to look in. Both are left out
    // of the list, without an exception or an empty entry.
    const ParamEntityTarget targets[] = {{PropGlobal, 2}, {Processor, 0}, {PropGlobal, 0}};
    EXPECT_EQ(Helper::GetEntities(targets, nullptr), std::vector<Host::Ref<BaseEntity>>{crate});
    EXPECT_EQ(Answer([] { return Helper::GetEntityNoDirect({Processor}); }), "-");
    // Where the usual functions give nothing, the ones called unsafe throw.
    EXPECT_EQ(Answer([] { return Helper::UnsafeGetEntity({World}, nullptr); }),
              "GetEntity type -1 is not implemented.");
    EXPECT_EQ(Answer([] { return Helper::UnsafeGetGameObject({Processor, 3, 1}, nullptr); }),
              "Entity Target[Processor.3.1] is not existed.");
    EXPECT_EQ(Answer([] { return VelinManager::Objects()->GetEntity(EntityType::WindowText, 0); }),
              "GetEntity type WindowText is not implemented.");
}

}  // namespace
}  // namespace Fennic::Velin
