// A command that always fails, with the message "Stumbled". Call `Host::Types().Add<CommandStumble>()` to use it in
// content.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "host/base/Errors.h"

class CommandStumble final : public Fennic::Velin::BaseCommand {
    HOST_TYPE(CommandStumble, Fennic::Velin::BaseCommand)

    Fennic::Velin::EnumTypeCommand CommandType() const override { return Fennic::Velin::EnumTypeCommand::Text; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(Fennic::Velin::SequenceProcessor&, Host::CancellationToken) override {
        throw Host::Exception("Stumbled");
    }
};
