// Things that would hide the picture are partly or entirely glass.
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
