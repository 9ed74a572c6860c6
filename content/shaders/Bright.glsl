// What shines by itself in a place: windows, embers, signs.
#pragma use opening
PASS vec3 tint;
uniform vec4 _Color = vec4(1);
uniform float _GrayValue = 0;
#ifdef VERTEX
IN vec3 position;
IN vec2 uv;
IN vec4 vertexColor;
void main() {
    tint = vertexColor.rgb;
    stand = standing(uv);
    gl_Position = viewProjection * world * vec4(position, 1.0);
}
#else
void main() {
    if (givesWay()) discard;
    vec3 seen = tint * _Color.rgb;
    color = vec4(mix(seen, vec3(dot(seen, vec3(0.3, 0.59, 0.11))), 0.8 * _GrayValue), 1.0);
}
#endif
