// The frame that fades in around a thing while the player points at it to examine it. Its colour shows the thing's
// status, and its apparent size is the same from every distance.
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
    /// Sets the colour of the frame for this status. The opacity does not change.
    void SetStatus(ExamineDefine::ObjectStatus status);

    /// Sets how far the box is open, from 0 to 1: the frame's opacity, and the progress of `_tweenersSelect`.
    void TweenOpen(float f);

private:
    void OnPopupAwake() override;
    void OnSetVisible(bool flag) override;
    Host::Sequence GetTweenSequenceOpen() override;
    Host::Sequence GetTweenSequenceClose() override;
    void OnFrame() override;

    Host::Tween TweenTo(float value);

    Host::Ref<DataExamineSkinSet> _skinSet;
    Host::Ref<Host::SceneObject> _content;         // everything visible
    Host::Ref<Host::Transform> _contentTransform;  // scaled with the distance from the head
    float _scalingBaseLength = 10;                 // distance from the head at which the scale is 1, in metres
    Host::Ref<UISkinColorSetter> _skinFrames;
    float _openDuration = 1;   // seconds for opening and for closing
    float _closeDuration = 1;  // unused
    std::vector<Host::Ref<BaseTweenHelper>> _tweenersSelect;

    float _tweenValue = 0;
    float _alpha = 1;
};

}  // namespace Fennic::Velin
