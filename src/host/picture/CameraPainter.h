// Draws what one camera sees: collects the visuals in view, sorts them, and sends them to the device. Only the picture
// module's sources use it.
//
// The painter is kept from frame to frame, so that its lists reuse their memory.
#pragma once

#include "host/base/Bounds.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureModule.h"

#include <compare>
#include <memory_resource>
#include <unordered_map>
#include <vector>

namespace Host {

class Camera;
class SortGroup;

class CameraPainter {
public:
    explicit CameraPainter(PictureModule& picture) : m_picture(picture) {}

    /// Draws a camera's image, and records in `view` what was drawn.
    void Draw(Camera& camera, DrawnView& view);

private:
    /// The drawing order. What is drawn first lies below what comes later.
    struct Rank {
        int layer = 0;
        int order = 0;
        int queue = 0;
        std::uint64_t depth = 0;  // see `DepthOf`

        auto operator<=>(const Rank& other) const = default;
    };

    /// When an item or a sort group is drawn. The items of a group come together, where the group itself is due.
    struct Turn {
        const Turn* group = nullptr;  // that of the sort group around it
        int level = 0;                // the number of groups around it
        Rank rank;
        std::size_t number = 0;  // counts items and groups, from 1. Those of equal rank keep this order.

        void StandIn(const Turn* around) {
            group = around;
            level = around ? around->level + 1 : 0;
        }
        bool operator<(const Turn& other) const;
    };

    /// One draw: a part of a visual, or the instances of one `DrawMany`.
    struct Item {
        Turn turn;
        float distance = 0;  // from the camera, in metres
        Visual* visual = nullptr;
        int slot = 0;
        const Geometry* geometry = nullptr;
        Geometry::Part part;
        glm::mat4 standing{1};
        bool isMirrored = false;
        ValueSources values{};
        MaskUse mask = MaskUse::None;
        bool isInHand = false;  // whether it belongs to the player's hands, see `Picture::KeepInSight`
        Material* material = nullptr;
        std::shared_ptr<const ManyDrawn> many;
        const float* nearest = nullptr;  // see `m_kinds`

        bool IsBlended() const { return turn.rank.queue > DrawQueue::LastSolid; }

        /// Whether it does not matter what is drawn before it, so that it can be drawn together with others of its
        /// kind.
        bool IsOfKind() const;

        /// Whether one draw can show this item and its neighbour in the drawing order, which then differ in their
        /// places only. Outlines come after all shapes of a draw, so what is seen through shares none if it has them.
        bool CanShareDrawWith(const Item& next) const;
    };

    /// Solid things of one kind are drawn together, where the nearest of them is due.
    struct Kind {
        const Geometry* geometry;
        std::uint32_t part;
        const Material* material;

        bool operator==(const Kind&) const = default;
    };
    struct KindHash {
        std::size_t operator()(const Kind& kind) const;
    };

    /// The six planes around the camera's view, facing inwards. Their numbers lie side by side, so that the processor
    /// compares a thing with four planes at once. The last two let everything pass.
    struct Edges {
        std::array<float, 8> x{};
        std::array<float, 8> y{};
        std::array<float, 8> z{};
        std::array<float, 8> w{};
    };

    void ClearItems();
    Item& AddItem();
    void SortItems();
    void BringKindsTogether();
    void CollectPasses();
    void RunPasses(PassMoment moment);
    void CollectVisuals(bool isOverlay);
    void FindEdges();
    HandPixels HandsFor(const Item& item) const;
    void Collect(Visual& visual);
    const Turn* TurnOf(const SortGroup* group);
    void CollectMany();
    float DistanceTo(const glm::vec3& place) const;
    bool IsInView(const Bounds& bounds) const;
    void DrawItems(std::span<const Item* const> items);
    void DrawTogether(std::span<const Item* const> items);
    void Record(const Item& item);
    void DrawOverlay();
    void FinishImage();

    PictureModule& m_picture;
    Camera* m_camera = nullptr;  // the camera that is being drawn
    DrawnView* m_view = nullptr;
    glm::vec3 m_eye{0};
    Edges m_edges;
    std::vector<Item> m_items;
    std::vector<const Item*> m_order;  // the items in the order in which they are drawn
    std::pmr::unsynchronized_pool_resource m_kindMemory;
    std::pmr::unordered_map<Kind, float, KindHash> m_kinds{&m_kindMemory};  // with the distance of the nearest of each
    std::unordered_map<const SortGroup*, Turn>
        m_groups;  // cleared only when a group is enabled or disabled, so pointers stay valid
    std::uint32_t m_groupsVersion = 0;
    std::size_t m_lastNumber = 0;
    std::size_t m_recorded = 0;  // things in `m_view`
};

}  // namespace Host
