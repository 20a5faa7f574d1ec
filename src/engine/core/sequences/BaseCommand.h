// One step of a sequence: it shows a text, waits, moves something, branches. The class is the kind of step:
//
//     class CommandPause final : public BaseCommand {
//         HOST_TYPE(CommandPause, BaseCommand, HOST_FIELD(Seconds))
//     public:
//         int CommandVersion() const override { return 0; }
//         Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override {
//             return Host::Delay(Seconds, token);     // what takes no time returns {}
//         }
//         float Seconds = 1;
//     };
//
// The parameters of a kind are its listed fields, and their initial values are those of a new command. Everything else
// in it belongs to the run.
//
// A command is copied from its sequence and checked, both on a worker; then it hears that its sequence was loaded and
// that everything was preloaded; then it is played, perhaps often. A disabled one is only copied and checked.
#pragma once

#include "engine/core/sequences/EnumTypeCommand.h"
#include "host/base/Errors.h"
#include "host/frame/Task.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin {

class SequenceProcessor;
class SequenceReader;

class BaseCommand {
    HOST_TYPE(BaseCommand, void, HOST_FIELD(m_isEnabled), HOST_FIELD(m_serializeVersion), HOST_FIELD(m_stringNote))

public:
    virtual ~BaseCommand() = default;

    /// A disabled command stays in its list, but is never played.
    bool IsEnabled() const { return m_isEnabled; }
    void SetIsEnabled(bool isEnabled) { m_isEnabled = isEnabled; }

    /// With which version of its parameters the command was stored.
    int SerializeVersion() const { return m_serializeVersion; }
    void SetSerializeVersion(int version) { m_serializeVersion = version; }

    const std::string& Note() const { return m_stringNote; }
    void SetNote(std::string note) { m_stringNote = std::move(note); }

    // ---- What a kind is ----

    virtual EnumTypeCommand CommandType() const { return EnumTypeCommand::Undefined; }
    virtual int CommandVersion() const = 0;
    virtual bool IsDeprecated() const { return false; }
    virtual bool IsOnlyDebug() const { return false; }

    /// Is it played even while the player skips everything?
    virtual bool ProcessInHardSkip() const { return false; }

    /// "[CommandWaitTime]"
    virtual std::string ToString() const;

    // ---- Its life ----

    /// Makes it a new command. What the mode means is up to the kind.
    void InitializeParameters(int initializeMode);

    /// A copy with all parameters. Its run-time state starts fresh.
    std::shared_ptr<BaseCommand> CloneCommand() const;

    /// Takes over the parameters of another command. Fails when that is of another kind.
    void PasteParameters(const BaseCommand& source);

    /// Brings the parameters up to date if they were stored with another version.
    void CheckParameters();

    void OnBeforeSave() { InternalOnBeforeSave(); }
    void OnSequenceLoaded(SequenceReader& reader) { InternalOnSequenceLoaded(reader); }
    void OnAfterPreload(SequenceProcessor& processor) { InternalOnAfterPreload(processor); }

    virtual Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) = 0;

protected:
    /// By default all parameters of the kind: their initial values, or those of a source of exactly the same class.
    virtual void InternalInitializeParameters(int initializeMode);
    virtual void InternalPasteParameters(const BaseCommand& source);

    // On a worker: these two must not touch anything but the command itself.
    virtual void InternalOnVersionChanged(int /*oldVersion*/) {}
    virtual void InternalOnAfterCheck() {}

    virtual void InternalOnBeforeSave() {}

    /// The place to ask the reader for labels, and to add what has to be preloaded.
    virtual void InternalOnSequenceLoaded(SequenceReader& /*reader*/) {}

    /// The place to look up what the command works on.
    virtual void InternalOnAfterPreload(SequenceProcessor& /*processor*/) {}

private:
    bool m_isEnabled = true;
    int m_serializeVersion = 0;
    std::string m_stringNote;  // by the author, for the author
};

/// The steps of one sequence, in order. A step of an unknown kind is empty.
using ListOfCommands = std::vector<std::shared_ptr<BaseCommand>>;

// ---- What a command can be besides. Each of these is implemented by classes derived from `BaseCommand` only ----

/// It moves the processor's pointer itself after it was played.
class ICommandLogic {
public:
    virtual ~ICommandLogic() = default;
    virtual void ProcessLogic(SequenceProcessor& processor) = 0;
    virtual void ProcessLogicOnDisabled(SequenceProcessor& processor) = 0;
};

/// It opens a block.
class ICommandIndenter {
public:
    virtual ~ICommandIndenter() = default;

    /// False for a command whose parameters make it do without a block. It then has no block end either.
    virtual bool OpensBlock() const { return true; }

    /// Shall the block be entered?
    virtual bool CheckIndent(SequenceProcessor& processor) = 0;

    /// Was it entered, the last time?
    bool LastCheckIndent() const { return m_lastCheckIndent; }
    void SetLastCheckIndent(bool isEntered) { m_lastCheckIndent = isEntered; }

    /// The block that this same command closed when it opened its own, as an "else" does; null when there was none.
    ICommandIndenter* LastIndenterBeforeThis() const { return m_lastIndenterBeforeThis; }
    void SetLastIndenterBeforeThis(ICommandIndenter* indenter) { m_lastIndenterBeforeThis = indenter; }

private:
    bool m_lastCheckIndent = false;
    ICommandIndenter* m_lastIndenterBeforeThis = nullptr;
};

/// Returns the command as the start of a block, or null when it opens none.
ICommandIndenter* AsBlockStart(BaseCommand& command);

/// It opens a block that may repeat.
class ICommandLoopIndenter : public virtual ICommandIndenter {
public:
    /// Does each repetition count as a jump, of which there may be only so many?
    virtual bool IsCheckInfinity() const = 0;

    /// Asked at the block's end: once more?
    virtual bool CheckLoopOnDeindent(SequenceProcessor& processor) = 0;

    /// The block is being left by a break, a jump or the end of the run. True when a break ends with this block.
    virtual bool OnBreak(SequenceProcessor& processor) = 0;

    /// A break was met: the block does not repeat.
    bool IsBreak() const { return m_isBreak; }
    void SetIsBreak(bool isBreak) { m_isBreak = isBreak; }

private:
    bool m_isBreak = false;
};

/// It closes the innermost open block.
class ICommandDeindenter {
public:
    virtual ~ICommandDeindenter() = default;
};

/// It lets the player interact with the scene.
class ICommandInteraction {
public:
    virtual ~ICommandInteraction() = default;
};

struct NestedSequence {
    HOST_TYPE(NestedSequence, void, HOST_FIELD(UseNextList), HOST_FIELD(SourceIndex))

public:
    bool UseNextList = false;  // the index is a result of the current node, whose next sequence is meant
    int SourceIndex = 0;
};

/// It runs other sequences.
class INestedSequenceCommand {
public:
    virtual ~INestedSequenceCommand() = default;
    virtual std::vector<NestedSequence> GetNestedSequences() const = 0;
};

// ---- Failures ----

class CommandException : public Host::Exception {
public:
    explicit CommandException(std::string message = {}, std::exception_ptr cause = {})
        : Exception(std::move(message), std::move(cause)) {}
};

class CommandPasteNotSupportedException : public CommandException {
public:
    CommandPasteNotSupportedException(const BaseCommand& source, const BaseCommand& target);
};

}  // namespace Fennic::Velin
