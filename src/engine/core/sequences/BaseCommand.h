// One step of a sequence: it shows a text, waits, moves something, or branches. Each kind of step is a class:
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
// A command that acts on entities derives from `BaseCommandEntity` instead, which finds them. `CommandUtility` has what
// commands often need: waits that end when the player skips, and work that the sequence may wait for or not.
//
// A target that does not exist is passed over without a message, and the story goes on. The few commands that log it
// or fail say so in their headers.
//
// The token of `PlayAsync` fires when the run of the sequence is cancelled, not at its normal end: work that a command
// leaves running goes on after that.
//
// A command's parameters are the fields that `HOST_TYPE` lists; a new command has their initial values. All other
// members are run-time state.
//
// A command is copied from its sequence, and its parameters are checked, both on a worker thread. Then
// `OnSequenceLoaded` and `OnAfterPreload` are called, and after that the command is played, once or many times. A
// disabled command is only copied and checked.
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

    /// The version of the parameters with which the command was stored.
    int SerializeVersion() const { return m_serializeVersion; }
    void SetSerializeVersion(int version) { m_serializeVersion = version; }

    const std::string& Note() const { return m_stringNote; }
    void SetNote(std::string note) { m_stringNote = std::move(note); }

    // ---- What a kind is ----

    /// A new kind needs none.
    virtual EnumTypeCommand CommandType() const { return EnumTypeCommand::Undefined; }
    virtual int CommandVersion() const = 0;
    virtual bool IsDeprecated() const { return false; }
    virtual bool IsOnlyDebug() const { return false; }

    /// Whether the command is played even while the player skips everything.
    virtual bool ProcessInHardSkip() const { return false; }

    /// "[CommandWaitTime]"
    virtual std::string ToString() const;

    // ---- Its life ----

    /// Resets the parameters to those of a new command. The meaning of the mode depends on the kind.
    void InitializeParameters(int initializeMode);

    /// Returns a copy with the same parameters and fresh run-time state.
    std::shared_ptr<BaseCommand> CloneCommand() const;

    /// Copies the parameters of another command. Fails if that is of another kind.
    void PasteParameters(const BaseCommand& source);

    /// Brings the parameters up to date if they were stored with another version.
    void CheckParameters();

    void OnBeforeSave() { InternalOnBeforeSave(); }
    void OnSequenceLoaded(SequenceReader& reader) { InternalOnSequenceLoaded(reader); }
    void OnAfterPreload(SequenceProcessor& processor) { InternalOnAfterPreload(processor); }

    /// The sequence goes on when the task ends, and also when anything but `token` has cancelled it: an entity may be
    /// gone, or a later fade has taken over. Work that runs on after the task must not use the command, which may be
    /// destroyed by then.
    virtual Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) = 0;

protected:
    /// These two set all parameters by default: to their initial values, or to those of a source of exactly the same
    /// class.
    virtual void InternalInitializeParameters(int initializeMode);
    virtual void InternalPasteParameters(const BaseCommand& source);

    // The next two are called on a worker thread, and must access nothing but the command itself.
    virtual void InternalOnVersionChanged(int /*oldVersion*/) {}
    virtual void InternalOnAfterCheck() {}

    virtual void InternalOnBeforeSave() {}

    /// Override this to look up labels in the reader, and to add to the reader's preload set.
    virtual void InternalOnSequenceLoaded(SequenceReader& /*reader*/) {}

    /// Override this to look up the objects that the command works on.
    virtual void InternalOnAfterPreload(SequenceProcessor& /*processor*/) {}

private:
    bool m_isEnabled = true;
    int m_serializeVersion = 0;
    std::string m_stringNote;  // a note for authors
};

/// The steps of one sequence, in order. A step of an unknown kind is empty.
using ListOfCommands = std::vector<std::shared_ptr<BaseCommand>>;

// ---- Abilities of commands. Only classes derived from `BaseCommand` implement these ----

/// A command that moves the processor's pointer itself after it was played.
class ICommandLogic {
public:
    virtual ~ICommandLogic() = default;
    virtual void ProcessLogic(SequenceProcessor& processor) = 0;
    virtual void ProcessLogicOnDisabled(SequenceProcessor& processor) = 0;
};

/// A command that opens a block.
class ICommandIndenter {
public:
    virtual ~ICommandIndenter() = default;

    /// Whether the command opens a block with its current parameters. If it does not, it has no block end either.
    virtual bool OpensBlock() const { return true; }

    /// Returns whether the block is to be entered.
    virtual bool CheckIndent(SequenceProcessor& processor) = 0;

    /// Whether the block was entered the last time.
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

/// A command that opens a block that may repeat.
class ICommandLoopIndenter : public virtual ICommandIndenter {
public:
    /// Whether each repetition counts as a jump. Too many jumps in one run are an error.
    virtual bool IsCheckInfinity() const = 0;

    /// Called at the block's end. Returns whether the block runs once more.
    virtual bool CheckLoopOnDeindent(SequenceProcessor& processor) = 0;

    /// Called when the block is left by a break, a jump or the end of the run. Returns true if a break ends with this
    /// block, false if it also leaves the next outer loop.
    virtual bool OnBreak(SequenceProcessor& processor) = 0;

    /// Whether a break was reached, after which the block does not repeat.
    bool IsBreak() const { return m_isBreak; }
    void SetIsBreak(bool isBreak) { m_isBreak = isBreak; }

private:
    bool m_isBreak = false;
};

/// A command that closes the innermost open block.
class ICommandDeindenter {
public:
    virtual ~ICommandDeindenter() = default;
};

/// A command that lets the player interact with the scene.
class ICommandInteraction {
public:
    virtual ~ICommandInteraction() = default;
};

struct NestedSequence {
    HOST_TYPE(NestedSequence, void, HOST_FIELD(UseNextList), HOST_FIELD(SourceIndex))

public:
    bool UseNextList = false;  // `SourceIndex` is a result of the current node; its next sequence is run
    int SourceIndex = 0;
};

/// A command that runs other sequences.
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
