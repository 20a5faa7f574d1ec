// The one place that knows all controllers of the engine, so that `core/` includes none of its neighbours.
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/tables/VelinTextController.h"
#include "engine/text/windows/TextMessageController.h"

namespace Fennic::Velin {

template <class T>
Host::Ref<T> VelinManager::Make() {
    const auto controller = std::make_shared<T>();
    m_controllers.push_back(controller);
    return controller;
}

// The controllers start in this order.
void VelinManager::MakeControllers() {
    _busy = Make<BusyLocker>();
    _events = Make<VelinEvents>();
    _inputs = Make<VelinInput>();
    _states = Make<VelinStateController>();
    _screen = Make<VelinScreenController>();
    _storyline = Make<StorylineController>();
    _texts = Make<VelinTextController>();
    _textMessage = Make<TextMessageController>();
    Neighbours::Enter<ITextMessageController>(_textMessage);
    _sequence = Make<SequenceController>();
}

}  // namespace Fennic::Velin
