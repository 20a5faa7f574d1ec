// The presentations of the loading screen. `LoadingScreenManager` shows one of them at a time by activating its object.
// They use scaled time, so they stop while the game is paused.
//
// Put all visible objects on the layer "Loading": the cameras show no other layer while the engine is busy.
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

    /// Called with the pattern index on every presentation, when the manager starts and at each change.
    virtual void OnPatternChanged(int index) = 0;

    /// Called once, when the manager starts.
    virtual void OnParentStart() = 0;

    /// Called in each frame while this presentation is visible.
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

/// The base of presentations that show a sequence of frames, like a flip book.
class BaseUILoadingScreenFrames : public BaseUILoadingScreen {
    HOST_TYPE(BaseUILoadingScreenFrames, BaseUILoadingScreen, HOST_FIELD(_parentObject),
              HOST_FIELD(_durationToSwapFrame))

public:
    void SetVisible(bool isVisible) final;
    void OnParentStart() final { ShowFrame(_swapIndex); }

    /// Shows the next frame when it is due. Never skips a frame.
    void OnRoutineUpdate() final;

protected:
    virtual int FrameCount() const = 0;
    virtual void ShowFrame(int index) = 0;

private:
    Host::Ref<Host::SceneObject> _parentObject;
    float _durationToSwapFrame = 1;  // seconds for each frame
    int _swapIndex = 0;
    float _timerSwap = 0;
};

/// A flip book of visuals, of which one is enabled at a time. An empty entry is a blank frame.
class UILoadingScreenRenderer final : public BaseUILoadingScreenFrames {
    HOST_TYPE(UILoadingScreenRenderer, BaseUILoadingScreenFrames, HOST_FIELD(_renderers))

public:
    void OnPatternChanged(int /*index*/) override {}

private:
    int FrameCount() const override { return static_cast<int>(_renderers.size()); }
    void ShowFrame(int index) override;

    std::vector<Host::Ref<Host::Visual>> _renderers;
};

/// A flip book of the sprites in one switcher. A second switcher shows the sprite for the pattern index, if there is
/// one.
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
