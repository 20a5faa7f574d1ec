// Changes the outline of an entity's materials, and can restore the authored one:
//
//     m_outline.Remember(addon);                      // at creation
//     m_outline.Set(addon, red, 0.3f);
//     m_outline.Restore(addon);                       // at a reset
//
// All three do nothing for an addon that does not use dither.
#pragma once

#include "engine/rendering/GraphicsDefine.h"

namespace Fennic::Velin {

class BaseEntityAddonRenderer;

class ManagedOutline {
public:
    struct ParamMatarialField {
        Host::Color OutlineColor = GraphicsDefine::DEFAULT_OUTLINE_COLOR;
        float OutlineWidth = GraphicsDefine::DEFAULT_OUTLINE_WIDTH;
        float DitherSpace = 0.1f;
        float MaxDitherAlpha = GraphicsDefine::MAX_DITHER_ALPHA;
    };

    const ParamMatarialField& Initial() const { return m_initial; }

    /// Whether the materials may differ from the initial values.
    bool IsDirty() const { return m_isDirty; }
    void SetDirty() { m_isDirty = true; }

    /// Takes the initial values from the first managed material. Where that lacks one, the default stays.
    void Remember(const BaseEntityAddonRenderer& addon);

    /// Writes an outline into all managed materials. A width of 1 is five centimetres.
    void Set(const BaseEntityAddonRenderer& addon, const Host::Color& color, float width);

    /// Writes the initial values into all managed materials, if they are dirty.
    void Restore(const BaseEntityAddonRenderer& addon);

private:
    ParamMatarialField m_initial;
    bool m_isDirty = false;
};

}  // namespace Fennic::Velin
