// Floors, walls and what stands between them: the player begins on a floor and can leap from there, runs into what
// looks solid, and nothing that he needs is inside of it.
#include "content/Solids.h"
#include "engine/core/VelinDefine.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "engine/scenes/descriptors/SceneDescriptorEvent.h"
#include "engine/scenes/placed/LoadAvatarComponent.h"
#include "engine/scenes/placed/LoadCharacterComponent.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "game/stealth_npc/npc/NPCSpawner.h"
#include "host/interaction/CarryInteractable.h"
#include "host/objects/Layers.h"
#include "host/panel/TextVisual.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/MeshVisual.h"
#include "sound/placed/FNSRegion.h"

namespace ContentCheck {
namespace {

using namespace Fennic;
using namespace Fennic::Velin;

constexpr glm::vec3 Up{0, 1, 0};

// Heights above the feet, in metres. What ends below the knees, such as a step, is not taken for
// an obstacle.
constexpr float Eyes = 1.6f;
constexpr float Knees = 0.5f;

/// Returns what is wrong with a place at which somebody stands, or an empty text. `drop` is how far the floor
/// may be below his feet.
std::string FaultOfStand(const glm::vec3& feet, const Solids& solids, float drop = 0.5f) {
    // Asks first about the points at eyes and knees, then sends a ray down the 1.1 m between them,
    // to meet what lies between the two. The assignment inside the condition runs only if the
    // first question found nothing, so `obstacle` is set in either case when the text is made.
    const auto* obstacle = solids.Around({feet + Up * Eyes, feet + Up * Knees});
    if (obstacle || (obstacle = solids.Meet({feet + Up * Eyes, -Up}, Eyes - Knees))) {
        return fmt::format("It is inside of \"{}\".", obstacle->ObjectName());
    }
    // The ray begins at the knees, so a floor slightly above the feet is found as well. With the
    // default drop it is 0.5 + 0.5 = 1 m long and ends half a metre below the feet.
    return solids.Meet({feet + Up * Knees, -Up}, Knees + drop) ? "" : "Nothing solid is below it.";
}

/// The same for a place at which the player begins to play.
std::string FaultOfSpawn(const Host::Transform& spawn, const Solids& solids) {
    if (const std::string fault = FaultOfStand(spawn.Position(), solids); !fault.empty()) {
        return fault;
    }
    // The length of 1 equals Knees plus the default drop in FaultOfStand. That check has just met
    // something on the same ray, which is why `floor` is used without a test for null. Whoever
    // changes Knees or the default drop has to change this length too.
    const auto* const floor = solids.Meet({spawn.Position() + Up * Knees, -Up}, 1);
    if (!floor->Self()->GetAbove<ITeleportTarget>(Host::Inactive::Include)) {
        return fmt::format(
            "Who moves by leaps cannot leave it: the floor \"{}\" needs a TeleportableCollider, or a "
            "TeleportBlockCollider if he shall stay.",
            floor->ObjectName());
    }
    return "";
}

CONTENT_RULE(PlayersWithHandsCanLeaveTheirSpawn) {
    Names withHands;
    // This pass must be complete before the next one, which looks up the names of the scenes in
    // it.
    ForAll<LoadAvatarComponent>(content, [&](const auto&, const Tree& tree) { withHands.insert(tree.name); });
    ForAll<SceneDescriptorEvent>(content, [&](const auto& descriptor, const Tree& tree) {
        const Names scenes = WithAddedScenes(content, {tree.name});
        // If one of the added scenes is not in the content, the floor may be in that one, and a
        // report would be groundless. Such scenes are passed over.
        const bool isWhole = std::ranges::all_of(scenes, [&](const auto& scene) { return content.HasScene(scene); });
        if (!isWhole || !withHands.contains(tree.name)) {
            return;
        }
        const Solids solids(content, scenes);
        for (const auto& spawn : descriptor.PlayerSpawns()) {
            // An empty spawn gives an empty fault, so the body, which dereferences it, is not
            // entered.
            if (const std::string fault = spawn ? FaultOfSpawn(*spawn, solids) : ""; !fault.empty()) {
                content.Report(content.PlaceOf(*spawn),
                               fmt::format("The spawn \"{}\": {}", spawn->ObjectName(), fault));
            }
        }
    });
}

/// Returns the wall or floor in which the thing is, or null. Furniture may open, so a thing can wait inside.
const Host::Collider* WallAround(const Host::Interactable& thing, const Solids& walls) {
    const auto shape = thing.Self()->GetBelow<Host::Collider>(Host::Inactive::Include);
    const Host::Bounds bounds = shape ? BoundsOf(*shape) : Host::Bounds();
    // The points asked about are the centre and two that lie a quarter of the size inside opposite
    // corners. A side from 0 to 0.4 m gives 0.1, 0.2 and 0.3. A thing that merely touches a wall
    // or sinks in a little at its edge thus has its points outside.
    const glm::vec3 inner = bounds.Size() / 4.0f;
    const auto* const wall =
        bounds.IsEmpty() ? nullptr : walls.Around({bounds.Centre(), bounds.low + inner, bounds.high - inner});
    // A Collider that belongs to the thing itself, somewhere below it, is no wall around it.
    return wall && !wall->Place()->IsBelow(*thing.Place()) ? wall : nullptr;
}

/// Returns what the front of the text is against, or null. What has a body can be turned round.
const Host::Collider* CoverOf(const Host::TextVisual& text, const Solids& solids) {
    constexpr float Near = 0.03f;
    // The front of a text looks against its Forward, hence the minus. The ray is 3 cm long, so a
    // sign further than that from the surface before it is let through.
    return text.Self()->GetAbove<Host::Body>(Host::Inactive::Include)
               ? nullptr
               : solids.Meet({text.Place()->Position(), -text.Place()->Forward()}, Near);
}

CONTENT_RULE(ThingsAndSignsStandFree) {
    for (const Tree& scene : content.Trees()) {
        if (!scene.isScene) {
            continue;
        }
        const Names scenes = WithAddedScenes(content, {scene.name});
        const Solids solids(content, scenes);
        // Two sets for one scene: texts are tested against everything solid, things only against
        // the layer of walls and floors. With `solids` here, a thing that waits in a closed drawer
        // would be reported.
        const Solids walls(content, scenes, {VelinDefine::LayerEnvironment});
        ForAllIn<Host::Interactable>(scene, [&](const auto& thing) {
            if (const auto* const wall = WallAround(thing, walls)) {
                content.Report(content.PlaceOf(thing),
                               fmt::format("\"{}\" is inside of \"{}\", where no hand can reach it.",
                                           thing.ObjectName(), wall->ObjectName()));
            }
        });
        ForAllIn<Host::TextVisual>(scene, [&](const auto& text) {
            if (const auto* const cover = CoverOf(text, solids)) {
                content.Report(content.PlaceOf(text),
                               fmt::format("The text \"{}\" cannot be read: its front is against \"{}\".",
                                           text.ObjectName(), cover->ObjectName()));
            }
        });
    }
}

/// Whether the mesh has a Collider, or stands in that of its parent or a sibling.
bool IsSolid(const Host::MeshVisual& mesh) {
    const auto& parent = mesh.Place()->Parent();
    // A mesh at the root has no parent, and the list is then empty. It has to be named with its
    // full type, so that both branches of the conditional agree.
    const auto around = parent ? parent->Self()->GetAllBelow<Host::Collider>(Host::Inactive::Include)
                               : Host::ScratchList<Host::Ref<Host::Collider>>();
    // For the neighbours, the middle of the mesh stands for the whole of it. A mesh that reaches
    // into a sibling's Collider only with its edge is not solid by this.
    const glm::vec3 middle = mesh.WorldBounds().Centre();
    // Colliders of the mesh and below it count without a look at their place. In both searches a
    // trigger does not count, since it stops nobody.
    return std::ranges::any_of(mesh.Self()->GetAllBelow<Host::Collider>(Host::Inactive::Include),
                               [](const auto& each) { return !each->IsTrigger(); }) ||
           std::ranges::any_of(
               around, [&](const auto& each) { return !each->IsTrigger() && BoundsOf(*each).Contains(middle); });
}

CONTENT_RULE(CollidersHaveASize) {
    for (const auto& [collider, place] : content.All<Host::Collider>()) {
        // The shortest side decides, and a negative one is reported as well: 2 by 3 by 0 m fails
        // just like 2 by 3 by -1 m.
        if (const glm::vec3 size = FieldOf<glm::vec3>(collider, "m_size"); std::min({size.x, size.y, size.z}) <= 0) {
            content.Report(place / "m_size", "A side without a length stops nobody.");
        }
    }
}

/// The layer matters for nothing but what is solid.
CONTENT_RULE(SurroundingsAreSolid) {
    // Looked up once by name, as the objects carry their layer as a number.
    const int environment = Host::Layers::Index(VelinDefine::LayerEnvironment);
    for (const auto& [mesh, place] : content.All<Host::MeshVisual>()) {
        if (mesh.Self()->Layer() == environment && !IsSolid(mesh)) {
            content.Report(
                place,
                "One walks through it: it has no Collider, or only a trigger. If that is meant, leave out the layer "
                "Environment.");
        }
    }
}

CONTENT_RULE(PlayersFitIntoRegions) {
    constexpr float Shoulders = 0.3f;
    for (const auto& [region, place] : content.All<FNSound::FNSRegion>()) {
        // Each Collider on the region's object is judged alone, so one that is too thin is
        // reported even if another is large enough. A zone of 2 by 3 by 0.2 m fails, because 0.2
        // is less than 0.3.
        for (const auto& zone : region.Self()->GetAll<Host::Collider>()) {
            if (const glm::vec3 size = BoundsOf(*zone).Size(); std::min({size.x, size.y, size.z}) < Shoulders) {
                content.Report(place, fmt::format("Nobody fits into its Collider: it is {:.2f} m wide, {:.2f} m high "
                                                  "and {:.2f} m deep.",
                                                  size.x, size.y, size.z));
            }
        }
    }
}

// Asks only for room and a floor, not for a target to leap to, as FaultOfSpawn would. Scenes with
// an event descriptor are left out here.
CONTENT_RULE(BackgroundsHaveAFloor) {
    ForAll<BaseSceneDescriptor>(content, [&](const auto& descriptor, const Tree& tree) {
        if (!tree.isScene || dynamic_cast<const BaseEventSceneDescriptor*>(&descriptor)) {
            return;
        }
        const Solids solids(content, WithAddedScenes(content, {tree.name}));
        for (const auto& spawn : descriptor.PlayerSpawns()) {
            if (const std::string fault = spawn ? FaultOfStand(spawn->Position(), solids) : ""; !fault.empty()) {
                content.Report(content.PlaceOf(*spawn),
                               fmt::format("The spawn \"{}\": {}", spawn->ObjectName(), fault));
            }
        }
    });
}

CONTENT_RULE(PeopleStandOnAFloor) {
    constexpr float Shoulders = 0.4f;
    // Passed as `drop`, so the ray from the knees is 1.5 m long and finds a floor up to 1 m below
    // the feet.
    constexpr float Furniture = 1;  // on which a cat may sit, and which need not be solid
    for (const Tree& scene : content.Trees()) {
        // A tree that is no scene has no surroundings to stand in. It gets an empty set of names,
        // and below only the distance to its spawns is checked.
        const Solids solids(content, scene.isScene ? WithAddedScenes(content, {scene.name}) : Names());
        // Takes any class of person, as the spawners and the character components are checked in
        // the same way. It refers to `solids` and `scene` of this turn of the loop.
        const auto check = [&](const auto& person) {
            const glm::vec3 feet = person.Place()->Position();
            std::string fault = scene.isScene ? FaultOfStand(feet, solids, Furniture) : "";
            ForAllIn<BaseSceneDescriptor>(scene, [&](const auto& descriptor) {
                for (const auto& spawn : descriptor.PlayerSpawns()) {
                    // A spawn within 0.4 m of the feet replaces a fault found before, so each
                    // person is reported once at most.
                    if (spawn && glm::distance(spawn->Position(), feet) < Shoulders) {
                        fault = "The player begins in the same place.";
                    }
                }
            });
            if (!fault.empty()) {
                content.Report(content.PlaceOf(person), fmt::format("\"{}\": {}", person.ObjectName(), fault));
            }
        };
        ForAllIn<Solvane::NPC::NPCSpawner>(scene, check);
        ForAllIn<LoadCharacterComponent>(scene, check);
    }
}

/// Returns why no hand takes the thing, or an empty text.
std::string FaultOfReach(const Host::Interactable& thing, const Solids& solids) {
    // Lengths in metres. The texts returned below have no subject, because ThingsAreWithinReach
    // puts the name of the thing before them.
    constexpr float Lowest = 0.3f;
    constexpr float Highest = 2;
    constexpr float LargestFind = 0.5f;
    constexpr float LargestThing = 2;
    const auto mesh = thing.Self()->GetBelow<Host::MeshVisual>(Host::Inactive::Include);
    const glm::vec3 size = mesh ? mesh->WorldBounds().Size() : glm::vec3();
    const bool isFind = thing.Self()->Get<InventoryItemStateComponent>() != nullptr;
    // The limit depends on the kind of thing: with a longest side of 0.7 m an inventory item is
    // too large, while another thing may have up to 2 m. Without a mesh the size is 0 and this
    // check passes.
    if (const float longest = std::max({size.x, size.y, size.z}); longest > (isFind ? LargestFind : LargestThing)) {
        return fmt::format("is too large for a hand: {:.2f} m.", longest);
    }
    const auto shape = thing.Self()->GetBelow<Host::Collider>(Host::Inactive::Include);
    if (!shape) {
        return "";
    }
    const glm::vec3 centre = BoundsOf(*shape).Centre();
    // Entered only if there is a floor below the centre. Heights from 0.3 to 2 m pass. At 0.2 m a
    // thing passes only if it has no IReachHint, and at 2.1 m none does.
    if (const auto height = solids.HeightAboveFloor(centre)) {
        const bool mayWalk = !dynamic_cast<const Solvane::Interaction::IReachHint*>(&thing);  // a crab does
        const bool isWithinReach = *height <= Highest && (*height >= Lowest || mayWalk);
        return isWithinReach ? "" : fmt::format("is out of a hand's reach, {:.2f} m above the floor.", *height);
    }
    // Without a floor below, the thing may have sunk through one. A ray of 2 m upwards looks for
    // it, and what it meets counts as a floor only if it belongs to a teleport target, so a shelf
    // or a ceiling without one does not.
    const auto* const above = solids.Meet({centre, Up}, Highest);
    if (above && above->Self()->GetAbove<ITeleportTarget>(Host::Inactive::Include)) {
        return "is below the floor.";
    }
    // Only inventory items must have a floor below them. Other things pass without one.
    return isFind ? "has no floor below it." : "";
}

CONTENT_RULE(ThingsAreWithinReach) {
    for (const Tree& scene : content.Trees()) {
        if (!scene.isScene) {
            continue;
        }
        const Solids solids(content, WithAddedScenes(content, {scene.name}));
        ForAllIn<Host::Interactable>(scene, [&](const auto& thing) {
            const bool isTaken = dynamic_cast<const Solvane::Interaction::IReachHint*>(&thing) ||
                                 dynamic_cast<const Host::CarryInteractable*>(&thing);  // others are pointed at
            if (const std::string fault = isTaken ? FaultOfReach(thing, solids) : ""; !fault.empty()) {
                content.Report(content.PlaceOf(thing), fmt::format("\"{}\" {}", thing.ObjectName(), fault));
            }
        });
    }
}

}  // namespace
}  // namespace ContentCheck
