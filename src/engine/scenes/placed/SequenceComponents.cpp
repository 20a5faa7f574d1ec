/*
 * Keeps the asset that supplies a sequence component's commands, and finds it just before those
 * commands are loaded. One kind can wait until the asset is assigned, the other loads it from the
 * catalogue, and both report by their result whether the load can go on.
 */
#include "engine/scenes/placed/SequenceComponents.h"

#include "host/base/Log.h"
#include "host/frame/Waits.h"

#include <fmt/format.h>

namespace Fennic::Velin {

std::string BaseSequenceComponentOfAsset::SequenceName() const {
    return fmt::format("{}[{}]", ObjectName(), m_dataSequence ? m_dataSequence->ObjectName() : "NULL");
}

ParamVelinValueTarget BaseSequenceComponentOfAsset::InputValueOnPlay() const {
    return m_dataSequence ? m_dataSequence->InputValueOnPlay() : ParamVelinValueTarget::FromConstantInt(0);
}

CommandListSource BaseSequenceComponentOfAsset::CommandList() const {
    static const ListOfCommands none;
    return m_dataSequence ? m_dataSequence->CommandList() : CommandListSource{none};
}

void SequenceComponentScriptable::SetDataSequence(const Host::Ref<BaseDataSequence>& asset) {
    SetMarkNeedsReload();
    m_dataSequence = asset;
    // Nothing here sets the flag again, so later loads do not wait either: with an empty asset
    // they return false at once.
    m_waitLoadIfEmpty = false;
}

Host::Task<bool> SequenceComponentScriptable::InternalBeforeLoadCommandsAsync(Token token) {
    const auto isWaiting = [this] { return m_waitLoadIfEmpty && !m_dataSequence; };
    if (isWaiting()) {
        co_await Host::WaitWhile(isWaiting, token);
    }
    co_return m_dataSequence != nullptr;
}

Host::Task<bool> SequenceComponentAddressable::InternalBeforeLoadCommandsAsync(Token token) {
    if (m_referenceSequence.IsEmpty()) {
        co_return false;
    }
    try {
        m_dataSequence = co_await m_operationHandle.LoadAsync(m_referenceSequence.key, token);
        co_return true;
    } catch (const Host::MissingAssetException&) {
        // Only a missing asset becomes false. Other exceptions, such as a cancellation, pass to
        // the caller.
        Host::Log::Exception(std::current_exception(), this);
        co_return false;
    }
}

}  // namespace Fennic::Velin
