/*
 * Reads, blends and writes the value of one shader property or, in material mode, of a whole
 * material. A mixer asks IsBlendableWith whether two clips can fade into each other, computes a
 * value with Lerp and then applies it. The property's kind and texture target decide which id and
 * which field carry the value, and the reading and writing methods must agree on that.
 */
#include "effects/tracks/RendererBehaviour.h"

#include "effects/tracks/ExtensionMethods.h"
#include "host/base/Math.h"

namespace MaterialTracks {
namespace {

using Host::PropertyKind;

/// The material of a behaviour in material mode. Empty for all others.
Host::Ref<Host::Material> WholeMaterialOf(const RendererBehaviour& behaviour) {
    const auto* const whole = dynamic_cast<const MaterialBehaviour*>(&behaviour);
    return whole && whole->materialMode ? whole->material : nullptr;
}

}  // namespace

// ---- One property ----

bool RendererBehaviour::IsNumber() const {
    return propertyType == PropertyKind::Float || propertyType == PropertyKind::Range;
}

bool RendererBehaviour::IsTextureAsset() const {
    return propertyType == PropertyKind::Texture && textureTarget == TextureTarget::Asset;
}

int RendererBehaviour::ValueId() const {
    const bool isTiling = propertyType == PropertyKind::Texture && textureTarget == TextureTarget::TilingOffset;
    // Scale and offset have an id of their own, apart from that of the texture.
    return isTiling ? ExtensionMethods::ScaleOffsetId(propertyName) : Host::PropertyId(propertyName);
}

Host::Ref<Host::Texture> RendererBehaviour::TextureOrColor(BlendAssets& assets) const {
    // Lets a clip without a texture still blend with one that has a texture.
    return texture ? texture : assets.PlainTexture(vector);
}

void RendererBehaviour::ApplyFromMaterial(const Host::Material& source, BlendAssets& /*assets*/) {
    if (!HasProperty(source)) {
        return;
    }
    ApplyFromPropertyBlock(source);
    // Relies on the test above, since the result of FindProperty is dereferenced at once.
    const Host::ShaderProperty& declared = *source.GetShader()->FindProperty(propertyName);
    if (IsTextureAsset()) {
        vector = glm::vec4(ExtensionMethods::TextureDefaultNameToColor(declared.defaultTexture));
    } else if (propertyType == PropertyKind::Range) {
        // Lerp mixes the limits along with the value, but only x is ever written back.
        vector.y = declared.low;
        vector.z = declared.high;
    }
}

void RendererBehaviour::ApplyFromPropertyBlock(const Host::Overrides& source) {
    if (IsNumber()) {
        vector.x = source.GetFloat(ValueId());
    } else if (IsTextureAsset()) {
        texture = source.GetTexture(ValueId());
    } else {
        vector = source.GetVector(ValueId());
    }
}

void RendererBehaviour::ApplyToPropertyBlock(Host::Overrides& target, BlendAssets& assets) const {
    if (IsNumber()) {
        target.SetFloat(ValueId(), vector.x);
    } else if (IsTextureAsset()) {
        target.SetTexture(ValueId(), TextureOrColor(assets));
    } else {
        target.SetVector(ValueId(), vector);
    }
}

bool RendererBehaviour::IsBlendableWith(const RendererBehaviour& other) const {
    // The texture target matters for textures only, so a difference in it does not keep two
    // colours apart.
    return propertyName == other.propertyName && propertyType == other.propertyType &&
           (propertyType != PropertyKind::Texture || textureTarget == other.textureTarget);
}

void RendererBehaviour::Lerp(const RendererBehaviour& a, const RendererBehaviour& b, float t, BlendAssets& assets) {
    if (IsTextureAsset()) {
        // Must come before `vector` is set. `a` or `b` may be this behaviour, and TextureOrColor
        // would then use the mixed colour in place of the original one.
        texture = assets.BlendTextures(a.TextureOrColor(assets), b.TextureOrColor(assets), t);
    }
    vector = Host::Lerp(a.vector, b.vector, t);
}

// ---- A whole material ----

void MaterialBehaviour::ApplyToMaterial(Host::Material& target, BlendAssets& assets) const {
    if (materialMode) {
        // A material that is its own target already has the values.
        if (material && material.Get() != &target) {
            target.TakeValuesOf(*material);
        }
    } else if (HasProperty(target)) {
        const auto declared = ExtensionMethods::GetPropertyTextureDimension(*target.GetShader(), propertyName);
        // The dimension matters only when the texture itself is set. Numbers, colours, scale and
        // offset pass in any case.
        if (!IsTextureAsset() || declared == Host::TextureDimension::Flat) {  // as all textures are
            ApplyToPropertyBlock(target, assets);
        }
    }
}

void MaterialBehaviour::ApplyFromMaterial(const Host::Material& source, BlendAssets& assets) {
    if (materialMode) {
        // A copy keeps the values of this moment, while the source may be written to later.
        material = assets.CopyOf(source);
    } else {
        RendererBehaviour::ApplyFromMaterial(source, assets);
    }
}

bool MaterialBehaviour::IsBlendableWith(const RendererBehaviour& other) const {
    const auto* const whole = dynamic_cast<const MaterialBehaviour*>(&other);
    const bool isOtherWhole = whole && whole->materialMode;
    // Two whole materials blend, but a whole material and a single property do not, and MixClips
    // then fades each against the current values.
    return materialMode || isOtherWhole ? materialMode == isOtherWhole : RendererBehaviour::IsBlendableWith(other);
}

void MaterialBehaviour::Lerp(const RendererBehaviour& a, const RendererBehaviour& b, float t, BlendAssets& assets) {
    if (!materialMode) {
        return RendererBehaviour::Lerp(a, b, t, assets);
    }
    // Both are fetched before `material` is replaced, as `a` or `b` may be this behaviour.
    const auto from = WholeMaterialOf(a);
    const auto to = WholeMaterialOf(b);
    if (material && from && to) {
        // `material` may still be the one that the clip names, so the mix goes into a copy. If one
        // of the three is missing, it stays as it is.
        material = assets.CopyOf(*material);
        material->SetBetween(*from, *to, t);
    }
}

}  // namespace MaterialTracks
