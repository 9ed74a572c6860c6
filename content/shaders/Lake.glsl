// A lake or the sea: it mirrors the sky of the scene, and glitters below its sun or moon.
#pragma queue 2300
#pragma use surface
uniform vec4 _Water = vec4(0.16, 0.21, 0.38, 1);
uniform float _Glitter = 0.7;
uniform vec4 _Zenith = vec4(0.66, 0.72, 0.69, 1);
uniform vec4 _Horizon = vec4(0.86, 0.85, 0.75, 1);
#pragma use light
#ifdef VERTEX
void main() { lie(); }
#else
void main() {
    float t = time.y;
    vec3 w = normalize(spot - cameraPlace);
    float v = waves(spot.xz, t);
    float u = clamp(2.4 * (-w.y + 0.035 * v), 0.0, 1.0);
    float g = max(dot(normalize(w.xz + vec2(0.0001)), normalize(_TowardsSun.xz + vec2(0.0001))) * 0.5 + 0.5, 0.0);
    vec3 mirrored = mix(mix(_Horizon.rgb, _Zenith.rgb, sqrt(u)), _Glow.rgb, pow(g, 8.0) * (1.0 - u));
    vec3 seen = mix(_Water.rgb, mirrored, 0.25 + 0.75 * pow(1.0 + w.y, 4.0));
    seen += _Glow.rgb * _Glitter * smoothstep(1.1, 1.7, v) * pow(g, 40.0);
    seen += 0.05 * _Horizon.rgb * smoothstep(1.2, 1.6, v);
    color = vec4(seen * _Color.rgb, 1.0);
}
#endif
