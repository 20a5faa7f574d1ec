/*
 * Lends out textures and materials for one frame and takes them back all at once. Targets and
 * copies sit in vectors whose first entries, up to a counter, are in use; BeginFrame only sets the
 * counters to 0, and later requests overwrite the old entries. Plain textures are not counted,
 * since their content depends on the colour alone and one can serve many users.
 */
#include "effects/tracks/BlendAssets.h"

#include "effects/tracks/ExtensionMethods.h"
#include "host/base/Math.h"
#include "host/objects/Destruction.h"
#include "host/picture/Picture.h"

#include <algorithm>
#include <utility>

namespace MaterialTracks {
namespace {

/// Lerps two whole numbers, or the numbers of two enumerators, and cuts the fraction off.
template <class T>
T Between(T a, T b, float t) {
    // Between(1, 4, 0.5f) gives 2.5 and so 2. For neighbouring values such as 0 and 1, the second
    // is reached only when t is 1.
    return static_cast<T>(static_cast<int>(Host::Lerp(static_cast<float>(a), static_cast<float>(b), t)));
}

}  // namespace

void BlendAssets::BeginFrame() {
    m_usedTargets = 0;
    m_usedCopies = 0;
}

Host::Ref<Host::Texture> BlendAssets::PlainTexture(const glm::vec4& color) {
    // Colours are compared exactly, and each new one adds a texture that stays until Release.
    const auto found = std::ranges::find_if(m_plainTextures, [&](const auto& each) { return each.first == color; });
    if (found != m_plainTextures.end()) {
        return found->second;
    }
    return m_plainTextures.emplace_back(color, ExtensionMethods::ToTexture2D(color)).second;
}

Host::Ref<Host::Texture> BlendAssets::BlendTextures(const Host::Ref<Host::Texture>& a,
                                                    const Host::Ref<Host::Texture>& b, float t) {
    Host::Ref<Host::TargetTexture> target;
    do {  // a source may be the result of the frame before, which cannot be read and written at once
        // Each call hands out a different target, so at most two are turned down. Those still
        // count as used until the next BeginFrame.
        target = NextTarget(std::max(a->Width(), b->Width()), std::max(a->Height(), b->Height()));
    } while (target.Get() == a.Get() || target.Get() == b.Get());
    target->SetAnisotropy(Between(a->Anisotropy(), b->Anisotropy(), t));
    target->SetFilter(Between(a->Filter(), b->Filter(), t));
    target->SetWrap(a->Wrap());
    BlendMaterial().SetTexture("_SideTex", b);
    BlendMaterial().SetFloat("_Weight", t);
    Host::Picture::Blit(a, target, m_blendMaterial);
    return target;
}

// Keeps the targets in use at the front of the vector. With 2 in use and a fitting one at index 4,
// it swaps indices 2 and 4, returns the one now at 2 and counts 3 in use.
Host::Ref<Host::TargetTexture> BlendAssets::NextTarget(int width, int height) {
    const auto unused = m_targets.begin() + static_cast<std::ptrdiff_t>(m_usedTargets);
    const auto fitting = std::find_if(unused, m_targets.end(), [&](const auto& target) {
        return target->Width() == width && target->Height() == height;
    });
    if (fitting == m_targets.end()) {
        m_targets.insert(unused, Host::TargetTexture::Create("Texture blend", width, height));
    } else {
        std::iter_swap(unused, fitting);
    }
    // Goes by index, because the insertion above may have invalidated the iterators.
    return m_targets[m_usedTargets++];
}

Host::Material& BlendAssets::BlendMaterial() {
    if (!m_blendMaterial) {
        m_blendMaterial = std::make_shared<Host::Material>(Host::Shader::Find("Hidden/MaterialTrack/TextureBlend"));
    }
    return *m_blendMaterial;
}

Host::Ref<Host::Material> BlendAssets::CopyOf(const Host::Material& source) {
    // A new copy is made only when all existing ones are in use. Otherwise an older copy takes on
    // the values of the source, also for anyone who still holds it.
    if (m_usedCopies == m_copies.size()) {
        m_copies.push_back(source.Copy());
    } else {
        m_copies[m_usedCopies]->CopyValuesFrom(source);
    }
    return m_copies[m_usedCopies++];
}

void BlendAssets::Release() {
    // Empties this object first, so that it holds no destroyed assets and can be used again from
    // the start.
    const BlendAssets made = std::exchange(*this, {});
    const auto destroy = [](const auto& asset) { Host::DestroyNow(asset); };
    std::ranges::for_each(made.m_plainTextures, destroy, [](const auto& each) { return each.second; });
    std::ranges::for_each(made.m_targets, destroy);
    std::ranges::for_each(made.m_copies, destroy);
}

}  // namespace MaterialTracks
