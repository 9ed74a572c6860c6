// A column of light on an upright square: it rises from the lower edge and fades upwards.
#pragma use halo
#ifdef FRAGMENT
void main() {
    float x = abs(place.x * 2.0 - 1.0), v = place.y;
    float bright = 0.7 * (1.0 - x) * (1.0 - x) + 0.5 * pow(max(0.0, 1.0 - 2.6 * x), 2.0);
    color = tint * bright * (1.0 - smoothstep(0.45, 1.0, v)) * smoothstep(0.0, 0.04, v) * room();
}
#endif
