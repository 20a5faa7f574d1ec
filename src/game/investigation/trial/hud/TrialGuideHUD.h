// The board of one topic of a trial. The current topic's board is large and lit, the others are small and grey.
// `TrialTopicControlProp` gives it its content. "Hearing/Topic" is the template.
//
// A board unfolds its text for a while when its topic becomes current, and for as long as the player points at it then.
// Its animator has the states "TRI_GuideHUD_Before_FrameIn" and "..._FrameOut", and the same with "After" for a topic
// that is solved.
#pragma once

#include "host/objects/Component.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"
#include "host/tweens/Tween.h"

#include <vector>

namespace Host {
class Sprite;
class SpriteVisual;
class StateAnimator;
class TextBinder;
class Visual;
}  // namespace Host

namespace Fennic::Velin {
class InteractionTrigger;
}

namespace Fennic::Velin::Props::Inspection {

class TrialGuideHUD final : public Host::Component {
    HOST_TYPE(TrialGuideHUD, Host::Component, HOST_FIELD(m_trigger), HOST_FIELD(wrapper), HOST_FIELD(m_animator),
              HOST_FIELD(m_boardInitSpriteRenderer), HOST_FIELD(m_boardCompletedSpriteRenderer), HOST_FIELD(m_text),
              HOST_FIELD(m_frameRenderers), HOST_FIELD(m_spriteRenderers), HOST_FIELD(m_number),
              HOST_FIELD(m_numberSprite), HOST_FIELD(m_openDurationSecond), HOST_FIELD(m_delaySecond),
              HOST_FIELD(m_scalingDurationSecond), HOST_FIELD(m_ditherDuration), HOST_FIELD(m_activeScale),
              HOST_FIELD(m_disableScale))

    using Picture = Host::Ref<Host::SpriteVisual>;

public:
    enum class State { Disable, Active };

    /// Shows the board as topic `index`, which counts from 0. An empty sprite keeps the thumbnail as it is.
    void UpdateParam(int index, bool isCompleted, const Host::TextRef& localizedString,
                     const Host::Ref<Host::Sprite>& sprite);
    bool IsCompleted() const { return m_isCompleted; }

    State GetState() const { return m_state.Value(); }
    void Activate() { m_state.Set(State::Active); }
    void Deactivate() { m_state.Set(State::Disable); }

    /// Unfolds the text. With `shouldAfterClose` it folds again by itself.
    void Open(bool shouldAfterClose);
    void Close();

    /// Fades the whole board to an opacity from 0 to 1.
    void Dither(float endValue);
    void Show() { Dither(1); }
    void Hide() { Dither(0); }

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void ShowState(State state);
    void After(float seconds, std::move_only_function<void()> step);

    Host::Ref<InteractionTrigger> m_trigger;
    Host::Ref<Host::SceneObject> wrapper;  // is hidden until the board has content
    Host::Ref<Host::StateAnimator> m_animator;
    Picture m_boardInitSpriteRenderer;       // its face until the topic is solved
    Picture m_boardCompletedSpriteRenderer;  // and from then on
    Host::Ref<Host::TextBinder> m_text;
    std::vector<Host::Ref<Host::Visual>> m_frameRenderers;  // all that fades, besides thumbnails and number
    std::vector<Picture> m_spriteRenderers;                 // show the thumbnail
    Picture m_number;                                       // is shown while the topic is not the current one
    std::vector<Host::Ref<Host::Sprite>> m_numberSprite;    // by the topic's index

    // In seconds.
    float m_openDurationSecond = 0;  // how long it stays open by itself
    float m_delaySecond = 0;         // from `Close` to the folding
    float m_scalingDurationSecond = 0;
    float m_ditherDuration = 0;

    float m_activeScale = 1;
    float m_disableScale = 1;

    Host::ReactiveValue<State> m_state{State::Disable};
    bool m_isCompleted = false;
    bool m_initialized = false;
    Host::Tween m_folding;
    Host::Tween m_fading;
    Host::Tween m_scaling;
};

}  // namespace Fennic::Velin::Props::Inspection
