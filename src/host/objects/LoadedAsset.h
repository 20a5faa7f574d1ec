// An interface for assets that have something to do once content has set their fields.
#pragma once

namespace Host {

class LoadedAsset {
public:
    /// Called once everything that the fields refer to is loaded.
    virtual void OnLoaded() = 0;

protected:
    ~LoadedAsset() = default;
};

}  // namespace Host
