/*
 * Joins the registered preload sets into one, publishes it to the loaders and waits until the busy
 * level is free again. Registration tokens stay in a shared list from `RegisterPreload` until
 * their disposal signal removes them, and each request reads that list afresh. The keyed
 * observables are views of the same published set, so one publication feeds them.
 */
#include "engine/entities/loading/PreloadController.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"

#include <utility>

namespace Fennic::Velin {

std::shared_ptr<PreloadRegisterToken> PreloadController::RegisterPreload(std::shared_ptr<PreloadSet> target,
                                                                         const Host::Identity& context) {
    const auto token = std::make_shared<PreloadRegisterToken>(std::move(target), context);
    m_registerTokens.push_back(token);
    token->OnDisposedAsObservable()
        .Take(1)
        .Subscribe([this](const std::shared_ptr<PreloadRegisterToken>& disposed) { InternalUnregisterToken(disposed); })
        .AddTo(this);
    return token;
}

void PreloadController::InternalUnregisterToken(const std::shared_ptr<PreloadRegisterToken>& token) {
    // Compares tokens, not sets: if one set is registered twice, disposing of one token leaves the
    // other registration in force.
    std::erase(m_registerTokens, token);
}

Host::Task<> PreloadController::RequestPreloadAsync(Host::CancellationToken token) {
    std::vector<std::shared_ptr<PreloadSet>> sets;
    for (const auto& registration : m_registerTokens) {
        sets.push_back(registration->PreloadSet());
    }
    const std::shared_ptr<PreloadSet> merged = PreloadSet::CreateJoin(sets);

    const auto request = Host::CancellationSource::Linked(token, Lifetime());
    // Subscribers run inside this call and enter the busy level there, so the wait has to come
    // after it.
    m_subjectPreloadRequested.Publish(merged);
    co_await VelinManager::Busy()->WaitBusyAsync(BusyPriorityType::MinorRoutine, request.Token());
    merged->RequestAfterPreload();
    co_await VelinManager::Busy()->WaitBusyAsync(BusyPriorityType::MinorRoutine, request.Token());
}

Host::Observable<PreloadKeys<int>> PreloadController::PreloadRequestedAsObservable(PreloadDefine::IntType type) const {
    // The explicit reference return matters: `KeysAsObservable` takes the address of the result,
    // and plain `auto` would return a temporary copy.
    return KeysAsObservable<int>([type](const PreloadSet& set) -> const auto& { return set.GetPreloads(type); });
}

Host::Observable<PreloadKeys<std::string>> PreloadController::PreloadRequestedAsObservable(
    PreloadDefine::StringType type) const {
    return KeysAsObservable<std::string>(
        [type](const PreloadSet& set) -> const auto& { return set.GetPreloads(type); });
}

Host::Observable<PreloadKeys<ScenarioTextKey>> PreloadController::PreloadScenarioTextKeyRequestedAsObservable() const {
    return KeysAsObservable<ScenarioTextKey>(std::mem_fn(&PreloadSet::GetPreloadScenarioTextKey));
}

Host::Observable<PreloadKeys<AnimationKey>> PreloadController::PreloadAnimationKeyRequestedAsObservable() const {
    return KeysAsObservable<AnimationKey>(std::mem_fn(&PreloadSet::GetPreloadAnimationKey));
}

}  // namespace Fennic::Velin
