/*
 * Takes a line from its table to the screen. Loading a sequence fixes the key and requests the
 * text early; playing fetches the row, starts the voice, shows the line and then waits for its
 * end. The processor is handed over with the line and again with the wait, which ties the two
 * together.
 */
#include "engine/commands/text/CommandText.h"

#include "engine/commands/text/TextWindowCommands.h"
#include "engine/core/contracts/ISoundController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/tables/VelinTextController.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

int CommandText::GetTextDataIndexOrDefaultId(int defaultValue) const {
    // With a default of 110, an override of 3 gives 3, while 0 and -1 both give 110.
    return DataIndexOverride >= 1 ? DataIndexOverride : defaultValue;
}

int CommandText::GetTextDataIndex(const SequenceReader* reader) const {
    return GetTextDataIndexOrDefaultId(reader ? reader->GetTargetScenarioTextIndex() : -1);
}

/// The source may also be of a derived class.
void CommandText::InternalPasteParameters(const BaseCommand& source) {
    const auto* const text = dynamic_cast<const CommandText*>(&source);
    if (!text) {
        throw CommandPasteNotSupportedException(source, *this);
    }
    Host::TypeOf<CommandText>().CopyFields(text, this);
}

void CommandText::InternalOnSequenceLoaded(SequenceReader& reader) {
    constexpr ReferenceFlag Needed = ReferenceFlag::Referenced | ReferenceFlag::LoadRequested;
    // The getters are virtual, so a derived command decides here which row is preloaded. Both
    // requests below read the key.
    m_key = ScenarioTextKey(GetTextDataIndex(&reader), GetTextIndex());
    reader.PreloadSet()->AddPreload(PreloadDefine::IntType::ScenarioText, {m_key.IndexData, Needed});
    reader.PreloadSet()->AddPreloadScenarioTextKey({m_key, Needed});
}

Host::Task<> CommandText::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    co_await Host::NextFrame(token);
    // These getters may be overridden to look again at this moment: a local variable that now
    // holds 110101 gives row 110101 of table 110, whatever the key says.
    const auto line =
        co_await VelinManager::Texts()->Scenario().GetOrLoadTextAsync(CachedIndexData(), CachedIndexParam(), token);
    if (!line) {
        co_return;
    }
    const bool isAside = processor.IsMarkedAsPararell();
    // The wait comes before the voice, so that a parallel line does not speak before its text may
    // appear.
    if (isAside) {
        co_await VelinManager::TextMessage()->WaitForAsideAsync(token);
    }
    if (const auto& sound = Neighbours::Find<ISoundController>(); sound && !VelinManager::Sequence()->IsAnySkip()) {
        sound->PlayVoiceByCommand(*this, *line);
    }
    VelinManager::TextMessage()->RequestTextByData({&processor, line, isAside});
    if (!IsSkipInputWait) {
        // The row's bonus flag serves as the auto mode, so such a line can also end without a
        // click.
        co_await WaitForShownLineAsync(processor, line->IsCloudFindingBonus(), token);
    }
}

int CommandTextLocalDataID::GetTextIndex() const {
    return VelinManager::States()->LocalState().GetVariable(TextLocalVariableID);
}

}  // namespace Fennic::Velin
