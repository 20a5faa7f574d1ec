// Puts a text or a picture on an entity, at once or unseen behind its fade. Pictures may exist for each language:
//
//     "ChangeParameter": {"TextureName": "Letter", "LanguageSuffixMode": "ScoreShortAll"}
//
// shows "Velin/WindowImage/Letter_en" while the game's texts are English. VelinDefine.h has the suffixes.
#pragma once

#include "engine/core/VelinDefine.h"
#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Velin {

class BaseEntity;
class SequenceReader;

struct ParamEntityChangeSprite {
    HOST_TYPE(ParamEntityChangeSprite, void, HOST_FIELD(ComponentIndex), HOST_FIELD(TextureName),
              HOST_FIELD(LanguageSuffixMode), HOST_FIELD(UseDither))

    int ComponentIndex = 0;     // which sprite of the entity's `EntityAddonSprite`
    std::string TextureName{};  // the window image, without a language suffix; empty changes nothing
    LanguageSuffixType LanguageSuffixMode = LanguageSuffixType::Nothing;
    bool UseDither = false;  // the entity fades out for the change, and in again
};

struct ParamEntityChangeText {
    HOST_TYPE(ParamEntityChangeText, void, HOST_FIELD(ComponentIndex), HOST_FIELD(TextIndex), HOST_FIELD(UseDither))

    int ComponentIndex = 0;  // which text of the entity's `EntityAddonText`
    int TextIndex = -1;      // a row of the window table
    bool UseDither = false;  // the entity fades out for the change, and in again
};

namespace CommandProcessorFUW {

/// Returns the name of the picture for `language`, or an empty string when `param` names no picture.
std::string GetTextureNameLanguaged(const ParamEntityChangeSprite& param, Language language);

/// Preloads the picture for the current language with the reader's sequence.
void PreloadImage(SequenceReader& reader, const ParamEntityChangeSprite& param);

// ---- Both end when the change is made or queued, and fail with `MissingComponentException` without their addon ----

void ChangeText(BaseEntity& target, const ParamEntityChangeText& param);

/// Loads the picture unless it was preloaded. An unknown one fails with `MissingAssetException`, and the old one stays.
Host::Task<> ChangeTextureAsync(Host::Ref<BaseEntity> target, ParamEntityChangeSprite param,
                                Host::CancellationToken token);

}  // namespace CommandProcessorFUW
}  // namespace Fennic::Velin
