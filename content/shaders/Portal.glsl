// A round gate in the air, on a flat square: arms of light that turn into its dark middle.
#pragma blend mix
#pragma cull none
#pragma use body
uniform float _Arms = 4;
uniform float _Turns = 0.5; // rounds per second
#ifdef VERTEX
void main() { stand(); }
#else
void main() {
    vec2 at = place * 2.0 - 1.0;
    float far = length(at), turn = atan(at.y, at.x) / 6.2832;
    float arm = 0.5 + 0.5 * cos(6.2832 * _Arms * (turn + 0.7 * far + time.y * _Turns));
    float rim = smoothstep(0.14, 0.0, abs(far - 0.8));
    float light = max(rim, arm * smoothstep(0.1, 0.85, far));
    float cover = 1.0 - smoothstep(0.82, 0.98, far);
    color = vec4(tint.rgb * (0.12 + 0.88 * light) + 0.35 * rim * tint.a, tint.a) * cover;
}
#endif
