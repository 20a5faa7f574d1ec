/*
 * Shows pooled icons with sprites from one atlas. Initialization sets the template first, because
 * the reserve needs it, and then loads the atlas and makes icons side by side. `Emit` takes an
 * icon from the pool, places it and starts it, and the icon finds its own way back.
 */
#include "engine/entities/pictures/EmotionContainer.h"

#include "engine/core/data/VelinAddress.h"
#include "host/picture/visuals/Sprite.h"

#include <utility>

namespace Fennic::Velin {
namespace {

constexpr int ReservedIcons = 2;

}  // namespace

EmotionContainer::EmotionContainer() {
    // Tied to instantiation and not to `Emit`, so that an icon used many times holds only one
    // subscription to the clear request.
    _poolEmotions.ObjectInstantiatedAsObservable()
        .Subscribe([this](const Host::Ref<ObjEmotion>& icon) {
            icon->Self()->Survive();
            _subjectClearRequested.Subscribe([icon] { icon->ForceDisappear(); }).AddTo(icon.Get());
        })
        .AddTo(this);
}

Host::Task<> EmotionContainer::InitializeAsync(Host::Ref<ObjEmotion> original) {
    _poolEmotions.SetPrefab(std::move(original));
    return Host::WhenAll(LoadAtlasAsync(), _poolEmotions.ReserveAsync(ReservedIcons));
}

Host::Task<> EmotionContainer::LoadAtlasAsync() {
    // A repeated initialization waits for the handle that exists instead of requesting a second
    // one.
    if (!m_atlasHandle) {
        m_atlasHandle = Host::Assets::LoadAsync<Host::SpriteAtlas>(VelinAddress::GetAddressEmotionAtlas());
    }
    _loadedAtlas = co_await m_atlasHandle->Async(m_disposal.Token());
}

void EmotionContainer::Emit(std::string_view name, const Host::Ref<Host::Transform>& pivot, const glm::vec3& offset) {
    if (!_poolEmotions.Prefab()) {
        throw Host::InvalidOperationException("There is no template for emotion icons.");
    }
    const glm::vec3 position = pivot->Position() + offset;
    const auto icon = _poolEmotions.Create();
    icon->Place()->SetPosition(position);
    // Without a loaded atlas the sprite is empty, but the icon still runs its animation and
    // returns to the pool.
    icon->StartEmotion(GetSprite(name));
}

Host::Ref<Host::Sprite> EmotionContainer::GetSprite(std::string_view name) const {
    return _loadedAtlas ? _loadedAtlas->Find(name) : nullptr;
}

void EmotionContainer::Dispose() {
    // Cancelled first, so that a pending load stops waiting for the handle that is released below.
    m_disposal.Cancel();
    _poolEmotions.Dispose();
    _loadedAtlas = nullptr;
    // The exchange empties the member, so a second disposal does not release the handle twice.
    if (const auto handle = std::exchange(m_atlasHandle, std::nullopt)) {
        handle->Release();
    }
}

}  // namespace Fennic::Velin
