// Molten rock under plates of crust that drift slowly.
#pragma queue 2300
#pragma use surface
uniform vec4 _Embers = vec4(1.0, 0.42, 0.1, 1);
uniform vec4 _Crust = vec4(0.17, 0.07, 0.08, 1);
#pragma use light
#ifdef VERTEX
void main() { lie(); }
#else
vec2 chance(vec2 p) { return fract(sin(vec2(dot(p, vec2(127.1, 311.7)), dot(p, vec2(269.5, 183.3)))) * 43758.5453); }
void main() {
    float t = time.y;
    vec2 p = spot.xz * 0.62 + vec2(0.05 * t, 0.0) + 0.14 * vec2(sin(2.3 * spot.z + 0.4 * t), sin(2.1 * spot.x));
    vec2 cell = floor(p), part = fract(p);
    float nearest = 8.0, second = 8.0;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++) {
            vec2 o = vec2(float(x), float(y));
            float far = length(o + 0.12 + 0.76 * chance(cell + o) - part);
            second = min(second, max(nearest, far));
            nearest = min(nearest, far);
        }
    float crack = 1.0 - smoothstep(0.03, 0.24, second - nearest), pulse = 0.85 + 0.15 * sin(t + 0.7 * spot.x);
    vec3 seen = mix(_Crust.rgb * (1.0 + 0.5 * nearest), _Embers.rgb * pulse, crack);
    seen += vec3(0.35, 0.3, 0.1) * crack * crack * crack;
    vec4 haze = fog();
    color = vec4(mix(seen, haze.rgb, 0.7 * haze.a) * _Color.rgb, 1.0);
}
#endif
