// The credit roll: a component that moves the lines up over time, and the timeline track that sets its time.
//
//     { "$type": "CreditTextControllPlayable", "_creditListBase": "#lines", "Speed": 0.2, "RotationInterval": 0 }
//     { "$type": "CreditTextControllTrack", "name": "Roll", "clips": [ { "start": 0, "duration": 35, "content": {} } ] }
//
// The lines are authored as children of `_creditListBase`. A track needs one clip; of several, only the last is used.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {

class CreditTextControllPlayable final : public Host::Component {
    HOST_TYPE(CreditTextControllPlayable, Host::Component, HOST_FIELD(TextBase), HOST_FIELD(TextAsset),
              HOST_FIELD(LineSpace), HOST_FIELD(Speed), HOST_FIELD(RotationInterval), HOST_FIELD(_startHeight),
              HOST_FIELD(Time), HOST_FIELD(TotalTime), HOST_FIELD(_creditLists), HOST_FIELD(_creditListBase),
              HOST_FIELD(_textMessage), HOST_FIELD(_fontSize))

public:
    double Time = 0;  // the seconds of the roll so far, which the track writes
    float Speed = 1;  // how far the lines rise in a second

    /// Each line turns once about its vertical axis while it rises this far. With 0 the lines do not turn.
    float RotationInterval = 20;

    /// The height by which the turn of each line lags behind that of the line above it.
    float LineSpace = 5;

    // Content may set these; the roll reads none of them.
    Host::Ref<Host::SceneObject> TextBase;
    Host::Ref<Host::Object> TextAsset;
    double TotalTime = 0;

private:
    void OnStarted() override { TotalTime = 0; }
    void OnLateFrame() override;

    Host::Ref<Host::SceneObject> _creditListBase;            // the parent of all lines
    std::vector<Host::Ref<Host::SceneObject>> _creditLists;  // the lines that turn, from top to bottom
    float _startHeight = -100;  // the base's height at which the first line has the angle 0

    std::vector<std::string> _textMessage;  // not read either
    float _fontSize = 1;
};

class CreditTextControllBehaviour final : public Host::TimelineBehaviour {
public:
    /// The clip that created this behaviour.
    std::weak_ptr<const Host::TimelineClip> Clip;
};

class CreditTextControllMixerBehaviour final : public Host::TimelineBehaviour {
public:
    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;
};

class CreditTextControllClip final : public Host::TimelineContent {
    HOST_TYPE(CreditTextControllClip, Host::TimelineContent)

public:
    std::shared_ptr<Host::TimelineBehaviour> CreatePlayable(Host::TimelineGraph& graph,
                                                            Host::SceneObject& owner) override;

    /// The clip whose content this is. The track sets it before it plays.
    std::weak_ptr<const Host::TimelineClip> clipPassThrough;
};

class CreditTextControllTrack final : public Host::TimelineTrack {
    HOST_TYPE(CreditTextControllTrack, Host::TimelineTrack)

public:
    std::string_view ContentType() const override { return "CreditTextControllClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;
};

}  // namespace Fennic::Velin
