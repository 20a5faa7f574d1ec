// Draws what one camera sees. Only the picture module's sources use it.
//
// It lasts from frame to frame, so that its lists need no new memory.
#pragma once

#include "host/base/Bounds.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureModule.h"

#include <unordered_map>
#include <vector>

namespace Host {

class Camera;
class SortGroup;

class CameraPainter {
public:
    explicit CameraPainter(PictureModule& picture) : m_picture(picture) {}

    /// Writes down in `view` what it does.
    void Draw(Camera& camera, DrawnView& view);

    /// The visuals drawn last.
    const std::vector<Ref<Visual>>& Seen() const { return m_seen; }

private:
    /// What comes first is farther down in the picture.
    struct Rank {
        int layer = 0;
        int order = 0;
        int queue = 0;
        float distance = 0;

        bool operator<(const Rank& other) const;
    };

    /// A sort group: one among what lies beside it.
    struct Group {
        const Group* around = nullptr;
        int depth = 0;  // how many lie around it, and itself
        Rank rank;
        std::size_t number = 0;  // 0 until an item lies in it
    };

    /// One part of a visual, or many meshes at once.
    struct Item {
        const Group* group = nullptr;
        Rank rank;
        Visual* visual = nullptr;
        Pin pin;  // of the visual: whoever hears of a new layout may end others
        int slot = 0;
        const Geometry* geometry = nullptr;
        Geometry::Part part;
        glm::mat4 standing{1};
        const ShaderValues* ownValues = nullptr;
        Ref<Material> material;
        std::shared_ptr<const ManyDrawn> many;
        std::size_t number = 0;

        bool operator<(const Item& other) const;
    };

    void ClearItems();
    Item& AddItem();
    void SortItems();
    void CollectPasses();
    void RunPasses(PassMoment moment);
    void CollectVisuals(bool isOverlay);
    void Collect(Visual& visual);
    const Group* GroupOf(const SortGroup* group);
    void CollectMany();
    Rank RankOf(const std::string& layer, int order, int queue, const glm::vec3& place) const;
    bool IsInView(const Bounds& bounds) const;
    void DrawItems(std::span<const Item> items);
    void DrawItem(const Item& item);
    void DrawOverlay();
    void FinishImage();

    PictureModule& m_picture;
    Camera* m_camera = nullptr;  // the one that is being drawn
    DrawnView* m_view = nullptr;
    glm::vec3 m_eye{0};
    glm::mat4 m_viewProjection{1};
    std::vector<Item> m_items;
    std::unordered_map<const SortGroup*, Group> m_groups;  // their places stay until a group comes or goes
    std::uint32_t m_groupsVersion = 0;
    std::size_t m_lastNumber = 0;  // of items and groups; it decides between equals
    std::vector<Ref<Visual>> m_seen;
};

}  // namespace Host
