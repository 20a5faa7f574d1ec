/*
 * Hands the classes of the text module to the host's type registry, with one or more calls for
 * each group: text keys and tables, localizers, loading screens, interface and text windows. It
 * keeps no state of its own and only passes types, so no object of these classes is needed when it
 * runs.
 */
#include "engine/text/TextTypes.h"

#include "engine/core/data/ScenarioTextKey.h"
#include "engine/player/examine/UIExamineController.h"
#include "engine/text/interface/InputWatcher.h"
#include "engine/text/interface/LaserTrigger.h"
#include "engine/text/interface/SignSize.h"
#include "engine/text/interface/UISequenceIndigator.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/loading/DataSequenceLoadingPattern.h"
#include "engine/text/loading/LoadingScreenManager.h"
#include "engine/text/loading/UILoadingScreens.h"
#include "engine/text/tables/DataText.h"
#include "engine/text/tables/SystemTextController.h"
#include "engine/text/tables/VelinTextLocalizers.h"
#include "engine/text/windows/UISkins.h"
#include "engine/text/windows/UITextContent.h"
#include "engine/text/windows/UITextController.h"
#include "engine/text/windows/UITextNameFrame.h"
#include "engine/text/windows/UITextProFader.h"
#include "engine/text/windows/UITextWave.h"
#include "foundation/data/SpriteSwitcher.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextReveal.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteMask.h"

namespace Fennic::Velin {

// The classes are template arguments, so a new one is named in the call of its group, and a header
// included above must declare it.
void RegisterTextTypes(Host::TypeRegistry& types) {
    types.Add<ScenarioTextKey, ParamTextBasic, ParamTextKey, ParamTextDescriptions, ParamTextDetailed>();
    types.Add<ParamTextScenario>();
    types.Add<DataScenarioText, DataSelectionText, DataWindowText, DataMissionText, DataBasicText>();
    types.Add<SystemTextController>();
    types.Add<VelinTextLocalizerSprite, VelinTextLocalizerSystemString, VelinTextLocalizerWindowText>();
    // The loading screen classes live in the nested namespace `Velface` and need the qualifier.
    types.Add<Velface::LoadingScreenManager, Velface::DataSequenceLoadingPattern>();
    types.Add<Velface::UILoadingScreenAnimator, Velface::UILoadingScreenRenderer, Velface::UILoadingScreenSprite>();
    // Only the concrete `LaserTrigger` is listed. Its base has a protected constructor and is not
    // created by itself.
    types.Add<LaserTrigger, InputWatcher, SignSize>();
    // The two indicators start differently: `VelinInterface` starts the first through
    // `OnParentStart()`, while the second starts itself and waits for the engine.
    types.Add<VelinInterface, UISequenceIndigator, UISequenceAutoModeIndigator>();
    types.Add<UITextController, UITextWindow, UITextContent, UITextNameFrame, UITextProFader>();
    types.Add<UISkinColorSetter, UIBlendableSkin, UITextWave, UISpriteScroller>();
}

}  // namespace Fennic::Velin
