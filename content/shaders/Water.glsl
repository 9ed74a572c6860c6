// Still or slow water of a place. It mirrors the sky by the angle at which it is seen; the colours of its vertices are its
// own. Waves run along x.
#pragma cull none
#pragma queue 2310
#pragma use surface
PASS vec3 own;
PASS vec3 lamps;
PASS vec4 mist;
uniform vec4 _Zenith = vec4(0.66, 0.72, 0.69, 1);
uniform vec4 _Horizon = vec4(0.86, 0.85, 0.75, 1);
#pragma use light
#ifdef VERTEX
IN vec4 vertexColor;
void main() {
    lie();
    vec3 up = vec3(0.0, 1.0, 0.0);
    lamps = lampLight(up);
    own = vertexColor.rgb * (skyLight(up) + 0.6 * _Sun.rgb + lamps);
    mist = _FogRange.z > 0.0 ? fog() : vec4(0.0);
}
#else
void main() {
    vec3 w = normalize(spot - cameraPlace);
    float t = time.y;
    float v = waves(1.2 * spot.xz, 1.25 * t);
    float u = clamp(-1.6 * w.y + 0.07 * v, 0.0, 1.0), flat_ = pow(1.0 + w.y, 4.0);
    vec3 mirrored = mix(_Horizon.rgb, _Zenith.rgb, sqrt(u));
    vec3 seen = mix(own, mirrored, 0.12 + 0.7 * flat_ + 0.05 * v);
    // Short bright lines where waves meet.
    float line = sin(3.4 * spot.z + 0.9 * sin(1.3 * spot.x + 0.4 * t)) * sin(0.9 * spot.x - 0.7 * t + 2.0 * sin(1.9 * spot.z));
    seen += (0.35 * _Horizon.rgb + 0.4 * lamps) * smoothstep(0.78, 0.97, line);
    color = vec4(mix(soft(seen), mist.rgb, mist.a) * _Color.rgb, 1.0);
}
#endif
