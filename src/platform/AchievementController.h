// Unlocks achievements by their number, on any device. So far only headsets support them.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Platform {

class BaseVRPlatform;

/// Maps the numbers of achievements to their names at the device's online service.
class DataAchivement final : public Host::Object {
    HOST_TYPE(DataAchivement, Host::Object, HOST_FIELD(Params))

public:
    struct Param {
        HOST_TYPE(Param, void, HOST_FIELD(ID), HOST_FIELD(ApiName), HOST_FIELD(DescriptionName))

        int ID = 0;
        std::string ApiName;
        std::string DescriptionName;
    };

    /// Returns the first entry with this number, or nothing.
    std::optional<Param> FindData(int id) const;

    std::vector<Param> Params;
};

class AchievementController {
public:
    explicit AchievementController(Host::Ref<BaseVRPlatform> platform) : m_platform(std::move(platform)) {}

    void PrepareAchievement(int id);
    void UnlockAchievement(int id);
    void ClearAllAchievements();

private:
    Host::Ref<BaseVRPlatform> m_platform;
};

}  // namespace Fennic::Platform
