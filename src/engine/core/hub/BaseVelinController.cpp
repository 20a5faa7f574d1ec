#include "engine/core/hub/BaseVelinController.h"

#include "engine/core/hub/VelinManager.h"

namespace Fennic::Velin {
namespace {

/// Publishes the event once. If it has happened already, it comes a frame later, because the hooks of a derived class
/// cannot run inside the constructor below.
Host::Observable<Host::Unit> OnceMade(const Host::Observable<Host::Unit>& event) {
    return event.SkipCurrent().Merge(event.DelayFrames(1)).Take(1);
}

}  // namespace

BaseVelinController::BaseVelinController() {
    OnceMade(VelinManager::InitializeRequestedAsObservable()).Subscribe([this] { OnVelinStart(); }).AddTo(this);
    OnceMade(VelinManager::DisposeRequestedAsObservable()).Subscribe([this] { Close(); }).AddTo(this);
}

void BaseVelinController::Close() {
    OnVelinClose();
    if (IsPernament()) {
        VelinManager::InitializeRequestedAsObservable().Subscribe([this] { OnVelinStart(); }).AddTo(this);
        VelinManager::DisposeRequestedAsObservable().SkipCurrent().Subscribe([this] { Close(); }).AddTo(this);
    }
}

Host::Observable<Host::Unit> BaseVelinController::VelinUpdateAsObservable() const {
    return VelinManager::Instance()->VelinUpdateAsObservable();
}

}  // namespace Fennic::Velin
