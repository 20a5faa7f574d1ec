// Dissolves an object and its children, and moves the height above which they are cut off:
//
//     { "$type": "MaterialControlTrack", "name": "Statue", "clips": [
//         { "start": 0, "duration": 2, "content": { "m_mode": "FadeIn", "m_initPosition": 0, "m_endPosition": 2 } } ] }
//
// During a clip all active visuals share a copy of the first visual's material, which needs the look "Dissolve".
// Outside the clips, and while the timeline is paused, each has its own material again. Where several clips dissolve
// one visual at a time, also of several timelines, the one that began last is seen.
#pragma once

#include "foundation/animation/Easing.h"
#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace Fennic::Velin::Timeline::MaterialControl {

class MaterialControlClip final : public Host::TimelineContent {
    HOST_TYPE(MaterialControlClip, Host::TimelineContent, HOST_FIELD(m_mode), HOST_FIELD(m_fadeEase),
              HOST_FIELD(m_initPosition), HOST_FIELD(m_endPosition), HOST_FIELD(m_positionEase))

public:
    HOST_INNER_ENUM(Mode, FadeIn, FadeOut)

    /// Whether "_DissolveAlpha" runs from 0 to 1, and not from 1 to 0.
    bool IsFadeIn() const { return m_mode == Mode::FadeIn; }
    EasingFunction FadeEase() const { return m_fadeEase; }

    /// "_VerticalPosition" at the clip's start and end, as heights in the world.
    float InitPosition() const { return m_initPosition; }
    float EndPosition() const { return m_endPosition; }
    EasingFunction PositionEase() const { return m_positionEase; }

    std::shared_ptr<Host::TimelineBehaviour> CreatePlayable(Host::TimelineGraph& graph,
                                                            Host::SceneObject& owner) override;

private:
    Mode m_mode = Mode::FadeIn;
    EasingFunction m_fadeEase = EasingFunction::Linear;
    float m_initPosition = 0;
    float m_endPosition = 0;
    EasingFunction m_positionEase = EasingFunction::Linear;
};

class MaterialControlBehaviour final : public Host::TimelineBehaviour {
public:
    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;
    void OnPaused() override;

    Host::Ref<MaterialControlClip> Clip;

private:
    struct Wearer {
        Host::Ref<Host::Visual> visual;
        Host::Ref<Host::Material> original;  // or the working copy of a clip that began earlier
    };

    void PutOnWorkingCopy(const Host::SceneObject& root);
    void GiveBack(const Wearer& wearer) const;

    static inline std::vector<MaterialControlBehaviour*> s_active;  // those with a working copy

    Host::Ref<Host::Material> m_mat;  // the working copy; empty outside the clip
    std::vector<Wearer> m_renderers;
};

class MaterialControlTrack final : public Host::TimelineTrack {
    HOST_TYPE(MaterialControlTrack, Host::TimelineTrack)

public:
    std::string_view ContentType() const override { return "MaterialControlClip"; }
};

}  // namespace Fennic::Velin::Timeline::MaterialControl
