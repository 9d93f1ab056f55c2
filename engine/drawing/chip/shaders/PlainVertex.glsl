#include "parts/Frame.glsl"
#include "parts/Posed.glsl"
#include "parts/Sinking.glsl"

uniform vec4 tint, mainPlace;
uniform float faded;  // 1: the alpha of a vertex is its opacity
out vec4 own;
out vec2 mainTexel;
#ifdef WAVES
out vec3 fromMiddle;
#endif

void main() {
    gl_Position = projection * vec4(Sunk(Posed(position)), 1);
#ifdef WAVES
    fromMiddle = Posed(position) - Posed(vec3(0));
#endif
    own = vec4(colour.rgb, mix(1.0, colour.a, faded)) * tint;
    mainTexel = texel * mainPlace.xy + mainPlace.zw;
}
