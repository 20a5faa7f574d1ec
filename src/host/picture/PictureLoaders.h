// How files of content become textures, sprites, meshes and shaders.
#pragma once

namespace Host {

/// Tells the assets. Textures and sprites are PNG files or recipes, see TextureRecipe.h.
///
/// | member of a recipe | means                                                                    |
/// |--------------------|--------------------------------------------------------------------------|
/// | "file"             | a PNG file in the same folder, in place of a recipe                      |
/// | "filter", "wrap"   | of the texture, by their names                                           |
/// | "data"             | true when the pixels are no colours                                      |
/// | "part", "pivot", "border", "pixelsPerMetre" | of the sprite, see Sprite.h                     |
void RegisterPictureLoaders();

}  // namespace Host
