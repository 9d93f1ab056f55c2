#include "parts/Frame.glsl"
#include "parts/Posed.glsl"
#include "parts/Sinking.glsl"

uniform float width;

void main() {
    vec3 world = Posed(position);
    if (outward != vec3(0)) world += PosedNormal(outward) * width * distance(world, eye.xyz);
    gl_Position = projection * vec4(Sunk(world), 1);
}
