#include "parts/Frame.glsl"
#include "parts/ClearedAway.glsl"

in vec4 own;
in vec2 mainTexel;
uniform sampler2D picture;
uniform float glow;  // 1: adds its light to what is behind it
#ifdef FADES_IN
uniform vec4 fadeIn;  // by how many metres high the picture is at that distance: x to y fades in, z to w out again
#endif
#ifdef WAVES
in vec3 fromMiddle;
uniform vec4 waves[5];  // where each began, as a direction from the middle; w: the share of its way that it has gone
#endif
out vec4 result;

void main() {
    vec4 seen = vec4(own.rgb * own.a, own.a);
#ifdef TEXTURED
    seen *= texture(picture, mainTexel);
#endif
#ifdef WAVES
    // Each is a ring that runs to the far side, and fades on its way.
    float lit = 0.0;
    for (int i = 0; i < 5; i++) {
        float way = acos(clamp(dot(normalize(fromMiddle), waves[i].xyz), -1.0, 1.0)) / 3.1416;
        lit += max(1.0 - 10.0 * abs(way - waves[i].w), 0.0) * max(1.0 - waves[i].w, 0.0);
    }
    seen *= min(lit, 1.0);
#endif
#ifdef FADES_IN
    float height = 2.0 * length(skyUp.xyz) / gl_FragCoord.w;
    seen *= smoothstep(fadeIn.x, fadeIn.y, height);
    if (fadeIn.w > 0.0) seen *= 1.0 - smoothstep(fadeIn.z, fadeIn.w, height);
#endif
    result = vec4(seen.rgb, seen.a * (1.0 - glow)) * Opacity();
}
