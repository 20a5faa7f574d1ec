/*
 * Answers lookups of motions by name within one set, and of whole sets by animation id and type.
 * Name lookups go through a map that is built from the motion list once and then kept. Code that
 * changes the list after that must update the map too, as `AddAnimationClip` does, or lookups keep
 * giving the old result.
 */
#include "engine/characters/data/DataAnimations.h"

#include <algorithm>

namespace Fennic::Velin {

void ParamCharacterMotion::SetInitialMotionData(std::string name) {
    AnimName = std::move(name);
    FlagFlutter = false;
    FlagLimitationBlink = false;
    FlagMouthFacial = false;
}

const DataCharacterMotions::Dictionary& DataCharacterMotions::MotionDictionary() const {
    if (!_motionDictionary) {
        _motionDictionary.emplace();
        for (const Motion& motion : MotionList) {
            // Null entries and empty names stay out of the map, so a role without a name finds no
            // motion.
            if (motion && !motion->AnimName.empty()) {
                (*_motionDictionary)[motion->AnimName] = motion;
            }
        }
    }
    return *_motionDictionary;
}

DataCharacterMotions::Motion DataCharacterMotions::GetMotionParameter(std::string_view name) const {
    const Dictionary& motions = MotionDictionary();
    const auto found = motions.find(name);
    return found == motions.end() ? nullptr : found->second;
}

bool DataCharacterMotions::TryGetMotionParameter(std::string_view name, Motion& motion) const {
    motion = GetMotionParameter(name);
    return motion != nullptr;
}

bool DataCharacterMotions::IsNameShouldPernament(std::string_view name) const {
    const std::string_view roles[] = {_defaultMotionName,    _idleMotionName,        _swayMotionName,
                                      _additionalMotionName, _leftTurn45MotionName,  _rightTurn45MotionName,
                                      _leftTurn90MotionName, _rightTurn90MotionName, _detectReactionMotionName};
    // Roles that are not set hold empty strings, so without this check an empty name would match
    // them.
    return !name.empty() &&
           (std::ranges::count(roles, name) > 0 || std::ranges::count(m_followUpMotionNames, name) > 0);
}

DataCharacterMotions::Motion DataCharacterMotions::AddAnimationClip(const Host::Ref<Host::MotionClip>& clip) {
    const std::string& name = clip->Name();
    // This lookup also builds the map, which the `emplace` below relies on.
    Motion motion = GetMotionParameter(name);
    if (!motion) {
        motion = MotionList.emplace_back(std::make_shared<ParamCharacterMotion>());
        motion->SetInitialMotionData(name);
        _motionDictionary->emplace(name, motion);
        // The default has to be set before the role check below, so that the very first clip
        // counts as permanent and is referenced directly.
        if (MotionList.size() == 1) {
            _defaultMotionName = name;
        }
    }
    motion->AnimClip = IsNameShouldPernament(name) ? clip : nullptr;
    return motion;
}

Host::Ref<DataCharacterMotions> DataAnimations::FindCharacterData(int charaId, MotionConst::MotionType type) const {
    const auto found = std::ranges::find_if(_summryList, [&](const Host::Ref<DataCharacterMotions>& set) {
        return set && set->CharacterIndex() == charaId && set->MotionType() == type;
    });
    return found == _summryList.end() ? nullptr : *found;
}

}  // namespace Fennic::Velin
