// The settings that everything needs from the first moment on: the asset "CommonSetting". It names the scene that stays
// loaded for the whole run.
#pragma once

#include "foundation/core/SceneObject.h"
#include "host/objects/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace Fennic {

class IPermanentSetting {
public:
    virtual ~IPermanentSetting() = default;
    virtual const SceneObject& PermanentScene() const = 0;
    virtual const std::vector<std::string>& IgnorePermanentScenePath() const = 0;
};

class ICommonSetting {
public:
    virtual ~ICommonSetting() = default;
    virtual const IPermanentSetting& Permanent() const = 0;
};

class PermanentSetting final : public IPermanentSetting {
    HOST_TYPE(PermanentSetting, void, HOST_FIELD(m_permanentScene), HOST_FIELD(m_ignorePermanentScenePath))

public:
    const SceneObject& PermanentScene() const override { return m_permanentScene; }
    const std::vector<std::string>& IgnorePermanentScenePath() const override { return m_ignorePermanentScenePath; }

private:
    SceneObject m_permanentScene;
    std::vector<std::string> m_ignorePermanentScenePath{"Prototype"};
};

class CommonSetting final : public Host::Object, public ICommonSetting {
    HOST_TYPE(CommonSetting, Host::Object, HOST_FIELD(m_permanent))

public:
    /// The address of the asset.
    static constexpr std::string_view AssetName = "CommonSetting";

    const PermanentSetting& Permanent() const override { return m_permanent; }

private:
    PermanentSetting m_permanent;
};

}  // namespace Fennic
