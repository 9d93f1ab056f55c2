// One triangle that covers the screen, at the greatest depth.
#include "parts/Frame.glsl"

out vec4 direction;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    direction = SkyWay(skyForward.xyz + skyRight.xyz * corner.x + skyUp.xyz * corner.y);
    gl_Position = vec4(corner, 1, 1);
}
