// A figure that one looks through: its edges shine in _Color, whose alpha is that of the figure.
#pragma blend mix
#pragma depth write
#pragma use lit
#ifdef FRAGMENT
void main() {
    float edge = 1.0 - max(dot(normalize(facing), normalize(cameraPlace - spot)), 0.0);
    vec4 seen = lit(vec4(texture(_MainTex, place).rgb, 1.0));
    seen.rgb = mix(seen.rgb, _Color.rgb, 0.15 + 0.6 * edge * edge);
    color = seen * (_Color.a * (0.7 + 0.6 * edge));
}
#endif
