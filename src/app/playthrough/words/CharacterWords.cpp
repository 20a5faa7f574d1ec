// Where characters look, and what their faces show.
#include "app/playthrough/Words.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/entities/BaseEntity.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Solvane {
namespace {

using Velin::CharaAnimController;

/// Only level angles count: a head that is turned to somebody looks up or down with its eyes.
constexpr float FacingAngle = 30;

Truths Faces(Arguments arguments) {
    // Only the thing's name is cut out here, from behind the first space: "Anna Shelf/Crate" gives
    // "Shelf/Crate". Without a space, `find` returns `npos`, which wraps to 0 when 1 is added, so
    // the whole text is the name.
    const std::string name = arguments.substr(arguments.find(' ') + 1);
    const auto thing = FindNamed(name);
    Truths pairs;
    for (const auto& anim : Host::SceneObject::FindAll<CharaAnimController>()) {
        if (!thing || !anim->HeadTransform) {
            continue;
        }
        const glm::vec3 facing = Host::ProjectOnPlane(anim->HeadTransform->Forward(), Host::Axis::Up);
        // Both directions lose their height before they are compared. A thing 1 m ahead and 2 m
        // down still lies at 0 degrees.
        const glm::vec3 way = Host::ProjectOnPlane(thing->Position() - anim->HeadTransform->Position(), Host::Axis::Up);
        if (Host::Angle(facing, way) <= FacingAngle) {
            pairs.insert(anim->ObjectName() + " " + name);
        }
    }
    return pairs;
}

// Ignores what was asked and lists each person with each shape that shows, so a person can have
// several pairs at once.
Truths Wears(Arguments) {
    Truths pairs;
    for (const auto& face : Host::SceneObject::FindAll<Host::SkinVisual>()) {
        const auto person = face->Self()->GetAbove<Velin::BaseEntity>();
        if (!person || !face->GetMesh()) {
            continue;
        }
        for (int index = 0; const Host::BlendShape& shape : face->GetMesh()->BlendShapes()) {
            // The index must advance for every shape, also for one that does not show, to stay in
            // step with the mesh's list. A weight of exactly 50 does not count.
            if (face->ShapeWeight(index++) > 50) {
                pairs.insert(person->ObjectName() + " " + shape.name);
            }
        }
    }
    return pairs;
}

}  // namespace

void AddCharacterWords(Words& words) {
    words.AddFinding("faces", Faces);
    words.AddFinding("wears", Wears);
}

}  // namespace Fennic::Solvane
