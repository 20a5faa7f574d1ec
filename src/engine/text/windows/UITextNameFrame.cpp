/*
 * Resizes a line sprite at each new layout of the name, from a distance measured beforehand.
 */
#include "engine/text/windows/UITextNameFrame.h"

#include "host/objects/Transform.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {

void UITextNameFrame::OnCreated() {
    Measure();
    _textTarget->LaidOutAsObservable().Subscribe([this] { FitToName(); }).AddTo(this);
}

void UITextNameFrame::DebugChangeText() {
    Measure();
    FitToName();
}

void UITextNameFrame::Measure() {
    _minX = std::abs(Place()->LocalPosition().x);
    _originalSize = _sprite->Size();
}

void UITextNameFrame::FitToName() {
    // At distance 3, a name 2 wide and a gap of 0.1 leave 1.9. A name that is too wide gives 0,
    // not a negative width.
    _sprite->SetSize({std::max(_minX - _textTarget->RenderedWidth() / 2 - _spacing, 0.0f), _originalSize.y});
}

}  // namespace Fennic::Velin
