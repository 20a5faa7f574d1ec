// The authored motions of all characters, avatars and props. A motion set holds the motions of one animation id and one
// type:
//
//     { "_charaID": 1, "_motionType": "Motion", "_defaultMotionName": "Stand",
//       "MotionList": [ { "AnimName": "Stand", "AnimClip": "People/Motions/Stand" },
//                       { "AnimName": "Wave", "AnimClipPath": "Velin/Animations/1/Wave" } ] }
//
// A motion with an `AnimClip` can always play; any other only while a sequence has preloaded it. Code looks motions up
// in the `CharacterAnimationContainer`.
#pragma once

#include "engine/characters/MotionConst.h"
#include "engine/core/data/AssetReferences.h"
#include "host/animation/clips/MotionClip.h"
#include "host/objects/Ref.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Fennic::Velin {

/// One motion or facial expression. Its clip comes from the first of `AnimClip`, `RefClip` and `AnimClipPath` that is
/// set.
struct ParamCharacterMotion {
    HOST_TYPE(ParamCharacterMotion, void, HOST_FIELD(AnimName), HOST_FIELD(AnimClip), HOST_FIELD(AnimClipPath),
              HOST_FIELD(RefClip), HOST_FIELD(FlagFlutter), HOST_FIELD(FlagLimitationBlink),
              HOST_FIELD(FlagMouthFacial))

    /// Sets the name and clears the flags.
    void SetInitialMotionData(std::string name);

    std::string AnimName;
    Host::Ref<Host::MotionClip> AnimClip;
    std::string AnimClipPath;
    AssetReferenceAnimationClip RefClip;
    bool FlagFlutter = false;          // for authors
    bool FlagLimitationBlink = false;  // a character with this expression does not blink
    bool FlagMouthFacial = false;      // for authors
};

class DataCharacterMotions final : public Host::Object {
    HOST_TYPE(DataCharacterMotions, Host::Object, HOST_FIELD(MotionList), HOST_FIELD(_charaID), HOST_FIELD(_motionType),
              HOST_FIELD(_defaultMotionName), HOST_FIELD(_swayMotionName), HOST_FIELD(_idleMotionName),
              HOST_FIELD(_additionalMotionName), HOST_FIELD(_leftTurn45MotionName), HOST_FIELD(_rightTurn45MotionName),
              HOST_FIELD(_leftTurn90MotionName), HOST_FIELD(_rightTurn90MotionName),
              HOST_FIELD(_detectReactionMotionName), HOST_FIELD(m_followUpMotionNames))

public:
    using Motion = std::shared_ptr<ParamCharacterMotion>;
    using Dictionary = std::map<std::string, Motion, std::less<>>;

    /// The animation id that the set belongs to; -1 for the motions that all characters share.
    int CharacterIndex() const { return _charaID; }
    void SetCharacterIndex(int charaId) { _charaID = charaId; }
    MotionConst::MotionType MotionType() const { return _motionType; }
    void SetMotionType(MotionConst::MotionType type) { _motionType = type; }
    const std::string& DefaultMotionName() const { return _defaultMotionName; }

    // ---- Motions by name ----

    /// The motions by name, built from `MotionList` at first use. If several have the same name, the last one is used.
    const Dictionary& MotionDictionary() const;

    /// Returns a motion by its name. Null for an empty or unknown name.
    Motion GetMotionParameter(std::string_view name) const;
    bool TryGetMotionParameter(std::string_view name, Motion& motion) const;
    bool IsMotionParameterExist(std::string_view name) const { return GetMotionParameter(name) != nullptr; }

    // ---- Motions by role; null when the set names none for it ----

    Motion GetDefaultMotionParameter() const { return GetMotionParameter(_defaultMotionName); }
    Motion GetIdleMotionParameter() const { return GetMotionParameter(_idleMotionName); }
    Motion GetSwayMotionParameter() const { return GetMotionParameter(_swayMotionName); }
    Motion GetAdditionalParameter() const { return GetMotionParameter(_additionalMotionName); }
    Motion GetLeftTurn45MotionParameter() const { return GetMotionParameter(_leftTurn45MotionName); }
    Motion GetRightTurn45MotionParameter() const { return GetMotionParameter(_rightTurn45MotionName); }
    Motion GetLeftTurn90MotionParameter() const { return GetMotionParameter(_leftTurn90MotionName); }
    Motion GetRightTurn90MotionParameter() const { return GetMotionParameter(_rightTurn90MotionName); }
    Motion GetDetectReactionMotionParameter() const { return GetMotionParameter(_detectReactionMotionName); }

    // ---- Authoring ----

    /// Whether the motion has one of the roles above or is a follow-up motion. The clips of such motions must always be
    /// loaded.
    bool IsNameShouldPernament(std::string_view name) const;

    /// Returns the motion with the clip's name, and adds it if it is new. The first motion becomes the default. The
    /// motion refers to the clip directly only if `IsNameShouldPernament`.
    Motion AddAnimationClip(const Host::Ref<Host::MotionClip>& clip);

    std::vector<Motion> MotionList;

private:
    int _charaID = 100;
    MotionConst::MotionType _motionType = MotionConst::MotionType::Motion;
    std::string _defaultMotionName;
    std::string _swayMotionName;
    std::string _idleMotionName;
    std::string _additionalMotionName;
    std::string _leftTurn45MotionName;
    std::string _rightTurn45MotionName;
    std::string _leftTurn90MotionName;
    std::string _rightTurn90MotionName;
    std::string _detectReactionMotionName;
    std::vector<std::string> m_followUpMotionNames;

    mutable std::optional<Dictionary> _motionDictionary;
};

/// The animation database: all motion sets, and the two clips with which all characters blink.
class DataAnimations final : public Host::Object {
    HOST_TYPE(DataAnimations, Host::Object, HOST_FIELD(_summryList), HOST_FIELD(_baseBlinkClip),
              HOST_FIELD(_baseBlinkEyeBrowsClip))

public:
    const std::vector<Host::Ref<DataCharacterMotions>>& SummeryList() const { return _summryList; }
    const Host::Ref<Host::MotionClip>& BaseBlinkClip() const { return _baseBlinkClip; }
    const Host::Ref<Host::MotionClip>& BaseBlinkEyeBrowsClip() const { return _baseBlinkEyeBrowsClip; }

    /// Returns the first set with this animation id and type. Empty when there is none.
    Host::Ref<DataCharacterMotions> FindCharacterData(int charaId, MotionConst::MotionType type) const;

private:
    std::vector<Host::Ref<DataCharacterMotions>> _summryList;
    Host::Ref<Host::MotionClip> _baseBlinkClip;
    Host::Ref<Host::MotionClip> _baseBlinkEyeBrowsClip;
};

}  // namespace Fennic::Velin
