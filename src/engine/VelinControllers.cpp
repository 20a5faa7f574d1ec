// The one place that knows all controllers of the engine, so that `core/` includes none of its neighbours.
#include "engine/commands/sound/SoundController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/data/DataSceneConfig.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/player/interaction/InteractionSelectionController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/tables/VelinTextController.h"
#include "engine/text/windows/TextMessageController.h"
#include "foundation/core/IFactory.h"

namespace Fennic::Velin {

// Because the template is defined in this source file, calls that deduce new types belong here
// too. Arguments arrive as const references, so a constructor can copy them but cannot take them
// over by moving.
template <class T, class... Arguments>
Host::Ref<T> VelinManager::Make(const Arguments&... arguments) {
    const auto controller = std::make_shared<T>(arguments...);
    // The list shares ownership with the returned reference, and its order is the order in which
    // the `Make` calls finish.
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
    _sound = Make<SoundController>();
    // `_sceneConfig` is dereferenced without a check, so it must be set before this method runs.
    _scenes = Make<VelinSceneController>(*_sceneConfig);
    _preloads = Make<PreloadController>();
    _storyline = Make<StorylineController>();
    _objects = Make<VelinObjectController>();
    _texts = Make<VelinTextController>();
    _textMessage = Make<TextMessageController>();
    _sequence = Make<SequenceController>();
    // The argument is evaluated first. Without a factory, the `InteractionSelectionController`
    // therefore enters `m_controllers` ahead of the controller that receives it; a selection
    // controller from the factory is not appended by this line.
    _interaction = Make<VelinInteractionController>(m_selectionFactory ? m_selectionFactory->Create()
                                                                       : Make<InteractionSelectionController>());
    // It bypasses `Make`, so this method does not append it to `m_controllers`.
    _locomotion = m_locomotion.As<LocomotionController>();  // a component of the hub's scene

    // The entries follow after all constructors have run, so a constructor above cannot count on
    // finding a neighbour that is entered here.
    Neighbours::Enter<ISoundController>(_sound);
    Neighbours::Enter<IVelinSceneController>(_scenes);
    Neighbours::Enter<IPreloadController>(_preloads);
    Neighbours::Enter<IVelinObjectController>(_objects);
    // The same object is entered a second time, under another interface.
    Neighbours::Enter<IEntityReferences>(_objects);
    Neighbours::Enter<ITextMessageController>(_textMessage);
    Neighbours::Enter<IVelinInteractionController>(_interaction);
}

}  // namespace Fennic::Velin
