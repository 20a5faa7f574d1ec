// How the sound manager changes the mix: categories, snapshots, labels and beats.
#include "host/sound/SoundSystem.h"
#include "sound/library/SoundManager.h"
#include "sound/library/SoundTracking.h"

#include <algorithm>

namespace FNSound {
namespace {

// A request for this name changes nothing: the snapshot applied before stays in force and stays
// noted in m_snapShotName.
constexpr const char* NoSnapshot = "_NoDSP";

void PauseMusic(bool isPaused) {
    for (const char* const category : {"BGM", "BGMVolume"}) {
        Host::SoundSystem::Running().PauseCategory(category, isPaused);
    }
}

/// Empty while nothing is loaded, and if no sounds are to be loaded.
Host::Ref<ADXAcfData> Project() {
    // Both steps can come up empty, so callers test the result before they use any list of names
    // in it.
    const auto data = SoundManager::Data();
    return data ? data->AdxAcfData() : nullptr;
}

// One subject for the whole program, created at first use. Observers can therefore subscribe
// before a manager exists.
Host::Subject<Host::Unit>& Beats() {
    static Host::Subject<Host::Unit> beats;
    return beats;
}

}  // namespace

// ---- Categories ----

void SoundManager::SetCategoryVolume(float volume, const std::string& categoryName) {
    Host::SoundSystem::Running().SetCategoryVolume(categoryName, volume);
}

float SoundManager::GetCategorVolume(const std::string& categoryName) {
    return Host::SoundSystem::Running().CategoryVolume(categoryName);
}

void SoundManager::BGMPause() {
    PauseMusic(true);
}

void SoundManager::BGMResume() {
    PauseMusic(false);
}

// Switches the categories in the project's order, up to the first whose name is in `ends`. With
// the names A, B, SE, C and the end "SE", A and B are switched while SE and C stay as they are. If
// no name matches, or `ends` is empty, all are switched. The result tells whether at least one
// category was switched; it is false without a project.
bool SoundManager::PauseCategories(bool isPaused, std::initializer_list<std::string_view> ends) {
    const auto project = Project();
    if (!project) {
        return false;
    }
    const auto& categories = project->CategoryNames;
    const auto end = std::ranges::find_first_of(categories, ends);
    std::for_each(categories.begin(), end,
                  [&](const std::string& category) { Host::SoundSystem::Running().PauseCategory(category, isPaused); });
    return end != categories.begin();
}

void SoundManager::AllPause() {
    // The flag rises if something was really paused; a call before loading leaves it as it was.
    m_isAllPause |= PauseCategories(true, {});
}

void SoundManager::ALLResume() {
    // The flag falls if at least one category was resumed. Without a project nothing is resumed,
    // so the flag keeps its value.
    m_isAllPause &= !PauseCategories(false, {});
}

void SoundManager::AllExceptSePause() {
    m_isExceptSePause |= PauseCategories(true, {"SE", "SEVolume"});
}

void SoundManager::AllExceptSeResume() {
    m_isExceptSePause &= !PauseCategories(false, {"SE", "SEVolume"});
}

void SoundManager::AllExceptSystemSePause() {
    m_isExceptSystemSePause |= PauseCategories(true, {"System"});
}

void SoundManager::AllExceptSystemSeResume() {
    m_isExceptSystemSePause &= !PauseCategories(false, {"System"});
}

// ---- Snapshots and labels ----

bool SoundManager::CheckEnvironmentName(const std::string& name) {
    // Until the project is loaded, every name counts as unknown.
    const auto project = Project();
    return project && std::ranges::count(project->SnapshotNames, name) > 0;
}

void SoundManager::ApplyDspBusSnapshot(const std::string& name, int changeMsTime) {
    if (name != NoSnapshot) {
        // The name and time are captured as copies, as the action may run long after the caller
        // has returned. The snapshot is noted when it is applied, not when it is asked for.
        WhenInitialized([=, this] {
            Host::SoundSystem::Running().ApplySnapshot(name, changeMsTime);
            m_snapShotName = name;
        });
    }
}

void SoundManager::FnsRegionSnapShot(const std::string& snapshotName) {
    WhenInitialized([=, this] { SnapShot(snapshotName, 0); });
}

void SoundManager::SetGlobalLabelToSelectorByName(const std::string& selectorName, const std::string& labelName) {
    // A call that comes too early is dropped, not put off. FnsRegionSetGlobalLabelToSelectorByName
    // is the one that waits.
    if (!selectorName.empty() && !labelName.empty() && IsInitialized()) {
        // Kept here as well, because CurrentGlobalLabel answers from this map and does not ask the
        // sound system.
        m_globalLabels[selectorName] = labelName;
        Host::SoundSystem::Running().SetGlobalLabel(selectorName, labelName);
    }
}

void SoundManager::FnsRegionSetGlobalLabelToSelectorByName(const std::string& selectorName,
                                                           const std::string& labelName) {
    WhenInitialized([=, this] { SetGlobalLabelToSelectorByName(selectorName, labelName); });
}

std::string SoundManager::CurrentGlobalLabel(std::string_view selectorName) const {
    const auto found = m_globalLabels.find(selectorName);
    // A selector that was never given a label yields an empty string.
    return found == m_globalLabels.end() ? "" : found->second;
}

// ---- Steps and beats ----

void SoundManager::PlaySASFootStep() {
    if (m_tracking) {
        m_tracking->PlaySASFootStep();
    }
}

void SoundManager::PlaySASDuck() {
    if (m_tracking) {
        m_tracking->PlaySASDuck();
    }
}

Host::Observable<Host::Unit> SoundManager::BeatAsObservable() {
    return Beats();
}

void SoundManager::BeatOn() {
    // Observers hear of each beat, whether or not vibration is switched on, and before the
    // controllers vibrate.
    Beats().Publish();
    if (m_isBeatVibrate) {
        Vibrate(HandType::Both, 0.1f, 0.1f, 0.5f);
    }
}

}  // namespace FNSound
