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
