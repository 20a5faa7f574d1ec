/*
 * Lays out a panel's content, gives it its drawing order and finds what a pointer hits. While
 * enabled, the panel is listed in the running scenery, through which Arrange is reached. Arrange
 * and Cast both work on the parts that FindParts caches until the structure watch reports a
 * change, so hits are listed in the same hierarchy order in which visuals are sorted. Content of a
 * nested panel is left to that panel.
 */
#include "host/panel/Panel.h"

#include "host/objects/SceneObject.h"
#include "host/panel/PanelElement.h"
#include "host/panel/PanelStack.h"
#include "host/panel/ScrollArea.h"
#include "host/panel/Widget.h"
#include "host/picture/Camera.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/visuals/SortGroup.h"

#include <ranges>

namespace Host {
namespace {

struct Meeting {
    glm::vec2 place;  // in the object's own space
    float distance;   // in lengths of the ray's direction
};

// Works in the object's space, where the front side has negative z and the plane is z = 0. An
// origin at z -2 with a direction of z 0.5 meets it at distance 4. The direction is not normalized
// again here, so that the distance also holds along the world ray.
std::optional<Meeting> Meet(const Ray& ray, const Transform& object) {
    const glm::vec3 origin = object.PointToLocal(ray.origin);
    const glm::vec3 direction = object.VectorToLocal(ray.direction);
    if (origin.z >= 0 || direction.z <= 0) {
        return {};
    }
    const float distance = -origin.z / direction.z;
    return Meeting{glm::vec2(origin + direction * distance), distance};
}

bool IsInside(const glm::vec4& frame, const glm::vec2& place) {
    return place.x >= frame.x && place.y >= frame.y && place.x <= frame.z && place.y <= frame.w;
}

}  // namespace

void Panel::OnCreated() {
    // Cast and the Arrange of an enclosing panel use this group without checking for it.
    if (!Self()->Get<SortGroup>()) {
        Self()->Add<SortGroup>();
    }
}

void Panel::OnEnabled() {
    PointerCaster::OnEnabled();
    m_watch = std::make_unique<StructureWatch>(*Place());
    Scenery::Running().arranged.push_back(this);
}

void Panel::OnDisabled() {
    PointerCaster::OnDisabled();
    m_watch.reset();
    // Arranged is a private base, so the conversion has to happen here, inside the class.
    std::erase(Scenery::Running().arranged, static_cast<Arranged*>(this));
}

template <class T>
std::vector<Ref<T>> Panel::All() const {
    std::vector<Ref<T>> all;
    for (const Ref<T>& each : Self()->GetAllBelow<T>()) {
        // The nearest panel above owns the component, which leaves out whatever lies on a nested
        // panel.
        if (each->Self()->template GetAbove<Panel>() == this) {
            all.push_back(each);
        }
    }
    return all;
}

std::shared_ptr<const Panel::Parts> Panel::FindParts() {
    // Without a watch, while the panel is off, the parts are searched anew at each call.
    if (!m_watch || m_watch->TakeChanged()) {
        Parts parts{All<PanelStack>(), All<Widget>(), All<Visual>(), All<PanelElement>(), {}};
        for (const Ref<Panel>& panel : Self()->GetAllBelow<Panel>()) {
            // Starts at the parent, because a search from the nested panel's own object would find
            // that panel itself.
            if (panel->Self() != Self() && panel->Place()->Parent()->Self()->GetAbove<Panel>() == this) {
                parts.panels.push_back(panel);
            }
        }
        // Replaces the list instead of editing it, so a caller still looping over the old one is
        // not disturbed.
        m_parts = std::make_shared<const Parts>(std::move(parts));
    }
    return m_parts;
}

void Panel::Arrange() {
    const auto parts = FindParts();
    for (const auto& stack : parts->stacks | std::views::reverse) {  // what lies inside has its size first
        stack->Arrange();
    }
    for (const auto& widget : parts->widgets) {
        widget->Show();
    }
    // One counter serves both loops: three visuals get 0 to 2, and two nested panels then get 3
    // and 4.
    int order = 0;
    for (const auto& visual : parts->visuals) {
        visual->SetSortOrder(order++);
    }
    for (const auto& panel : parts->panels) {  // those upon this one lie over all of it
        panel->Self()->Get<SortGroup>()->SetSortOrder(order++);
    }
}

std::optional<Ray> Panel::RayOf(const PointerRecord& record) const {
    if (!m_eventCamera) {
        return {};
    }
    const glm::vec3 eye = m_eventCamera->Place()->Position();
    return Ray{eye, glm::normalize(m_eventCamera->ScreenToWorld(record.position, 1) - eye)};
}

std::optional<glm::vec2> Panel::PlaceOn(const Transform& object, const PointerRecord& record) const {
    const auto ray = RayOf(record);
    const auto meeting = ray ? Meet(*ray, object) : std::nullopt;
    return meeting ? std::optional(meeting->place) : std::nullopt;
}

void Panel::Cast(const PointerRecord& record, std::vector<PointerHit>& hits) {
    const auto ray = RayOf(record);
    if (!ray) {
        return;
    }
    const auto group = Self()->Get<SortGroup>();
    PointerHit hit{.sortLayer = PictureSettings::Current().SortLayerIndex(group->SortLayer()),
                   .sortOrder = group->SortOrder(),
                   .panel = this};
    // Added before the loop sets an object, so this hit has none and its depth is below that of
    // the elements.
    if (m_isModal) {
        hits.push_back(hit);
    }
    const auto parts = FindParts();
    for (const auto& element : parts->elements) {
        // Counts skipped elements too, so that depth follows the drawing order whichever elements
        // are hit.
        ++hit.depth;
        const auto meeting =
            element->TakesHits() && element->IsEnabled() ? Meet(*ray, *element->Place()) : std::nullopt;
        if (!meeting || !IsInside(element->Frame(), meeting->place)) {
            continue;
        }
        const glm::vec3 point = ray->At(meeting->distance);
        // A box of a single point tests whether the scroll area shows the place that was hit, not
        // just some of the element.
        if (const auto area = element->Self()->GetAbove<ScrollArea>(); area && !area->Shows({point, point})) {
            continue;
        }
        hit.object = element->Self();
        hit.position = point;
        hit.normal = -element->Place()->Forward();
        hit.distance = meeting->distance;
        hits.push_back(hit);
    }
}

}  // namespace Host
