/*
 * Implements what command kinds share: copying, resetting, pasting and upgrading parameters. The
 * work goes through the `Host::Type` of the object's dynamic class, so a kind needs no copying
 * code of its own. The public methods call the overridable `Internal...` hooks and handle the
 * enabled flag, version and note themselves, so an override cannot forget those three.
 */
#include "engine/core/sequences/BaseCommand.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

/// Returns the address of the whole command. A `Host::Type` needs it, because it knows only the own class of the
/// command.
void* Whole(BaseCommand& command) {
    return dynamic_cast<void*>(&command);
}
const void* Whole(const BaseCommand& command) {
    return dynamic_cast<const void*>(&command);
}

std::shared_ptr<BaseCommand> AsCommand(const std::shared_ptr<void>& whole, const Host::Type& type) {
    void* part = whole.get();
    // The base part may lie at another address than the whole object, so the pointer is converted
    // level by level. `type` must derive from `BaseCommand`, or the walk finds no end.
    for (const Host::Type* level = &type; !level->Is<BaseCommand>(); level = level->Base()) {
        part = level->ToBase(part);
    }
    // Shares ownership with `whole` but points to its base part.
    return {whole, static_cast<BaseCommand*>(part)};
}

}  // namespace

std::string BaseCommand::ToString() const {
    return fmt::format("[{}]", Host::ShortTypeText(typeid(*this)));
}

void BaseCommand::InitializeParameters(int initializeMode) {
    InternalInitializeParameters(initializeMode);
    m_isEnabled = true;
    m_serializeVersion = CommandVersion();
    m_stringNote.clear();
}

std::shared_ptr<BaseCommand> BaseCommand::CloneCommand() const {
    const Host::Type& type = Host::TypeOf(*this);
    return AsCommand(type.Copy(Whole(*this)), type);
}

void BaseCommand::PasteParameters(const BaseCommand& source) {
    InternalPasteParameters(source);
    m_isEnabled = source.m_isEnabled;
    m_serializeVersion = source.m_serializeVersion;
    m_stringNote = source.m_stringNote;
}

void BaseCommand::CheckParameters() {
    const int oldVersion = m_serializeVersion;
    if (const int version = CommandVersion(); version != oldVersion) {
        // Set before the hook runs: stored version 1 with current version 2 leaves 2 here and
        // passes 1 on, so a second check upgrades nothing.
        m_serializeVersion = version;
        InternalOnVersionChanged(oldVersion);
    }
    InternalOnAfterCheck();
}

void BaseCommand::InternalInitializeParameters(int /*initializeMode*/) {
    const Host::Type& type = Host::TypeOf(*this);
    type.CopyFields(type.Create().get(), Whole(*this));
}

void BaseCommand::InternalPasteParameters(const BaseCommand& source) {
    // Even a derived class is refused, and before anything is copied, so the target stays
    // unchanged.
    if (typeid(source) != typeid(*this)) {
        throw CommandPasteNotSupportedException(source, *this);
    }
    Host::TypeOf(*this).CopyFields(Whole(source), Whole(*this));
}

ICommandIndenter* AsBlockStart(BaseCommand& command) {
    // `BaseCommand` is unrelated to `ICommandIndenter`, so only a dynamic cast finds it.
    auto* const opener = dynamic_cast<ICommandIndenter*>(&command);
    return opener && opener->OpensBlock() ? opener : nullptr;
}

CommandPasteNotSupportedException::CommandPasteNotSupportedException(const BaseCommand& source,
                                                                     const BaseCommand& target)
    : CommandException(fmt::format("Parameter pasting from '{}' to '{}' is not supported.",
                                   Host::ShortTypeText(typeid(source)), Host::ShortTypeText(typeid(target)))) {}

}  // namespace Fennic::Velin
