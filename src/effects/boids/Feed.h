// Feeds are points that attract or repel boids: a leader to follow, a hand to flee from. A school lists its own, and a
// `GlobalBoidsFeed` offers some to all schools:
//
//     { "Target": "#leader", "Distance": 20, "MinDistance": 0.2, "Power": -2, "PowerPower": 1 }
//
// Nothing else keeps a school in place: without a feed that attracts, it swims away.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/ValueTypeOf.h"

#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace Fennic::Solvane::Boids {

HOST_ENUM(FeedVectorType,
          Normal,  // pushes straight away from the feed
          Side)    // pushes at a right angle to the boid's heading

HOST_ENUM(FeedShapeType, Sphere)

/// Selects the feeds that a school obeys. Content lists names: `["Layer_Basic", "Layer_Hand"]`, or `"Layer_All"`.
struct FeedMask {
    static constexpr std::uint32_t Layer_Basic = 1;
    static constexpr std::uint32_t Layer_Hand = 2;
    static constexpr std::uint32_t Layer_BigFish = 4;
    static constexpr std::uint32_t Layer_InDoorFish = 8;
    static constexpr std::uint32_t Layer_InDoorFish_Hand = 16;
    static constexpr std::uint32_t Layer_InDoorSwimFish = 32;
    static constexpr std::uint32_t Layer_InDoorSwimFish_Hand = 64;
    static constexpr std::uint32_t Category_Self = 128;    // in a disabling mask: all of the school's own feeds
    static constexpr std::uint32_t Category_Global = 256;  // in a disabling mask: all global feeds
    static constexpr std::uint32_t Layer_All = 0xffffffff;

    /// Returns the bits with this name, if there are any.
    static std::optional<std::uint32_t> Named(std::string_view name);
    static std::vector<std::string_view> Names();

    constexpr operator std::uint32_t() const { return bits; }

    std::uint32_t bits = 0;
};

/// The state of a feed for the jobs of one step. `FeedSetting` explains the values.
struct Feed {
    glm::vec3 Position{0};
    float FieldDistance = 0;
    float MinFieldDistance = 0;
    float Power = 0;
    float PowerPower = 0;
    FeedVectorType VectorType = FeedVectorType::Normal;
    FeedShapeType FeedShape = FeedShapeType::Sphere;
};

/// A feed as it is authored. It pushes by `Power` * (distance / `Distance`) ^ `PowerPower`.
struct FeedSetting {
    HOST_TYPE(FeedSetting, void, HOST_FIELD(Target), HOST_FIELD(Distance), HOST_FIELD(MinDistance), HOST_FIELD(Power),
              HOST_FIELD(PowerPower), HOST_FIELD(VectorType), HOST_FIELD(FeedShape))

    /// Returns the feed at the current position of its target, or of `parent` if it has no target.
    Feed CreateFeed(const Host::Transform& parent) const;

    Host::Ref<Host::SceneObject> Target{};
    float Distance = 0;     // in metres; boids at this distance or beyond do not react
    float MinDistance = 0;  // in metres; boids up to this distance do not react
    float Power = 0;        // positive repels, negative attracts
    float PowerPower = 0;
    FeedVectorType VectorType = FeedVectorType::Normal;
    FeedShapeType FeedShape = FeedShapeType::Sphere;
};

/// Offers its feeds, while it is enabled, to every school whose masks admit `Masks`.
class GlobalBoidsFeed final : public Host::Component {
    HOST_TYPE(GlobalBoidsFeed, Host::Component, HOST_FIELD(Masks), HOST_FIELD(Feeds))

public:
    FeedMask Masks{FeedMask::Layer_Basic};
    std::vector<FeedSetting> Feeds;  // unlike a school's own feeds, they also work while their targets are inactive

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Fennic::Solvane::Boids

/// Reads a `FeedMask`. Other masks name single bits only; here -1, too, stands for all of them.
template <>
class Host::ValueTypeFor<Fennic::Solvane::Boids::FeedMask> final
    : public Host::ValueTypeBase<Fennic::Solvane::Boids::FeedMask, Host::EnumerationType> {
    using FeedMask = Fennic::Solvane::Boids::FeedMask;

public:
    ValueTypeFor() : ValueTypeBase(ValueKind::Enumeration) {}

    std::int64_t Get(const void* value) const override { return Of(value).bits; }
    bool Set(void* value, std::int64_t number) const override {
        const bool fits = number == -1 || std::in_range<std::uint32_t>(number);
        Of(value).bits = fits ? static_cast<std::uint32_t>(number) : Of(value).bits;
        return fits;
    }
    std::optional<std::int64_t> Find(std::string_view name) const override { return FeedMask::Named(name); }
    std::string Text(std::int64_t number) const override { return std::to_string(number); }
    std::vector<std::string_view> Names() const override { return FeedMask::Names(); }
    void Copy(const void* from, void* to, const CopyLinks* /*links*/) const override { Of(to) = Of(from); }
};
