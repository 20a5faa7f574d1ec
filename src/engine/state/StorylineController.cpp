#include "engine/state/StorylineController.h"

#include "engine/core/BusyLocker.h"
#include "engine/core/VelinAddress.h"
#include "engine/core/VelinManager.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StateStoryline.h"
#include "host/content/Assets.h"

namespace Fennic::Velin {

StorylineController::StorylineController() {
    m_currentParameter->StoryProcessMode = StoryProcessModeType::Invalid;  // there is no node yet
}

void StorylineController::OnVelinStart() {
    VelinManager::Busy()->ProcessBusyForget(LoadStorylineAsync(), BusyPriorityType::MinorRoutine, this);
}

Host::Task<> StorylineController::LoadStorylineAsync() {
    const auto parts = Host::Assets::LoadByLabelAsync<DataStoryline>(std::string(VelinAddressLabel::Storyline));
    m_currentStoryline = DataStoryline::CreateMergedDataStoryline(co_await parts.Async());
}

void StorylineController::OnVelinClose() {
    m_obBeforeInitialSceneLoad.Complete();
    m_obAfterAdvSequencePreloads.Complete();
    m_obBeforeAdvSequence.Complete();
    m_obAfterStorylineSceneAnyStatus.Complete();
    m_obResetTemporaryChangesRequested.Complete();
    m_obNextIndexDecided.Complete();
    m_subjectEndCurrentStorylineRequested.Complete();
}

int StorylineController::CurrentSequenceIndex() const {
    return m_stateStoryline ? m_stateStoryline->CurrentLocation->SequenceIndex : VelinDefine::InvalidIndex;
}

std::string StorylineController::DumpCurrentLocation() const {
    return m_stateStoryline ? m_stateStoryline->ToStringDetailed() : "NULL";
}

std::shared_ptr<ParamStoryline> StorylineController::GetStorylineParameter(int index) const {
    return m_currentStoryline ? m_currentStoryline->DictParams->Find(index) : nullptr;
}

bool StorylineController::TryGetStorylineParameter(int index, Node& param) const {
    param = GetStorylineParameter(index);
    return param != nullptr;
}

}  // namespace Fennic::Velin
