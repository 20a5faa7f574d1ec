/*
 * Makes a material for a shader name at the first request and keeps it in a static map, so later
 * calls with that name get the same object and see changes made to it.
 */
#include "host/picture/materials/StockMaterial.h"

#include <map>

namespace Host {

Ref<Material> StockMaterialOf(std::string_view shader) {
    static std::map<std::string, std::shared_ptr<Material>, std::less<>> materials;
    auto found = materials.find(shader);
    if (found == materials.end()) {
        found = materials.emplace(shader, std::make_shared<Material>(Shader::Find(shader))).first;
        found->second->SetObjectName(std::string(shader));
    }
    return found->second;
}

}  // namespace Host
