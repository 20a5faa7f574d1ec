/*
 * Switches loading screen presentations on and off through a parent object and runs the flip
 * books. The frame base class owns the timer and index, while its derived classes supply the frame
 * count and display a given frame.
 */
#include "engine/text/loading/UILoadingScreens.h"

#include "foundation/data/SpriteSwitcher.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Velin::Velface {

void UILoadingScreenAnimator::SetVisible(bool isVisible) {
    m_parentObject->SetActive(isVisible);
}

// ---- Flip books ----

void BaseUILoadingScreenFrames::SetVisible(bool isVisible) {
    _parentObject->SetActive(isVisible);
}

void BaseUILoadingScreenFrames::OnRoutineUpdate() {
    _timerSwap += Host::Clock::FrameTime();
    if (_timerSwap >= _durationToSwapFrame) {
        // Keeps the excess so the pace does not drift: with 1 s per frame, a timer at 1.25 s
        // continues from 0.25 s. After a long hitch, the remainder is worked off one frame per
        // update.
        _timerSwap -= _durationToSwapFrame;
        // Three frames run 0, 1, 2, 0; with no frames the index stays 0.
        _swapIndex = _swapIndex + 1 < FrameCount() ? _swapIndex + 1 : 0;
        ShowFrame(_swapIndex);
    }
}

void UILoadingScreenRenderer::ShowFrame(int index) {
    for (int i = 0; i < FrameCount(); ++i) {
        if (const auto& frame = _renderers[i]) {
            frame->SetEnabled(i == index);
        }
    }
}

int UILoadingScreenSprite::FrameCount() const {
    return _switcherFrame->Count();
}

void UILoadingScreenSprite::ShowFrame(int index) {
    _switcherFrame->ChangeSprite(index);
}

void UILoadingScreenSprite::OnPatternChanged(int index) {
    if (_switcherPattern) {
        _switcherPattern->ChangeSpriteOrNull(index);
    }
}

}  // namespace Fennic::Velin::Velface
