/*
 * Turns content files into textures, sprites, meshes and shaders in two steps. A loader first
 * reads its file and returns a function that holds the data; calling that function makes the
 * object. Textures and sprites share `ReadPicture`, which separates the pixels from the settings,
 * and `MakeSprite` builds on `MakeTexture`.
 */
#include "host/picture/PictureLoaders.h"

#include "host/base/ReadText.h"
#include "host/content/Assets.h"
#include "host/content/ValueReader.h"
#include "host/picture/JsonValues.h"
#include "host/picture/materials/ShaderReader.h"
#include "host/picture/materials/TextureRecipe.h"
#include "host/picture/meshes/MeshReader.h"
#include "host/picture/visuals/Sprite.h"

#include <filesystem>

namespace Host {
namespace {

using nlohmann::json;

Image ReadPngFile(const std::filesystem::path& file) {
    const std::string bytes = ReadText(file);
    return ReadPng(std::as_bytes(std::span(bytes)));
}

/// What a picture file says; all that is not pixels stays in `settings`.
struct PictureFile {
    Image image;
    // An empty object and not null, since `value` throws on a JSON null. A plain PNG file keeps
    // it, and so gets the default for each setting.
    json settings = json::object();
};

PictureFile ReadPicture(const std::filesystem::path& file) {
    if (file.extension() != ".json") {
        return {ReadPngFile(file)};
    }
    const std::string text = ReadText(file);
    json settings = json::parse(text);
    // One list covers the members of recipes, textures and sprites, as the same file can be loaded
    // as a texture or as a sprite. A new member has to be entered here.
    AllowMembers(settings, {"file", "recipe", "size", "color", "to", "background", "cells", "seed", "width", "radius",
                            "across", "data", "filter", "wrap", "part", "pivot", "border", "pixelsPerMetre"});
    const auto other = settings.find("file");
    if (other == settings.end()) {
        return {DrawRecipe(text), std::move(settings)};
    }
    // Only the name counts: a file cannot lead out of its folder.
    Image image = ReadPngFile(file.parent_path() / std::filesystem::path(other->get<std::string>()).filename());
    return {std::move(image), std::move(settings)};
}

template <class Enum>
Enum EnumAt(const json& settings, const char* name, Enum otherwise) {
    // A missing member gives the default, but an unknown name throws below instead of falling back
    // unnoticed. So does a value that is not a string, in `get`.
    const auto found = settings.find(name);
    if (found == settings.end()) {
        return otherwise;
    }
    const auto value = EnumFrom<Enum>(found->get<std::string>());
    if (!value) {
        throw FormatException("Unknown value " + found->dump() + " of \"" + name + "\".");
    }
    return *value;
}

std::shared_ptr<Texture> MakeTexture(Image image, const json& settings) {
    const auto format = settings.value("data", false) ? TextureFormat::Data : TextureFormat::Color;
    auto texture = std::make_shared<Texture>(std::move(image), format);
    texture->SetFilter(EnumAt(settings, "filter", TextureFilter::Trilinear));
    texture->SetWrap(EnumAt(settings, "wrap", TextureWrap::Repeat));
    return texture;
}

std::shared_ptr<Sprite> MakeSprite(Image image, const json& settings) {
    const auto texture = MakeTexture(std::move(image), settings);
    // Overrides "wrap" from the file: with repetition, filtering at an edge would mix in pixels of
    // the opposite edge.
    texture->SetWrap(TextureWrap::Clamp);
    auto sprite = std::make_shared<Sprite>(texture);
    sprite->SetPart(VectorAt(settings, "part", glm::vec4(0)));
    sprite->SetPivot(VectorAt(settings, "pivot", glm::vec2(0.5f)));
    sprite->SetBorder(VectorAt(settings, "border", glm::vec4(0)));
    sprite->SetPixelsPerMetre(settings.value("pixelsPerMetre", sprite->PixelsPerMetre()));
    return sprite;
}

}  // namespace

void RegisterPictureLoaders() {
    // The inner function moves the image out, hence `mutable`, so each one is good for a single
    // texture.
    Assets::RegisterLoader<Texture>([](const std::string& file) {
        return
            [picture = ReadPicture(file)]() mutable { return MakeTexture(std::move(picture.image), picture.settings); };
    });
    Assets::RegisterLoader<Sprite>([](const std::string& file) {
        return
            [picture = ReadPicture(file)]() mutable { return MakeSprite(std::move(picture.image), picture.settings); };
    });
    Assets::RegisterLoader<Mesh>([](const std::string& file) {
        return [data = ReadMesh(ReadText(file))]() mutable { return MakeMesh(std::move(data)); };
    });
    // Here the first step only fetches the text. `ReadJson` gets it in the second, so faults in
    // the content show up there.
    Assets::RegisterLoader<Shader>(
        [](const std::string& file) { return [text = ReadText(file)] { return ShaderReader::ReadJson(text); }; });
}

}  // namespace Host
