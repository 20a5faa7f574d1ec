// Characters are rigged as their gaze expects, and commands name motions and faces that their targets have.
#include "content/Content.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/characters/data/DataAnimations.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/data/VelinAddress.h"
#include "host/base/Math.h"
#include "host/picture/visuals/SkinVisual.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

CONTENT_RULE(LookPointsAreThreeObjectsBesideTheBones) {
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        const std::unordered_set points{anim.LookAtDefault, anim.TargetTransform, anim.BeforeTransform};
        const auto isMisplaced = [&](const Host::Ref<Host::Transform>& point) {
            return !point || (anim.RootBoneTransform && point->IsBelow(*anim.RootBoneTransform));
        };
        if (anim.HeadTransform && (points.size() < 3 || std::ranges::any_of(points, isMisplaced))) {
            content.Report(place,
                           "LookAtDefault, TargetTransform and BeforeTransform have to be three objects, none "
                           "of them below a bone.");
        }
    }
}

CONTENT_RULE(EyesLookAlongTheirUpAxes) {
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        for (const auto& eye : {anim.LeftEye, anim.RightEye}) {
            if (eye && Host::Angle(eye->Up(), anim.Place()->Forward()) > 45) {
                content.Report(place, fmt::format("The up axis of {} has to point ahead.", eye->ObjectName()));
            }
        }
    }
}

CONTENT_RULE(FacesHaveTheirEyelidShapes) {
    for (const auto& [anim, place] : content.All<CharaAnimController>()) {
        const auto mesh = anim.FaceMesh ? anim.FaceMesh->GetMesh() : nullptr;
        if (mesh && mesh->BlendShapes().size() < 10 && !FieldOf<bool>(anim, "m_withoutLookAtMorphFlag")) {
            content.Report(place / "FaceMesh", "A face needs ten blend shapes: the gaze writes 6, 7 and 9.");
        }
    }
}

template <class Command>
void CheckMotionNames(Content& content) {
    const auto database = content.Asset<DataVelin>(VelinAddress::GetAddressMainDatabase());
    if (!database || !database->RefAnimations) {
        return;
    }
    for (const auto& [command, place] : content.All<Command>()) {
        for (const ParamEntityTarget& target : command.TargetEntities) {
            const auto& ids = database->RefAnimationCharaID;
            const int id = ids ? ids->FindCharaID(target.PrimaryIndex) : target.PrimaryIndex;
            const std::string& name = command.MotionName;
            const auto set =
                database->RefAnimations->FindCharacterData(MotionConst::GetMotionOwnerID(id, name), command.MotionType);
            if (target.Type == EntityTargetType::Character &&
                !(set && (name.empty() || set->IsMotionParameterExist(name)))) {
                content.Report(place / "MotionName",
                               fmt::format("Character {} has no such motion.", target.PrimaryIndex));
            }
        }
    }
}

CONTENT_RULE(CommandsNameMotionsThatExist) {
    CheckMotionNames<CommandCharacterMotion>(content);
    CheckMotionNames<CommandCharacterExpression>(content);
}

}  // namespace
}  // namespace ContentCheck
