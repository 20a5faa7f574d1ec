// A light source: a lamp or the sun. Each camera is lit by eight of them at most: by all suns, and by the lamps that
// shine most strongly where it stands.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"

namespace Host {

HOST_ENUM(LightKind, Sun, Point)

class Light : public Component {
    HOST_TYPE(Light, Component, HOST_FIELD(m_kind), HOST_FIELD(m_color), HOST_FIELD(m_intensity), HOST_FIELD(m_range))

public:
    /// A point light shines in all directions from its object. A sun lights the whole scene along the object's forward
    /// axis.
    LightKind Kind() const { return m_kind; }
    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color) { m_color = color; }
    float Intensity() const { return m_intensity; }

    /// The distance that a point light reaches, in metres.
    float Range() const { return m_range; }
    void SetRange(float metres) { m_range = metres; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class LightChoice;

    LightKind m_kind = LightKind::Point;
    Color m_color{1, 1, 1};
    float m_intensity = 1;
    float m_range = 10;
    bool m_wasChosen = false;  // for the camera that was drawn last
};

}  // namespace Host
