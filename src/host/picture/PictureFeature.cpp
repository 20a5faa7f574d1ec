/*
 * Collects the passes that a feature wants for a camera, and carries out the operations of passes
 * on the device. `AddPassesTo` opens the camera's list for the duration of `AddPasses`, and
 * `Enqueue` writes into it. `DrawCommands` keeps its targets by name in the module, so they
 * outlive the camera's turn and the frame.
 */
#include "host/picture/PictureFeature.h"

#include "host/base/Errors.h"
#include "host/frame/Finally.h"
#include "host/picture/Camera.h"
#include "host/picture/PictureModule.h"
#include "host/picture/materials/Material.h"

#include <fmt/format.h>

namespace Host {

void PictureFeature::AddPassesTo(std::vector<std::shared_ptr<PicturePass>>& passes, const Ref<Camera>& camera) {
    if (!m_isCreated) {
        // Set before the call, so an `OnCreate` that throws is not run again for the next camera.
        m_isCreated = true;
        OnCreate();
    }
    const Finally end([this] { m_passes = nullptr; });
    m_passes = &passes;
    AddPasses(camera);
}

void PictureFeature::Enqueue(std::shared_ptr<PicturePass> pass) {
    if (!m_passes) {
        throw InvalidOperationException("Passes can only be added while a camera asks for them.");
    }
    m_passes->push_back(std::move(pass));
}

Ref<TargetTexture> DrawCommands::MakeTarget(Property name, int width, int height, TextureFormat format, int mipLevels) {
    auto& target = m_picture.targets[name.id];
    // Any difference in the arguments replaces the texture under this name: after 512 x 512, a
    // call with 256 x 256 makes a new one.
    if (!target || target->Width() != width || target->Height() != height || target->Format() != format ||
        target->MipLevels() != mipLevels) {
        target = std::make_shared<TargetTexture>(width, height, format, mipLevels);
        target->SetObjectName(PropertyName(name.id));
    }
    return target;
}

// It stays for the next camera, which most likely wants the same.
void DrawCommands::ReleaseTarget(Property name) {
    SetCameraTarget();
    // The global value is cleared only if it still is this target; a texture that someone else has
    // put there stays.
    if (ShaderGlobals().GetTexture(name) == Ref<Texture>(m_picture.targets[name.id])) {
        ShaderGlobals().SetTexture(name, nullptr);
    }
}

void DrawCommands::SetTarget(Property name) {
    // The name is looked up even without a device, so a wrong one shows in runs without pictures
    // too.
    const auto found = m_picture.targets.find(name.id);
    if (found == m_picture.targets.end()) {
        throw InvalidOperationException(fmt::format("There is no target \"{}\".", PropertyName(name.id)));
    }
    if (m_picture.device) {
        m_picture.device->SetTarget(found->second.get());
    }
}

void DrawCommands::SetCameraTarget() {
    if (m_picture.device) {
        m_picture.device->SetTarget(nullptr);
    }
}

void DrawCommands::DrawQuad(const Ref<Material>& material, int pass) {
    const Ref<Shader>& shader = material->GetShader();
    if (!shader || pass < 0 || pass >= static_cast<int>(shader->Programs().size())) {
        throw ArgumentOutOfRangeException("pass", pass);
    }
    if (m_picture.device) {
        static const glm::mat4 nowhere(1);
        m_picture.device->Draw({.shader = shader.Get(),
                                .pass = pass,
                                .values = {nullptr, nullptr, material.Get()},
                                .places = std::span(&nowhere, 1)});
    }
}

}  // namespace Host
