// Ground that hides the view's subject sinks into a bowl around it, with everything on it, as in View::Subject::SinksBy.
uniform float ground;  // height of the ground with which a thing sinks; infinite for ground itself, -infinite for what stays

vec3 Sunk(vec3 world) {
    vec2 way = world.xz - feet.xz;
    float away = dot(way, way), sunk = min(world.y, ground) - feet.y - min(0.12 * away, 1.4) - 0.012 * max(away - 16.0, 0.0);
    return world - vec3(0, feet.w * max(sunk, 0.0), 0);
}
