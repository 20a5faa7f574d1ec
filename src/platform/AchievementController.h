// Achievements by number, whatever device keeps them. Only the headset does so far.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Platform {

class BaseVRPlatform;

/// What the service calls each achievement.
class DataAchivement final : public Host::Object {
    HOST_TYPE(DataAchivement, Host::Object, HOST_FIELD(Params))

public:
    struct Param {
        HOST_TYPE(Param, void, HOST_FIELD(ID), HOST_FIELD(ApiName), HOST_FIELD(DescriptionName))

        int ID = 0;
        std::string ApiName;
        std::string DescriptionName;
    };

    /// The first with the number.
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
