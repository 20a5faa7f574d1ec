// A saved state of a school. A school that names one begins in formation, instead of in a random cloud.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <vector>

namespace Fennic::Solvane::Boids {

class BoidSnapShot final : public Host::Object {
    HOST_TYPE(BoidSnapShot, Host::Object, HOST_FIELD(UseColor), HOST_FIELD(Color), HOST_FIELD(DataList),
              HOST_FIELD(FeedDataList))

public:
    /// One boid, in world space. `StaminaValue` and `LongStaminaValue` are not used: they follow from the phases.
    struct Data {
        HOST_TYPE(Data, void, HOST_FIELD(Position), HOST_FIELD(Rotation), HOST_FIELD(Velocity), HOST_FIELD(Stamina),
                  HOST_FIELD(StaminaValue), HOST_FIELD(LongStamina), HOST_FIELD(LongStaminaValue))

        glm::vec3 Position{0};
        glm::quat Rotation{1, 0, 0, 0};
        glm::vec3 Velocity{0};
        float Stamina = 0;
        float StaminaValue = 0;
        float LongStamina = 0;
        float LongStaminaValue = 0;
    };

    struct FeedData {
        HOST_TYPE(FeedData, void, HOST_FIELD(CurrentTime))

        float CurrentTime = 0;  // the `CurrentTime` of the feed's `Leader`
    };

    bool UseColor = false;  // `Color` replaces the school's own
    Host::Color Color;
    std::vector<Data> DataList;
    std::vector<FeedData> FeedDataList;  // one for each of the school's own feeds; ignored at any other length
};

}  // namespace Fennic::Solvane::Boids
