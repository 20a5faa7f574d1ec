// A cache of extra clips for each character and motion type, which drops what a pass has not asked for:
//
//     cache.SetAllUnloadFlags();
//     cache.AddMotionData(1, MotionType::Motion, wave);              // new or known: it stays
//     cache.SetKeepMorionData(1, MotionType::Motion, "Nod");         // known: it stays
//     cache.DisposeMotionDataList();                                 // all others go
#pragma once

#include "engine/characters/MotionConst.h"
#include "host/animation/clips/MotionClip.h"
#include "host/objects/Ref.h"

#include <map>
#include <string>
#include <string_view>

namespace Fennic::Velin {

class AdditionalMotionDataListManager {
    using Clip = Host::Ref<Host::MotionClip>;

public:
    /// A clip, and the mark that the current pass still needs it.
    class AdditionalMotionData {
    public:
        AdditionalMotionData(Clip clip, bool isKeep) : _clip(std::move(clip)), _isLoaded(isKeep) {}

        const Clip& GetClip() const { return _clip; }
        bool IsKeepData() const { return _isLoaded; }
        void SetKeepData(bool isKeep) { _isLoaded = isKeep; }

    private:
        Clip _clip;
        bool _isLoaded;
    };

    /// The clips of one character and motion type, by name. Its operations are those of the cache below.
    class AdditionalMotionDataList {
    public:
        void AddMotionData(const Clip& clip);
        Clip GetAnimationClip(std::string_view name) const;
        bool SetKeepData(std::string_view name);
        void SetAllUnloadFlags();
        void DisposeMotionData();

    private:
        std::map<std::string, AdditionalMotionData, std::less<>> _additionalList;
    };

    /// Marks the clip as needed. If one of that name is cached already, that one stays.
    void AddMotionData(int charaId, MotionConst::MotionType motionType, const Clip& clip);

    /// Empty when no clip of that name is cached.
    Clip GetAnimationClip(int charaId, MotionConst::MotionType motionType, std::string_view motionName) const;

    /// Marks a cached clip as needed; false when there is none of that name.
    bool SetKeepMorionData(int charaId, MotionConst::MotionType motionType, std::string_view motionName);

    /// Clears every mark.
    void SetAllUnloadFlags();

    /// Drops every clip without a mark.
    void DisposeMotionDataList();

private:
    /// The plain sum, so only ids that are multiples of 10 are sure to have lists of their own.
    static int KeyOf(int charaId, MotionConst::MotionType motionType) { return charaId + static_cast<int>(motionType); }

    std::map<int, AdditionalMotionDataList> _additionalMotionDictionary;
};

/// An authored pair of a motion's name and its clip.
class MotionDataAsset final : public Host::Object {
    HOST_TYPE(MotionDataAsset, Host::Object, HOST_FIELD(_animName), HOST_FIELD(_animClip))

public:
    const std::string& AnimName() const { return _animName; }
    const Host::Ref<Host::MotionClip>& AnimClip() const { return _animClip; }
    void SetMotionData(std::string name, Host::Ref<Host::MotionClip> clip);

private:
    std::string _animName;
    Host::Ref<Host::MotionClip> _animClip;
};

}  // namespace Fennic::Velin
