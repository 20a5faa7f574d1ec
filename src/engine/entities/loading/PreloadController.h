// Loads what the next step of the story needs before it plays. Owners register what they need, and each loader follows
// the keys of its own kind:
//
//     VelinManager::Preloads()->PreloadRequestedAsObservable(PreloadDefine::IntType::Character)
//         .Subscribe([this](const PreloadKeys<int>& keys) {
//             VelinManager::Busy()->ProcessBusyForget(LoadAsync(keys), BusyPriorityType::MinorRoutine, this);
//         })
//         .AddTo(this);
//
// The keys are all that is wanted now, so a loader may let go of the rest. It has to take the busy level `MinorRoutine`
// inside the publication, or the request does not wait for it.
#pragma once

#include "engine/core/contracts/IPreloadController.h"
#include "engine/core/contracts/PreloadSet.h"
#include "engine/core/hub/BaseVelinController.h"
#include "engine/entities/loading/PreloadRegisterToken.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin {

class PreloadController final : public BaseVelinInGameController, public IPreloadController {
public:
    /// `target` is part of every request until the token is disposed of. Dropping the token does not end that.
    std::shared_ptr<PreloadRegisterToken> RegisterPreload(std::shared_ptr<PreloadSet> target,
                                                          const Host::Identity& context) override;

    /// Publishes all registered sets as one, waits for the loaders, fires the sets' after-preload signals, and waits
    /// for what those have started. Cancelled before the loaders are done, it fires nothing; they still run to their
    /// end.
    Host::Task<> RequestPreloadAsync(Host::CancellationToken token) override;

    /// The merged set of each request. Ends when the engine closes.
    Host::Observable<std::shared_ptr<const PreloadSet>> PreloadRequestedAsObservable() const {
        return m_subjectPreloadRequested;
    }

    /// The keys of one kind for each request, also when there are none.
    Host::Observable<PreloadKeys<int>> PreloadRequestedAsObservable(PreloadDefine::IntType type) const;
    Host::Observable<PreloadKeys<std::string>> PreloadRequestedAsObservable(PreloadDefine::StringType type) const;
    Host::Observable<PreloadKeys<ScenarioTextKey>> PreloadScenarioTextKeyRequestedAsObservable() const;
    Host::Observable<PreloadKeys<AnimationKey>> PreloadAnimationKeyRequestedAsObservable() const;

    void OnVelinStart() override {}
    void OnVelinClose() override { m_subjectPreloadRequested.Complete(); }

private:
    /// The list that `keysOf` picks from each merged set.
    template <class T, class KeysOf>
    Host::Observable<PreloadKeys<T>> KeysAsObservable(KeysOf keysOf) const {
        return m_subjectPreloadRequested.Select(
            [keysOf](const std::shared_ptr<const PreloadSet>& set) { return PreloadKeys<T>(set, &keysOf(*set)); });
    }

    void InternalUnregisterToken(const std::shared_ptr<PreloadRegisterToken>& token);

    std::vector<std::shared_ptr<PreloadRegisterToken>> m_registerTokens;  // in the order of their registration
    Host::Subject<std::shared_ptr<const PreloadSet>> m_subjectPreloadRequested;
};

}  // namespace Fennic::Velin
