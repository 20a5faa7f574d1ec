// Finds the props of a townsperson by the names that his row in a spreadsheet gives them:
//
//     const auto holder = lookup->CreatePropHolder("Baker_0", "Baker_2");     // one skinned prop, with clips 0 and 2
#pragma once

#include "engine/scenes/placed/ComponentReferences.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Solvane::NPC {

class NPCPropLookupList final : public Host::Object {
    HOST_TYPE(NPCPropLookupList, Host::Object, HOST_FIELD(PropList), HOST_FIELD(SkinningNPCPropList))

public:
    /// A static figure is modelled in its pose. A skinned one gets its pose from a clip.
    HOST_INNER_ENUM(PropType, Static, Skinned)

    /// The idle and the talking figure of one townsperson.
    struct PropHolder {
        HOST_TYPE(PropHolder, void, HOST_FIELD(Type), HOST_FIELD(IdleGlobalProp), HOST_FIELD(TalkingGlobalProp),
                  HOST_FIELD(IdleMotionIndex), HOST_FIELD(TalkingMotionIndex))

        PropType Type = PropType::Static;
        Velin::ComponentReferenceProp IdleGlobalProp;
        Velin::ComponentReferenceProp TalkingGlobalProp;
        int IdleMotionIndex = 0;  // both are clips of the prop's `EntityPropAnimationAddon`, for skinned figures
        int TalkingMotionIndex = 0;
    };

    struct NPCProp {
        HOST_TYPE(NPCProp, void, HOST_FIELD(Name), HOST_FIELD(Prop))

        std::string Name;
        Velin::ComponentReferenceProp Prop;
    };
    using SkinningNPCProp = NPCProp;

    /// Two names of the form "NAME_CLIP" that share a skinned prop give that prop. Other names are those of static
    /// props; one that is not listed throws `MissingKeyException`.
    PropHolder CreatePropHolder(std::string_view idle, std::string_view talking) const;

    std::vector<NPCProp> PropList;
    std::vector<SkinningNPCProp> SkinningNPCPropList;
};

}  // namespace Fennic::Solvane::NPC
