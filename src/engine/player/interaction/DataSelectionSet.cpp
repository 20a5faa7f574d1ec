/*
 * Builds a set's lookup from face index to face on first use and keeps it, so later changes to
 * Faces do not reach it.
 */
#include "engine/player/interaction/DataSelectionSet.h"

namespace Fennic::Velin {

const RowDictionary<ParamSelectionFace>& ParamSelectionSet::DictFaces() {
    if (!_dictFaces) {
        RowDictionary<ParamSelectionFace> faces;
        for (const auto& face : Faces) {
            if (face && !faces.TryAdd(face->FaceIndex, face)) {
                throw Host::DuplicateKeyException(
                    fmt::format("The selection set {} has two faces with the index {}.", Index, face->FaceIndex));
            }
        }
        // Stored only when complete, so a duplicate throws again at the next call.
        _dictFaces = std::move(faces);
    }
    return *_dictFaces;
}

}  // namespace Fennic::Velin
