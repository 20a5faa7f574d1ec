// Walkers on a ground of 40 by 40 metres, while something moves across it.
#include "Bench.h"
#include "host/World.h"
#include "host/navigation/PathObstacle.h"
#include "host/navigation/PathWalker.h"
#include "host/navigation/WalkableGround.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"

#include <cmath>
#include <vector>

using namespace Host;

namespace {

class Square {
public:
    Square() {
        const auto floor = SceneObject::Create("Floor");
        floor->Add<Collider>()->SetSize({40, 0.1f, 40});
        floor->Add<WalkableGround>();
        for (int i = 0; i < 20; ++i) {
            m_walkers.push_back(SceneObject::Create("Walker")->Add<PathWalker>());
            // The walkers start two metres apart, from x = -19 to x = 19, and so stay a metre
            // inside the floor, which ends at 20.
            m_walkers.back()->Place()->SetPosition({i * 2 - 19, 0, -18});
        }
    }

    /// All walk up or down the square, which takes ten seconds. Returns the milliseconds of the main thread.
    double Walk(const Ref<PathObstacle>& cart) {
        constexpr int FrameRate = 90;
        // The side changes with every call: the first one leads from z = -18 to 18, the next one
        // back.
        m_side = -m_side;
        for (const auto& walker : m_walkers) {
            walker->SetDestination({walker->Place()->Position().x, 0, m_side * 18});
        }
        const double begin = Bench::OwnMilliseconds();
        for (int i = 0; i < 10 * FrameRate; ++i) {
            if (cart) {
                // The speed divided by the radius of 10 metres gives 0.15 radians per second, so
                // the cart covers 15 metres of its circle in one walk. The angle is kept, and the
                // next walk goes on from there.
                m_angle += 1.5f / 10 / FrameRate;  // at 1.5 metres per second
                cart->Place()->SetPosition({10 * std::cos(m_angle), 0, 10 * std::sin(m_angle)});
            }
            m_world.Run(1.0 / FrameRate);
        }
        return Bench::OwnMilliseconds() - begin;
    }

private:
    World m_world;
    std::vector<Ref<PathWalker>> m_walkers;
    float m_side = -1;
    float m_angle = 0;
};

}  // namespace

MEASURE(TwentyWalkersWithAMovingCartByWithout, "below 2") {
    Square square;
    const auto upAndDown = [&](const Ref<PathObstacle>& cart) { return square.Walk(cart) + square.Walk(cart); };
    // The result is dropped, so that first-time work does not count. A pair of walks also brings
    // everybody back to the start.
    upAndDown({});
    // Must be measured before the cart is created, as the cart stays in the world from then on.
    const double alone = upAndDown({});
    const auto cart = SceneObject::Create("Cart")->Add<PathObstacle>();
    return upAndDown(cart) / alone;
}
