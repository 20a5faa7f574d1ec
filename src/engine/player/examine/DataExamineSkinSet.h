// The look and the sounds of examining. The reticle, the box and the examine UI share one such asset.
#pragma once

#include "engine/investigation/SubjectLook.h"
#include "host/base/Color.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <glm/vec3.hpp>

#include <string>
#include <vector>

namespace Host {
class Sprite;
}

namespace Fennic::Velin {

namespace ExamineDefine {

/// The status of a thing that the popups show. `SelectableFocused`: selectable, and the player points at it.
HOST_ENUM(ObjectStatus, Selectable, SelectableFocused, UnSelectable, Completed)

}  // namespace ExamineDefine

/// The look of one status. Other code calls it `DataExamineSkinSet::StatusSet`.
struct ExamineStatusSet {
    HOST_TYPE(ExamineStatusSet, void, HOST_FIELD(Status), HOST_FIELD(StatusColor), HOST_FIELD(isVisible),
              HOST_FIELD(FrameScale), HOST_FIELD(NameAnchoredPosition))

    ExamineDefine::ObjectStatus Status = ExamineDefine::ObjectStatus::Selectable;
    Host::Color StatusColor{1, 1, 1};   // colour of the box and of the reticle's icon frame
    bool isVisible = true;              // whether the reticle's body may open
    float FrameScale = 1;               // scale of the reticle's icon frame while its body is closed
    glm::vec3 NameAnchoredPosition{0};  // position of the reticle's small name, in points; z is ignored
};

class DataExamineSkinSet final : public Host::Object {
    HOST_TYPE(DataExamineSkinSet, Host::Object, HOST_FIELD(ParamsStatusSet), HOST_FIELD(m_type1Icon),
              HOST_FIELD(m_type2Icon), HOST_FIELD(m_type3Icon), HOST_FIELD(m_type1Label), HOST_FIELD(m_type2Label),
              HOST_FIELD(m_type3Label), HOST_FIELD(NameSoundEnter), HOST_FIELD(NameSoundSelectObject),
              HOST_FIELD(NameSoundEndText), HOST_FIELD(NameSoundSync), HOST_FIELD(NameSoundPanelOpen),
              HOST_FIELD(NameSoundPanelExtend))

    using Image = Host::Ref<Host::Sprite>;

public:
    using StatusSet = ExamineStatusSet;

    /// Returns the look of this status. Throws `MissingKeyException` when there is none.
    const StatusSet& Get(ExamineDefine::ObjectStatus status) const;

    /// Return the icon and the label for a type. Empty for an unknown type.
    Image GetTypeIcon(SubjectImageType imageType) const;
    Image GetTypeLabel(SubjectImageType imageType) const;

    std::vector<StatusSet> ParamsStatusSet;

    /// The sound cue that plays when the laser enters a thing.
    std::string NameSoundSelectObject;

    // Further sound cues. The engine does not play them.
    std::string NameSoundEnter;
    std::string NameSoundEndText;
    std::string NameSoundSync;
    std::string NameSoundPanelOpen;
    std::string NameSoundPanelExtend;

private:
    Image m_type1Icon;
    Image m_type2Icon;
    Image m_type3Icon;
    Image m_type1Label;
    Image m_type2Label;
    Image m_type3Label;
};

}  // namespace Fennic::Velin
