#include "parts/Frame.glsl"

uniform sampler2D picture;
uniform highp sampler2D depths;
uniform vec3 lens;  // nearest, farthest; 1 for an orthographic camera
uniform vec3 scan;  // distance, size, intensity
uniform vec4 tint;
out vec4 result;

void main() {
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    float depth = texelFetch(depths, pixel, 0).r;
    float ahead = lens.z > 0.0 ? mix(lens.x, lens.y, depth) : lens.x * lens.y / mix(lens.y, lens.x, depth);
    float band = depth < 1.0 ? max(1.0 - abs(ahead - scan.x) / max(scan.y, 0.001), 0.0) : 0.0;
    result = vec4(texelFetch(picture, pixel, 0).rgb + tint.rgb * tint.a * band * scan.z, 1);
}
