// What one clip of a `RendererTrack` or a `MaterialTrack` sets: a shader property and its value.
//
//     { "propertyName": "_Color", "propertyType": "Color", "vector": [1, 0.5, 0, 1] }
//     { "materialMode": true, "material": "Showroom/Screen/Gold" }            // on a `MaterialTrack` only
//
// Where `vector` holds the value:
//
//     Color, Vector            all four numbers
//     Float                    x
//     Range                    x; read from a material, y and z are the limits
//     Texture, TilingOffset    the scale in x and y, the offset in z and w
//     Texture, Asset           the colour that stands in while `texture` is empty
#pragma once

#include "effects/tracks/BlendAssets.h"
#include "host/animation/timelines/TimelineBehaviour.h"
#include "host/picture/materials/Shader.h"

#include <string>

namespace MaterialTracks {

class RendererBehaviour : public Host::TimelineBehaviour {
    HOST_TYPE(RendererBehaviour, void, HOST_FIELD(propertyName), HOST_FIELD(propertyType), HOST_FIELD(texture),
              HOST_FIELD(vector), HOST_FIELD(textureTarget))

public:
    /// The part of a texture property that a clip animates: the texture itself, or its scale and offset.
    HOST_INNER_ENUM(TextureTarget, Asset, TilingOffset)

    bool HasProperty(const Host::Material& material) const { return material.Has(propertyName); }

    /// Whether the overrides of a slot hold a value for this clip.
    bool HasProperty(const Host::Overrides& block) const { return block.Find(ValueId()) != nullptr; }

    /// Reads the value that the material has now. Nothing changes when it lacks the property.
    virtual void ApplyFromMaterial(const Host::Material& source, BlendAssets& assets);

    void ApplyFromPropertyBlock(const Host::Overrides& source);
    void ApplyToPropertyBlock(Host::Overrides& target, BlendAssets& assets) const;

    /// Whether both animate the same property, so that one can fade into the other.
    virtual bool IsBlendableWith(const RendererBehaviour& other) const;

    /// Sets the value between that of `a` (0) and that of `b` (1). Either may be this behaviour itself.
    virtual void Lerp(const RendererBehaviour& a, const RendererBehaviour& b, float t, BlendAssets& assets);

    std::string propertyName;
    Host::PropertyKind propertyType = Host::PropertyKind::Float;
    Host::Ref<Host::Texture> texture;
    glm::vec4 vector{0};
    TextureTarget textureTarget = TextureTarget::Asset;

protected:
    bool IsTextureAsset() const;

private:
    bool IsNumber() const;
    int ValueId() const;
    Host::Ref<Host::Texture> TextureOrColor(BlendAssets& assets) const;
};

/// What a clip of a `MaterialTrack` sets: one property or, in material mode, all values of another material.
class MaterialBehaviour final : public RendererBehaviour {
    HOST_TYPE(MaterialBehaviour, RendererBehaviour, HOST_FIELD(material), HOST_FIELD(materialMode))

public:
    /// Writes no property that the target's shader does not declare, and no texture of another dimension. In material
    /// mode the target keeps its shader.
    void ApplyToMaterial(Host::Material& target, BlendAssets& assets) const;

    void ApplyFromMaterial(const Host::Material& source, BlendAssets& assets) override;
    bool IsBlendableWith(const RendererBehaviour& other) const override;

    /// In material mode, numbers and colours are mixed, and all else stays. No authored material is changed.
    void Lerp(const RendererBehaviour& a, const RendererBehaviour& b, float t, BlendAssets& assets) override;

    Host::Ref<Host::Material> material;
    bool materialMode = false;
};

}  // namespace MaterialTracks
