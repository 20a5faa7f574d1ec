// Loads what the next step of the story needs before it plays. Owners register what they need, and each loader follows
// the keys of its own kind:
//
//     VelinManager::Preloads()->PreloadRequestedAsObservable(PreloadDefine::IntType::Character)
//         .Subscribe([this](const PreloadKeys<int>& keys) {
//             VelinManager::Busy()->ProcessBusyForget(LoadAsync(keys), BusyPriorityType::MinorRoutine, this);
//         })
//         .AddTo(this);
//
// The keys name everything that is needed now, so a loader may unload the rest. It must enter the busy level
// `MinorRoutine` directly in its subscriber, as above; otherwise the request does not wait for it.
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
    /// Adds `target` to every request until the returned token is disposed of. Dropping the token is not enough.
    std::shared_ptr<PreloadRegisterToken> RegisterPreload(std::shared_ptr<PreloadSet> target,
                                                          const Host::Identity& context) override;

    /// Publishes all registered sets merged into one, and waits for the loaders. Then fires the sets' after-preload
    /// signals, and waits for the work that those have started. If it is cancelled before the loaders are done, they
    /// continue, but no signal is fired.
    Host::Task<> RequestPreloadAsync(Host::CancellationToken token) override;

    /// Publishes the merged set of each request. Completes when the engine closes.
    Host::Observable<std::shared_ptr<const PreloadSet>> PreloadRequestedAsObservable() const {
        return m_subjectPreloadRequested;
    }

    /// Publish the keys of one kind for each request, even if there are none.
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
