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
