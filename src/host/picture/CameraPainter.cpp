#include "host/picture/CameraPainter.h"

#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"
#include "host/picture/PictureFeature.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/SceneValues.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/SortGroup.h"
#include "host/picture/visuals/Visual.h"

#include <glm/gtc/matrix_access.hpp>

#include <ranges>

namespace Host {
namespace {

const std::string DefaultLayer = "Default";

/// The values that a visual's outline adds to its own look.
const ShaderValues& OutlineValues() {
    static const ShaderValues values = [] {
        ShaderValues result;
        result.SetKeyword("_OUTLINE_SHAPE", true);
        return result;
    }();
    return values;
}

/// Flat things have no inside that could be turned out.
bool HasOutline(const DrawCall& call) {
    static const int outline = PropertyId("_Outline");
    const auto* const width = std::get_if<float>(ResolveValue(outline, call.values));
    return width && *width > 0 && !call.shader->IsTwoSided();
}

/// -1 when the project has no such layer.
int OverlayLayer() {
    return Layers::Index("Overlay");
}

/// Returns what lies behind everything for a clear colour. It is covered like every sky, and drained of its colour like
/// all surfaces.
Color Background(const Color& color) {
    const ShaderValues& globals = ShaderGlobals();
    const Color sky = globals.GetColor("_GlobalSkyColor");
    const Color light = sky.a > 0 ? Lerp(ToLinear(color), ToLinear(sky * (1 / sky.a)), sky.a) : ToLinear(color);
    const glm::vec4 weight = globals.GetVector("_GlobalMonochromeWeight");
    const float luma = light.r * weight.r + light.g * weight.g + light.b * weight.b;
    const Color drained = ToLinear(globals.GetColor("_GlobalMonochromeColor")) * luma;
    return ToSrgb(Lerp(light, drained, globals.GetFloat("_GlobalMonochrome"))).WithAlpha(color.a);
}

CameraOptions* OptionsOf(const Camera& camera) {
    return camera.Self()->Get<CameraOptions>().Get();
}

}  // namespace

bool CameraPainter::Rank::operator<(const Rank& other) const {
    const auto listed = [](const Rank& rank) { return std::tie(rank.layer, rank.order, rank.queue); };
    if (listed(*this) != listed(other)) {
        return listed(*this) < listed(other);
    }
    return queue <= DrawQueue::LastSolid ? distance < other.distance : distance > other.distance;
}

bool CameraPainter::Item::operator<(const Item& other) const {
    struct Place {
        const Group* group;
        const Rank* rank;
        std::size_t number;

        int Depth() const { return group ? group->depth : 0; }
    };
    Place one{group, &rank, number};
    Place two{other.group, &other.rank, other.number};
    while (one.group != two.group) {  // the groups that hold them are compared where they lie side by side
        Place& deeper = one.Depth() < two.Depth() ? two : one;
        deeper = {deeper.group->around, &deeper.group->rank, deeper.group->number};
    }
    if (*one.rank < *two.rank || *two.rank < *one.rank) {
        return *one.rank < *two.rank;
    }
    return one.number < two.number;
}

void CameraPainter::Draw(Camera& camera, DrawnView& view) {
    m_camera = &camera;
    m_view = &view;
    m_eye = camera.Place()->Position();
    m_viewProjection = camera.ProjectionMatrix() * camera.ViewMatrix();
    ClearItems();
    m_seen.clear();
    CollectPasses();
    if (m_picture.device) {
        m_picture.device->BeginCamera(m_camera->GetClearKind(), Background(m_camera->ClearColor()),
                                      SceneValuesFor(*m_camera));
    }
    RunPasses(PassMoment::BeforeSurfaces);
    CollectVisuals(false);
    CollectMany();
    SortItems();
    const auto isBlended = [](const Item& item) { return item.rank.queue > DrawQueue::LastSolid; };
    const auto blended = std::ranges::find_if(m_items, isBlended);
    DrawItems({m_items.begin(), blended});
    RunPasses(PassMoment::AfterSurfaces);
    DrawItems({blended, m_items.end()});
    RunPasses(PassMoment::AfterAll);
    FinishImage();
    DrawCommands commands(m_picture);
    for (const auto& pass : m_view->passes) {
        pass->AfterCamera(commands);
    }
}

void CameraPainter::FinishImage() {
    const CameraOptions* const options = OptionsOf(*m_camera);
    Material& final = *m_picture.finalMaterial;
    bool hasEffects = false;
    if (!options || options->HasScreenEffects()) {
        if (m_picture.effects.Get<Overlay>().intensity.value > 0) {
            DrawOverlay();
        }
        hasEffects = SetUpFinalPass(final, m_picture.effects, *m_camera, m_picture.Size());
    }
    if (m_picture.device) {
        m_picture.device->EndCamera(hasEffects ? &final : nullptr);
    }
}

void CameraPainter::DrawOverlay() {
    if (m_picture.device) {
        m_picture.device->SetLayer(DrawLayer::Overlay);
    }
    ClearItems();
    CollectVisuals(true);
    SortItems();
    DrawItems(m_items);
    if (m_picture.device) {
        m_picture.device->SetLayer(DrawLayer::Image);
    }
}

// ---- Passes ----

void CameraPainter::CollectPasses() {
    const CameraOptions* const options = OptionsOf(*m_camera);
    auto& renderers = PictureSettings::Current().Renderers();
    const auto index = static_cast<std::size_t>(options ? options->RendererIndex() : 0);
    if (index >= renderers.size()) {
        return;
    }
    for (const auto& feature : renderers[index].m_features) {
        if (feature) {
            feature->AddPassesTo(m_view->passes, m_camera);
        }
    }
}

void CameraPainter::RunPasses(PassMoment moment) {
    DrawCommands commands(m_picture);
    for (const auto& pass : m_view->passes) {
        if (pass->moment == moment) {
            pass->Execute(commands);
        }
    }
}

// ---- What is drawn ----

void CameraPainter::ClearItems() {
    m_items.clear();
    if (std::exchange(m_groupsVersion, SortGroup::Version()) != SortGroup::Version()) {
        m_groups.clear();
    }
    for (Group& group : m_groups | std::views::values) {
        group = {};
    }
    m_lastNumber = 0;
}

CameraPainter::Item& CameraPainter::AddItem() {
    Item& item = m_items.emplace_back();
    item.number = ++m_lastNumber;
    return item;
}

void CameraPainter::SortItems() {
    std::ranges::sort(m_items, std::less<>());
}

bool CameraPainter::IsInView(const Bounds& bounds) const {
    if (bounds.IsEmpty()) {
        return false;
    }
    const glm::vec3 centre = bounds.Centre();
    const glm::vec3 half = bounds.Size() * 0.5f;
    const glm::vec4 w = glm::row(m_viewProjection, 3);
    for (int axis = 0; axis < 3; ++axis) {
        const glm::vec4 side = glm::row(m_viewProjection, axis);
        for (const glm::vec4 plane : {w + side, w - side}) {
            const glm::vec3 inwards(plane);
            if (glm::dot(inwards, centre) + plane.w + glm::dot(glm::abs(inwards), half) < 0) {
                return false;  // all of it lies beyond one edge of the view
            }
        }
    }
    return true;
}

void CameraPainter::CollectVisuals(bool isOverlay) {
    const int overlay = OverlayLayer();
    const std::size_t first = m_seen.size();
    for (Visual* const visual : m_picture.scenery.visuals) {
        const int layer = visual->Self()->Layer();
        if ((layer == overlay) == isOverlay && (m_camera->Mask() >> layer & 1) &&
            (!visual->IsCulled() || IsInView(visual->WorldBounds()))) {
            visual->BeginShape();
            m_seen.push_back(visual);
        }
    }
    for (std::size_t i = first; i < m_seen.size(); ++i) {
        if (m_seen[i]) {
            Collect(*m_seen[i]);
        }
    }
}

CameraPainter::Rank CameraPainter::RankOf(const std::string& layer, int order, int queue,
                                          const glm::vec3& place) const {
    const float distance = glm::distance(m_eye, place);
    return {PictureSettings::Current().SortLayerIndex(layer), order, queue, std::isfinite(distance) ? distance : 0};
}

void CameraPainter::Collect(Visual& visual) {
    const Geometry* const geometry = visual.UpdateShape(m_eye);
    if (!geometry) {
        return;
    }
    const glm::vec3 centre = visual.WorldBounds().Centre();
    const Group* const group = GroupOf(visual.Group());
    for (int part = 0; part < static_cast<int>(geometry->parts.size()); ++part) {
        const int slot = visual.SlotOf(part);
        const Ref<Material> material = visual.DrawnMaterial(slot);
        if (!material || !material->GetShader()) {
            continue;
        }
        Item& item = AddItem();
        item.rank = RankOf(visual.SortLayer(), visual.SortOrder(), material->Queue(), centre);
        item.group = group;
        if (visual.Masks() == MaskUse::Leave) {
            item.group = nullptr;
            item.rank.layer = -1;  // before everything that minds it
        }
        item.visual = &visual;
        item.pin = PinOf(visual);
        item.slot = slot;
        item.geometry = geometry;
        item.part = geometry->parts[static_cast<std::size_t>(part)];
        item.standing = visual.Standing();
        item.ownValues = visual.OwnValues(part);
        item.material = material;
    }
}

const CameraPainter::Group* CameraPainter::GroupOf(const SortGroup* group) {
    if (!group) {
        return nullptr;
    }
    Group& ranked = m_groups[group];
    if (ranked.number == 0) {
        ranked.around = GroupOf(SortGroup::Above(group->Place()->Parent()).Get());
        ranked.depth = ranked.around ? ranked.around->depth + 1 : 1;
        ranked.rank =
            RankOf(group->SortLayer(), group->SortOrder(), DrawQueue::SeenThrough, group->Place()->Position());
        ranked.number = ++m_lastNumber;
    }
    return &ranked;
}

void CameraPainter::CollectMany() {
    if (!(m_camera->Mask() & 1)) {
        return;  // they count as things on the first layer
    }
    for (const auto& many : m_picture.many) {
        if (many->mesh && many->material && many->material->GetShader()) {
            Item& item = AddItem();
            item.rank = RankOf(DefaultLayer, 0, many->material->Queue(), glm::vec3(many->places[0][3]));
            item.geometry = &many->mesh->Shape();
            item.part = item.geometry->parts.at(static_cast<std::size_t>(many->part));
            item.material = many->material;
            item.many = many;
        }
    }
}

// ---- Drawing ----

void CameraPainter::DrawItems(std::span<const Item> items) {
    for (const Item& item : items) {
        DrawItem(item);
    }
}

void CameraPainter::DrawItem(const Item& item) {
    m_view->things.push_back({item.visual, item.slot, item.material, item.many});
    if (!m_picture.device) {
        return;
    }
    DrawCall call;
    call.geometry = item.geometry;
    call.part = item.part;
    call.shader = item.material->GetShader().Get();
    call.values = {item.many ? &item.many->overrides : &item.visual->SlotOverrides(item.slot), item.ownValues,
                   item.material.Get()};
    call.places = item.many ? std::span(item.many->places) : std::span(&item.standing, 1);
    call.isBlended = item.rank.queue > DrawQueue::LastSolid;
    call.isInFront = item.material->IsInFront();
    call.mask = item.visual ? item.visual->Masks() : MaskUse::None;
    m_picture.device->Draw(call);
    if (HasOutline(call)) {
        call.values[1] = &OutlineValues();
        call.isOutline = true;
        m_picture.device->Draw(call);
    }
}

}  // namespace Host
