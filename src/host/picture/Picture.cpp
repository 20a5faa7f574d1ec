/*
 * Forwards the calls of game code to the state of the running `PictureModule`, and fills textures
 * on request. `DrawMany` and `KeepInSight` draw nothing themselves: they queue data that the
 * module uses in its next `DrawFrame` and then clears. Calls that need pixels go to the module's
 * device. `Blit` works at once, either with one draw on a device or row by row on the processor.
 */
#include "host/picture/Picture.h"

#include "host/base/Errors.h"
#include "host/jobs/Jobs.h"
#include "host/picture/PictureModule.h"
#include "host/picture/materials/Material.h"
#include "host/picture/materials/PixelFunction.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/Visual.h"

namespace Host {
namespace {

// Looks only at the device in use. While `SetDrawing(false)` has it resting, `Capture` and
// `SavePng` throw as well.
DrawDevice& Device() {
    if (!PictureModule::Running().device) {
        throw InvalidOperationException("Nothing is drawn here: the program runs without a device for pictures.");
    }
    return *PictureModule::Running().device;
}

/// Returns a record that no frame holds any more. One of the same material is preferred, as its arrays fit already.
std::shared_ptr<ManyDrawn> SpareRecord(const Ref<Material>& material) {
    auto& records = PictureModule::Running().manyRecords;
    // The list of all records holds one reference itself. A second one comes from the queue of
    // this frame or from the views of the last one, whose data must not be overwritten.
    const auto isSpare = [](const auto& record) { return record.use_count() == 1; };
    auto found =
        std::ranges::find_if(records, [&](const auto& each) { return isSpare(each) && each->material == material; });
    if (found == records.end()) {
        found = std::ranges::find_if(records, isSpare);
    }
    if (found != records.end()) {
        return *found;
    }
    records.push_back(std::make_shared<ManyDrawn>());
    // Space for 1023 matrices of 64 bytes, about 64 KB, is taken once, so that `assign` in
    // `DrawMany` need not allocate.
    records.back()->places.reserve(Picture::MostAtOnce);
    return records.back();
}

void BlitOn(DrawDevice& device, const Ref<Texture>& source, TargetTexture& target, const Material& material) {
    static const glm::mat4 nowhere(1);
    const auto isColor = [](const Ref<Texture>& texture) {
        return !texture || texture->Format() == TextureFormat::Color;
    };
    ShaderValues sources;
    sources.SetTexture("_MainTex", source);
    sources.SetKeyword("_MAIN_IS_COLOR", isColor(source));
    sources.SetKeyword("_SIDE_IS_COLOR", isColor(material.GetTexture("_SideTex")));
    device.SetTarget(&target);
    device.Draw({.shader = material.GetShader().Get(),
                 .values = {&sources, nullptr, &material},
                 .places = std::span(&nowhere, 1)});
    // Null selects the camera's image again. A pass that had chosen another target has to select
    // it anew after a blit.
    device.SetTarget(nullptr);
}

void BlitByProcessor(const Texture& source, TargetTexture& target, const Material& material,
                     const PixelFunction& function) {
    const glm::ivec2 size(target.Width(), target.Height());
    std::vector<glm::vec4> pixels(static_cast<std::size_t>(size.x * size.y));
    function.pixel(source, material, {});  // textures make their pixels at the first read, which workers must not share
    // Each row writes only its own stretch of `pixels`, so rows need no lock. The work refers to
    // local variables, so it has to be complete before this function goes on.
    Jobs::ForEach(static_cast<std::size_t>(size.y), 8, [&](std::size_t row) {
        for (int x = 0; x < size.x; ++x) {
            // Samples at the centres of the pixels: a target 4 wide reads at 0.125, 0.375, 0.625
            // and 0.875, whatever the size of the source.
            const glm::vec2 coord = (glm::vec2(x, row) + 0.5f) / glm::vec2(size);
            pixels[row * static_cast<std::size_t>(size.x) + static_cast<std::size_t>(x)] =
                function.pixel(source, material, coord);
        }
    }).Complete();
    target.SetPixels(pixels);
}

}  // namespace

Observable<Unit> Picture::BeforeFrameAsObservable() {
    return PictureModule::Running().onBeforeFrame;
}

Observable<Ref<Camera>> Picture::BeforeCameraAsObservable() {
    return PictureModule::Running().onBeforeCamera;
}

void Picture::DrawMany(const Ref<Mesh>& mesh, int part, const Ref<Material>& material,
                       std::span<const glm::mat4> places, const Overrides& overrides) {
    if (places.size() > MostAtOnce) {
        throw ArgumentOutOfRangeException("places", static_cast<std::int64_t>(places.size()));
    }
    if (part < 0 || part >= mesh->PartCount()) {
        throw ArgumentOutOfRangeException("part", part);
    }
    // An empty list has to pass the checks above too, but queues nothing and takes no record.
    if (!places.empty()) {
        const std::shared_ptr<ManyDrawn> record = SpareRecord(material);
        record->mesh = mesh;
        record->part = part;
        record->material = material;
        record->places.assign(places.begin(), places.end());
        record->overrides = overrides;
        PictureModule::Running().many.push_back(record);
    }
}

void Picture::KeepInSight(const Ref<SceneObject>& object) {
    PictureModule::Running().inSight.push_back(object);
}

const std::vector<DrawnView>& Picture::LastFrame() {
    return PictureModule::Running().lastFrame;
}

const ShaderValue* Picture::Resolve(const Visual& visual, int slot, Property property) {
    const Ref<Material> material = visual.DrawnMaterial(slot);
    return ResolveValue(property, {&visual.SlotOverrides(slot), visual.OwnValues(slot), material.Get()});
}

Image Picture::Capture() {
    return Device().Capture();
}

void Picture::SavePng(const std::filesystem::path& path) {
    WritePng(Capture(), path);
}

void Picture::SetDrawing(bool isDrawing) {
    PictureModule& module = PictureModule::Running();
    // Swaps only on a real change, so a repeated call does not undo the first. Without any device
    // both pointers are null and a swap has no effect.
    if (isDrawing != static_cast<bool>(module.device)) {
        std::swap(module.device, module.restingDevice);
    }
}

bool Picture::PrepareProgram() {
    const auto& device = PictureModule::Running().device;
    return device && device->PrepareProgram();
}

int Picture::UnpreparedCount() {
    const auto& device = PictureModule::Running().device;
    return device ? device->UnpreparedCount() : 0;
}

glm::ivec2 Picture::Size() {
    return PictureModule::Running().Size();
}

Ref<Material> Picture::FinalMaterial() {
    return PictureModule::Running().finalMaterial;
}

void Picture::Blit(const Ref<Texture>& source, const Ref<TargetTexture>& target, const Ref<Material>& material) {
    const std::string shader = material->GetShader() ? material->GetShader()->ObjectName() : "";
    const PixelFunction* const function = FindPixelFunction(shader);
    // Checked before the way is chosen, so a shader without a pixel function fails on a device
    // too, not just in runs without one.
    if (!function) {
        throw ArgumentException(fmt::format("The shader \"{}\" has no way to fill a texture.", shader), "material");
    }
    const PictureModule& module = PictureModule::Running();
    // A resting device still serves, so switching off drawing does not move this work to the
    // processor.
    if (DrawDevice* const device = module.device ? module.device.get() : module.restingDevice.get()) {
        BlitOn(*device, source, *target, *material);
    } else {
        BlitByProcessor(*source, *target, *material, *function);
    }
}

glm::mat4 Picture::DeviceProjection(const glm::mat4& projection) {
    const auto& device = PictureModule::Running().device;
    return device ? device->TextureProjection(projection) : projection;
}

}  // namespace Host
