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
