// A dome seen from inside. It needs no light, and a second texture can be faded over it: clouds, cracks, a storm.
//# queue 2000
//# two-sided
#include "Look.glsl"

uniform sampler2D _SubMap;  //# Texture white
uniform vec4 _SubMap_ST;
uniform vec4 _SubMapColor;  //# Color #FFFFFF00   tints the second texture; its alpha is how much that covers
optional vec4 _GlobalSkyColor;  // covers every sky; it fades in from transparent black

#ifdef VERTEX
void main() {
    PlaceLook();
}
#else
void main() {
    vec4 base = BaseColor();
    vec4 over = texture(_SubMap, TexCoordAt * _SubMap_ST.xy + _SubMap_ST.zw);
    base.rgb = mix(base.rgb, over.rgb * ToLinear(_SubMapColor.rgb), over.a * _SubMapColor.a);
    if (_GlobalSkyColor.a > 0) {
        base.rgb = mix(base.rgb, ToLinear(_GlobalSkyColor.rgb / _GlobalSkyColor.a), _GlobalSkyColor.a);
    }
    Pixel = Look(base, vec3(1));
}
#endif
