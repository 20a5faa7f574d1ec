// Assets that have something to do once content has set their fields implement it.
#pragma once

namespace Host {

class LoadedAsset {
public:
    /// Everything that the fields name is there.
    virtual void OnLoaded() = 0;

protected:
    ~LoadedAsset() = default;
};

}  // namespace Host
