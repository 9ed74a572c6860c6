// Rays around the middle of a square, and a bright middle.
#pragma use halo
#ifdef FRAGMENT
void main() {
    vec2 way = place * 2.0 - 1.0;
    float d = length(way), a = atan(way.y, way.x);
    float rays = 0.75 * pow(abs(cos(6.0 * a + 0.5 * sin(3.0 * a))), 5.0) + 0.5 * pow(abs(cos(10.0 * a + 1.0)), 14.0);
    float bright = rays * (1.0 - smoothstep(0.1, 1.0, d)) * smoothstep(0.0, 0.12, d) + 0.5 * (1.0 - smoothstep(0.0, 0.42, d));
    color = tint * bright * room();
}
#endif
