/*
 * In each frame, lets the widget on the same object take input only if its sequence has no
 * commands or is playable now.
 */
#include "engine/scenes/placed/SequenceWidget.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "host/panel/Widget.h"

namespace Fennic::Velin {

void SequenceWidget::OnFrame() {
    const auto widget = Self()->Get<Host::Widget>();
    const auto sequence = Self()->Get<BaseSequenceComponent>();
    if (widget && sequence) {
        widget->SetIsInteractable(sequence->CommandList().List.empty() || sequence->IsPlayable());
    }
}

}  // namespace Fennic::Velin
