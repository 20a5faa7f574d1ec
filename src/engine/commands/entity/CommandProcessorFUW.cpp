/*
 * Changes the text or the sprite of an entity through the addon that holds it. Sprite names get a
 * suffix for the configured language, and the preload and the change build them through the same
 * helper, so both ask for the same image. Texts change within the call, or are queued, while a
 * sprite may first have to load. Both hand the change itself to `ChangeAddon` as a function.
 */
#include "engine/commands/entity/CommandProcessorFUW.h"

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/entities/addons/EntityAddonSprite.h"
#include "engine/entities/addons/EntityAddonText.h"
#include "engine/entities/pictures/FocusUpTextureContainer.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/content/Assets.h"
#include "host/picture/visuals/Sprite.h"

#include <fmt/format.h>

namespace Fennic::Velin::CommandProcessorFUW {
namespace {

// Reads the language anew on each call. If it changes between preload and display, the names
// differ and the display loads its own image.
std::string GetTextureNameLanguagedByConfig(const ParamEntityChangeSprite& param) {
    return GetTextureNameLanguaged(param, VelinManager::States()->Config()->LanguageText);
}

}  // namespace

std::string GetTextureNameLanguaged(const ParamEntityChangeSprite& param, Language language) {
    // Without this check an empty name would come back as a bare suffix such as "_en", and the
    // callers' tests for an empty name would let it through.
    if (param.TextureName.empty()) {
        return {};
    }
    return fmt::format("{}{}", param.TextureName, VelinDefine::GetLanguageSuffix(language, param.LanguageSuffixMode));
}

void PreloadImage(SequenceReader& reader, const ParamEntityChangeSprite& param) {
    if (const std::string name = GetTextureNameLanguagedByConfig(param); !name.empty()) {
        reader.PreloadSet()->AddPreload(PreloadDefine::StringType::Sprite,
                                        {name, ReferenceFlag::Referenced | ReferenceFlag::LoadRequested});
    }
}

void ChangeText(BaseEntity& target, const ParamEntityChangeText& param) {
    // Copies `param`, since the change may run after this method has returned and the caller's
    // reference may be gone by then.
    ChangeAddon(RequireAddon<EntityAddonText>(target), param.UseDither,
                [param](EntityAddonText& texts) { texts.SetTextByIndex(param.ComponentIndex, param.TextIndex); });
}

// Takes its arguments by value, because the coroutine is suspended during the load and references
// could dangle.
Host::Task<> ChangeTextureAsync(Host::Ref<BaseEntity> target, ParamEntityChangeSprite param,
                                Host::CancellationToken token) {
    // Comes before the name check and the load, so a missing addon fails even when no picture is
    // named, and no load is started for it.
    const auto addon = RequireAddon<EntityAddonSprite>(*target);
    const std::string name = GetTextureNameLanguagedByConfig(param);
    if (name.empty()) {
        co_return;
    }
    const auto sprite = co_await VelinManager::Objects()->FocusUpTextures()->GetSpriteAsync(name, token);
    if (!sprite) {
        throw Host::MissingAssetException(fmt::format("There is no window image \"{}\".", name));
    }
    if (addon) {  // the entity may have gone during the load
        ChangeAddon(addon, param.UseDither, [index = param.ComponentIndex, sprite](EntityAddonSprite& sprites) {
            sprites.SetSprite(index, sprite);
        });
    }
}

}  // namespace Fennic::Velin::CommandProcessorFUW
