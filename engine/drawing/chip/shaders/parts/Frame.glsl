// Must match FrameBlock in SolidDrawer.cpp.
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
