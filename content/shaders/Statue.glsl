// A figure that is cast in metal or cut from stone: the picture decides between two tones, so that its face stays readable.
// The alpha of _ToneHigh is the share of the tones.
#pragma use lit
uniform vec4 _ToneLow = vec4(0.3, 0.3, 0.3, 1);
uniform vec4 _ToneHigh = vec4(0.8, 0.8, 0.8, 1);
#ifdef FRAGMENT
void main() {
    vec4 own = skin();
    float light = dot(own.rgb, vec3(0.3, 0.59, 0.11));
    color = lit(vec4(mix(own.rgb, mix(_ToneLow.rgb, _ToneHigh.rgb, light), _ToneHigh.a), own.a));
}
#endif
