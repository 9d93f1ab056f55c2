#include "parts/Frame.glsl"
#include "parts/ClearedAway.glsl"

in vec3 everywhere;
#ifdef SHADOWS
in vec4 direct, places;
uniform sampler2DShadow shadows;  // the near map in its left three sevenths, the far one in the rest
#endif
#if defined(CAMOUFLAGE) || defined(TEXTURED)
in vec3 haze;
#endif
#ifdef CAMOUFLAGE
in vec3 maskTexel;
uniform sampler2D mask;
uniform vec3 paint1, paint2, paint3;
#endif
#ifdef TEXTURED
in vec2 mainTexel;
uniform sampler2D picture;
#endif
#ifdef CUT_OUT
uniform float cutoff;
#endif
#ifdef REFLECTIVE
in vec4 mirrored;
in float mirrorShare;
#endif
#ifdef VAPOUR
in vec3 place;
uniform sampler2D picture;
#endif
out vec4 result;

#ifdef SHADOWS
bool Inside(vec2 place) { return max(abs(place.x), abs(place.y)) < 0.996; }

float Sunlit() {
    bool near = Inside(places.xy);
    vec2 place = near ? places.xy : places.zw;
    if (!Inside(place) || abs(direct.w) >= 0.996) return 1.0;
    float column = near ? 1.5 + 1.5 * place.x : 5.0 + 2.0 * place.x;
    return textureLod(shadows, vec3(column / 7.0, vec2(place.y, direct.w) * 0.5 + 0.5), 0.0);
}
#endif

void main() {
    float opacity = Opacity();
    vec3 light = everywhere;
#ifdef SHADOWS
    light += direct.rgb * Sunlit();
#endif
#ifdef CAMOUFLAGE
    vec3 shares = texture(mask, maskTexel.xy).rgb;
    light *= mix(vec3(1), paint1 * shares.r + paint2 * shares.g + paint3 * shares.b, maskTexel.z);
#endif
#ifdef TEXTURED
    vec4 seen = texture(picture, mainTexel);
    light *= seen.rgb * seen.rgb;
#endif
#ifdef CUT_OUT
    if (seen.a < cutoff) discard;
#endif
#if defined(CAMOUFLAGE) || defined(TEXTURED)
    light += haze;
#endif
#ifdef REFLECTIVE
    light += Sky(mirrored) * mirrorShare;
#endif
#ifdef VAPOUR
    result = vec4(light, 1) * texture(picture, place.xy) * place.z;
#else
    result = vec4(Developed(light), 1) * opacity;
#endif
}
