// Darkens a widget as high as the screen, but for a hole with round corners. TutorialRect says where the hole is.
#pragma use canvas
uniform vec4 _Rect; // left, lower, width, height in pixels
uniform float _Wider = 0.011; // than the rectangle, in heights of the screen
uniform float _Corner = 0.026;
#ifdef FRAGMENT
void main() {
    float high = 1.0 / max(fwidth(place.y), 0.00001), corner = _Corner * high;
    vec2 middle = _Rect.xy + 0.5 * _Rect.zw;
    vec2 away = abs(gl_FragCoord.xy - middle) - 0.5 * _Rect.zw - _Wider * high + corner;
    float outside = length(max(away, 0.0)) + min(max(away.x, away.y), 0.0) - corner;
    color = tint * smoothstep(-0.002 * high, 0.005 * high, outside) * within();
}
#endif
