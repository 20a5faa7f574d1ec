// A cache of additional clips by character and motion type. Each update marks the clips that are still needed, and
// drops all others:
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
    /// A cached clip, and the mark that it is still needed.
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

    /// The clips of one character and motion type, by name. The functions correspond to those of the cache below.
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

    /// Adds the clip and marks it as needed. If a clip with this name is cached already, that one is kept and marked.
    void AddMotionData(int charaId, MotionConst::MotionType motionType, const Clip& clip);

    /// Returns a cached clip by its name. Empty when there is none.
    Clip GetAnimationClip(int charaId, MotionConst::MotionType motionType, std::string_view motionName) const;

    /// Marks a cached clip as needed. Returns false when there is none with this name.
    bool SetKeepMorionData(int charaId, MotionConst::MotionType motionType, std::string_view motionName);

    /// Clears all marks.
    void SetAllUnloadFlags();

    /// Removes every clip without a mark.
    void DisposeMotionDataList();

private:
    /// Returns the sum of both, so ids must be multiples of 10 for each to have its own lists.
    static int KeyOf(int charaId, MotionConst::MotionType motionType) { return charaId + static_cast<int>(motionType); }

    std::map<int, AdditionalMotionDataList> _additionalMotionDictionary;
};

/// Authored data: the name of a motion and its clip.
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
