// Shows one line with its voice, and waits until it has ended:
//
//     { "$type": "CommandText", "ParamIndex": 110101 }
//
// Only a normal sequence waits for the player's click; the lines of a parallel one wait until the normal one is silent,
// and pass by themselves. A line whose table or row is missing shows nothing and reports nothing.
#pragma once

#include "engine/core/data/ScenarioTextKey.h"
#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

class CommandText : public BaseCommand {
    HOST_TYPE(CommandText, BaseCommand, HOST_FIELD(DataIndexOverride), HOST_FIELD(ParamIndex), HOST_FIELD(Is2DVoice),
              HOST_FIELD(IsSkipInputWait), HOST_FIELD(IsIgnoreLipsyncFile))

public:
    static constexpr int INDEX_TEXT_ID = 0;

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::Text; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// Returns the table that the command names, or else `defaultValue`.
    virtual int GetTextDataIndexOrDefaultId(int defaultValue) const;

    /// Returns the table that the command names, or else that of its sequence; -1 without a reader.
    virtual int GetTextDataIndex(const SequenceReader* reader) const;

    /// Returns the row that the command names.
    virtual int GetTextIndex() const { return ParamIndex; }

    /// The line as it was known when the sequence was loaded. It chooses the voice and the lips.
    const ScenarioTextKey& CachedKey() const { return m_key; }

    /// The table and the row that are shown.
    virtual int CachedIndexData() const { return m_key.IndexData; }
    virtual int CachedIndexParam() const { return m_key.IndexParam; }

    int DataIndexOverride = -1;        // the text table, from 1 on; otherwise that of the sequence is used
    int ParamIndex = 0;                // the row
    bool Is2DVoice = false;            // the voice does not come from the speaker's place
    bool IsSkipInputWait = false;      // the command ends at once, and the line stays until it is cleared or replaced
    bool IsIgnoreLipsyncFile = false;  // the speaker's lips do not move

protected:
    void InternalPasteParameters(const BaseCommand& source) override;
    void InternalOnSequenceLoaded(SequenceReader& reader) override;

private:
    ScenarioTextKey m_key;
};

/// Shows the line whose row a local variable holds at that moment. The table is the row divided by 1000.
///
/// The voice is chosen by the variable's value when the sequence is loaded, so the rows name their own voice cue in
/// `m_overrideVoiceID`.
class CommandTextLocalDataID final : public CommandText {
    HOST_TYPE(CommandTextLocalDataID, CommandText, HOST_FIELD(TextLocalVariableID), HOST_FIELD(ScenarioIDVariableID))

public:
    static constexpr int TEXT_ID_DIVIDER = 1000;

    int GetTextIndex() const override;
    int GetDataIndexOverride() const { return GetTextIndex() / TEXT_ID_DIVIDER; }
    int CachedIndexData() const override { return GetDataIndexOverride(); }
    int CachedIndexParam() const override { return GetTextIndex(); }

    int TextLocalVariableID = 0;
    int ScenarioIDVariableID = 10002;  // not used

private:
    void InternalPasteParameters(const BaseCommand& source) override { BaseCommand::InternalPasteParameters(source); }
};

}  // namespace Fennic::Velin
