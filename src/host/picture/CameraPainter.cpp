/*
 * Draws one camera's picture: it gathers what the camera sees as items, sorts them, and joins
 * neighbours that look the same into one draw. `Draw` runs the passes before, between and after
 * the solid and blended items, and then finishes the image, with the overlay as a second round.
 * Both rounds share the lists of items and the turns of sort groups, so `ClearItems` must start
 * each. Without a device, things are still collected, sorted and recorded, but not drawn.
 */
#include "host/picture/CameraPainter.h"

#include "host/base/Math.h"
#include "host/base/Scratch.h"
#include "host/frame/Finally.h"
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
bool HasOutline(const Shader& shader, const ValueSources& values) {
    static const int outline = PropertyId("_Outline");
    const auto* const width = std::get_if<float>(ResolveValue(outline, values));
    return width && *width > 0 && !shader.IsTwoSided();
}

/// -1 when the project has no such layer.
int OverlayLayer() {
    return Layers::Index("Overlay");
}

/// Returns a number that rises in the drawing order. Things that are seen through come from far to near. Solid ones
/// come from near to far, since near ones hide others, but each with the nearest of its kind, whose distance is
/// `nearest`. Distances are in metres, and never negative.
std::uint64_t DepthOf(int queue, float distance, float nearest) {
    // The bits of such numbers, read as a whole number, rise as the numbers do.
    const auto bits = [](float metres) { return std::uint64_t{std::bit_cast<std::uint32_t>(metres)}; };
    // Solid things of one kind at 2 and 9 m share the nearest distance 2 in the upper half, so
    // both come before another kind at 5 m. Seen-through things have their bits inverted, so 10 m
    // gives a smaller number than 3 m.
    return queue > DrawQueue::LastSolid ? ~bits(distance) : bits(nearest) << 32 | bits(distance);
}

/// The transition sphere covers the sky as it covers surfaces that are some hundred metres away.
Color UnderTransition(const Color& light) {
    constexpr float SkyBegins = 50;  // both are radii of the sphere, in metres
    constexpr float SkyIsClear = 150;
    const ShaderValues& globals = ShaderGlobals();
    if (globals.GetFloat("_TransitionEnabled") == 0) {
        return light;
    }
    const float radius = globals.GetVector("_Transition_Param").x;
    const Color cover = globals.GetColor("_Transition_Color");
    // The share of light that stays: half at a radius of 100 m, all from 150 m on. It never falls
    // below what the cover's own transparency lets through, so an alpha of 0.8 keeps at least 0.2.
    return Lerp(cover, light, Clamp((radius - SkyBegins) / (SkyIsClear - SkyBegins), 1 - cover.a, 1.0f));
}

/// Returns what lies behind everything for a clear colour. It is covered like every sky, and drained of its colour like
/// all surfaces.
Color Background(const Color& color) {
    const ShaderValues& globals = ShaderGlobals();
    const Color sky = globals.GetColor("_GlobalSkyColor");
    // The sky colour is divided by its alpha before it is blended in by that alpha, which must not
    // be 0 then. All mixing happens in linear light.
    const Color light =
        UnderTransition(sky.a > 0 ? Lerp(ToLinear(color), ToLinear(sky * (1 / sky.a)), sky.a) : ToLinear(color));
    const glm::vec4 weight = globals.GetVector("_GlobalMonochromeWeight");
    const float luma = light.r * weight.r + light.g * weight.g + light.b * weight.b;
    const Color drained = ToLinear(globals.GetColor("_GlobalMonochromeColor")) * luma;
    return ToSrgb(Lerp(light, drained, globals.GetFloat("_GlobalMonochrome"))).WithAlpha(color.a);
}

CameraOptions* OptionsOf(const Camera& camera) {
    return camera.Self()->Get<CameraOptions>().Get();
}

}  // namespace

// Tells whether a thing may move next to others of its kind. Blended things, members of groups and
// materials in front depend on their own turn.
bool CameraPainter::Item::IsOfKind() const {
    return !IsBlended() && !turn.group && !many && !material->IsInFront();
}

// Compares what `DrawTogether` takes from the first item alone. A shared draw paints all surfaces
// before all outlines, so things whose exact order matters share none if they have outlines.
bool CameraPainter::Item::CanShareDrawWith(const Item& next) const {
    const bool looksSame = geometry == next.geometry && part.first == next.part.first && values == next.values &&
                           many == next.many && mask == next.mask && isInHand == next.isInHand &&
                           isMirrored == next.isMirrored;
    return looksSame && (IsOfKind() || !HasOutline(*material->GetShader(), values));
}

// Climbs from the deeper of the two turns until both lie in the same group or in none. A thing in
// a group meets an outsider as that group's turn, so no outsider lands among the members. Equal
// ranks go by number.
bool CameraPainter::Turn::operator<(const Turn& other) const {
    const Turn* one = this;
    const Turn* two = &other;
    while (one->group != two->group) {  // the groups that hold them are compared where they lie side by side
        const Turn*& deeper = one->level < two->level ? two : one;
        deeper = deeper->group;
    }
    return std::tie(one->rank, one->number) < std::tie(two->rank, two->number);
}

void CameraPainter::Draw(Camera& camera, DrawnView& view) {
    m_camera = &camera;
    m_view = &view;
    m_recorded = 0;
    // Cuts off what is left of a longer earlier picture, even if drawing throws.
    const Finally recorded([this] { m_view->things.resize(m_recorded); });
    m_eye = camera.Place()->Position();
    FindEdges();
    ClearItems();
    CollectPasses();
    if (m_picture.device) {
        m_picture.device->BeginCamera(m_camera->GetClearKind(), Background(m_camera->ClearColor()),
                                      SceneValuesFor(*m_camera));
    }
    RunPasses(PassMoment::BeforeSurfaces);
    CollectVisuals(false);
    CollectMany();
    SortItems();
    // Solid things that sort behind the first blended one, such as those on a later sort layer,
    // are drawn in the second batch with it.
    const auto blended = std::ranges::find_if(m_order, &Item::IsBlended);
    DrawItems({m_order.begin(), blended});
    RunPasses(PassMoment::AfterSurfaces);
    DrawItems({blended, m_order.end()});
    RunPasses(PassMoment::AfterAll);
    FinishImage();
    DrawCommands commands(m_picture);
    for (const auto& pass : m_view->passes) {
        m_picture.guard([&] { pass->AfterCamera(commands); });
    }
}

// A camera without options has effects. If setting up the final pass fails, `hasEffects` stays
// false and the camera ends without the final material.
void CameraPainter::FinishImage() {
    const CameraOptions* const options = OptionsOf(*m_camera);
    Material& final = *m_picture.finalMaterial;
    bool hasEffects = false;
    if (!options || options->HasScreenEffects()) {
        if (m_picture.effects.Get<Overlay>().intensity.value > 0) {
            m_picture.guard([&] { DrawOverlay(); });
        }
        m_picture.guard([&] { hasEffects = SetUpFinalPass(final, m_picture.effects, *m_camera); });
    }
    if (m_picture.device) {
        m_picture.device->EndCamera(hasEffects ? &final : nullptr);
    }
}

// Reuses the lists of the main round, so that must be drawn by now. `m_recorded` goes on counting,
// which appends to its records.
void CameraPainter::DrawOverlay() {
    if (m_picture.device) {
        m_picture.device->SetLayer(DrawLayer::Overlay);
    }
    ClearItems();
    CollectVisuals(true);
    SortItems();
    DrawItems(m_order);
    if (m_picture.device) {
        m_picture.device->SetLayer(DrawLayer::Image);
    }
}

// ---- Passes ----

void CameraPainter::CollectPasses() {
    const CameraOptions* const options = OptionsOf(*m_camera);
    auto& renderers = PictureSettings::Current().Renderers();
    // A negative index becomes a huge number here, so it fails the test below like one past the
    // end, and the camera gets no features.
    const auto index = static_cast<std::size_t>(options ? options->RendererIndex() : 0);
    if (index >= renderers.size()) {
        return;
    }
    for (const auto& feature : renderers[index].m_features) {
        if (feature) {
            m_picture.guard([&] { feature->AddPassesTo(m_view->passes, m_camera); }, feature.Get());
        }
    }
}

void CameraPainter::RunPasses(PassMoment moment) {
    DrawCommands commands(m_picture);
    for (const auto& pass : m_view->passes) {
        if (pass->moment == moment && !m_picture.guard([&] { pass->Execute(commands); })) {
            commands.SetCameraTarget();  // it may have failed while it drew into its own
        }
    }
}

// ---- What is drawn ----

void CameraPainter::ClearItems() {
    m_items.clear();
    // When the groups' version has changed, the entries go, as their keys are plain addresses.
    // Otherwise they are only emptied: a number of 0 tells `TurnOf` to work the turn out again.
    if (std::exchange(m_groupsVersion, SortGroup::Version()) != SortGroup::Version()) {
        m_groups.clear();
    }
    for (Turn& group : m_groups | std::views::values) {
        group = {};
    }
    m_lastNumber = 0;
}

CameraPainter::Item& CameraPainter::AddItem() {
    Item& item = m_items.emplace_back();
    // Starts at 1, because 0 marks a group without a turn. Groups draw from the same count, so
    // numbers are unique within a round.
    item.turn.number = ++m_lastNumber;
    return item;
}

// Kinds come first, because they set the depth that the copied turns carry. `m_order` points into
// `m_items`, so no item may be added until all are drawn.
void CameraPainter::SortItems() {
    BringKindsTogether();
    ScratchList<std::pair<Turn, const Item*>> turns;  // side by side, they are compared faster
    for (const Item& item : m_items) {
        turns.emplace_back(item.turn, &item);
    }
    std::ranges::sort(turns, [](const auto& one, const auto& other) { return one.first < other.first; });
    m_order.clear();
    for (const auto& turn : turns) {
        m_order.push_back(turn.second);
    }
}

std::size_t CameraPainter::KindHash::operator()(const Kind& kind) const {
    const auto number = [](const void* address) { return std::hash<const void*>()(address); };
    return (number(kind.geometry) + kind.part) * 0x9E3779B97F4A7C15 + number(kind.material);
}

// Takes two loops, because a kind's nearest distance is known only at the end of the first. With
// things at 9 and 2 m, the entry falls from 9 to 2, and both items read 2 through their pointer.
void CameraPainter::BringKindsTogether() {
    m_kinds.clear();
    for (Item& item : m_items | std::views::filter(&Item::IsOfKind)) {
        float& nearest =
            m_kinds.try_emplace({item.geometry, item.part.first, item.material}, item.distance).first->second;
        nearest = std::min(nearest, item.distance);
        item.nearest = &nearest;
    }
    for (Item& item : m_items) {
        item.turn.rank.depth =
            DepthOf(item.turn.rank.queue, item.distance, item.nearest ? *item.nearest : item.distance);
    }
}

void CameraPainter::FindEdges() {
    const glm::mat4 matrix = m_camera->ProjectionMatrix() * m_camera->ViewMatrix();
    for (int i = 0; i < 6; ++i) {
        // A point is in view while its clip x, y and z lie between -w and w, so each axis gives
        // two edges, such as w + x and w - x. Only their sign is used, so they need no scaling.
        const glm::vec4 edge = glm::row(matrix, 3) + glm::row(matrix, i / 2) * (i % 2 ? -1.0f : 1.0f);
        const auto index = static_cast<std::size_t>(i);
        m_edges.x[index] = edge.x;
        m_edges.y[index] = edge.y;
        m_edges.z[index] = edge.z;
        m_edges.w[index] = edge.w;
    }
}

bool CameraPainter::IsInView(const Bounds& bounds) const {
    const glm::vec3 centre = bounds.Centre();
    const glm::vec3 half = bounds.Size() * 0.5f;
    int beyond = 0;
    for (std::size_t i = 0; i < m_edges.x.size(); ++i) {
        const float x = m_edges.x[i];
        const float y = m_edges.y[i];
        const float z = m_edges.z[i];
        // The value at the corner of the box that lies farthest inside this edge; if that is
        // negative, the whole box is beyond. For the edge 10 - x, a box centred at x = 12 stays
        // with a half size of 3, which gives 1, but not with 1, which gives -1.
        const float farthest = x * centre.x + y * centre.y + z * centre.z + m_edges.w[i] + std::abs(x) * half.x +
                               std::abs(y) * half.y + std::abs(z) * half.z;
        beyond |= farthest < 0;
    }
    return !beyond && !bounds.IsEmpty();
}

// Bounds and shapes lay out texts that have changed, whose listeners may add, switch off or end visuals.
void CameraPainter::CollectVisuals(bool isOverlay) {
    // Asks for the state right before each use, because an earlier visual in the same loop may
    // have switched this one off.
    const auto useEach = [this](std::span<Visual* const> visuals, const auto& use) {
        for (Visual* const visual : visuals) {
            if (visual->IsActiveAndEnabled()) {
                m_picture.guard([&] { use(*visual); }, visual);
            }
        }
    };
    const int overlay = OverlayLayer();
    const Scratch all(m_picture.scenery.visuals.All());
    ScratchList<Visual*> seen;
    useEach(all, [&](Visual& visual) {
        const int layer = visual.Self()->Layer();
        // The first test gives each visual to one of the two rounds; without an overlay layer, all
        // belong to the first. A mask of 5 lets layers 0 and 2 through.
        if ((layer == overlay) == isOverlay && (m_camera->Mask() >> layer & 1) &&
            (!visual.IsCulled() || IsInView(visual.WorldBounds()))) {
            if (m_picture.device) {
                visual.BeginShape();
            }
            m_picture.NoteSeen(visual);
            seen.push_back(&visual);
        }
    });
    useEach(seen, [this](Visual& visual) { Collect(visual); });
}

float CameraPainter::DistanceTo(const glm::vec3& place) const {
    const float distance = glm::distance(m_eye, place);
    return std::isfinite(distance) ? distance : 0;
}

void CameraPainter::Collect(Visual& visual) {
    const Geometry* const geometry = visual.UpdateShape(m_eye);
    if (!geometry) {
        return;
    }
    const glm::mat4 standing = visual.Standing();
    const glm::vec3 centre(standing * glm::vec4(visual.ShapeBounds().Centre(), 1));
    const bool isMirrored = IsMirrored(standing);
    const float distance = DistanceTo(centre);
    const int layer = PictureSettings::Current().SortLayerIndex(visual.m_sortLayer);
    const Turn* const group = TurnOf(visual.Group());
    for (int part = 0; part < static_cast<int>(geometry->parts.size()); ++part) {
        const int slot = visual.SlotOf(part);
        Material* const material = visual.DrawnMaterial(slot);
        if (!material || !material->GetShader()) {
            continue;
        }
        Item& item = AddItem();
        item.distance = distance;
        item.turn.rank = {layer, visual.SortOrder(), material->Queue()};
        if (visual.Masks() == MaskUse::Leave) {
            item.turn.rank.layer = -1;  // before everything that minds it
        } else {
            item.turn.StandIn(group);
        }
        item.visual = &visual;
        item.slot = slot;
        item.geometry = geometry;
        item.part = geometry->parts[static_cast<std::size_t>(part)];
        item.standing = standing;
        item.isMirrored = isMirrored;
        // The visual's own values must stay second, as `DrawTogether` puts the outline's values in
        // their place.
        item.values = {&visual.SlotOverrides(slot), visual.OwnValues(part), material};
        item.mask = visual.Masks();
        item.material = material;
        item.isInHand = std::ranges::binary_search(m_picture.hands, &visual);
        if (item.isInHand && !item.IsBlended()) {
            item.turn.rank.queue = DrawQueue::LastSolid;  // nothing nearer covers the marked pixels afterwards
        }
    }
}

// Works out a group's turn once per round. The whole group sorts like one seen-through thing at
// its own position, within the group above it. The recursion may add entries while `turn` is held,
// and items point to them, so `m_groups` must not move its entries.
const CameraPainter::Turn* CameraPainter::TurnOf(const SortGroup* group) {
    if (!group) {
        return nullptr;
    }
    Turn& turn = m_groups[group];
    if (turn.number == 0) {
        constexpr int Queue = DrawQueue::SeenThrough;
        const float distance = DistanceTo(group->Place()->Position());
        turn.StandIn(TurnOf(SortGroup::Above(group->Place()->Parent()).Get()));
        turn.rank = {PictureSettings::Current().SortLayerIndex(group->SortLayer()), group->SortOrder(), Queue,
                     DepthOf(Queue, distance, distance)};
        turn.number = ++m_lastNumber;
    }
    return &turn;
}

void CameraPainter::CollectMany() {
    if (!(m_camera->Mask() & 1)) {
        return;  // they count as things on the first layer
    }
    for (const auto& many : m_picture.many) {
        if (many->mesh && many->material && many->material->GetShader()) {
            Item& item = AddItem();
            // The whole batch sorts by the position in its first matrix, so `places` must not be
            // empty. It is not tested against the view.
            item.distance = DistanceTo(glm::vec3(many->places[0][3]));
            item.turn.rank = {PictureSettings::Current().SortLayerIndex(DefaultLayer), 0, many->material->Queue()};
            item.geometry = &many->mesh->Shape();
            item.part = item.geometry->parts.at(static_cast<std::size_t>(many->part));
            item.values = {&many->overrides, nullptr, many->material.Get()};
            item.material = many->material.Get();
            item.many = many;
        }
    }
}

// ---- Drawing ----

void CameraPainter::DrawItems(std::span<const Item* const> items) {
    // Only neighbours in the order are joined: A, A, B, A become three draws. Each run has its own
    // guard, so a failure costs no other run.
    while (!items.empty()) {
        const auto isOther = [&](const Item* item) { return !items[0]->CanShareDrawWith(*item); };
        const auto end = std::find_if(items.begin() + 1, items.end(), isOther);
        const auto together = items.first(static_cast<std::size_t>(end - items.begin()));
        m_picture.guard([&] { DrawTogether(together); }, items[0]->material);
        items = items.subspan(together.size());
    }
}

// Solid things in a hand mark their pixels. Others spare these only if their material is in front
// and does not cover hands; all the rest ignore the marks.
HandPixels CameraPainter::HandsFor(const Item& item) const {
    if (item.isInHand) {
        return item.IsBlended() ? HandPixels::Ignore : HandPixels::Mark;
    }
    const bool mayCover = !item.material->IsInFront() || item.material->CoversHands();
    return m_picture.hands.empty() || mayCover ? HandPixels::Ignore : HandPixels::Spare;
}

/// Most frames draw the same as the one before, and change nothing here.
void CameraPainter::Record(const Item& item) {
    auto& things = m_view->things;
    things.resize(std::max(things.size(), m_recorded + 1));
    DrawnThing& thing = things[m_recorded++];
    if (thing.visual != item.visual || thing.slot != item.slot || thing.material != item.material ||
        thing.many != item.many) {
        thing = {item.visual, item.slot, item.material, item.many};
    }
}

/// Draws neighbours that look the same.
void CameraPainter::DrawTogether(std::span<const Item* const> items) {
    ScratchList<glm::mat4> places;
    for (const Item* const item : items) {
        Record(*item);
        places.push_back(item->standing);
    }
    // The records above are made even without a device.
    if (!m_picture.device) {
        return;
    }
    const Item& first = *items[0];
    DrawCall call;
    call.geometry = first.geometry;
    call.part = first.part;
    call.shader = first.material->GetShader().Get();
    call.values = first.values;
    call.places = first.many ? std::span(first.many->places) : std::span<const glm::mat4>(places);
    call.isBlended = first.IsBlended();
    call.isInFront = first.material->IsInFront();
    call.mask = first.mask;
    call.hands = HandsFor(first);
    m_picture.device->Draw(call);
    if (HasOutline(*call.shader, call.values)) {
        // The second draw repeats the same places, with the outline's values instead of the
        // visual's own.
        call.values[1] = &OutlineValues();
        call.isOutline = true;
        m_picture.device->Draw(call);
    }
}

}  // namespace Host
