// The presentations of the loading screen. `LoadingScreenManager` shows one of them at a time, by switching an object
// of theirs on. They move on scaled time, so they stand still while the game is paused.
//
// Put everything that they show on the layer "UI": the eyes see no other while the engine is busy.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {
class Visual;
}

namespace Fennic {
class SpriteSwitcher;
}

namespace Fennic::Velin::Velface {

class BaseUILoadingScreen : public Host::Component {
    HOST_TYPE(BaseUILoadingScreen, Host::Component)

public:
    virtual void SetVisible(bool isVisible) = 0;

    /// Tells every presentation the pattern index, at the manager's start and at each change.
    virtual void OnPatternChanged(int index) = 0;

    /// Called once, when the manager starts.
    virtual void OnParentStart() = 0;

    /// Called in each frame in which this presentation is shown.
    virtual void OnRoutineUpdate() = 0;
};

/// Shows an object that animates itself while it is active.
class UILoadingScreenAnimator final : public BaseUILoadingScreen {
    HOST_TYPE(UILoadingScreenAnimator, BaseUILoadingScreen, HOST_FIELD(m_parentObject))

public:
    void SetVisible(bool isVisible) override;
    void OnPatternChanged(int /*index*/) override {}
    void OnParentStart() override {}
    void OnRoutineUpdate() override {}

private:
    Host::Ref<Host::SceneObject> m_parentObject;
};

/// The base of the presentations that show their frames in turn, like a flip book.
class BaseUILoadingScreenFrames : public BaseUILoadingScreen {
    HOST_TYPE(BaseUILoadingScreenFrames, BaseUILoadingScreen, HOST_FIELD(_parentObject),
              HOST_FIELD(_durationToSwapFrame))

public:
    void SetVisible(bool isVisible) final;
    void OnParentStart() final { ShowFrame(_swapIndex); }

    /// Goes on by one frame at most.
    void OnRoutineUpdate() final;

protected:
    virtual int FrameCount() const = 0;
    virtual void ShowFrame(int index) = 0;

private:
    Host::Ref<Host::SceneObject> _parentObject;
    float _durationToSwapFrame = 1;  // seconds for which each frame stays
    int _swapIndex = 0;
    float _timerSwap = 0;
};

/// Its frames are visuals, of which one is enabled at a time. An empty entry is a blank frame.
class UILoadingScreenRenderer final : public BaseUILoadingScreenFrames {
    HOST_TYPE(UILoadingScreenRenderer, BaseUILoadingScreenFrames, HOST_FIELD(_renderers))

public:
    void OnPatternChanged(int /*index*/) override {}

private:
    int FrameCount() const override { return static_cast<int>(_renderers.size()); }
    void ShowFrame(int index) override;

    std::vector<Host::Ref<Host::Visual>> _renderers;
};

/// Its frames are the sprites of one switcher. A second switcher shows the sprite of the pattern, if it has one.
class UILoadingScreenSprite final : public BaseUILoadingScreenFrames {
    HOST_TYPE(UILoadingScreenSprite, BaseUILoadingScreenFrames, HOST_FIELD(_switcherFrame),
              HOST_FIELD(_switcherPattern))

public:
    void OnPatternChanged(int index) override;

private:
    int FrameCount() const override;
    void ShowFrame(int index) override;

    Host::Ref<SpriteSwitcher> _switcherFrame;
    Host::Ref<SpriteSwitcher> _switcherPattern;  // may be missing
};

}  // namespace Fennic::Velin::Velface
