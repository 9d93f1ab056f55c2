#include "parts/Frame.glsl"

in vec4 direction;
out vec4 result;

void main() { result = vec4(Developed(Sky(direction)), 1); }
