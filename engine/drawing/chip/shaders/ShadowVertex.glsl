#include "parts/Posed.glsl"

uniform mat4 light;
void main() { gl_Position = light * vec4(Posed(position), 1); }
