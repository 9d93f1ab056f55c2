// Surfaces are flat, so light and fog are worked out per vertex; only shadows and textures vary in between. Light can be added up only if
// colours are linear, and squaring the colours of vertices and textures makes them nearly so.
#include "parts/Frame.glsl"
#include "parts/Posed.glsl"
#include "parts/Sinking.glsl"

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
