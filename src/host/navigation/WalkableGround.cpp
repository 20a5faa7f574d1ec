#include "host/navigation/WalkableGround.h"

#include "host/navigation/GroundMesh.h"
#include "host/navigation/NavigationWorld.h"
#include "host/objects/SceneObject.h"
#include "host/physics/CapsuleMover.h"

#include <algorithm>

namespace Host {

WalkableGround::WalkableGround() = default;

WalkableGround::~WalkableGround() = default;

void WalkableGround::OnEnabled() {
    NavigationWorld::Running().Add(*this);
}

void WalkableGround::OnDisabled() {
    NavigationWorld::Running().Remove(*this);
}

std::unique_ptr<GroundMesh> WalkableGround::Build() const {
    std::vector<GroundTriangle> triangles;
    for (const Ref<Collider>& collider : Self()->GetAllBelow<Collider>()) {
        if (collider->IsTrigger() || collider->AttachedBody() || collider.As<CapsuleMover>()) {
            continue;
        }
        const Ref<GroundArea> area = collider->Self()->GetAbove<GroundArea>();
        const std::vector<glm::vec3> corners = collider->Triangles();
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            triangles.push_back({{corners[i], corners[i + 1], corners[i + 2]}, area ? area->Area() : 0});
        }
    }
    return std::make_unique<GroundMesh>(triangles,
                                        WalkerSize{m_walkerRadius, m_walkerHeight, m_stepHeight, m_slopeLimit});
}

}  // namespace Host
