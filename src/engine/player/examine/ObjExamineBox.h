// The frame that fades in around a thing to examine while the player points at it. Its colour tells the thing's status,
// and it looks equally large from every distance.
#pragma once

#include "engine/player/examine/BaseObjPoolablePopup.h"
#include "engine/player/examine/DataExamineSkinSet.h"

#include <vector>

namespace Fennic {
class BaseTweenHelper;
}

namespace Fennic::Velin {

class UISkinColorSetter;

class ObjExamineBox final : public BaseObjPoolablePopup {
    HOST_TYPE(ObjExamineBox, BaseObjPoolablePopup, HOST_FIELD(_skinSet), HOST_FIELD(_content),
              HOST_FIELD(_contentTransform), HOST_FIELD(_scalingBaseLength), HOST_FIELD(_skinFrames),
              HOST_FIELD(_openDuration), HOST_FIELD(_closeDuration), HOST_FIELD(_tweenersSelect))

public:
    /// Gives the frame the colour of this status. Its opacity stays.
    void SetStatus(ExamineDefine::ObjectStatus status);

    /// Shows the box so far open, from 0 to 1: that is the frame's opacity, and the weight of its moving parts.
    void TweenOpen(float f);

private:
    void OnPopupAwake() override;
    void OnSetVisible(bool flag) override;
    Host::Sequence GetTweenSequenceOpen() override;
    Host::Sequence GetTweenSequenceClose() override;
    void OnFrame() override;

    Host::Tween TweenTo(float value);

    Host::Ref<DataExamineSkinSet> _skinSet;
    Host::Ref<Host::SceneObject> _content;         // all that is to be seen
    Host::Ref<Host::Transform> _contentTransform;  // is scaled with the distance
    float _scalingBaseLength = 10;                 // the distance from the head, in metres, at which that scale is 1
    Host::Ref<UISkinColorSetter> _skinFrames;
    float _openDuration = 1;   // the seconds of a whole opening, and of a whole closing too
    float _closeDuration = 1;  // content may set it; nothing reads it
    std::vector<Host::Ref<BaseTweenHelper>> _tweenersSelect;

    float _tweenValue = 0;
    float _alpha = 1;
};

}  // namespace Fennic::Velin
