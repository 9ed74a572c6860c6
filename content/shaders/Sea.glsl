// The sea around the islands of the story's map. They stand _Distance metres apart, the first one at -_Scroll. The shore is
// that of client/places/soils/Isles.cpp.
#pragma queue 2300
#pragma use surface
uniform float _Scroll = 0;
uniform float _Distance = 12.3;
uniform float _Isles = 5;
uniform vec4 _Deep = vec4(0.12, 0.44, 0.47, 1);
uniform vec4 _Shallow = vec4(0.22, 0.54, 0.6, 1);
uniform vec4 _Horizon = vec4(0.78, 0.86, 0.78, 1);
#ifdef VERTEX
void main() { lie(); }
#else
float fromShore(vec2 p) {
    float ragged = 0.035 * sin(2.9 * p.x + 1.4 * sin(2.1 * p.y)) + 0.025 * sin(5.3 * p.y + 1.7 * p.x);
    return (length(p / vec2(5.6, 3.5)) + ragged - 1.0) * 4.0;
}
float fromIsle(float isle, vec2 p) { return fromShore(vec2(p.x - clamp(isle, 0.0, _Isles - 1.0) * _Distance, p.y)); }
void main() {
    float along = spot.x + _Scroll, left = floor(along / _Distance), t = time.y;
    vec2 p = vec2(along, spot.z);
    // The shores of two neighbours flow into each other, and so does the foam around them.
    const float joint = 0.35;
    float one = fromIsle(left, p), other = fromIsle(left + 1.0, p), nearness = max(joint - abs(one - other), 0.0);
    float shore = min(one, other) - (left < 0.0 || left > _Isles - 2.0 ? 0.0 : nearness * nearness / (4.0 * joint));
    vec3 seen = mix(_Shallow.rgb, _Deep.rgb, smoothstep(0.0, 2.4, shore));
    // Short waves, here and there.
    float wave = sin(0.9 * spot.z * 4.0 + 0.8 * sin(1.1 * along + 0.3 * t) + 0.5 * t);
    float lines = smoothstep(0.97, 1.0, wave) * smoothstep(0.25, 0.7, sin(0.8 * along + 2.3 * spot.z) * sin(1.7 * spot.z - 0.4 * along));
    seen += 0.13 * lines * smoothstep(0.5, 1.4, shore);
    // Foam that comes and goes.
    float swell = 0.1 * sin(0.9 * t + 2.0 * p.x) + 0.06 * sin(1.7 * t + 3.1 * p.y);
    float edge = shore - 0.16 - swell + 0.07 * sin(9.0 * p.x + 3.0 * sin(4.0 * p.y));
    seen = mix(seen, vec3(0.94, 0.98, 0.96), 0.85 * smoothstep(0.17, 0.02, abs(edge)));
    seen = mix(seen, vec3(0.8, 0.93, 0.92), 0.4 * smoothstep(0.07, 0.0, abs(shore - 0.75 - 1.4 * swell)));
    seen = mix(seen, _Horizon.rgb, 0.5 * smoothstep(14.0, 60.0, spot.z));
    color = vec4(seen * _Color.rgb, 1.0);
}
#endif
