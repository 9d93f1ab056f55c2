#include "engine/drawing/chip/ShaderSources.h"

namespace ShaderSources {

const std::string_view Frame = R"(
layout(std140) uniform Frame {
    mat4 projection;
    mat4 nearShadow, farShadow;
    vec4 eye;
    vec4 toSun, sunLight;
    vec4 skyLight, groundLight;  // w of the latter: 0 where there is no ground, as in space
    vec4 horizon, zenith;       // linear
    vec4 fog;                   // density, start, most
    vec4 skyRight, skyUp, skyForward;  // the view through the edges of the screen
    vec4 cloudLight, cloudTurn;         // the cosine and sine of their turn
    vec4 lampPlaces[4], lampLights[4];  // w of a place: its range, 0 for none
    vec4 feet;                          // of the view's subject; w: how far the ground has sunk to them
};

// The lit shaders' last step: a curve that keeps bright places from burning out, then screen colours. To a quarter of a
// byte's step this is pow(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 1 / 2.2), in a fraction of its time.
vec3 Developed(vec3 x) {
    return x * (x * (13592.35 * x + 4715.18) + 36.171) / (x * (x * (13426.88 * x + 5900.09) + 912.948) + 1.0);
}

#ifdef CUBE
uniform samplerCube cube;
#endif

// What Sky needs of a direction, worked out at the corners: the direction among the turned clouds; w: how far it leads towards the sun.
vec4 SkyWay(vec3 way) {
    return vec4(way.x * cloudTurn.x - way.z * cloudTurn.y, way.y, way.x * cloudTurn.y + way.z * cloudTurn.x, dot(way, toSun.xyz));
}

// The light that comes from a direction: air, the sun's glare, and before them what the cube map holds. Below the horizon it is the
// ground's: a camera that stands in a cliff sees it.
vec3 Sky(vec4 way) {
    vec2 high = way.yw * inversesqrt(dot(way.xyz, way.xyz));  // how far up it leads, and how far towards the sun
    float s = max(high.y, 0.0), s2 = s * s, s4 = s2 * s2, s8 = s4 * s4, s16 = s8 * s8, s32 = s16 * s16;
    float root = sqrt(clamp(1.4 * high.x, 0.0, 1.0));
    vec3 air = mix(horizon.rgb, zenith.rgb, root * (0.6 + root * (0.62 - 0.22 * root)));  // about the height to the power of 0.6
    air = mix(air, groundLight.rgb, groundLight.w * clamp(-8.0 * high.x - 0.4, 0.0, 1.0));
#ifdef CUBE
    vec4 seen = textureLod(cube, way.xyz, 0.0);
    air = mix(air, seen.rgb * seen.rgb * cloudLight.rgb, seen.a);
#endif
    return air + sunLight.rgb * (0.25 * s8 + 0.6 * s32 * s32);
}
)";

#define POSED \
    R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec3 outward;
layout(location = 3) in vec2 texel;
layout(location = 4) in vec4 colour;
layout(location = 5) in vec4 poseX;
layout(location = 6) in vec4 poseY;
layout(location = 7) in vec4 poseZ;

vec3 Posed(vec3 point) { return vec3(dot(poseX, vec4(point, 1)), dot(poseY, vec4(point, 1)), dot(poseZ, vec4(point, 1))); }

// Divided by the squared scale, a normal stays upright on a stretched copy.
vec3 PosedNormal(vec3 n) {
    n /= poseX.xyz * poseX.xyz + poseY.xyz * poseY.xyz + poseZ.xyz * poseZ.xyz;
    return normalize(vec3(dot(poseX.xyz, n), dot(poseY.xyz, n), dot(poseZ.xyz, n)));
}
)"

// Ground that hides the view's subject sinks into a bowl around it, with everything on it, as in View::Subject::SinksBy.
#define SINKING \
    R"(
uniform float ground;  // height of the ground with which a thing sinks; infinite for ground itself, -infinite for what stays

vec3 Sunk(vec3 world) {
    vec2 way = world.xz - feet.xz;
    float away = dot(way, way), sunk = min(world.y, ground) - feet.y - min(0.12 * away, 1.4) - 0.012 * max(away - 16.0, 0.0);
    return world - vec3(0, feet.w * max(sunk, 0.0), 0);
}
)"

// Surfaces are flat, so light and fog are worked out per vertex; only shadows and textures vary in between. Light can be added up only if
// colours are linear, and squaring the colours of vertices and textures makes them nearly so.
const std::string_view SolidVertex = POSED SINKING R"(
uniform vec4 tint;
uniform vec4 mainPlace, maskPlace;  // scale, offset

#ifdef REFLECTIVE
uniform float reflection;
#endif

out vec3 everywhere;  // light that no shadow takes away
#ifdef SHADOWS
out vec4 direct;  // the sun's light; w: the depth in the shadow maps
out vec4 places;  // in the near map and the far one, from -1 to 1
#endif
#if defined(CAMOUFLAGE) || defined(TEXTURED)
out vec3 haze;  // lies over what pictures colour
#endif
#ifdef CAMOUFLAGE
out vec3 maskTexel;  // z: share of camouflage
#endif
#ifdef TEXTURED
out vec2 mainTexel;
#endif
#ifdef REFLECTIVE
out vec4 mirrored;
out float mirrorShare;
#endif
#ifdef VAPOUR
out vec3 place;  // in the picture; z: its opacity
#endif

void main() {
#ifdef VAPOUR
    // A puff turns to the camera and stays upright: the "normals" of its corners lead there from its middle. What comes near thins out.
    vec3 middle = Posed(position - normal), sight = middle - eye.xyz;
    vec3 across = normalize(vec3(sight.z, 0, -sight.x)), over = normalize(cross(sight, across));
    float size = length(vec3(poseX.x, poseY.x, poseZ.x)), left = smoothstep(0.9, 1.9, length(sight) / (size * length(normal)));
    vec3 world = middle + (across * normal.x + over * normal.y) * (left > 0.0 ? size : 0.001);
    place = vec3(texel * mainPlace.xy + mainPlace.zw, left);

    // The light takes it for a ball that is a part of a cloud: it faces away from its middle, but more so from the cloud's.
    vec3 up = normalize(normalize(world - middle) - normalize(sight) + 2.0 * normalize(world - Posed(vec3(0))));
#else
    vec3 world = Posed(position), up = PosedNormal(normal);
#endif
    gl_Position = projection * vec4(Sunk(world), 1);  // what has sunk keeps the light and shadow that it had above

    vec3 way = world - eye.xyz;
    float far = length(way), clear = max(1.0 - fog.z, exp2(-fog.x * max(far - fog.y, 0.0)));
    vec3 own = colour.rgb * colour.rgb * tint.rgb * clear;
#ifdef REFLECTIVE
    mirrored = SkyWay(reflect(way, up));
    mirrorShare = reflection * clear;
    own *= 1.0 - reflection;
#endif

    everywhere = mix(groundLight.rgb, skyLight.rgb, up.y * 0.5 + 0.5);
    for (int i = 0; i < 4 && lampPlaces[i].w > 0.0; i++) {
        vec3 toLamp = lampPlaces[i].xyz - world;
        float near = max(1.0 - length(toLamp) / lampPlaces[i].w, 0.0);
        everywhere += lampLights[i].rgb * near * near * max(dot(up, normalize(toLamp)), 0.0);
    }
    everywhere *= own;

#ifdef VAPOUR
    float sunny = 0.5 + 0.5 * dot(up, toSun.xyz);  // light goes some way into it
    vec3 sun = own * sunLight.rgb * sunny * sunny;
#else
    vec3 sun = own * sunLight.rgb * max(dot(up, toSun.xyz), 0.0);
#endif
#ifdef SHADOWS
    vec4 lifted = vec4(world + up * 0.06, 1);  // else a surface would shade itself
    vec3 farPlace = (farShadow * lifted).xyz;
    direct = vec4(sun, farPlace.z);
    places = vec4((nearShadow * lifted).xy, farPlace.xy);
#else
    everywhere += sun;
#endif

    // The sun shines through the haze before it, as through the sky's.
    float s = max(dot(way, toSun.xyz), 0.0) / max(far, 0.01), s2 = s * s, s4 = s2 * s2;
    vec3 air = (horizon.rgb + sunLight.rgb * (0.16 * s4 * s4)) * (1.0 - clear);
#if defined(CAMOUFLAGE) || defined(TEXTURED)
    haze = air;
#else
    everywhere += air;
#endif
#ifdef VAPOUR
    everywhere = Developed(everywhere);  // so softly lit, it needs this only at its corners
#endif
#ifdef CAMOUFLAGE
    maskTexel = vec3(texel * maskPlace.xy + maskPlace.zw, colour.a);
#endif
#ifdef TEXTURED
    mainTexel = texel * mainPlace.xy + mainPlace.zw;
#endif
}
)";

// Things that would hide the picture are partly or entirely glass.
#define CLEARED_AWAY \
    R"(
#ifdef CLEARED
uniform vec2 clearing;  // metres ahead of the camera up to which things are glass, and the opacity of glass
uniform bool glass;     // which part of them is drawn: the glass, or the solid rest

float Opacity() {
    float opacity = mix(clearing.y, 1.0, smoothstep(0.5, 1.0, 1.0 / (gl_FragCoord.w * clearing.x)));
    if (glass != (opacity < 1.0)) discard;
    return opacity;
}
#else
float Opacity() { return 1.0; }
#endif
)"

const std::string_view SolidFragment = CLEARED_AWAY R"(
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
)";

const std::string_view PlainVertex = POSED SINKING R"(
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
)";

const std::string_view PlainFragment = CLEARED_AWAY R"(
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
)";

const std::string_view ShadowVertex = POSED R"(
uniform mat4 light;
void main() { gl_Position = light * vec4(Posed(position), 1); }
)";

const std::string_view ShadowFragment = "void main() {}";

const std::string_view OutlineVertex = POSED SINKING R"(
uniform float width;

void main() {
    vec3 world = Posed(position);
    if (outward != vec3(0)) world += PosedNormal(outward) * width * distance(world, eye.xyz);
    gl_Position = projection * vec4(Sunk(world), 1);
}
)";

const std::string_view OutlineFragment = R"(
uniform vec4 tint;
out vec4 result;
void main() { result = vec4(tint.rgb * tint.a, tint.a); }
)";

// One triangle that covers the screen, at the greatest depth.
const std::string_view SkyVertex = R"(
out vec4 direction;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    direction = SkyWay(skyForward.xyz + skyRight.xyz * corner.x + skyUp.xyz * corner.y);
    gl_Position = vec4(corner, 1, 1);
}
)";

const std::string_view SkyFragment = R"(
in vec4 direction;
out vec4 result;

void main() { result = vec4(Developed(Sky(direction)), 1); }
)";

const std::string_view ScanFragment = R"(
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
)";

const std::string_view FlatVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 3) in vec2 texel;
layout(location = 4) in vec4 colour;
uniform mat4 camera;
out vec2 place;
out vec4 own;

void main() {
    gl_Position = camera * vec4(position, 1);
    place = texel;
    own = colour;
}
)";

const std::string_view FlatFragment = R"(
in vec2 place;
in vec4 own;
uniform sampler2D picture;
out vec4 result;

void main() {
    result = own;
#ifdef TEXTURED
    result *= texture(picture, place);
#endif
}
)";

}
