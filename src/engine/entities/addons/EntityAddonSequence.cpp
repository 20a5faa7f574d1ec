/*
 * Runs listed sequences by index, either started and left alone or awaited to their result. Only
 * the awaited way reports the end to `OnEndAsObservable`.
 */
#include "engine/entities/addons/EntityAddonSequence.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "host/base/Errors.h"

namespace Fennic::Velin {

BaseSequenceComponent& EntityAddonSequence::SequenceAt(int index) const {
    if (index < 0 || index >= std::ssize(m_sequences)) {
        throw Host::ArgumentOutOfRangeException("index", index);
    }
    return *m_sequences[index];
}

void EntityAddonSequence::Play(int index) {
    SequenceAt(index).Play();
}

// As a coroutine, it delivers the exception for a bad index through the task.
Host::Task<int> EntityAddonSequence::PlayAsync(int index, Host::CancellationToken token) {
    const int result = co_await SequenceAt(index).PlayAsync(std::move(token));
    // The addon may have been destroyed during the wait; this check must come before its subject
    // is used.
    Lifetime().ThrowIfCancelled();
    m_subjectOnEnd.Publish({index, result});
    co_return result;
}

}  // namespace Fennic::Velin
