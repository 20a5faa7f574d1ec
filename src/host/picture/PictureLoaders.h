// Loads textures, sprites, meshes and shaders from content files.
#pragma once

namespace Host {

/// Registers the loaders with the asset store. Textures and sprites are PNG files or JSON recipes, see TextureRecipe.h.
///
/// | member of a recipe | means                                                                    |
/// |--------------------|--------------------------------------------------------------------------|
/// | "file"             | a PNG file in the same folder, in place of a recipe                      |
/// | "filter", "wrap"   | of the texture, by their names                                           |
/// | "data"             | true when the pixels are no colours                                      |
/// | "part", "pivot", "border", "pixelsPerMetre" | of the sprite, see Sprite.h                     |
void RegisterPictureLoaders();

}  // namespace Host
