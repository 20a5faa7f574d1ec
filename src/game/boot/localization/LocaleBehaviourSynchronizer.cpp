/*
 * Keeps the objects of one language active and those of the others inactive. The start checks the
 * list, switches off what it names, and leaves it to `Reload` to switch on the entry for the
 * current text language. A copy of that entry stays in m_currentSyncInfo, which tells the next
 * `Reload` what to switch off.
 */
#include "game/boot/localization/LocaleBehaviourSynchronizer.h"

#include "host/objects/SceneObject.h"

#include <fmt/format.h>

namespace Fennic::Solvane::Localization {
namespace {

using SyncInfo = LocaleBehaviourSynchronizer::SyncInfo;

void SetEnableObjects(const SyncInfo& info, bool isActive) {
    for (const auto& object : info.syncObjects) {
        if (object) {
            object->SetActive(isActive);
        }
    }
}

// An entry with an empty list passes, and its language then shows nothing.
bool HasMissingObject(const SyncInfo& info) {
    return std::ranges::any_of(info.syncObjects, [](const auto& object) { return !object; });
}

}  // namespace

void LocaleBehaviourSynchronizer::OnStarted() {
    ValidateProperties();
    for (const SyncInfo& info : m_syncInfoList) {
        SetEnableObjects(info, false);
    }
    Reload();
}

void LocaleBehaviourSynchronizer::Reload() {
    // Looked up before anything is switched: if the provider throws, the shown variant stays as it
    // is.
    const SyncInfo* const wanted = FindLanguage(m_textLocaleProvider->CurrentTextLanguage());
    // Hiding must come before showing. If Japanese and English share an object, the reverse order
    // would switch it off again.
    SetEnableObjects(m_currentSyncInfo, false);
    m_currentSyncInfo = wanted ? *wanted : SyncInfo();
    SetEnableObjects(m_currentSyncInfo, true);
}

void LocaleBehaviourSynchronizer::ValidateProperties() const {
    for (int language = 0; language < std::to_underlying(Language::MAX); ++language) {
        if (!FindLanguage(static_cast<Language>(language))) {
            throw Host::ArgumentException(
                fmt::format("\"{0}\"に指定さていない言語情報があります (\"{0}\" leaves out a language)", ObjectName()));
        }
    }
    if (std::ranges::any_of(m_syncInfoList, HasMissingObject)) {
        throw Host::ArgumentException(
            fmt::format("\"{0}\"のsyncInfoListに不正なパラメータが見つかりました "
                        "(an entry in the syncInfoList of \"{0}\" has a missing object)",
                        ObjectName()));
    }
}

const SyncInfo* LocaleBehaviourSynchronizer::FindLanguage(Language language) const {
    const auto found = std::ranges::find(m_syncInfoList, language, &SyncInfo::language);
    return found == m_syncInfoList.end() ? nullptr : &*found;
}

}  // namespace Fennic::Solvane::Localization
